/*
 * Checks how notifications are planned, from single conditions up to the running game. The first
 * tests call the planner and its condition checks directly, with tables of rules, feature states
 * and expected days, and need no services. The later ones run the game: pausing it makes a plan,
 * resuming empties the plan, and the next start reports what came due in between. Both kinds
 * compare plans as short texts of weekday, time and type.
 */
#include "framework/app/ApplicationLifecycle.h"
#include "liveops/LiveOpsRun.h"
#include "liveops/notifications/NotificationService.h"
#include "outside/SentEvents.h"
#include "outside/notifications/AndroidAdapter.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Types = std::vector<PushNotificationTypeInfo>;
using Texts = std::vector<std::string>;

// The id also serves as the message group, so the texts of type "gift" are looked up under
// "notif.gift".
PushNotificationTypeInfo Type(const char* id, const char* condition, int daysAhead, int priority = 0,
                              NotificationTimeWindow window = {}) {
    return {.id = PushNotificationTypeId(id),
            .conditionType = condition,
            .maxDaysAhead = daysAhead,
            .messageGroup = id,
            .priority = priority,
            .timeWindow = window};
}

PushNotificationTypeInfo Inactivity(TimeSpan duration, int daysAhead = 5, int priority = 0) {
    auto type = Type("away", "Inactivity", daysAhead, priority);
    type.params.inactivity.inactivityDuration = duration;
    return type;
}

// "Tue 10:00 gift"
std::string TextOf(const NotificationCandidate& candidate) {
    // Begins with Sunday because c_encoding counts from Sunday as 0.
    constexpr const char* days[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
    const auto minutes = std::chrono::floor<std::chrono::minutes>(candidate.deliveryTime.TimeOfDay()).count();
    return fmt::format("{} {:02}:{:02} {}", days[candidate.deliveryTime.Weekday().c_encoding()], minutes / 60,
                       minutes % 60, candidate.typeId);
}

}  // namespace

TEST(NotificationPlan, EveryDayKeepsTheRules) {
    // A Monday, so the weekdays in the expected plans can be counted from here: two days ahead is
    // Wednesday.
    const DateTime monday = DateTime::Of(2025, 6, 2, {}, DateTime::Kind::Local);
    const auto gift = [](int days, int priority = 0, NotificationTimeWindow window = {}) {
        return Type("gift", "DailyGiftAvailable", days, priority, window);
    };
    // Its priority is 1 while that of the gift is 0, and the lower number is placed first. In the
    // cases that use both, the gift therefore takes its time before the challenge looks for one.
    const auto challenge = [](NotificationTimeWindow window, int priority = 1) {
        return Type("challenge", "DailyChallengeNotDone", 1, priority, window);
    };
    // Gift and challenge are done for today, so their earliest day is Tuesday. There is no streak
    // state, which a case below relies on.
    const NotificationFeatures features{.dailyGift = DailyGiftLocalState{true, true},
                                        .dailyChallenge = DailyChallengeLocalState{true, true, true}};
    // The quiet hours run over midnight: from 21:00 to 10:00 of the next day. Someone who leaves
    // at 18:00 could be notified from 22:00 on, which is quiet, so the earliest time is 10:00
    // tomorrow.
    const PushNotificationGlobalRules usual{.maxNotificationsPerDay = 1,
                                            .quietHoursStart = 21h,
                                            .quietHoursEnd = 10h,
                                            .minIntervalFromLastSession = 4h};
    // Sets nothing but the distance. With the gift at 12:00, a challenge from 9:00 fits before it,
    // while one from 11:00 would be an hour away and moves to 14:00.
    const PushNotificationGlobalRules apart{.minIntervalBetweenNotifs = 2h};
    // Two rules name the same condition, and the expected plan keeps to the second, stricter one.
    // Last shown on Monday at 17:00 with an interval of 48 hours, the gift comes on Wednesday and
    // Friday at 17:00; Sunday is beyond its five days.
    const auto throttled = [](int perDay, TimeSpan interval) {
        return PushNotificationGlobalRules{
            .conditionConfig = std::vector<NotificationThrottleRule>{
                {"DailyGiftAvailable", 5, 0h}, {"DailyGiftAvailable", perDay, interval}}};
    };
    struct Case {
        std::string name;
        PushNotificationGlobalRules rules;
        Types types;
        Texts plan;
        // The time of day on Monday at which the plan is made, also taken as the end of the last
        // session. Leaving at 12:30 with a minimum of four hours gives 16:30.
        TimeSpan now = 18h;
        ShownNotifications shown{};
    };
    // Inactivity is counted to a day, not to an hour: 12 hours after Monday 18:00 is Tuesday
    // 06:00, yet the plan says Tuesday 00:00. 72 hours lead to Thursday. At equal priority the
    // gift, listed first, fills Thursday and inactivity moves to Friday; when the gift has
    // priority 1, inactivity gets Thursday. A limit of two days ends on Wednesday, so nothing is
    // planned.
    const Case cases[] = {
        {"the gift of today is taken", usual, {gift(2)}, {"Tue 10:00 gift", "Wed 10:00 gift"}},
        {"inactivity comes once, on the first day with room",
         usual,
         {gift(3), Inactivity(72h)},
         {"Tue 10:00 gift", "Wed 10:00 gift", "Thu 10:00 gift", "Fri 10:00 away"}},
        {"a more important one comes first",
         usual,
         {gift(3, 1), Inactivity(72h)},
         {"Tue 10:00 gift", "Wed 10:00 gift", "Thu 10:00 away"}},
        {"a few days ahead don't reach it", usual, {Inactivity(72h, 2)}, {}},
        {"twelve hours away are tomorrow", {}, {Inactivity(12h)}, {"Tue 00:00 away"}},
        {"not right after leaving", usual, {Inactivity(0h)}, {"Mon 16:30 away"}, 12h + 30min},
        {"today is full", usual, {Inactivity(0h)}, {"Tue 10:00 away"}, 11h, {.today = {{"Other", 1}}}},
        {"quiet until tomorrow", usual, {Inactivity(0h)}, {"Tue 10:00 away"}, 18h},
        {"quiet at noon",
         {.quietHoursStart = 8h, .quietHoursEnd = 22h},
         {Inactivity(0h)},
         {"Mon 22:00 away"},
         12h},
        {"a window that ends too early",
         usual,
         {gift(1, 0, {.start = 8h, .end = 10h}), challenge({.start = 12h, .end = 13h})},
         {"Tue 12:00 challenge"}},
        {"a window inside the quiet hours", usual, {gift(1, 0, {.start = 22h})}, {}},
        {"before the one that is placed",
         apart,
         {gift(1, 0, {.start = 12h}), challenge({.start = 9h})},
         {"Tue 09:00 challenge", "Tue 12:00 gift"}},
        {"after it, too near before",
         apart,
         {gift(1, 0, {.start = 12h}), challenge({.start = 11h})},
         {"Tue 12:00 gift", "Tue 14:00 challenge"}},
        {"every other day, the shown ones included",
         throttled(1, 48h),
         {gift(5)},
         {"Wed 17:00 gift", "Fri 17:00 gift"},
         18h,
         {.last = {{"DailyGiftAvailable", monday + 17h}}}},
        {"unknown condition", {}, {Type("odd", "FullMoon", 5)}, {}},
        {"the game has no streaks", {}, {Type("streak", "StreakAtRisk", 5)}, {}},
    };
    for (const Case& test : cases) {
        Texts plan;
        for (const auto& candidate :
             ComputeSchedule(monday + test.now, test.rules, Library(test.types), features, test.shown))
            plan.push_back(TextOf(candidate));
        EXPECT_EQ(plan, test.plan) << test.name;
    }
    // Zero days ahead doesn't mean an empty plan: the gift then repeats until there are 50
    // candidates.
    EXPECT_EQ(ComputeSchedule(monday, {}, Library(Types{gift(0)}), features, {}).size(), 50u);
}

// Asks the checks themselves, without quiet hours, priorities or limits, so a row shows just the
// days and hours that a feature allows.
TEST(NotificationPlan, FeaturesChooseTheirDays) {
    const DateTime today = DateTime::Of(2025, 6, 2, {}, DateTime::Kind::Local);
    // Times are given from today's midnight. The next season starts after 73 hours, which is 01:00
    // on the fourth day and shows as "1-24". It is offered even when the current season has
    // already been played.
    const auto season = [&](TimeSpan start, TimeSpan end, int left, int played) {
        return JourneyLocalState{.isUnlocked = true,
                                 .activeStart = today + start,
                                 .activeEnd = today + end,
                                 .nextStart = today + 73h,
                                 .levelsRemaining = left,
                                 .levelsPlayed = played,
                                 .lastPlayed = today + 20h};
    };
    struct Case {
        const char* condition;
        NotificationFeatures features;
        std::string days;  // by day, beginning today: "-" never, "+" at any time, else the hours
    };
    // The 40 hours until the next gift count from now, not from midnight: 18 + 40 = 58, which is
    // 10:00 on the third day. Recovery depends on the day before, so a challenge done today leaves
    // nothing to recover tomorrow, but the day after can have something again. A streak of 2 stays
    // below the minimum of 3 set below.
    const Case cases[] = {
        {"DailyGiftAvailable", {.dailyGift = DailyGiftLocalState{true, false}}, "+ + + +"},
        {"DailyGiftAvailable", {.dailyGift = DailyGiftLocalState{true, true}}, "- + + +"},
        {"DailyGiftAvailable", {.dailyGift = DailyGiftLocalState{false, false}}, "- - - -"},
        {"DailyGiftAvailable", {.dailyGift = DailyGiftLocalState{true, true, 40h}}, "- - 10-24 +"},
        {"DailyChallengeNotDone", {.dailyChallenge = DailyChallengeLocalState{true, true, false}}, "- + + +"},
        {"DailyChallengeRecover", {.dailyChallenge = DailyChallengeLocalState{true, true, false}}, "+ - + +"},
        {"DailyChallengeRecover", {.dailyChallenge = DailyChallengeLocalState{true, false, true}}, "- + + +"},
        {"StreakAtRisk", {.streak = StreakLocalState{true, 3, false}}, "+ - - -"},
        {"StreakAtRisk", {.streak = StreakLocalState{true, 3, true}}, "- + - -"},
        {"StreakAtRisk", {.streak = StreakLocalState{true, 2, true}}, "- - - -"},
        {"JourneyStart", {.journey = season(9h, 50h, 5, 0)}, "9-24 + - 1-24"},
        {"JourneyStart", {.journey = season(9h, 50h, 5, 1)}, "- - - 1-24"},
        {"JourneyEndingSoon", {.journey = season(0h, 60h, 5, 1)}, "- - - -"},
        {"JourneyEndingSoon", {.journey = season(0h, 71h, 5, 1)}, "- 21-23 - -"},
        {"JourneyEndingSoon", {.journey = season(0h, 71h, 0, 9)}, "- - - -"},
    };
    NotificationConditionParams params;
    params.streak.minCount = 3;
    // Last played at hour 20, the player may be reminded from hour 45, which is 21:00 tomorrow. A
    // season that ends at hour 71 allows it until hour 47, hence "21-23". One that ends at hour 60
    // allows it until hour 36, before the reminder may begin, so no window is left.
    params.journeyEnd = {.minDurationSinceLastPlay = 25h, .minTimeBeforeEnd = 24h};
    for (const Case& test : cases) {
        std::string days;
        for (int i = 0; i < 4; ++i) {
            // The result is used without a test for null, so each condition in the table must have
            // a built-in check.
            const auto window = FindConditionCheck(test.condition)
                                    ->ShouldNotify({today + i * 24h, today + 18h, params, test.features});
            if (i > 0) days += ' ';
            // A missing window means not on this day, while a window without limits means the
            // whole day; the two must not be mixed up.
            days += !window            ? "-"
                    : !window->IsSet() ? "+"
                                       : fmt::format("{}-{}", window->start / 1h, window->end / 1h);
        }
        EXPECT_EQ(days, test.days) << test.condition;
    }
}

// Checks handed to the planner join the built-in ones, and for the same condition the last one
// handed over counts. If that one is locked, its type is left out: neither an earlier check nor
// the built-in one steps in.
TEST(NotificationPlan, FeaturesAddAndReplaceChecks) {
    struct OnWednesdays final : INotificationConditionCheck {
        explicit OnWednesdays(std::string_view type) : type(type) {}
        std::string_view ConditionType() const override { return type; }
        bool RepeatDaily() const override { return true; }
        bool IsFeatureUnlocked() const override { return isUnlocked; }
        std::optional<NotificationTimeWindow> ShouldNotify(const NotificationQuestion& ask) const override {
            if (ask.day.Weekday() != std::chrono::Wednesday) return std::nullopt;
            return NotificationTimeWindow{.start = 9h};
        }
        // Refers to the caller's characters without copying them; the literals used here outlive
        // the checks.
        std::string_view type;
        bool isUnlocked = true;
    };
    OnWednesdays market("Market"), locked("Inactivity"), away("Inactivity");
    const DateTime monday = DateTime::Of(2025, 6, 2, {}, DateTime::Kind::Local);
    const auto plan = [&](const NotificationConditionChecks& checks) {
        Texts texts;
        for (const auto& candidate : ComputeSchedule(
                 monday, {}, Library(Types{Type("market", "Market", 5), Inactivity(24h)}), {}, {}, checks))
            texts.push_back(TextOf(candidate));
        return texts;
    };
    locked.isUnlocked = false;
    // Inactivity still has its built-in check here: 24 hours from Monday midnight is Tuesday
    // 00:00.
    EXPECT_THAT(plan({&market}), ElementsAre("Tue 00:00 away", "Wed 09:00 market"));
    EXPECT_THAT(plan({&market, &away, &locked}), ElementsAre("Wed 09:00 market"));
    // Without a check for "Market" that type is skipped, and the replaced inactivity check answers
    // with Wednesday 9:00 instead of the built-in Tuesday.
    EXPECT_THAT(plan({&locked, &away}), ElementsAre("Wed 09:00 away"));
}

namespace {

// A gift that is available every day.
struct Gift : INotificationFeatureState {
    void Describe(NotificationFeatures& features) const override { features.dailyGift = {true, false}; }
};

struct SettingsModel : INotificationSettingsModel {
    bool IsNotificationAllowed() const override { return isAllowed; }
    bool isAllowed = true;
};

// Two days ahead, at most one a day, quiet until 8:00 and at least an hour after the session. The
// 0 in the throttle rule doesn't forbid the gift: the plans below still have one each day, with
// its eight hours in between.
void StoreGifts(const TemporaryFolder& folder) {
    SharedGameConfig config;
    config.notificationTypes = Library(Types{Type("gift", "DailyGiftAvailable", 2)});
    config.notificationRules = {
        .maxNotificationsPerDay = 1,
        .quietHoursEnd = 8h,
        .minIntervalFromLastSession = 1h,
        .conditionConfig = std::vector<NotificationThrottleRule>{{"DailyGiftAvailable", 0, 8h}}};
    LocalizationLanguage texts{.languageId = LanguageId("en")};
    // Variant 2 is left out on purpose, so that 3 stands behind a gap.
    for (const int variant : {0, 1, 3})
        texts.translations->emplace(TranslationId(fmt::format("notif.gift.{}.title", variant)), "A gift");
    config.languages = Library<LanguageInfo>({{LanguageId("en"), "English"}});
    StoreArchive(folder, config, {}, {Library<LocalizationLanguage>({texts})});
}

Texts ScheduledIn(const LiveOpsRun& run) {
    Texts texts;
    for (const auto& record : run.scope->Get<NotificationDeliveryTracker>().Scheduled())
        texts.push_back(TextOf(record.candidate));
    return texts;
}

}  // namespace

// In a time zone where it is morning while UTC is still at the day before.
TEST_F(LiveOpsTest, CountsNotificationsByLocalDay) {
    StoreGifts(folder);
    // Sets the moment from a text with its offset and gives the clock the same offset of ten
    // hours. It has to run before the services are built, as they read the clock.
    const auto startAt = [](const char* local) {
        const DateTime moment = *DateTime::Parse(local);
        Clock::Get().Hold(Clock::Moment(std::chrono::milliseconds(moment.ToUnixMilliseconds())), 10h);
    };
    const Scope::Install addGift = [](ContainerBuilder& builder) {
        builder.Add<Gift>().As<INotificationFeatureState>();
        builder.Add<SettingsModel>().As<INotificationSettingsModel>();
    };
    startAt("2025-06-02T22:30:00+10:00");
    {
        LiveOpsRun run(folder, addGift);
        run.Play(1);
        auto& lifecycle = run.scope->Get<ApplicationLifecycle>();
        lifecycle.SetPaused(true);
        // The session ends at 22:30, an hour later is 23:30, and Tuesday 8:00 is more than eight
        // hours after that.
        EXPECT_THAT(ScheduledIn(run), ElementsAre("Mon 23:30 gift", "Tue 08:00 gift", "Wed 08:00 gift"));
        lifecycle.SetPaused(false);
        EXPECT_THAT(ScheduledIn(run), IsEmpty()) << "nothing is shown while the player is active";
        // Pauses once more so that a plan is in place when this run ends; the next run finds two
        // of its three times in the past.
        lifecycle.SetPaused(true);
    }
    startAt("2025-06-03T09:00:00+10:00");
    LiveOpsRun run(folder, addGift);
    // The stored plan is withdrawn as soon as the services exist, before the first frame.
    EXPECT_THAT(ScheduledIn(run), IsEmpty());
    run.Play(1);
    auto events = SentEvents(folder.Path());
    std::erase_if(events, [](const auto& event) { return !event.starts_with("notification_"); });
    const std::string shown = R"(notification_delivered {"notification_type":"gift","message_id":"gift"})";
    EXPECT_THAT(events, ElementsAre(shown, shown));

    auto& lifecycle = run.scope->Get<ApplicationLifecycle>();
    lifecycle.SetPaused(true);
    // Tuesday's gift came at 8:00, which is still Monday in UTC. Counted by local day it uses up
    // the one notification of Tuesday, so the plan begins on Wednesday.
    EXPECT_THAT(ScheduledIn(run), ElementsAre("Wed 08:00 gift", "Thu 08:00 gift"))
        << "one was already shown today";

    // Either switch alone must stop the plan, so each is turned on again before the other is
    // tried. A change takes effect at the next pause, hence the resume and pause in between.
    for (bool* isAllowed :
         {&run.scope->Get<SettingsModel>().isAllowed, &run.scope->Get<AndroidAdapter>().isAllowed}) {
        *isAllowed = false;
        lifecycle.SetPaused(false);
        lifecycle.SetPaused(true);
        EXPECT_THAT(ScheduledIn(run), IsEmpty());
        *isAllowed = true;
    }
}

// No settings model is registered here, and plans are made all the same.
TEST_F(LiveOpsTest, NotificationTextsRepeatOnlyAfterAllWereShown) {
    StoreGifts(folder);
    LiveOpsRun run(folder,
                   [](ContainerBuilder& builder) { builder.Add<Gift>().As<INotificationFeatureState>(); });
    run.Play(1);
    auto& messages = run.scope->Get<NotificationMessageResolver>();
    EXPECT_FALSE(messages.Choose("unheard of"));
    std::set<int> variants;
    // Choosing marks nothing as shown, so repeated draws come from the same set. Twenty of them
    // make it very unlikely that one of the two texts is missed.
    for (int i = 0; i < 20; ++i) variants.insert(messages.Choose("gift")->variantIndex);
    EXPECT_THAT(variants, ElementsAre(0, 1)) << "what follows a gap doesn't count";
    messages.MarkShown("gift", 0);
    for (int i = 0; i < 20; ++i) EXPECT_EQ(messages.Choose("gift")->variantIndex, 1);
    messages.MarkShown("gift", 1);
    // With both texts shown the round starts anew, so each of them must turn up again and leave
    // the set.
    for (int i = 0; i < 20; ++i) variants.erase(messages.Choose("gift")->variantIndex);
    EXPECT_THAT(variants, IsEmpty());

    // A player who stays away sees the texts of one plan in turn.
    for (int i = 0; i < 10; ++i) {
        run.scope->Get<ApplicationLifecycle>().SetPaused(true);
        const NotificationRecords plan = run.scope->Get<NotificationDeliveryTracker>().Scheduled();
        // The lines below index three records, so a shorter plan has to end the test here. With
        // two texts for three notifications, the third repeats the first.
        ASSERT_EQ(plan.size(), 3u);
        EXPECT_NE(plan[0].message.variantIndex, plan[1].message.variantIndex);
        EXPECT_EQ(plan[0].message.variantIndex, plan[2].message.variantIndex);
        run.scope->Get<ApplicationLifecycle>().SetPaused(false);
    }
}

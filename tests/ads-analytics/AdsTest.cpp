/*
 * Runs the ads of the game against a test network and checks what the player sees and which
 * analytics events are sent. AdsTest plays a whole game: it lets time pass, taps the screen and
 * compares the events sent since the last look. AdsStartTest builds only the services, with
 * settings of its own, to see how a faulty start ends. The last test counts failed loads in the
 * log. The order of steps matters throughout, since ads load, open and close while frames run.
 */
#include "ads-analytics/AdsManager.h"
#include "ads-analytics/ads/AdsService.h"
#include "core-play/BoardRun.h"
#include "engine/container/Container.h"
#include "engine/core/FrameTest.h"
#include "engine/loop/FrameLoop.h"
#include "engine/ui/Button.h"
#include "framework/FrameworkInstaller.h"
#include "framework/TemporaryFolder.h"
#include "framework/app/StatsService.h"
#include "framework/config/RemoteConfigProvider.h"
#include "outside/OutsideInstaller.h"
#include "outside/SentEvents.h"
#include "outside/ads/TestAds.h"
#include "ui-framework/navigation/Navigation.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// The game with an ad network that always has ads.
class AdsTest : public testing::Test {
protected:
    AdsTest() {
        TestAds::Get().fills = true;
        run.stage.Run(31);  // banners retry after half a minute
        ads.Rewarded().CanShow("any");
        run.stage.Run(10);
        // Throws away what was sent while the game started, so that a test sees only its own
        // events.
        NewEvents();
    }

    // The names of new ad events, with the reason if an ad failed to show.
    std::vector<std::string> NewEvents() {
        std::vector<std::string> told;
        // Taking the events uses them up, so each expectation covers the time since the previous
        // call. A call left out would move its events into the next one.
        for (const std::string& event : _events.Take()) {
            // An event is a line with its name, a space and its properties as JSON. The part after
            // the space is parsed only for failed shows.
            const std::string name = event.substr(0, event.find(' '));
            if (!name.starts_with("ad_") && name != "impression") continue;
            told.push_back(name);
            if (name != "ad_show_failed") continue;
            told.back() +=
                " " + Json::Parse(event.substr(name.size() + 1)).Value()["failure_reason"].get<std::string>();
        }
        return told;
    }
    // Taps the round button in the upper right corner.
    void TapClose() {
        const glm::vec2 screen = Device::Get().ScreenSize();
        // Screen points count from the lower left, so this lies 110 pixels in from the right and
        // the top.
        run.stage.Tap(screen - glm::vec2(110));
    }

    // Has to stay the first member: the services below are looked up in the running game, and the
    // events are read from its data folder.
    BoardRun run{"v1;g=4,1;p=1:RE1@0,0;b=RE@3,0"};
    AdsManager& manager = Scenes::Get().Services().Get<AdsManager>();
    AdsService& ads = Scenes::Get().Services().Get<AdsService>();

private:
    NewlySentEvents _events{run.stage.DataFolder()};
};

TEST_F(AdsTest, OnlyCompletedAdsEarnRewards) {
    EXPECT_TRUE(manager.IsRewardedAdAvailable());
    const double playedUntil = Clock::Get().Time();
    auto watched = manager.ShowRewardedAd("revive_rewarded");
    const auto second = manager.ShowRewardedAd("lucky_wheel");
    EXPECT_TRUE(second.IsOver()) << "one at a time";
    run.stage.Run(1);
    run.stage.SavePicture("ad-rewarded");
    // Only the display is reported while the ad is open. The opportunity and the show follow when
    // it closes, as its result is known only then.
    EXPECT_THAT(NewEvents(), ElementsAre("ad_impression", "impression"));
    run.stage.Tap(Device::Get().ScreenSize() / 2.0f);
    EXPECT_THAT(NewEvents(), ElementsAre("ad_clicked"));
    run.stage.Run(5);
    run.stage.SavePicture("ad-rewarded-earned");
    EXPECT_FALSE(watched.IsOver());
    // About six seconds have passed on the stage, but the game's clock has hardly moved.
    EXPECT_LT(Clock::Get().Time() - playedUntil, 0.1) << "the game is paused behind it";
    TapClose();
    run.stage.Frame();
    ASSERT_TRUE(watched.IsOver());
    EXPECT_THAT(NewEvents(), ElementsAre("ad_opportunity_triggered", "ad_show", "ad_request_sent"));
    EXPECT_EQ(Clock::Get().TimeScale(), 1);

    run.stage.Run(1);
    EXPECT_THAT(NewEvents(), ElementsAre("ad_loaded"));
    const auto early = ads.Rewarded().Show("revive_rewarded");
    run.stage.Run(1);
    // Closed after one second instead of about six, so the reward isn't earned and the show counts
    // as failed.
    TapClose();
    run.stage.Frame();
    EXPECT_TRUE(early.IsOver());
    EXPECT_THAT(NewEvents(), ElementsAre("ad_impression", "impression", "ad_opportunity_triggered",
                                         "ad_show_failed ad_reward_aborted", "ad_request_sent"));

    // The network now loads ads but fails to display them. The show has to end by itself, since
    // there is nothing to close.
    TestAds::Get().displays = false;
    run.stage.Run(1);
    const auto failed = ads.Rewarded().Show("revive_rewarded");
    run.stage.Run(1);
    EXPECT_TRUE(failed.IsOver());
    EXPECT_THAT(NewEvents(), ElementsAre("ad_loaded", "ad_opportunity_triggered",
                                         "ad_show_failed ad_failed_to_show", "ad_request_sent", "ad_loaded"));

    AdsDebugTogglePrefs::Set(AdsDebugTogglePrefs::KeyFor(AdFormat::Rewarded), false);
    EXPECT_FALSE(manager.IsRewardedAdAvailable());
    const auto refused = ads.Rewarded().Show("revive_rewarded");
    EXPECT_TRUE(refused.IsOver());
    // Refused by a rule before it reaches the network, so there is no opportunity event in front
    // of the failure.
    EXPECT_THAT(NewEvents(), ElementsAre("ad_show_failed ad_restricted_by_rule", "ad_request_sent"));
    EXPECT_TRUE(ads.Rewarded().CanShow("a debug place")) << "no rule counts there";

    // Of these two calls only the first sends an event.
    ads.Rewarded().LogMissedOpportunity({"claim", ShowFailure::NotLoaded});
    ads.Rewarded().LogMissedOpportunity({"claim", ShowFailure::RestrictedByRule});
    EXPECT_THAT(NewEvents(), ElementsAre("ad_opportunity_triggered")) << "a rule that forbids misses nothing";
}

TEST_F(AdsTest, DebuggerListsAdUnits) {
    TestAdNetwork& network = Scenes::Get().Services().Get<TestAdNetwork>();
    EXPECT_NE(network.DescribeUnits().find("Rewarded test-rewarded: ready"), std::string::npos);
    ads.ShowMediationDebugger();
    run.stage.Run(0.5);
    run.stage.SavePicture("ad-debugger");
    TapClose();
    run.stage.Frame();
    EXPECT_FALSE(network.IsDebuggerSeen());
}

TEST_F(AdsTest, AdsStartAtALaterLevelWithPausesBetween) {
    TestAdNetwork& network = Scenes::Get().Services().Get<TestAdNetwork>();
    // Finishes one level and goes on, starting from the home screen if that is open. An
    // interstitial, if one is due, is showing when this returns.
    const auto win = [&] {
        run.stage.Run(1);
        if (run.IsOpen("home")) EXPECT_TRUE(run.PlayFromHome());
        run.controller->RaiseLevelCompletedForDebug();
        EXPECT_TRUE(run.WaitFor("win"));
        run.stage.Run(0.5);
        run.TapText("win.next");
        run.stage.Run(1);
    };
    // The loop stops at level 18, still without a banner. ForceNext leads to 19, where the banner
    // appears, and the first win to 20.
    EXPECT_FALSE(network.IsViewSeen(AdFormat::Banner));
    while (run.controller->DisplayLevelNumber() < 18) run.controller->ForceNext();
    run.stage.Run(1.1);
    run.controller->ForceNext();
    EXPECT_TRUE(network.IsViewSeen(AdFormat::Banner));
    run.stage.Run(3);
    run.stage.SavePicture("ad-banner");
    win();
    EXPECT_FALSE(network.Showing()) << "not in the first hour after the install";
    EXPECT_EQ(run.controller->DisplayLevelNumber(), 20);

    // A single frame of 3600 seconds takes the game past the first hour.
    run.stage.Frame(3600);
    win();
    ASSERT_TRUE(network.Showing());
    run.stage.SavePicture("ad-interstitial");
    TapClose();
    run.stage.Run(1);
    EXPECT_TRUE(network.Showing()) << "it can't be closed at once";
    run.stage.Run(5);
    TapClose();
    run.stage.Run(1);
    EXPECT_FALSE(network.Showing());
    EXPECT_TRUE(run.IsOpen("home")) << "it continues when the ad is closed";

    win();
    EXPECT_FALSE(network.Showing()) << "three minutes lie between two of them";

    EXPECT_TRUE(run.PlayFromHome());
    run.Open("restart");
    // The banner gives way while the restart window is open.
    EXPECT_FALSE(network.IsViewSeen(AdFormat::Banner));
    run.stage.SavePicture("ad-rectangle");
}

TEST_F(AdsTest, BannersAndRectanglesAppearAtTheirPosition) {
    const auto middleOf = [&](const char* ad) {
        run.stage.Frame();
        // Positions are only valid after a layout, so it is forced before the middle of the ad is
        // read.
        Canvas::LayOutAll();
        const auto* const paper = Scenes::Get().Lasting().FindChild(ad)->FindBelow<Button>();
        return paper->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f});
    };
    const glm::vec2 screen = Device::Get().ScreenSize();
    ads.Banner().Show("debug");
    EXPECT_EQ(middleOf("Banner"), glm::vec2(screen.x / 2, 75));
    ads.Banner().Show("debug", {.position = BannerPosition::Top});
    EXPECT_EQ(middleOf("Banner"), glm::vec2(screen.x / 2, screen.y - 75));
    ads.MRec().Show("debug");
    const glm::vec2 usual = middleOf("Rectangle");
    ads.MRec().Show("debug", {.coordinates{10, 20}});
    // One unit of the coordinates is three pixels here, and y counts downwards while screen points
    // count upwards: 10 and 20 become 30 and -60.
    EXPECT_EQ(middleOf("Rectangle"), usual + glm::vec2(30, -60));
}

TEST_F(AdsTest, BannersReportWhatBecomesOfThem) {
    // The network's answers are called directly, without waiting for a real expiry or failure.
    const auto& answers = Scenes::Get().Services().Get<TestAdNetwork>().Of(AdFormat::Banner);
    answers.OnExpiredReloaded("test-banner", 0.01);
    EXPECT_THAT(NewEvents(), ElementsAre("ad_expired", "ad_request_sent"));
    answers.OnDisplayFailed("test-banner");
    EXPECT_THAT(NewEvents(), ElementsAre("ad_show_failed ad_failed_to_show", "ad_request_sent"));
    // An answer for a unit that isn't the banner's own must be ignored.
    answers.OnClicked("another banner");
    EXPECT_THAT(NewEvents(), IsEmpty());
}

// Refuses until allows is set, and counts the results it is told of.
struct Rule final : BaseAdsRestriction {
    using BaseAdsRestriction::BaseAdsRestriction;
    bool Allows(const std::string&) override { return allows; }
    void ProcessAdShowResult(const AdShowResult&) override { ++results; }
    bool allows = false;
    int results = 0;
};

TEST_F(AdsTest, FirstRefusingRestrictionGivesTheReason) {
    Resolver& services = Scenes::Get().Services();
    Rule rule(AdFormat::Rewarded), another(AdFormat::Banner);
    // The rule for banners comes first and refuses too, but it has no say in a chain for rewarded
    // ads. The chain gets pointers to the rules, which are declared before it and so outlive it.
    const AdsRestrictionChain chain(AdFormat::Rewarded, false, {&another, &rule},
                                    services.Get<RemoteConfigProviderFactory>(),
                                    services.Get<StatsService>());
    EXPECT_EQ(chain.CanShow("claim").ToString(), "ad_restricted_by_rule");
    rule.allows = true;
    // With the rule out of the way, the next obstacle gives the reason.
    EXPECT_EQ(chain.CanShow("claim").ToString(), "ad_type_disabled");
    // A place with "debug" in its name passes although the type is disabled. The match is
    // case-sensitive, so "Debug" doesn't pass.
    EXPECT_TRUE(chain.CanShow("my debug claim"));
    EXPECT_FALSE(chain.CanShow("Debug"));
    chain.ProcessAdShowResult(AdShowResult::Success({"claim"}));
    EXPECT_EQ(rule.results, 1);
    EXPECT_EQ(another.results, 0);
}

// Ads without the game, with other settings.
class AdsStartTest : public FrameTest {
protected:
    // The service belongs to the scope kept in the fixture, so the reference is valid until the
    // test ends or Start is called again.
    AdsService& Start(std::string fallback, std::string analytics) {
        // The fallback is JSON stored as a text within JSON, so it is serialised to get its quotes
        // escaped.
        const std::map<std::string, std::string, std::less<>> settings = {
            {"Tarrowick/AdsSettings", R"({"enabledAdTypes": 15})"},
            {"Tarrowick/MaxAdsSettings", Json::Serialize(std::map<std::string, std::string>{
                                             {"adsConfigFallbackJson", std::move(fallback)}})},
            {"Tarrowick/DtdAnalytics", std::move(analytics)}};
        _game = Scope::Build("game", nullptr, [&](ContainerBuilder& builder) {
            RegisterOutside(builder, folder.Path(), folder.Path() / "values.json",
                            folder.Path() / "GameConfig.bin");
            // The lambda copies the settings because the local map is gone when Start returns. A
            // name that isn't in it yields no value.
            RegisterFramework(
                builder, folder.Path(), [settings](std::string_view name) -> std::optional<std::string> {
                    const auto found = settings.find(name);
                    return found == settings.end() ? std::nullopt : std::optional(found->second);
                });
            builder.Add<AdsService>();
        });
        return _game->Get<AdsService>();
    }

    // Declared before the scope, so the services are destroyed while their folder still exists.
    TemporaryFolder folder;

private:
    Scope::Owner _game;
};

TEST_F(AdsStartTest, WithoutAdUnitsAllAdsSeemPossibleButNoneAppears) {
    // The single brace is broken JSON, so no ad units can be read from it.
    AdsService& ads = Start("{", R"({"appsflyerDevKey": "key", "appsflyerAppID": "id"})");
    EXPECT_THAT(errors, HasSubstr("Ads are disabled for this session"));
    EXPECT_TRUE(ads.Interstitial().CanShow("end_game"));
    EXPECT_TRUE(ads.Banner().CanShow("banner"));
    EXPECT_EQ(ads.Banner().Show("banner").ToString(), "ad_type_disabled");
    EXPECT_EQ(ads.MRec().Show("debug").ToString(), "ad_type_disabled");
    const auto interstitial = ads.Interstitial().Show("end_game");
    PlayFrames(14);
    // Without ads the show still has to end, or its caller would wait forever. It does so after
    // more than 14 and at most 16 frames.
    EXPECT_FALSE(interstitial.IsOver());
    PlayFrames(2);
    EXPECT_TRUE(interstitial.IsOver());
    EXPECT_THAT(SentEvents(folder.Path()), IsEmpty());
    FrameLoop::Get().OnDelivery();
    EXPECT_EQ(SentEvents(folder.Path()).size(), 2u) << "attribution starts all the same";
}

TEST_F(AdsStartTest, AdsThatCannotStartAreReported) {
    // This time there is a banner unit, so the start gets as far as AppsFlyer, for which the
    // settings have no key. The error must reach both the log and the crash file.
    AdsService& ads =
        Start(R"({"banner": {"ad_unit": {"id_android": "banner"}}})", R"({"enabledServices": 1})");
    const char* const reason = "Initialize AppsFlyer before calling IAdsService Initialize";
    EXPECT_THAT(errors, HasSubstr(reason));
    EXPECT_THAT(folder.Read("Analytics/crashes.jsonl"), HasSubstr(reason));
    EXPECT_EQ(ads.Banner().Show("debug").ToString(), "ad_cant_be_shown");
}

// The coffee icon on the home screen checks every second whether an ad is available.
TEST(Ads, CheckingAvailabilityRequestsNoAds) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 25) run.controller->ForceNext();
    run.controller->HandleHomeScreen();
    // The network has no ads in this test, so each failed load in the log stands for one request.
    const auto count = [&] {
        return std::ranges::count_if(run.stage.LogLines(), [](const std::string& line) {
            return line.find("Unit test-rewarded load failed") != std::string::npos;
        });
    };
    run.stage.Run(5);
    const auto before = count();
    run.stage.Run(60);
    // A minute has about sixty checks. If each sent a request there would be about as many
    // failures; fewer than 8 leaves room for ordinary retries.
    EXPECT_LT(count() - before, 8);
}

}  // namespace

/*
 * Builds the calendar popup and runs it while it is open. MakePopup creates the fixed layout and
 * passes the objects that change through Parts to CalendarPresenter. The presenter draws cards,
 * milestones and buttons from snapshots of DailyLoginService and keeps no progress of its own. On
 * opening it draws the state, pays milestones still owed and polls for the next card. A claim is
 * first recorded by the service, then handed to RewardClaimFlow together with the animation that
 * ends by closing the popup.
 */
#include "ads-analytics/AdsManager.h"
#include "ads-analytics/RewardedAdsButton.h"
#include "engine/core/Log.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "framework/time/ITimeProvider.h"
#include "retention/calendar/DailyLoginService.h"
#include "retention/calendar/WeeklyLoginModule.h"
#include "retention/calendar/WeeklyRewardDayView.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "rewards/flights/BundleRewardFlyout.h"
#include "rewards/views/GiftBox.h"
#include "rewards/views/RewardView.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/kit/TimerView.h"
#include "ui-framework/kit/ViewTransition.h"

// Shared by the button and by the request for the ad, so that both refer to the same placement.
constexpr const char* Placement = "daily_login_2x";
constexpr int SmallCards = 6;  // plus a wide one for the last day
constexpr glm::vec2 SmallCard{290, 270}, WideCard{912, 268};
constexpr float CardsDown = 631, CardStep = 311, RowStep = 291, WideDown = 1212, ButtonsDown = 1464;
constexpr float BarWidth = 800, BarLeft = 70, BarDown = 320;
constexpr float BoxSize = 120, LastBoxSize = 156, BoxUp = 32;
constexpr float FillSeconds = 0.5f, ClosingSeconds = 0.2f;
// The bar and its milestones move up by this much while the clock is hidden, which fills the gap.
constexpr float UpWithoutTime = 42;

namespace {

struct Parts {
    Ref<TimerView> time;
    Ref<UIRect> track;
    Ref<Bar> bar;
    Ref<SceneObject> milestones, days;
    Ref<SceneObject> buttons, comeBack;  // one of them is shown
    Ref<Button> claim, doubled, close;
};

Template MakePopup() {
    return {"Calendar", [](SceneObject& root) {
                SceneObject& card = Kit::AddCard(
                    root, {.title = "calendar.title", .size{1000, 1640}, .up = 0, .isHeard = true});
                Parts parts;
                // The added rectangle fills the parent, so children are placed in the same area as
                // if they were the parent's own.
                const auto fill = [](SceneObject& object) -> SceneObject& {
                    object.Add<UIRect>(UIRect::Settings::Filling());
                    return object;
                };
                Kit::AddRowPlate(card, Kit::At({500, 277}, {912, 366}));
                parts.time = Kit::AddClockText(card, "UI/Timer/Clock", Kit::Figures.In(Kit::Quiet),
                                               Kit::At({500, 148}, {500, 60}))
                                 ->Object()
                                 .Add<TimerView>({.smartTerm = false});
                // The bar and the milestones share this parent, so that Show() can shift them
                // together.
                SceneObject& track = fill(card.AddChild("Track"));
                parts.track = *track.Find<UIRect>();
                parts.bar = Kit::AddBar(track, Kit::At({BarLeft + BarWidth / 2, BarDown}, {BarWidth, 52}));
                parts.milestones = fill(track.AddChild("Milestones"));
                parts.days = fill(card.AddChild("Days"));
                parts.days->Add<RowsTransition>();
                // The sample card exists only while the canvas is preparing. ShowDays() makes the
                // real ones and doesn't track this one in `_days`.
                if (Canvas::IsPreparing()) AddDayCard(*parts.days, Kit::Middle(SmallCard), 1, {SomeReward()});
                SceneObject& buttons = card.AddChild("Buttons");
                buttons.Add<UIRect>(Kit::Down(ButtonsDown, {1000, 200}));
                parts.buttons = buttons;
                parts.doubled =
                    Kit::AddButton(buttons, "x2", Kit::Middle({400, 160}, {-240, 0}),
                                   {.tones = Kit::IronBlue, .icon = "hud/icon_ad", .rests = true});
                parts.doubled->Object().Add<RewardedAdsButton>({.placement = Placement});
                parts.claim =
                    Kit::AddButton(buttons, "claim", Kit::Middle({472, 160}, {216, 0}), {.rests = true});
                parts.comeBack =
                    Kit::AddText(card, "calendar.come_back", Kit::Title, Kit::Down(ButtonsDown, {900, 100}))
                        ->Object();
                parts.close = Kit::AddCloseButton(card);
                root.Add<ViewOf<Parts>>(parts);
            }};
}

// Each refresh destroys and rebuilds cards and milestones rather than updating them. Code that
// waits must therefore expect that objects it held before are gone afterwards.
class CalendarPresenter final : public PresenterBase<Parts> {
public:
    CalendarPresenter(ViewOf<Parts>& view, DailyLoginService& login, RewardHandler& rewardHandler,
                      RewardClaimFlow& claims, AdsManager& ads, ITimeProvider& time, AudioManager& audio,
                      WeeklyLoginModule& calendar)
        : PresenterBase(view),
          _login(login),
          _rewardHandler(rewardHandler),
          _claims(claims),
          _ads(ads),
          _time(time),
          _audio(audio),
          _calendar(calendar) {}

private:
    // Describes a milestone as it was at the last Show(). `isClaimed` isn't updated when the
    // reward is paid later, and `box` is null if no reward view contains a gift box.
    struct Milestone {
        int threshold;
        bool isClaimed;
        Rewards rewards;
        Ref<SceneObject> tick, number;
        Ref<GiftBox> box;
    };

    void OnInitialize() override {
        Listen(View().close->OnClicked, &CalendarPresenter::Close);
        Listen(View().claim->OnClicked, [this] { Claim(false); });
        Listen(View().doubled->OnClicked, [this] { ClaimDoubled().Forget(); });
        // Must come before PayReachedMilestones(), which animates the entries made here. They are
        // read while the owed milestones still count as unclaimed, and that is how they are
        // recognized afterwards.
        Show();
        PayReachedMilestones().Forget();
        WaitForCard().Forget();
    }

    // Midnight may pass while the calendar is open, and the next card may come.
    Task<> WaitForCard() {
        // The first check happens at once and the next ones a second apart. Until a card is
        // claimable, each pass also renews the text, which depends on the date.
        for (;; co_await UnscaledSeconds(1, Token())) {
            const DailyLoginSnapshot calendar = _login.Read();
            if (calendar.isNextCardClaimable) break;
            ShowButtons(calendar);
        }
        // Hidden buttons mean that the card became claimable while the popup was open, so
        // everything is redrawn. If it was claimable from the start, Show() has already drawn it.
        if (!View().buttons->IsSwitchedOn()) Show();
    }

    // Draws everything from a single snapshot, so that cards, bar and buttons agree with each
    // other.
    void Show() {
        const DailyLoginSnapshot calendar = _login.Read();
        ShowDays(calendar);
        ShowMilestones(calendar);
        ShowButtons(calendar);
        // The cycle starts with its first claim. Before that there is no running time to show, so
        // the clock is hidden together with its parent.
        View().time->Object().Parent()->SetActive(calendar.isCycleStarted);
        View().track->SetPosition({0, calendar.isCycleStarted ? 0 : UpWithoutTime});
        View().time->SetEndTime(_time.Now() + calendar.timeUntilReset);
        _login.MarkMilestoneProgressShown();
    }

    void ShowDays(const DailyLoginSnapshot& calendar) {
        for (const auto& day : _days) day->Object().Destroy();
        _days.clear();
        // Runs through seven cards, as the index SmallCards stands for the wide one. Indices start
        // at 0 but card numbers at 1, hence `i + 1` below.
        for (int i = 0; i <= SmallCards; ++i) {
            // Small cards fill two rows of three. Card 5 has i = 4, so it is in column 4 % 3 = 1
            // and row 4 / 3 = 1, at x = 500 and y = 631 + 291 = 922.
            const auto place =
                i == SmallCards
                    ? Kit::At({500, WideDown}, WideCard)
                    : Kit::At({500 + CardStep * float(i % 3 - 1), CardsDown + RowStep * float(i / 3)},
                              SmallCard);
            _days.emplace_back(AddDayCard(*View().days, place, i + 1, _login.GetCardRewards(i + 1)));
        }
        for (int i = 0; i <= SmallCards; ++i) _days[std::size_t(i)]->Show(calendar.GetCardState(i + 1));
    }

    void ShowMilestones(const DailyLoginSnapshot& calendar) {
        // Relies on `number` being a direct child of the milestone's root: destroying that parent
        // removes the rewards, the tick and the number at once.
        for (const Milestone& milestone : _milestones) milestone.number->Parent()->Destroy();
        _milestones.clear();
        // Must be set before the milestones are added, since PartOf() places them. The minimum of
        // 1 keeps it from dividing by zero.
        _mostCards = std::max(calendar.MaxMilestoneThreshold(), 1);
        for (const auto& [threshold, isClaimed] : calendar.milestones)
            AddMilestone(threshold, isClaimed, threshold == _mostCards ? LastBoxSize : BoxSize);
        View().bar->SetShown(PartOf(calendar.collectedCards));
    }
    // Converts a number of cards to a share of the bar, whose full length is the highest
    // threshold. With a highest threshold of 7, 3 cards fill 3 / 7, about 43%.
    float PartOf(int cards) const { return float(cards) / float(_mostCards); }

    void AddMilestone(int threshold, bool isClaimed, float size) {
        SceneObject& place = View().milestones->AddChild("Milestone");
        // Centres the milestone over its point on the bar. With a highest threshold of 7,
        // threshold 4 is at 70 + 800 * 4 / 7, about 527, and threshold 7 at 870, the bar's right
        // end.
        place.Add<UIRect>(
            Kit::At({BarLeft + BarWidth * PartOf(threshold), BarDown - BoxUp}, glm::vec2(size)));
        // The offset grows with the box, so the number stays under it at both sizes: 76.4 below
        // the centre for a size of 120, about 89.7 for 156.
        const auto below = [size](glm::vec2 room) { return Kit::Middle(room, {0, -0.37f * size - 32}); };
        Milestone milestone{
            .threshold = threshold, .isClaimed = isClaimed, .rewards = _login.GetMilestoneRewards(threshold)};
        for (const RewardInfo& reward : milestone.rewards)
            AddRewardView(place, reward, RewardStyle::Default, UIRect::Settings::Filling());
        // Stays null if the rewards couldn't be resolved or none of their views has a box. Later
        // uses check for that.
        milestone.box = place.FindBelow<GiftBox>(true);
        if (!milestone.box)
            Log::Error("[WeeklyReward] No reward view spawned for milestone {}, rewards count: {}", threshold,
                       milestone.rewards.size());
        const auto number = Kit::AddTag(place, below({60, 54}), 38);
        number->SetText(std::to_string(threshold));
        milestone.number = number->Object().Parent();
        milestone.tick = Kit::AddIcon(place, "ui/tick", below({54, 54}))->Object();
        ShowClaimed(milestone, isClaimed);
        _milestones.push_back(std::move(milestone));
    }
    // Swaps the number for the tick. It changes only scene objects, so it also works with a copy
    // of a milestone.
    static void ShowClaimed(const Milestone& milestone, bool isClaimed) {
        milestone.tick->SetActive(isClaimed);
        milestone.number->SetActive(!isClaimed);
        if (isClaimed && milestone.box) milestone.box->ShowEmpty();
    }

    void ShowButtons(const DailyLoginSnapshot& calendar) {
        View().buttons->SetActive(calendar.isNextCardClaimable);
        View().comeBack->SetActive(!calendar.isNextCardClaimable);
        const DateTime now = _time.Now();
        // True if the cycle resets later on this same date. A cycle begun on Monday at 15:00
        // resets the next Monday at 15:00, so on that day at 10:00 the remaining 5 hours end on
        // the same date.
        const bool isLater = (now + calendar.timeUntilReset).Date() == now.Date();
        Kit::SetTerm(*View().comeBack, isLater ? "calendar.later" : "calendar.come_back");
        View().claim->SetInteractable(true);
        View().doubled->Object().SetActive(calendar.claim2xEnabled);
        if (calendar.claim2xEnabled) return;
        // Without the doubling button the claim button takes the middle of the row and grows from
        // 472 to 600.
        UIRect& claim = *View().claim->Object().Find<UIRect>();
        claim.SetPosition({0, 0});
        claim.SetSize({600, 160});
    }

    // Retries milestones whose reward wasn't available when they were reached.
    Task<> PayReachedMilestones() {
        // Limits the animation below to milestones that had been reached at this moment.
        const int cards = _login.Read().collectedCards;
        const Rewards rewards = _login.ClaimMilestoneReward();
        if (rewards.empty()) co_return;
        // The service has already saved these milestones as claimed, so they are granted before
        // the animation, which closing the popup can interrupt.
        if (const auto result = _rewardHandler.Grant(rewards); !result)
            Log::Error("[Calendar] {} can't be paid: {}", Describe(rewards), result.Error());
        for (const Milestone& milestone : std::vector(_milestones)) {  // copied: Show() may rebuild it
            // Entries claimed before Show() have nothing to animate. Those whose reward couldn't
            // be resolved have no box and are skipped too.
            if (milestone.isClaimed || milestone.threshold > cards || !milestone.box) continue;
            co_await milestone.box->Shake(Token());
            // Show() may have destroyed the box during the shake. The rebuilt milestones already
            // appear as claimed, so the rest of the animation is dropped.
            if (!milestone.box) co_return;
            ShowClaimed(milestone, true);
            for (const RewardInfo& reward : milestone.rewards)
                if (const auto* bundle = std::get_if<BundleRewardInfo>(&reward))
                    co_await PlayBundleFlyout(*bundle, *milestone.box->Object().Find<UIRect>(), Token());
        }
    }

    // Midnight may pass during the ad. The ad then also saves the streak, so no second one is needed.
    Task<> ClaimDoubled() {
        // The flag is tested before the ad starts, so no ad is shown while a claim is running. An
        // ad that isn't completed with success claims nothing.
        if (_isClaiming || !co_await _ads.ShowRewardedAd(Placement)) co_return;
        // If the last claim was on Monday and the ad runs from Tuesday into Wednesday, two days
        // have passed and the card locks. Unlocking must come before Claim(), which would get no
        // reward otherwise.
        if (_login.Read().isLapsePending) _login.UnlockRecovery();
        Claim(true);
    }

    // Rewards are granted at once and animated after the calendar has closed.
    void Claim(bool isDoubled) {
        // A second tap ends here. The flag is released only if the claim fails and the popup stays
        // open.
        if (std::exchange(_isClaiming, true)) return;
        // Read before claiming, because the claim moves the next card on by one.
        const int day = _login.Read().NextCard();
        Rewards rewards = _login.ClaimDayReward(isDoubled);
        // The day changed while the popup was open and the streak has lapsed. The popup closes and
        // the calendar is asked to open again. `_isClaiming` stays set, so the closing popup
        // accepts no other claim.
        if (rewards.empty() && _login.Read().isLapsePending) {
            _calendar.OpenAnew();
            Close();
            return;
        }
        // Nothing was claimed for another reason, for example because the calendar was disabled or
        // the reward isn't in the config. The popup is redrawn and can be used again.
        if (rewards.empty()) {
            _isClaiming = false;
            Show();
            return;
        }
        // Must follow ClaimDayReward(), since the card just collected may be the one that reaches
        // a milestone.
        const Rewards milestones = _login.ClaimMilestoneReward();
        rewards.insert(rewards.end(), milestones.begin(), milestones.end());
        _login.MarkMilestoneProgressShown();
        _audio.PlaySound(AudioType::Reward);
        _claims.ClaimAsync(std::move(rewards), {.showAfter = PlayClaim(day, isDoubled)}).Forget();
    }

    Task<> PlayClaim(int day, bool isDoubled) {
        const CancellationToken token = Token();
        token.ThrowIfCancelled();
        View().claim->SetInteractable(false);
        View().doubled->SetInteractable(false);
        View().doubled->Object().Find<RewardedAdsButton>()->SetEnabled(false);
        // Small cards play their claim animation, while the wide last one just changes its state.
        // A higher number touches no card and only fills the bar.
        if (day <= SmallCards) {
            WeeklyRewardDayView& card = *_days[std::size_t(day - 1)];
            if (isDoubled) co_await card.MultiplyRewards(2);
            co_await card.PlayClaimAsync(token);
        } else if (day == SmallCards + 1) {
            _days.back()->Show(DailyCardState::Collected);
        }
        // `day` equals the number of collected cards after this claim, so the bar ends where the
        // next Show() would draw it.
        co_await View().bar->ShowUpTo(PartOf(day), FillSeconds).Unscaled().Wait(token);
        Close();
        // Takes no token, unlike the wait above, so that closing doesn't cut it short. The task
        // ends once the popup has had its time to disappear.
        co_await UnscaledSeconds(ClosingSeconds);
    }

    DailyLoginService& _login;
    RewardHandler& _rewardHandler;
    RewardClaimFlow& _claims;
    AdsManager& _ads;
    ITimeProvider& _time;
    AudioManager& _audio;
    WeeklyLoginModule& _calendar;
    std::vector<Ref<WeeklyRewardDayView>> _days;
    std::vector<Milestone> _milestones;
    // Starts at 1 so that PartOf() has a valid divisor even before the first Show().
    int _mostCards = 1;
    bool _isClaiming = false;
};

}  // namespace

ViewEntry CalendarPopup() {
    return MakeView<Parts, CalendarPresenter>(CalendarViewId, ViewKind::Popup, MakePopup(),
                                              {.layer = ViewLayer::Overlay});
}

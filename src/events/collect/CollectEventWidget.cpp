/*
 * Builds the home screen's widget for the collect event and adds two steps to that screen's flow:
 * one plays the gems won in a level, the other opens the intro. Show reads the model and keeps a
 * won level's result in _gain, so the bar stays at the old progress until ExecuteAsync plays it.
 * Play then fills the bar tier by tier and pays each tier's reward, and whatever is left is
 * granted when it ends. FollowTime watches the end of the current event beside all this. Both
 * intro paths share the model's pending mark, which keeps them from opening the popup twice.
 */
#include "engine/core/Attempt.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "events/collect/CollectEventModel.h"
#include "events/collect/CollectEventProgressBarView.h"
#include "events/collect/CollectEventViews.h"
#include "framework/time/ITimeProvider.h"
#include "liveops/rewards/RewardService.h"
#include "retention/calendar/WeeklyLoginModule.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "rewards/flights/RewardContainer.h"
#include "screens/home/HomeScreen.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"
#include "ui-framework/navigation/ViewFlow.h"

// Seconds between a tier's reward and the draining of the bar.
constexpr float TierPause = 0.2f;
constexpr double LookSeconds = 1;  // interval between checks of the time

namespace {

// Needs a distinct type, as it shares the home screen's container.
struct WidgetParts {
    // Show switches `widget` off and on; the view itself sits on its parent, which stays active.
    Ref<SceneObject> widget, badge;
    Ref<CollectEventProgressBarView> bar;
    Ref<Button> open, info;
};

class CollectEventWidgetPresenter final : public PresenterBase<WidgetParts>, public IViewFlowStep {
public:
    // Show, the flow step and FollowTime work on the same _gain, _gainRun and _endTime, so a
    // change to one of them has to be checked against the other two.
    CollectEventWidgetPresenter(ViewOf<WidgetParts>& view, CollectEventModel& events, ITimeProvider& time,
                                RewardService& rewards, RewardHandler& rewardHandler, RewardClaimFlow& claims,
                                WeeklyLoginModule& calendar, Navigation& navigation)
        : PresenterBase(view),
          _events(events),
          _time(time),
          _rewards(rewards),
          _rewardHandler(rewardHandler),
          _claims(claims),
          _calendar(calendar),
          _navigation(navigation) {}

    // Plays the progress of the won level. Errors are contained so that the flow's other steps still run.
    Task<ViewFlowStepResult> ExecuteAsync(CancellationToken token) override {
        // The event is read afresh, as the run may have changed since Show stored the result. A
        // gain of another run isn't played.
        const auto event = _events.GetCurrentEvent();
        if (event && _gain && event->run == _gainRun) {
            // Must be declared before Play is awaited: its destructor runs when this block is
            // left, after the tiers that Play has paid itself.
            const RestIsPaid rest{_events};
            co_await Attempt("CollectEventWidget", Play(*event, *_gain, std::move(token)));
        }
        // From now on Show stores no more gains. Both this and the reset must come before Show,
        // which would otherwise leave the bar as it is for a gain of the same run.
        _hasPlayed = true;
        _gain.reset();
        Show();
        co_return ViewFlowStepResult::Continue;
    }

private:
    // Grants the remaining rewards even if the animation fails or is cancelled.
    struct RestIsPaid {
        CollectEventModel& events;
        ~RestIsPaid() { events.GrantPendingRewards(); }
    };

    void OnInitialize() override {
        Listen(View().open->OnClicked, [this] { _navigation.OpenPopup(CollectEventViewId); });
        Listen(View().info->OnClicked, [this] {
            _events.MarkInfoSeen();
            ShowBadge();
            _navigation.OpenPopup(CollectEventInfoViewId);
        });
        Listen(_events.OnRunChanged, &CollectEventWidgetPresenter::Show);
        Listen(_events.OnGemsChanged, &CollectEventWidgetPresenter::Show);
        Show();
        // Runs beside the presenter without being awaited. The loop has no exit of its own and
        // ends through Token().
        FollowTime().Forget();
    }

    // Until the flow reaches this step, the bar keeps showing the old progress; flying gems then fill it.
    void Show() {
        // The result is taken on every call, even without an event or after the step has played.
        // In those cases it is dropped and the bar goes straight to the current state.
        const auto event = _events.GetCurrentEvent();
        const auto gain = _events.TryTakeLevelResult();
        if (!event) {
            _gain.reset();
        } else if (gain && !_hasPlayed) {
            _gain = gain;
            _gainRun = event->run;
            // Puts the bar at the state before the level, from which Play starts.
            View().bar->Show(event->At(gain->tierBefore, gain->gemsBefore));
        } else if (!_gain || _gainRun != event->run) {
            // Reached without a gain of this run. While one is held, no branch applies, so a
            // change of gems doesn't make the bar jump ahead of its animation.
            _gain.reset();
            if (event->isActive) View().bar->Show(*event);
        }
        // An event that has ended stays visible while it still has a gain to play.
        View().widget->SetActive(event && (event->isActive || _gain));
        _endTime = event ? event->endTime : DateTime();
        ShowBadge();
    }

    void ShowBadge() { View().badge->SetActive(!_events.IsInfoSeen()); }

    // Only a reward waits until the gems that flew in are counted.
    Task<> Play(CollectEvent event, CollectEventLevelResult gain, CancellationToken token) {
        CollectEventProgressBarView& bar = *View().bar;
        if (gain.tierAfter > gain.tierBefore) co_await bar.WaitForChunksAsync(token);
        // Gems that flew in may have filled the bar already. With 4 gems before the level and 7 on
        // the bar, it goes on from 7 and doesn't fall back.
        int gems = std::max(gain.gemsBefore, bar.Gems());
        // Going from tier 1 to tier 3 fills and pays tiers 1 and 2, then the code below shows tier
        // 3 from 0. Without a new tier the loop is skipped and `gems` is kept. The bound keeps the
        // index inside `tiers`.
        for (int tier = gain.tierBefore; tier < std::min(gain.tierAfter, int(event.tiers.size())); ++tier) {
            bar.Show(event.At(tier, gems));
            co_await bar.FillAsync(event.tiers[std::size_t(tier)].required, token);
            co_await Pay(event.tiers[std::size_t(tier)].rewardId, token);
            co_await UnscaledSeconds(TierPause, token);
            co_await bar.DrainAsync(token);
            gems = 0;
        }
        // After the last tier there is no next one to show.
        if (gain.tierAfter >= int(event.tiers.size())) co_return;
        bar.Show(event.At(gain.tierAfter, gems));
        co_await bar.FillAsync(gain.gemsAfter, token);
    }

    Task<> Pay(RewardId id, CancellationToken token) {
        // A reward that is no longer pending is neither granted nor animated again.
        if (!_events.TakePendingReward(id)) co_return;
        Rewards rewards = _rewards.GetRewardsOrNone(id);
        const auto isBundle = [](const RewardInfo& reward) {
            return std::holds_alternative<BundleRewardInfo>(reward);
        };
        // A single bundle sends the whole list through the claim flow; the bar's own animation
        // serves lists without one.
        if (std::ranges::any_of(rewards, isBundle)) {
            co_await _claims.ClaimAsync(std::move(rewards), {}, token);
        } else {
            // Granted before the animation, so cancelling that doesn't lose the reward.
            _rewardHandler.Grant(rewards);
            co_await View().bar->PlayRewardClaimAsync(token);
        }
    }

    // Opens the intro when a cooldown ends on this screen. If the calendar covers it, the intro waits until
    // home opens again.
    Task<> FollowTime() {
        // The first check runs at once. `continue` still passes through the wait, so the loop
        // never spins.
        for (;; co_await UnscaledSeconds(LookSeconds, Token())) {
            // Past the end, Show fetches the current event and its end time. Until that lies in
            // the future, this repeats every second.
            if (!_endTime.IsSet() || _time.Now() < _endTime) continue;
            Show();
            if (!_events.IsIntroPending() || _calendar.IsOpen()) continue;
            // Marked before opening, so that the next pass doesn't open the popup again.
            _events.MarkIntroShown();
            _navigation.OpenPopup(CollectEventStartViewId);
        }
    }

    CollectEventModel& _events;
    ITimeProvider& _time;
    RewardService& _rewards;
    RewardHandler& _rewardHandler;
    RewardClaimFlow& _claims;
    WeeklyLoginModule& _calendar;
    Navigation& _navigation;
    std::optional<CollectEventLevelResult> _gain;  // not animated yet
    // The run that _gain belongs to; without a gain it has no meaning.
    int _gainRun = 0;
    bool _hasPlayed = false;
    DateTime _endTime;
};

class ShowCollectEventIntroStep final : public IViewFlowStep, public Kept {
public:
    ShowCollectEventIntroStep(IHomeEntrance& home, CollectEventModel& events, WeeklyLoginModule& calendar,
                              Navigation& navigation)
        : _home(home), _events(events), _calendar(calendar), _navigation(navigation) {}

    Task<ViewFlowStepResult> ExecuteAsync(CancellationToken token) override {
        const auto event = _events.GetCurrentEvent();
        // With the calendar open the intro isn't marked as shown, so it stays pending for a later
        // visit.
        if (event && _events.IsIntroPending() && !_calendar.IsOpen()) {
            // Comes before the mark: if the wait is cancelled, the intro is still pending.
            co_await _home.WaitUntilSeen(token);
            _events.MarkIntroShown();
            co_await _navigation.OpenPopupAsync(CollectEventStartViewId, token);
        }
        co_return ViewFlowStepResult::Continue;
    }

private:
    IHomeEntrance& _home;
    CollectEventModel& _events;
    WeeklyLoginModule& _calendar;
    Navigation& _navigation;
};

}  // namespace

void AddCollectEventWidget(SceneObject& safeArea) {
    SceneObject& place = safeArea.AddChild("CollectEvent");
    place.Add<UIRect>(Kit::Down(238, {604, 160}));
    SceneObject& widget = place.AddChild("Widget");
    widget.Add<UIRect>(UIRect::Settings::Filling());
    WidgetParts parts{.widget = widget};
    parts.open = Kit::AddPressable(widget, UIRect::Settings::Filling());
    SceneObject& panel = Kit::AddPanel(parts.open->Object(), UIRect::Settings::Filling(), 58, 12);
    CollectEventProgressBarView& bar = AddCollectEventBar(panel, {.gem = Kit::At({72, 80}, {104, 104}),
                                                                  .bar = Kit::At({302, 56}, {328, 52}),
                                                                  .reward = Kit::At({530, 66}, {100, 100}),
                                                                  .time = Kit::At({302, 121}, {328, 46})});
    // The name has to match the child that AddCollectEventBar creates.
    bar.Object().FindChild("Gem")->Add<RewardContainer>({.type = RewardContainerType::CollectEvent});
    parts.bar = bar;
    parts.info = Kit::AddRoundButton(widget, "ui/icon_info", Kit::At({570, 165}, {70, 70}), Kit::IronBlue);
    parts.badge = Kit::AddBadge(parts.info->Object(), Kit::Middle({34, 34}, {28, 28}), {});
    // Added last, as the parts are moved into it, and to `place`, as Show deactivates `widget`.
    place.Add<ViewOf<WidgetParts>>(std::move(parts));
}

void RegisterCollectEventWidget(ContainerBuilder& home) {
    // Both interfaces have to lead to one object, since the step plays the gain that the
    // presenter's Show has stored.
    AddPresenter<WidgetParts, CollectEventWidgetPresenter>(home).As<IPresenter, IViewFlowStep>();
}

void RegisterCollectEventIntroStep(ContainerBuilder& home) {
    home.Add<ShowCollectEventIntroStep>().As<IViewFlowStep>();
}

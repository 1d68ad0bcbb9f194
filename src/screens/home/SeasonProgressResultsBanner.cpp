/*
 * Shows the season's tokens on the way to the next reward and replays what a win has added. The
 * season service already holds the state after the win, so the state before it is worked out by
 * taking off this level's tokens and the new claims. PrepareForHomeScreen() shows the stored state
 * directly. After a win, Prepare() must come first, as it stores the new claims that CountUp()
 * presents, and ShowCounted() last, as it enables the button. Without pass tiers the banner counts
 * this level's tokens up to their cap instead.
 */
#include "screens/home/SeasonProgressResultsBanner.h"

#include "engine/container/Resolver.h"
#include "engine/core/Tween.h"
#include "engine/device/Device.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "events/season/SeasonService.h"
#include "events/season/SeasonViews.h"
#include "framework/texts/LocalText.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/chests/ChestOverlay.h"
#include "rewards/flights/RewardFlights.h"
#include "rewards/views/RewardView.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"

#include <algorithm>

constexpr float CountSeconds = 0.3f, MinStopSeconds = 0.02f, CountScale = 0.04f;
constexpr Color Slot = Rgb(0xDDE3F6);
constexpr const char *RunningTitle = "Season", *CompleteTitle = "season.complete";

SeasonProgressResultsBanner& AddSeasonBanner(SceneObject& parent, UIRect::Settings place) {
    SceneObject& banner = parent.AddChild("Season");
    banner.Add<UIRect>(place);
    SeasonProgressResultsBanner::Settings parts;
    parts.button = Kit::AddPressable(banner, UIRect::Settings::Filling());
    SceneObject& panel = parts.button->Object();
    Kit::AddPanel(panel, UIRect::Settings::Filling(), 58, 12);
    parts.token = Kit::AddIcon(panel, {}, Kit::At({84, 86}, {124, 124}));
    parts.bar = Kit::AddBar(panel, Kit::At({386, 91}, {452, 52}), Kit::IronBlue);
    parts.count = Kit::AddText(panel, {}, Kit::TextLook{.size = 36}, Kit::At({386, 91}, {440, 52}));
    parts.total =
        Kit::AddText(panel, "season.total", Kit::Least.Left().In(Kit::Quiet), Kit::At({352, 143}, {368, 44}))
            ->Object();
    parts.title =
        Kit::AddText(panel, RunningTitle, Kit::Hint.Left(), Kit::At({302, 38}, {272, 46}))->Object();
    parts.gain = Kit::AddText(panel, {}, Kit::Figures.Right(), Kit::At({577, 141}, {70, 50}));
    AddSeasonCountdown(panel, Kit::Hint, Kit::At({529, 38}, {170, 46}));
    parts.offline =
        Kit::AddIcon(panel, "home/icon_offline", Kit::At({40, 38}, {48, 48}), Kit::Warning)->Object();
    // The slot and the tick lie at the same place, each with its own plate. The tick is added
    // later and so covers the slot when the season is complete.
    const auto addSlot = [&panel]() -> SceneObject& {
        SceneObject& slot = panel.AddChild("Slot");
        slot.Add<UIRect>(Kit::At({696, 86}, {124, 128}));
        Kit::AddPlate(slot, UIRect::Settings::Filling(), 34, Slot);
        return slot;
    };
    parts.slot = addSlot();
    parts.tick = addSlot();
    Kit::AddIcon(*parts.tick, "ui/tick", Kit::Middle({92, 92}));
    return banner.Add<SeasonProgressResultsBanner>(std::move(parts));
}

void SeasonProgressResultsBanner::Inject(Resolver& from) {
    from.Fill(_season);
    from.Fill(_rewards);
    from.Fill(_navigation);
    from.Fill(_views);
    from.Fill(_flights);
    from.Fill(_levels);
    from.Fill(_audio);
}

void SeasonProgressResultsBanner::OnCreate() {
    Listen(_settings.button->OnClicked, [this] {
        _audio->PlaySound(AudioType::Button);
        _navigation->OpenPopup(SeasonViewId);
    });
}

// The season can end while the banner is visible or the app is in the background. The gains of a win are
// counted up first, and the season's screen keeps showing its season until it closes.
void SeasonProgressResultsBanner::OnUpdate() {
    // The button also serves as the sign that no count is pending: ShowLook() disables it and
    // ShowCounted() enables it again.
    if (_season->TimeLeft() > TimeSpan{} || !_settings.button->IsInteractable() ||
        _views->IsOpen(SeasonViewId))
        return;
    _season->Refresh();
    PrepareForHomeScreen();
}

bool SeasonProgressResultsBanner::IsOn(int levelNumber) const {
    // The look is checked first, because ShowLook() dereferences it without asking again.
    return _season->Presentation() && levelNumber >= _season->Config().ResultsBannerFrom();
}

std::int64_t SeasonProgressResultsBanner::Tokens() const {
    // With a pass this is the whole wallet, otherwise this level's tokens up to their cap.
    return _season->Pass().Tiers().empty()
               ? std::min<std::int64_t>(_season->CollectedThisLevel(), _season->ProgressCapThisLevel())
               : _season->Wallet();
}

std::int64_t SeasonProgressResultsBanner::TokensBeforeWin() const {
    // A wallet of 120 with 30 from this level gives 90. Without a pass, 30 collected under a cap
    // of 20 would give 20 - 30 = -10, hence the lower limit of 0.
    return std::max<std::int64_t>(Tokens() - _season->CollectedThisLevel(), 0);
}

SeasonPassSegment SeasonProgressResultsBanner::SegmentAt(std::int64_t tokens) const {
    // Without tiers there is nothing to divide the way into, so one segment up to the level's cap
    // stands for all of it.
    const SeasonPassMilestoneProgress pass = _season->Pass();
    return pass.Tiers().empty() ? SeasonPassSegment{.to = _season->ProgressCapThisLevel()}
                                : pass.SegmentAt(double(tokens));
}

void SeasonProgressResultsBanner::ShowLook() {
    const SeasonPresentationEntry& look = *_season->Presentation();
    _settings.token->SetSprite(look.token);
    Canvas::Prepare({look.picture});  // preloads the popup a tap opens
    _settings.offline->SetActive(!Device::Get().IsOnline());
    _settings.bar->SetTones(Kit::UnderInk(look.tones));
    _settings.gain->SetTint(look.tones.deep);
    // Clears what an earlier count left behind. The gain returns at the end of CountUp(), the
    // total in ShowCounted().
    _settings.gain->SetText({});
    _settings.total->SetActive(false);
    _settings.button->SetInteractable(false);
}

void SeasonProgressResultsBanner::Show(const SeasonPassSegment& segment, double wallet) {
    // The wallet is a double because CountUp() passes values between whole tokens.
    const auto [has, needs] = segment.CountAt(wallet);
    // Without a pass, the season is complete once all tokens of the level are collected.
    const bool isComplete = segment.isComplete || (_season->Pass().Tiers().empty() && has == needs);
    _settings.bar->SetShown(segment.FillAt(wallet));
    _settings.count->SetText(fmt::format("{}/{}", has, needs));
    // Depends on the segment's own flag, not on isComplete: without a pass, a full "20/20" stays
    // visible beside the tick.
    _settings.count->Object().SetActive(!segment.isComplete);  // it would be 1/1
    _settings.tick->SetActive(isComplete);
    Kit::SetTerm(*_settings.title, isComplete ? CompleteTitle : RunningTitle);
}

void SeasonProgressResultsBanner::ShowNextReward(std::uint32_t claims) {
    // The previous view is destroyed first, or the views would pile up in the slot.
    if (_nextReward) _nextReward->Destroy();
    // The claims are a parameter, so that callers can ask what came next at an earlier point of
    // the win. They hold one bit per tier.
    const RewardId next = _season->Pass().NextReward(claims);
    const auto rewards = next ? _rewards->GetRewardsOrNone(next) : Rewards();
    _settings.slot->SetActive(!rewards.empty());
    if (!rewards.empty())
        _nextReward = AddRewardView(*_settings.slot, rewards.front(), RewardStyle::Default,
                                    Kit::Middle({96, 96}, {-4, 4}))
                          .Object();
}

void SeasonProgressResultsBanner::PrepareForHomeScreen() {
    // On a plain visit the banner needs a pass with tiers. Prepare() also shows it without one,
    // for the tokens of the level.
    Object().SetActive(IsOn(_levels->GetCurrentLevelNumber()) && !_season->Pass().Tiers().empty());
    if (!Object().IsSwitchedOn()) return;
    ShowLook();
    ShowCounted();
}

void SeasonProgressResultsBanner::ShowCounted() {
    if (!Object().IsSwitchedOn()) return;
    const SeasonPassMilestoneProgress pass = _season->Pass();
    const std::int64_t wallet = _season->Wallet();
    ShowNextReward(pass.Claims());
    // Without tiers SegmentAt() ignores its argument, so 0 is as good as any other.
    Show(pass.Tiers().empty() ? SegmentAt(0) : pass.ClaimedSegment(), double(Tokens()));
    const int levels = pass.LevelsWithTokens();
    LocalText& total = *_settings.total->Find<LocalText>();
    // More than one level takes the plural text, exactly one the singular, and none the text
    // without levels.
    total.SetTerm(levels > 1 ? "season.total_levels" : levels == 1 ? "season.total_level" : "season.total");
    total.SetParameters({{"total", std::to_string(wallet)}, {"levels", std::to_string(levels)}});
    total.Object().SetActive(wallet > 0);
    _settings.button->SetInteractable(true);
}

bool SeasonProgressResultsBanner::Prepare(SeasonMilestoneRewardFxModel milestone) {
    _newClaims = milestone.newClaimsMask;
    // Without tiers the check below uses the level before the current one: if the banner starts
    // from level 10, it stays hidden at current level 10 and shows from 11.
    const SeasonPassMilestoneProgress pass = _season->Pass();
    // The win that unlocks a pass already announces it, still without tokens.
    Object().SetActive(IsOn(_levels->GetCurrentLevelNumber() - (pass.Tiers().empty() ? 1 : 0)));
    Object().SetScale(0);
    if (!Object().IsSwitchedOn()) return false;
    ShowLook();
    const std::int64_t start = TokensBeforeWin();
    // Removes the bits of this win, so that the slot shows the reward that was next before it.
    // Claims 0111 with 0100 new become 0011.
    ShowNextReward(pass.Claims() & ~_newClaims);
    Show(SegmentAt(start), double(start));
    // Hides the rewards of newly claimed tiers that lie above the starting count, as Present()
    // will fly them in when the count gets there. Tiers at or below the start aren't hidden.
    for (int tier = 0; tier < int(pass.Tiers().size()); ++tier)
        if (_newClaims >> tier & 1 && pass.ThresholdOf(tier) > start) RewardFlights::Hide(RewardsOf(tier));
    return true;
}

Task<> SeasonProgressResultsBanner::CountUp(CancellationToken token) {
    const SeasonPassMilestoneProgress pass = _season->Pass();
    const std::int64_t start = TokensBeforeWin(), end = Tokens();
    // Without a gain there is no punch, no popup and no "+0".
    if (start >= end) co_return;
    PunchBy(Object(), CountScale, CountSeconds, 8).Unscaled();
    // Starts from the claims before the win and takes in one tier at a time, so that the slot
    // moves on in step with the count.
    std::uint32_t claims = pass.Claims() & ~_newClaims;
    std::int64_t from = start;
    for (const std::int64_t stop : pass.StopsBetween(start, end)) {
        // The segment is fixed for the whole stretch, so the bar fills right up to the stop
        // instead of switching to the next segment on reaching it.
        const auto show = [this, segment = SegmentAt(from), from, stop](float part) {
            Show(segment, double(from) + double(stop - from) * part);
        };
        // The stretches share the time by their length. From 90 to 120 with stops at 100 and 120
        // they take 0.1 s and 0.2 s. A single token of 30 would get 0.01 s and is raised to 0.02
        // s.
        const float seconds = CountSeconds * float(stop - from) / float(end - start);
        co_await Tween::Between(0, 1, std::max(seconds, MinStopSeconds), show)
            .SetEase(Ease::OutQuad)
            .Unscaled()
            .LinkTo(*this)
            .Wait(token);
        for (int tier = 0; tier < int(pass.Tiers().size()); ++tier) {
            // The loop doesn't end at a match, so several new tiers with the same threshold are
            // presented one after another.
            if (pass.ThresholdOf(tier) != stop || !(_newClaims >> tier & 1)) continue;
            claims |= 1u << tier;
            co_await Present(tier, token);
            // Follows the popup, so the reward being presented stays in the slot until then.
            ShowNextReward(claims);
        }
        from = stop;
        // Redraws the same count in the segment that applies from this stop on.
        Show(SegmentAt(from), double(from));
    }
    _settings.gain->SetText(fmt::format("+{}", end - start));
}

Rewards SeasonProgressResultsBanner::RewardsOf(int tier) const {
    const RewardId reward = _season->Pass().Tiers()[std::size_t(tier)].reward;
    // A tier without a reward gives an empty list, which Present() skips.
    return reward ? _rewards->GetRewardsOrNone(reward) : Rewards();
}

Task<> SeasonProgressResultsBanner::Present(int tier, CancellationToken token) {
    const auto rewards = RewardsOf(tier);
    if (rewards.empty()) co_return;
    // Waits for open popups, so that the reward doesn't appear among them.
    co_await _navigation->WaitForPopups(token);
    const glm::vec2 from = _settings.slot->Find<UIRect>()->ScreenPoint({0.5f, 0.5f});
    const SeasonPresentationEntry& look = *_season->Presentation();
    co_await _navigation->OpenPopupAsync(
        SeasonMilestoneViewId,
        SeasonPassPresentationContext{
            .rewards = rewards, .from = from, .token = look.token, .light = look.tones.light},
        token);
    // Releases what Prepare() has hidden, once the popup's await is over, from the same point the
    // popup was given.
    _flights->FlyHidden(rewards, 1, from);
}

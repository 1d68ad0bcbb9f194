/*
 * Shows the gems of the current tier as a bar with a count, next to the tier's reward and the time
 * left. Show sets everything for an event, while FillAsync and AddChunk animate the count through
 * CountUpTo. They share one tween, so a new count replaces the running one. The target is known at
 * once, whereas the number on screen follows it. AddCollectEventBar builds the objects and
 * attaches the component to them.
 */
#include "events/collect/CollectEventProgressBarView.h"

#include "board-views/ColorUtilities.h"
#include "engine/container/Resolver.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "events/collect/CollectEvent.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/views/GemView.h"
#include "rewards/views/RewardView.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/kit/TimerView.h"

#include <cmath>

// AllGemsSeconds is shared by all gems of a flight, and GemSeconds is the longest time a single
// gem may take.
constexpr float FillSeconds = 0.4f, GemSeconds = 0.25f, AllGemsSeconds = 0.8f, DrainSeconds = 0.25f;
constexpr float RiseSeconds = 0.4f, RiseHeight = 90, PopSeconds = 0.3f;
constexpr float SmallReward = 0.72f;  // scale when a tier has several rewards

Tones TonesOf(std::optional<ElementColor> color) {
    return color ? ColorUtilities::GetElementTones(*color) : Kit::IronBlue;
}

// Must happen before the first Show, as the rewards of a tier are looked up there.
void CollectEventProgressBarView::Inject(Resolver& from) {
    from.Fill(_rewards);
}

void CollectEventProgressBarView::Show(const CollectEvent& event) {
    // A completed event can have a tier index past the end, so it is held at the last tier: index
    // 3 of 3 tiers becomes 2, and the count then reads as full. The event needs at least one tier.
    _required = event.tiers[std::min(std::size_t(event.tier), event.tiers.size() - 1)].required;
    const int gems = event.IsCompleted() ? _required : event.gems;
    // A running count goes on as long as it has the same goal.
    const bool countsOn = _filling && gems == _gems && event.run == _run && event.tier == _tier;
    if (!countsOn) {
        _filling.Kill();
        _gems = gems;
        ShowCount(float(_gems));
    }
    _settings.time->SetEndTime(event.endTime);
    // The tones and the gem depend on the colour alone, so they change with the run and not with
    // the tier. _run starts at 0, so the first run with another number counts as a change.
    if (event.run != _run) {
        _settings.bar->SetTones(Kit::UnderInk(TonesOf(event.color)));
        _settings.gem->DestroyChildren();
        AddGem(*_settings.gem, event.color.value_or(ElementColor::Blue), UIRect::Settings::Filling());
    }
    if (event.run != _run || event.tier != _tier) ShowReward(event);
    // Stored last, because the checks above and ShowReward compare the event with what was shown
    // before.
    _run = event.run;
    _tier = event.tier;
}

// Takes a fraction so that the bar moves smoothly while the text rounds: 12.6 of 50 fills 0.252 of
// the bar and reads "13/50". Show must have set _required, which is the divisor.
void CollectEventProgressBarView::ShowCount(float gems) {
    _shown = gems;
    _settings.bar->SetShown(gems / float(_required));
    _settings.count->SetText(fmt::format("{}/{}", std::lrint(gems), _required));
}

void CollectEventProgressBarView::ShowReward(const CollectEvent& event) {
    SceneObject& place = *_settings.reward;
    place.DestroyChildren();
    const CollectEventTierDefinition* tier = event.TryGetCurrentTier();
    if (!tier) return;
    const auto rewards = _rewards->GetRewardsOrNone(tier->rewardId);
    const float room = place.Find<UIRect>()->GetSettings().size.x;
    const bool isAlone = rewards.size() < 2;
    const float size = isAlone ? room : SmallReward * room;
    // Two rewards shift to opposite corners and just touch the edges of the slot: with a room of
    // 102 the size is 73.44 and the shift 14.28, and 14.28 + 36.72 = 51 is half the room. Further
    // rewards would alternate between the same two places.
    float aside = isAlone ? 0 : (size - room) / 2;
    for (const RewardInfo& reward : rewards) {
        AddRewardView(place, reward, RewardStyle::Default, Kit::Middle(glm::vec2(size), {aside, -aside}));
        aside = -aside;
    }
    // Pops up when the tier changes within a run. For a run shown for the first time the reward is
    // simply there.
    if (event.run == _run) Kit::PopUp(place, PopSeconds);
}

// Starts from the number on screen and not from the old target, so an interrupted count goes on
// without a jump. Callers set the ease on the returned tween.
Tween CollectEventProgressBarView::CountUpTo(int gems, float seconds) {
    _filling.Kill();
    _gems = gems;
    _filling =
        Tween::To([this] { return _shown; }, [this](float shown) { ShowCount(shown); }, float(gems), seconds)
            .Unscaled()
            .LinkTo(*this);
    return _filling;
}

Task<> CollectEventProgressBarView::FillAsync(int gems, CancellationToken token) {
    if (gems == _gems) co_return;  // already filled by flying gems
    co_await CountUpTo(gems, FillSeconds).SetEase(Ease::OutCubic).Wait(token);
}

// The number stays until the next tier is shown.
Task<> CollectEventProgressBarView::DrainAsync(CancellationToken token) {
    // Just the bar is animated. _shown keeps the old number along with the text, so Show has to
    // follow before the next count, which would start from it.
    _filling.Kill();
    _gems = 0;
    if (_settings.bar->Shown() <= 0) co_return;
    _filling = _settings.bar->ShowUpTo(0, DrainSeconds).SetEase(Ease::InSine).Unscaled();
    co_await _filling.Wait(token);
}

// Gems arrive almost together and are counted one after the other, at an even pace. A full bar is counted
// faster, as its reward waits for it.
void CollectEventProgressBarView::AddChunk(int gems) {
    const int target = std::min(_gems + gems, _required);
    // Nothing to add, or already counting to a full bar: the running tween is left alone.
    if (target <= _gems) return;
    // With 20 gems flying each takes 0.8 / 20 = 0.04 seconds; with 2 it would be 0.4, so the limit
    // of 0.25 applies. The larger of both numbers keeps the divisor above zero without a preceding
    // BeginCollect.
    const float pace = std::min(AllGemsSeconds / float(std::max(_flying, gems)), GemSeconds);
    // Measured from the number on screen, so gems of earlier chunks that are still uncounted get
    // their time too: from 3 to 10 at 0.04 takes 0.28 seconds.
    const float seconds = target < _required ? pace * (float(target) - _shown) : GemSeconds;
    CountUpTo(target, seconds).SetEase(Ease::Linear);
}

// A chunk that arrives during the wait replaces the tween, so the new one has to be awaited as
// well.
Task<> CollectEventProgressBarView::WaitForChunksAsync(CancellationToken token) {
    while (_filling) co_await _filling.Wait(token);
}

// The icons stay in the slot, moved and transparent, until ShowReward replaces them for another
// tier or run.
Task<> CollectEventProgressBarView::PlayRewardClaimAsync(CancellationToken token) {
    SceneObject& place = *_settings.reward;
    const Sequence rising = Sequence::Create();
    for (int i = 0; i < place.ChildCount(); ++i) {
        SceneObject& reward = place.Child(i);
        UIRect& rect = *reward.Find<UIRect>();
        rising.Join(MoveTo(rect, rect.Position() + glm::vec2(0, RiseHeight), RiseSeconds));
        rising.Join(FadeTo(reward.Add<OpacityGroup>(), 0, RiseSeconds).SetEase(Ease::InQuad));
    }
    co_await rising.Unscaled().Wait(token);
}

CollectEventProgressBarView& AddCollectEventBar(SceneObject& parent, const CollectEventBarLook& look) {
    SceneObject& way = parent.AddChild("Way");
    way.Add<UIRect>(UIRect::Settings::Filling());
    const auto addPlace = [&](const char* name, const UIRect::Settings& place) -> SceneObject& {
        SceneObject& object = way.AddChild(name);
        object.Add<UIRect>(place);
        return object;
    };
    CollectEventProgressBarView::Settings parts;
    parts.bar = Kit::AddBar(way, look.bar);
    parts.count = Kit::AddText(way, {}, {.size = look.countSize}, look.bar);
    // The plates come before the time and the reward so that they lie behind them. The reward's
    // plate is 1.4 times the slot, 142.8 for 102, while the icon keeps its size.
    if (look.isLarge) {
        UIRect::Settings slot = look.reward;
        slot.size *= 1.4f;
        Kit::AddPlate(way, slot, 40, Kit::RowPlate);
        Kit::AddPlate(way, look.time, look.time.size.y / 2, Kit::Ink);
    }
    parts.time = Kit::AddClockText(way, "UI/Timer/HoursMinutes",
                                   look.isLarge ? Kit::Figures.In(White) : Kit::Hint, look.time)
                     ->Object()
                     .Add<TimerView>({.daysFrom = 24h - TimeSpan(1)});  // a whole day is "1d 0h"
    parts.reward = addPlace("Reward", look.reward);
    parts.gem = addPlace("Gem", look.gem);
    return way.Add<CollectEventProgressBarView>(std::move(parts));
}

/*
 * Sends reward icons across the screen to the counters they belong to. Fly finds the target and
 * its counter, holds the amount back, lets a cluster of icons grow around the start and sends them
 * off one by one. Each landing icon hands its share to the counter and may make the target punch.
 * Hide and FlyHidden serve rewards that are paid before they are presented.
 */
#include "rewards/flights/RewardFlights.h"

#include "boosters/BoosterType.h"
#include "engine/container/Resolver.h"
#include "engine/core/Random.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "framework/haptics/HapticsEffectPlayer.h"
#include "rewards/CurrencyIds.h"
#include "rewards/counters/IRewardCounter.h"
#include "rewards/flights/RewardContainer.h"
#include "rewards/views/RewardView.h"
#include "ui-framework/ViewLayer.h"
#include "ui-framework/kit/Kit.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <numbers>

constexpr float FlySeconds = 0.4f, Bend = 80, FadeSeconds = 0.3f, FadedScale = 0.3f;
constexpr float GrowOvershoot = 2;
constexpr float PunchScale = 0.15f, PunchSeconds = 0.2f, PunchElasticity = 0.5f;
constexpr int PunchSwings = 5;  // per second: one in total

float FlightLook::GetSpawnScale(std::string_view rewardId) const {
    const auto own = std::ranges::find(spawnScales, rewardId, &RewardSpawnScale::rewardId);
    // Rewards without an entry of their own keep the normal size.
    return own == spawnScales.end() ? 1 : own->scale;
}

RewardFlights& AddRewardFlights(SceneObject& scene) {
    SceneObject& canvas = scene.AddChild("Flights");
    // One above the layer of the claim popups, so icons fly in front of an open chest.
    canvas.Add<Canvas>({.order = int(ViewLayer::Reward) + 1});
    return canvas.Add<RewardFlights>();
}

void RewardFlights::Inject(Resolver& from) {
    from.Fill(_haptics);
}

static RewardContainerType ContainerOf(const RewardInfo& reward) {
    const auto* currency = std::get_if<CurrencyRewardInfo>(&reward);
    if (!currency) return RewardContainerType::Default;
    if (currency->currencyId == CurrencyIds::Coins) return RewardContainerType::Coins;
    if (currency->currencyId == CurrencyIds::CoffeeCup) return RewardContainerType::CoffeeCup;
    if (currency->currencyId == CurrencyIds::Collectible) return RewardContainerType::CollectEvent;
    return TryGetBoosterType(currency->currencyId) ? RewardContainerType::Boosters
                                                   : RewardContainerType::Default;
}

Ref<UIRect> RewardFlights::GetFlyTarget(const RewardInfo& reward) {
    const auto containers = Scenes::Get().FindAll<RewardContainer>();
    // Searched from the back: if several containers have the type, the last one found is the
    // target. There is no fallback to another type, so without a match the result is null and the
    // icons fade instead of flying.
    const auto found = std::find_if(containers.rbegin(), containers.rend(),
                                    [type = ContainerOf(reward)](auto* each) { return each->type == type; });
    return found != containers.rend() ? (*found)->Object().Find<UIRect>() : nullptr;
}

Ref<IRewardCounter> RewardFlights::ResolveCounter(const Ref<UIRect>& target) {
    if (!target) return nullptr;
    // A counter inside the target takes precedence over one that encloses it.
    if (auto* below = target->Object().FindBelow<IRewardCounter>(true)) return below;
    return target->Object().FindAbove<IRewardCounter>();
}

SceneObject& RewardFlights::AddIcon(const RewardInfo& reward, glm::vec2 place, float size) {
    SceneObject& icon = AddFlyingIcon(Object(), reward, Kit::Middle(glm::vec2(size), place));
    icon.Add<OpacityGroup>();
    icon.SetScale(0);
    return icon;
}

// The reward and the look are taken by value, because the coroutine runs on after the caller's
// arguments may be gone.
Task<> RewardFlights::Fly(RewardInfo reward, int amount, glm::vec2 from, FlightLook look) {
    const Ref<UIRect> target = GetFlyTarget(reward);
    const Ref<IRewardCounter> counter = ResolveCounter(target);
    // Comes before the animation so the counter doesn't show the amount early. If a settlement
    // already holds a larger total, this changes nothing.
    if (counter) counter->BeginCollect(amount);

    // Small amounts may get more icons than units. The look's minimum must be at least 1, because
    // the amount is divided by this count below.
    const int count = std::clamp(amount, look.minIcons, look.maxIcons);
    const glm::vec2 middle = Object().ToLocal(from);
    const float size = look.size * look.GetSpawnScale(GetRewardId(reward));
    std::vector<Ref<SceneObject>> icons;
    const Sequence growing = Sequence::Create();
    for (int i = 0; i < count; ++i) {
        Random& random = Random::Get();
        const float angle = random.Float(0, 2 * std::numbers::pi_v<float>);
        // The square root spreads the icons evenly over the disc; a plain random radius would
        // crowd them in the middle.
        const float distance = look.radius * std::sqrt(random.Float());
        SceneObject& icon = AddIcon(reward, middle, size);
        icons.emplace_back(icon);
        const float at = look.growInterval * float(i);
        growing.InsertCall(at, [this, look] { _haptics->Play(look.appearHaptic); });
        const auto grow = Ease(Ease::OutBack, GrowOvershoot);
        growing.Insert(at, ScaleTo(icon, glm::vec2(1), look.growSeconds).SetEase(grow));
        growing.Insert(
            at, MoveTo(*icon.Find<UIRect>(), middle + distance * glm::vec2(std::cos(angle), std::sin(angle)),
                       look.growSeconds)
                    .SetEase(Ease::OutCubic));
    }
    // Fills up to the look's minimum time before take-off; a longer growth gets no extra pause.
    growing.AppendPause(std::max(look.minSeconds - growing.Duration(), 0.0f));
    co_await growing.Wait(Token());

    const Sequence flying = Sequence::Create();
    const int share = amount / count;
    for (int i = 0; i < count; ++i) {
        // The last icon carries the remainder so the shares add up exactly. 25 on 10 icons gives
        // nine times 2 and then 7; 2 on 3 icons gives 0, 0 and 2.
        const int carried = i + 1 < count ? share : amount - share * (count - 1);
        const Tween flight = FlyTo(target, *icons[std::size_t(i)], i);
        // The target may vanish in flight. Its counter then gets no chunk, but the icon still has
        // to be removed.
        flight.OnComplete([this, target, counter, carried, look, icon = icons[std::size_t(i)]] {
            if (target) {
                Arrive(target, counter, carried);
                _haptics->Play(look.arriveHaptic);
            }
            icon->Destroy();
        });
        flying.Insert(look.flyInterval * float(i), flight);
    }
    co_await flying.Wait(Token());
}

void RewardFlights::Hide(const Rewards& rewards, int times) {
    for (const RewardInfo& reward : rewards)
        if (const auto counter = ResolveCounter(GetFlyTarget(reward))) {
            // The amount is computed from the positive count and the sign is put back afterwards.
            // For 30 coins, times -2 gives Hide(-60), which shows 60 again.
            const int amount = GetAmount(reward, std::abs(times));
            counter->Hide(times < 0 ? -amount : amount);
        }
}

void RewardFlights::FlyHidden(const Rewards& rewards, int times, glm::vec2 from) {
    for (const RewardInfo& reward : rewards)
        if (std::holds_alternative<CurrencyRewardInfo>(reward))
            Fly(reward, GetAmount(reward, times), from, FlightLooks::Chest).Forget();
    // Lifts the earlier hiding once the flights have been started, so that the pending amount
    // takes its place. A balance of 500 with 80 hidden shows 420, and with 80 pending it still
    // does. Rewards that aren't currencies don't fly and simply become visible.
    Hide(rewards, -times);
}

// Flies on an arc, to alternating sides, and shrinks to the size of a smaller target. Without a target the
// icon fades where it is.
Tween RewardFlights::FlyTo(const Ref<UIRect>& target, SceneObject& icon, int number) {
    UIRect& rect = *icon.Find<UIRect>();
    if (!target)
        return Sequence::Create()
            .Append(FadeTo(*icon.Find<OpacityGroup>(), 0, FadeSeconds))
            .Join(ScaleTo(icon, glm::vec2(FadedScale), FadeSeconds));
    // Both ends are in the coordinates of the flights' own canvas, as the target may be on a
    // different one.
    const glm::vec2 from = rect.Position(), to = Object().ToLocal(target->ScreenPoint({0.5f, 0.5f})),
                    way = to - from;
    const float length = glm::length(way);
    // A unit vector at right angles to the way: (300, 400) has length 500 and gives (-0.8, 0.6).
    // An icon already at its target would divide by zero, so it gets no bend.
    const glm::vec2 aside = length > 1e-5f ? glm::vec2(-way.y, way.x) / length : glm::vec2(0);
    // Measured between the target's lower and upper edge on the screen, so the height is
    // comparable with the icon's even if the target is scaled.
    const float goal = glm::distance(Object().ToLocal(target->ScreenPoint({0.5f, 0})),
                                     Object().ToLocal(target->ScreenPoint({0.5f, 1})));
    // The arc bends by 40 to 80 units, and odd icons take the other side.
    const float bend = Bend * Random::Get().Float(0.5f, 1) * (number % 2 ? -1.0f : 1.0f);
    // The path leads through the shifted midpoint to the target. An icon 120 high shrinks to 0.5
    // for a target 60 high, and the limit of 1 keeps it from growing for a larger one.
    return Sequence::Create()
        .Append(Tween::Along([&rect] { return rect.Position(); },
                             [&rect](glm::vec2 at) { rect.SetPosition(at); },
                             std::vector{from + way / 2.0f + aside * bend, to}, FlySeconds)
                    .SetEase(Ease::InQuad)
                    .LinkTo(rect))
        .Join(
            ScaleTo(icon, glm::vec2(std::min(goal / rect.Size().y, 1.0f)), FlySeconds).SetEase(Ease::InQuad));
}

// The target must still exist; Fly checks that before calling.
void RewardFlights::Arrive(const Ref<UIRect>& target, const Ref<IRewardCounter>& counter, int amount) {
    if (counter) counter->AddChunk(amount);
    // Icons that land in quick succession are all counted, but a running punch isn't joined by
    // another.
    if (_punch) return;
    _punch = PunchBy(target->Object(), PunchScale, PunchSeconds, PunchSwings, PunchElasticity);
}

#pragma once

#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "liveops/rewards/RewardInfo.h"

#include <span>
#include <string_view>

class HapticsEffectPlayer;
class IRewardCounter;
class UIRect;
struct HapticEffect;

// Makes the icons of one reward larger or smaller than others.
struct RewardSpawnScale {
    std::string_view rewardId;
    float scale;
};

// How the icons of a reward appear before they fly.
struct FlightLook {
    int minIcons = 1, maxIcons = 8;
    float radius = 40;  // around the place that they come from, in canvas units
    float growSeconds = 0.25f;
    float growInterval = 0.06f;  // between two icons
    float minSeconds = 0;        // from the first icon to the first flight
    float flyInterval = 0.06f;
    float size = 104;
    std::span<const RewardSpawnScale> spawnScales{};  // the first one of a reward counts
    // Optional vibrations when an icon appears and when it reaches its counter; null plays nothing.
    const HapticEffect *appearHaptic = nullptr, *arriveHaptic = nullptr;

    float GetSpawnScale(std::string_view rewardId) const;
};
namespace FlightLooks {
inline constexpr FlightLook Reward{};  // out of a visible reward
inline constexpr FlightLook Burst{.minIcons = 5,
                                  .maxIcons = 18,
                                  .radius = 130,
                                  .growSeconds = 0.2f,
                                  .growInterval = 0.01f,
                                  .minSeconds = 0.3f,
                                  .flyInterval = 0.02f};
inline constexpr FlightLook Chest{
    .maxIcons = 10, .growSeconds = 0.22f, .growInterval = 0, .flyInterval = 0.03f};
}  // namespace FlightLooks

// Animates rewards on their way to their counters, above all popups with rewards. This is purely visual: the
// rewards have been granted before.
class RewardFlights final : public Component {
public:
    void Inject(Resolver& from) override;

    // The target of a reward, which is the latest container of its kind; empty if the screen has none.
    static Ref<UIRect> GetFlyTarget(const RewardInfo& reward);
    static Ref<IRewardCounter> ResolveCounter(const Ref<UIRect>& target);

    // `from` is a place on the screen, in pixels. Completes when the last icon has arrived.
    Task<> Fly(RewardInfo reward, int amount, glm::vec2 from, FlightLook look);

    // For rewards that are paid before they are presented: Hide holds their counters back until FlyHidden.
    static void Hide(const Rewards& rewards, int times = 1);
    void FlyHidden(const Rewards& rewards, int times, glm::vec2 from);

private:
    SceneObject& AddIcon(const RewardInfo& reward, glm::vec2 place, float size);
    Tween FlyTo(const Ref<UIRect>& target, SceneObject& icon, int number);
    void Arrive(const Ref<UIRect>& target, const Ref<IRewardCounter>& counter, int amount);

    HapticsEffectPlayer* _haptics = nullptr;
    Tween _punch;
};

RewardFlights& AddRewardFlights(SceneObject& scene);

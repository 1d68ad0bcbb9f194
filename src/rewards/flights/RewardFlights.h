#pragma once

#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "liveops/rewards/RewardInfo.h"

class IRewardCounter;
class UIRect;

// How the icons of a reward spring up before they fly.
struct FlightLook {
    int leastIcons = 1, mostIcons = 8;
    float radius = 40;  // around the place that they come from, in canvas units
    float growSeconds = 0.25f;
    float growInterval = 0.06f;  // between two icons
    float leastSeconds = 0;      // from the first icon to the first flight
    float flyInterval = 0.06f;
    float size = 104;
};
namespace FlightLooks {
inline constexpr FlightLook Reward{};  // out of a reward that one sees
inline constexpr FlightLook Burst{.leastIcons = 5,
                                  .mostIcons = 18,
                                  .radius = 130,
                                  .growSeconds = 0.2f,
                                  .growInterval = 0.01f,
                                  .leastSeconds = 0.3f,
                                  .flyInterval = 0.02f};
inline constexpr FlightLook Chest{
    .mostIcons = 10, .growSeconds = 0.22f, .growInterval = 0, .flyInterval = 0.03f};
}  // namespace FlightLooks

// Lets rewards fly to where the player has them from then on. It lies above everything, takes no touches, and
// only shows: what flies has long been granted.
class RewardFlights final : public Component {
public:
    // Where a reward flies to; empty when nothing on the screen shows it. The latest container of its kind
    // counts.
    static Ref<UIRect> FindTarget(const RewardInfo& reward);
    static Ref<IRewardCounter> FindCounter(const Ref<UIRect>& target);

    // From a place of the screen, in pixels. Over when the last icon has arrived.
    Task<> Fly(RewardInfo reward, int amount, glm::vec2 from, FlightLook look);

    // For rewards that are paid before the player sees them: their counters wait until they have flown there.
    static void Hide(const Rewards& rewards, int times = 1);
    void FlyHidden(const Rewards& rewards, int times, glm::vec2 from);

private:
    SceneObject& AddIcon(const RewardInfo& reward, glm::vec2 place, float size);
    Tween FlyTo(const Ref<UIRect>& target, SceneObject& icon, int number);
    void Arrive(const Ref<UIRect>& target, const Ref<IRewardCounter>& counter, int amount);

    Tween _punch;
};

RewardFlights& AddRewardFlights(SceneObject& scene);

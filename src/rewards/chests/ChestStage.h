#pragma once

#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "rewards/views/ChestView.h"
#include "rewards/views/RewardView.h"

#include <optional>
#include <vector>

class Image;
class OpacityGroup;
class UIText;

// Where a chest is opened: in the dark, with rays, a glow and a beam of light.
class ChestStage final : public Component {
public:
    struct Settings {
        Ref<OpacityGroup> background;
        Ref<UIRect> chestPlace;
        Ref<Image> glow, beam, flash;
        Ref<SceneObject> rewards;  // a fan above the chest
        Ref<UIText> hint;
    };
    explicit ChestStage(Settings settings) : _settings(std::move(settings)) {}

    SceneObject& ChestPlace() const { return _settings.chestPlace->Object(); }
    // What has come out of it.
    const std::vector<Ref<RewardView>>& Rewards() const { return _rewards; }

    Task<> FadeIn(CancellationToken token);
    Task<> FadeOut(CancellationToken token);
    // It appears, hops higher and higher, and bursts open.
    Task<> BringChest(CancellationToken token);
    // It comes from somewhere on the screen, in pixels; from below when nothing is said.
    Task<> FlyIn(std::optional<glm::vec2> from, CancellationToken token);
    Task<> Shake(CancellationToken token);
    Task<> BurstOpen(CancellationToken token);
    // They jump out of the chest one after another, each to its place.
    Task<> ThrowOut(std::vector<RewardInfo> rewards, RewardStyle style, float size, CancellationToken token);
    Task<> MultiplyRewards(int multiplier, CancellationToken token);
    Task<> HideChest(CancellationToken token);
    // A hint that swells until the player taps anywhere.
    Task<> WaitForTap(std::string term, CancellationToken token);

private:
    Task<> Hop(CancellationToken token);
    void PlayBurst();

    Settings _settings;
    std::vector<Ref<RewardView>> _rewards;
};

// Adds all of it below a view.
ChestStage& AddChestStage(SceneObject& view);
// Stars and facets fly up from a place, counted from the middle of the view.
void ThrowSparks(SceneObject& view, glm::vec2 from);

#pragma once

#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/draw/ParticleSystem.h"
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
    // From the middle down to what the player does next. On the lowest screens a banner still fits below.
    static constexpr float HintY = -700;

    struct Settings {
        Ref<OpacityGroup> background;
        Ref<UIRect> chestPlace;
        Ref<Image> rays, outerGlow, glow, beam, flash;
        Ref<SceneObject> shadow;
        Ref<SceneObject> air;  // where sparks fly, behind the rewards
        Ref<ParticleSystem> glitter;
        Ref<SceneObject> rewards;  // a fan above the chest
        Ref<UIText> hint;
    };
    explicit ChestStage(Settings settings) : _settings(std::move(settings)) {}

    SceneObject& ChestPlace() const { return _settings.chestPlace->Object(); }
    // What has come out of it.
    const std::vector<Ref<RewardView>>& RewardViews() const { return _rewards; }

    // For a prize without a chest: it stands alone at this height, in the light of its season, whose tokens
    // fly with the sparks.
    void ShineAround(float y, Sprite token, Color light);

    Task<> FadeIn(CancellationToken token);
    Task<> FadeOut(CancellationToken token);
    // It appears, hops higher and higher, and bursts open.
    Task<> BringChest(CancellationToken token);
    // It comes from somewhere on the screen, in pixels; from below when nothing is said.
    Task<> FlyIn(std::optional<glm::vec2> from, CancellationToken token);
    Task<> Shake(CancellationToken token);
    Task<> BurstOpen(CancellationToken token);
    // They jump out of the chest one after another, each to its place.
    Task<> ThrowOut(Rewards rewards, RewardStyle style, float size, CancellationToken token);
    Task<> MultiplyRewards(int multiplier, CancellationToken token);
    void DimLight();
    Task<> HideChest(CancellationToken token);
    // A hint that swells until the player taps anywhere.
    Task<> WaitForTap(std::string term, CancellationToken token);

private:
    Task<> Hop(CancellationToken token);
    void PlayBurst();

    Settings _settings;
    Sprite _token;
    std::vector<Ref<RewardView>> _rewards;
};

// Adds all of it below a view.
ChestStage& AddChestStage(SceneObject& view);

struct SparksLook {
    Range direction{20, 160};  // in degrees; upwards
    int count = 20;
    float reach = 1;
    Sprite token{};  // flies among them
};
// Stars, facets and sparks burst from a place, counted from the middle of the view, and hang in the air.
void ThrowSparks(SceneObject& view, glm::vec2 from, const SparksLook& look = {});

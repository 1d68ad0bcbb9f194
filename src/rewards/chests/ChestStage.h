#pragma once

#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "rewards/views/ChestView.h"
#include "rewards/views/RewardCollectionContainer.h"

#include <optional>

class HapticsEffectPlayer;
class Image;
class OpacityGroup;
class UIText;
struct HapticEffect;

// The stage on which a chest is opened: a dark background with rays, a glow and a beam of light.
class ChestStage final : public Component {
public:
    // The height of hints and buttons, from the middle of the screen. Leaves room for a banner on the
    // shortest screens.
    static constexpr float HintY = -700;

    // Optional vibrations; null plays nothing.
    struct Haptics {
        const HapticEffect* hop = nullptr;  // with each hop of the closed chest
        const HapticEffect* open = nullptr;
        const HapticEffect* reward = nullptr;  // with each reward that jumps out
        const HapticEffect* burst = nullptr;   // when the swollen rewards burst
    };

    struct Settings {
        Ref<OpacityGroup> background;
        Ref<UIRect> chestPlace;
        Ref<Image> rays, outerGlow, glow, beam, flash;
        Ref<SceneObject> shadow;
        Ref<SceneObject> air;  // where sparks fly, behind the rewards
        Ref<ParticleSystem> glitter;
        Ref<RewardCollectionContainer> rewards;  // a fan above the chest
        Ref<UIText> hint;
        Haptics haptics;
    };
    explicit ChestStage(Settings settings) : _settings(std::move(settings)) {}

    void Inject(Resolver& from) override;

    SceneObject& ChestPlace() const { return _settings.chestPlace->Object(); }
    // Those that were thrown out so far.
    RewardCollectionContainer& ThrownRewards() const { return *_settings.rewards; }

    // For a prize without a chest: moves the light to this height, tints it in the season's colour and adds
    // the season's tokens to the sparks.
    void ShineAround(float y, Sprite token, Color light);

    Task<> FadeIn(CancellationToken token);
    // The background; the chest stays until HideChest or FadeChest.
    Task<> FadeOut(CancellationToken token);
    // The chest appears and hops higher and higher, unless it has an anticipation of its own.
    Task<> BringChest(CancellationToken token);
    // The chest flies in from a place on the screen, in pixels, or else from below.
    Task<> FlyIn(std::optional<glm::vec2> from, CancellationToken token);
    Task<> Shake(CancellationToken token);
    Task<> BurstOpen(CancellationToken token);
    // The rewards jump out of the chest one after another, each to its place.
    Task<> ThrowOut(Rewards rewards, RewardStyle style, float size, CancellationToken token);
    // The rewards swell until they burst. The caller then hides them and shows what flies out.
    Task<> SwellRewards(CancellationToken token);
    void DimLight();
    // The chest shrinks away.
    Task<> HideChest(CancellationToken token);
    // The chest fades where it stands, together with the background.
    Task<> FadeChest(CancellationToken token);
    // Shows a pulsing hint until the player taps anywhere.
    Task<> WaitForTap(std::string term, CancellationToken token);

private:
    Task<> Hop(CancellationToken token);
    void PlayBurst();

    Settings _settings;
    HapticsEffectPlayer* _haptics = nullptr;
    Sprite _token;
};

// Adds a stage with all its parts below a view.
ChestStage& AddChestStage(SceneObject& view, ChestStage::Haptics haptics = {});

struct SparksLook {
    Range direction{20, 160};  // in degrees; upwards
    int count = 20;
    float reach = 1;
    Sprite token{};  // flies among them
};
// Plays a burst of stars, facets and sparks. `from` is relative to the middle of the view.
void ThrowSparks(SceneObject& view, glm::vec2 from, const SparksLook& look = {});

#pragma once

#include "core-play/model/LevelData.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/vec2.hpp>

#include <functional>
#include <optional>
#include <vector>

class AbsorbSoundPlayer;
class HapticsEffectPlayer;
class Renderer;
class Sprite;
class SpriteRenderer;
class SpriteSequenceAnimation;
struct AbsorbSlot;
enum class Layer : std::uint8_t;
enum class SortingLayer : std::uint8_t;

// A ball on the floor or in a dispenser, with the marks it carries. Its object is placed at the anchor of its
// cell; the BallLayerController lists it while it is enabled.
class BallView final : public Component {
public:
    struct Settings {
        ElementColor color = ElementColor::Cyan;
        Ref<SceneObject> visual;  // everything that is scaled, around the ball's middle
        Ref<SceneObject> gloss;   // what depends on the light; missing for animals
        Ref<SpriteRenderer> shadow, glow, glint, seasonRim;
        Ref<SceneObject> key, star, hand;
        Ref<SpriteRenderer> keyDeep, keyBase, keyLight;
        Ref<SpriteRenderer> seasonToken;
        Ref<SpriteSequenceAnimation> animation;  // empty for skins without animation
    };
    explicit BallView(Settings settings);

    // Applies the marks that the level gives the ball.
    void Show(const BallConfig& ball);
    void SetKey(bool hasKey, ElementColor keyColor);
    void SetStar(bool hasStar);
    void SetHand(bool hasHand);
    // The item that the season collects; an empty sprite removes it.
    void SetSeasonToken(const Sprite& token);
    // Hides the ball with its marks under a crate.
    void SetCoveredByCrate(bool isCovered);

    ElementColor GetColor() const { return _settings.color; }
    bool HasKey() const { return _hasKey; }
    ElementColor KeyColor() const { return _keyColor; }
    bool HasStar() const { return _hasStar; }
    bool HasHand() const { return _hasHand; }
    bool HasSeasonToken() const;
    const SpriteRenderer& SeasonToken() const { return *_settings.seasonToken; }
    bool IsCoveredByCrate() const { return _isCoveredByCrate; }

    void SetColliderState(bool isSolid);
    void SetPhysicsLayer(Layer layer);
    void SetSortingLayer(SortingLayer layer);
    void SetOrder(int order);

    // Enlarges a ball that a piece takes, and lets it glow.
    void PlayHighlightScale(float factor, float seconds);
    void ResetHighlightScale(float seconds);
    // The part that highlights and boosters may scale and move.
    SceneObject& HighlightTransform() const { return *_settings.visual; }
    // Plays a glint; a no-op under a crate.
    void PlayShineEffect();
    // Turns the gloss towards a light in the world. At first the light comes from above.
    void FaceLight(glm::vec2 light);

    // Hops onto a cell of its parent piece, falls through the glass and is destroyed behind the lower rim.
    // `cell` is the cell's middle in the world; `onComplete` runs after the fall.
    void AbsorbWithAnimation(glm::vec2 cell, std::function<void()> onComplete);
    // Flies the ball's key and hand to their targets in the world; `onComplete` runs once, after both.
    void RunDetachedKeyAndHandFlight(std::optional<glm::vec2> lock, std::optional<glm::vec2> crate,
                                     std::function<void()> onComplete, float seconds = 0.3f);

    void Inject(Resolver& services) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void EnterGlass(SceneObject& glass, float rim);
    // Detaches a mark from the ball and flies it to a place in the world, where it is destroyed.
    Tween Fly(SceneObject& mark, glm::vec2 target, float seconds);
    void GlowAndScaleTo(float glow, float scale, float seconds);
    std::vector<Renderer*> Renderers() const;

    Settings _settings;
    AbsorbSoundPlayer* _absorbSoundPlayer = nullptr;
    HapticsEffectPlayer* _haptics = nullptr;
    ElementColor _keyColor = ElementColor::Cyan;
    bool _hasKey = false, _hasStar = false, _hasHand = false;
    bool _isCoveredByCrate = false;
    bool _isHighlighted = false;
    Ref<SceneObject> _board;  // its first parent, which takes over marks that leave the ball
    Tween _highlightTween, _shineTween;
};

// The slot that the ball fills.
AbsorbSlot SlotFor(const BallView& ball);

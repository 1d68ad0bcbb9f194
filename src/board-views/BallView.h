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
class SpriteSequence;
struct AbsorbSlot;
enum class Layer : std::uint8_t;
enum class SortingLayer : std::uint8_t;

// A ball, on the floor or in a dispenser, with what it carries. Its object stands at the anchor of its cell.
// It is listed in the BallLayerController while it is switched on.
class BallView final : public Component {
public:
    struct Settings {
        ElementColor color = ElementColor::Cyan;
        Ref<SceneObject> visual;  // all that swells and shrinks, around the ball's middle
        Ref<SpriteRenderer> shadow, glow, glint, seasonRim;
        Ref<SceneObject> key, star, hand;
        Ref<SpriteRenderer> keyDeep, keyBase, keyLight;
        Ref<SpriteRenderer> seasonToken;
        Ref<SpriteSequence> animation;  // only some skins move
    };
    explicit BallView(Settings settings);

    // Dresses it in everything that the level says about it.
    void Show(const BallConfig& ball);
    void SetKey(bool hasKey, ElementColor keyColor);
    void SetStar(bool hasStar);
    void SetHand(bool hasHand);
    // What the season collects; an empty sprite takes it off.
    void SetSeasonToken(const Sprite& token);
    // A crate hides it and what it carries.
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

    // What a piece wants swells and glows.
    void PlayHighlightScale(float factor, float seconds);
    void ResetHighlightScale(float seconds);
    // What highlights and boosters may scale and move.
    SceneObject& HighlightTransform() const { return *_settings.visual; }
    // A glint flashes up on it, unless a crate hides it.
    void PlayShineEffect();

    // Hops onto a cell of the piece that is its parent, sinks into it and is gone. The cell's middle is given
    // in the world. `onComplete` runs once, when it has sunk in.
    void AbsorbWithAnimation(glm::vec2 cell, std::function<void()> onComplete);
    // Key and hand leave the ball and fly to their targets in the world, as far as it has them. `onComplete`
    // runs once, when the last has arrived; at once when none flies.
    void RunDetachedKeyAndHandFlight(std::optional<glm::vec2> lock, std::optional<glm::vec2> crate,
                                     std::function<void()> onComplete);

    void Inject(Resolver& services) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    // Takes something that the ball carries through the air to a place in the world.
    Tween Fly(SceneObject& mark, glm::vec2 target);
    void GlowAndScaleTo(float glow, float scale, float seconds);
    std::vector<Renderer*> Renderers() const;

    Settings _settings;
    AbsorbSoundPlayer* _absorbSoundPlayer = nullptr;
    HapticsEffectPlayer* _haptics = nullptr;
    ElementColor _keyColor = ElementColor::Cyan;
    bool _hasKey = false, _hasStar = false, _hasHand = false;
    bool _isCoveredByCrate = false;
    bool _isHighlighted = false;
    Ref<SceneObject> _board;  // where it lay: what leaves the ball flies there
    Tween _highlightTween, _shineTween;
};

// The slot that the ball fills.
AbsorbSlot SlotFor(const BallView& ball);

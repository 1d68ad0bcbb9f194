/*
 * Shows a ball's marks and runs its animations: highlight, glint, absorption and the flight of key
 * and hand. Enabling the view registers it with the BallLayerController, which starts its
 * highlights and its absorption. Show sets the marks first and then raises OnDressed, so listeners
 * find them in place. Absorption ends by destroying the ball's object, while flying marks are
 * first moved to the board so that they can outlive the ball.
 */
#include "board-views/BallView.h"

#include "board-views/BallLayerController.h"
#include "board-views/BoardOrder.h"
#include "board-views/ColorUtilities.h"
#include "board-views/SpriteSequenceAnimation.h"
#include "board-views/pieces/PieceEffects.h"
#include "board-views/pieces/PieceSegmentView.h"
#include "core-play/model/PieceModel.h"
#include "engine/container/Resolver.h"
#include "engine/core/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "framework/haptics/HapticsEffectPlayer.h"
#include "sound/AbsorbSoundPlayer.h"

#include <cmath>
#include <numbers>
#include <utility>

constexpr float HopSeconds = 0.1f, FallSecondsPerCell = 0.1f;
constexpr float RimHeight = 0.1f;  // of the piece's lower rim, which hides falling balls
constexpr float StrikeDegrees = 22, StrikeSwing = 12;
constexpr float ShineSeconds = 0.5f;
constexpr float SizeBesideStar = 0.3f;
constexpr glm::vec2 PlaceBesideStar{0.17f, 0.17f};
// Each absorption draws a random pitch from this range, so that several balls in a row don't sound
// alike.
constexpr float LowestPitch = 0.85f, HighestPitch = 1.15f;
static const HapticEffect AbsorbHaptic{.id = "ball_absorb", .priority = 1, .track = "1"};

AbsorbSlot SlotFor(const BallView& ball) {
    return {ball.GetColor(), ball.HasStar()};
}

BallView::BallView(Settings settings) : _settings(std::move(settings)) {}

// Both pointers are checked before use, so a ball is absorbed in the same way when there is no
// sound player or no haptics.
void BallView::Inject(Resolver& services) {
    services.Fill(_absorbSoundPlayer);
    services.Fill(_haptics);
}

// The ball needs a parent when it is created. That parent is kept because absorption later moves
// the ball below a piece and then below its glass, where Parent() would no longer give the board.
void BallView::OnCreate() {
    _board = *Object().Parent();
}

void BallView::OnEnable() {
    BallLayerController::Get().Register(*this);
}

// Leaves both lists, as the ball doesn't record which one it is in. Erasing it from a list that
// doesn't hold it changes nothing.
void BallView::OnDisable() {
    BallLayerController::Get().Unregister(*this);
    BallLayerController::Get().UnregisterDispenserBall(*this);
}

void BallView::Show(const BallConfig& ball) {
    SetKey(ball.key.hasKey, ball.key.keyColor);
    SetStar(ball.hasStar);
    SetHand(ball.hasHand);
    BallLayerController::Get().OnDressed(*this);
}

void BallView::SetKey(bool hasKey, ElementColor keyColor) {
    _hasKey = hasKey;
    _keyColor = keyColor;
    const Tones& tones = ColorUtilities::GetElementTones(keyColor);
    _settings.keyDeep->SetTint(tones.deep);
    _settings.keyBase->SetTint(tones.base);
    _settings.keyLight->SetTint(tones.light);
    _settings.key->SetActive(hasKey);
}

void BallView::SetStar(bool hasStar) {
    _hasStar = hasStar;
    _settings.star->SetActive(hasStar);
}

void BallView::SetHand(bool hasHand) {
    _hasHand = hasHand;
    _settings.hand->SetActive(hasHand);
}

// The token takes the star's place. If there is a star it moves aside, as the star shows which pieces take
// the ball. The light rim sets it off from a ball of its own colour.
void BallView::SetSeasonToken(const Sprite& token) {
    SpriteRenderer& renderer = *_settings.seasonToken;
    renderer.SetSprite(token);
    // The rim is found by name: a token called "leaf" needs a sprite called "leaf_rim". An empty
    // token clears the rim too.
    _settings.seasonRim->SetSprite(token ? Sprite(token.Name() + "_rim") : Sprite());
    const SceneObject& star = *_settings.star;
    // Place and size depend on _hasStar at this moment, so SetStar must come before the token, as
    // it does in Show, where OnDressed is raised last. If the star changes later, the token has to
    // be set again.
    renderer.Object().SetPosition(glm::vec2(star.Position()) + (_hasStar ? PlaceBesideStar : glm::vec2(0)));
    renderer.Object().SetScale(_hasStar ? glm::vec2(SizeBesideStar) : star.Scale());
    renderer.Object().SetActive(bool(token));
}

bool BallView::HasSeasonToken() const {
    return _settings.seasonToken->Object().IsSwitchedOn();
}

// Only the visual and the collider are switched off. The ball itself stays enabled and listed in
// the BallLayerController, so code that must pass over covered balls has to check the flag.
void BallView::SetCoveredByCrate(bool isCovered) {
    _isCoveredByCrate = isCovered;
    _settings.visual->SetActive(!isCovered);
    SetColliderState(!isCovered);
}

void BallView::SetColliderState(bool isSolid) {
    Object().Find<Collider>()->SetEnabled(isSolid);
}

void BallView::SetPhysicsLayer(Layer layer) {
    Object().SetLayer(layer);
}

std::vector<Renderer*> BallView::Renderers() const {
    return _settings.visual->FindAllBelow<Renderer>(true);
}

void BallView::SetSortingLayer(SortingLayer layer) {
    for (Renderer* renderer : Renderers()) renderer->SetSortingLayer(layer);
}

void BallView::SetOrder(int order) {
    // The shadow's order is the reference, and all renderers move by the same amount, so they keep
    // their order among themselves: with the shadow at -50 and the body at -49, order 200 gives
    // 200 and 201. The amount is fixed before the loop, which may change the shadow itself.
    const int rise = order - _settings.shadow->Order();
    for (Renderer* renderer : Renderers()) renderer->SetOrder(renderer->Order() + rise);
}

void BallView::PlayHighlightScale(float factor, float seconds) {
    _isHighlighted = true;
    GlowAndScaleTo(1, factor, seconds);
}

void BallView::ResetHighlightScale(float seconds) {
    // Clearing the flag makes a second reset do nothing, so ResetAllHighlights starts tweens only
    // for balls that were highlighted.
    if (std::exchange(_isHighlighted, false)) GlowAndScaleTo(0, 1, seconds);
}

void BallView::GlowAndScaleTo(float glow, float scale, float seconds) {
    const auto setGlow = [halo = _settings.glow](float opacity) { halo->SetOpacity(opacity); };
    // A highlight that is still running must end first, or two tweens would set the same scale and
    // opacity. The new one reads the glow's current opacity, so a reset halfway through goes on
    // from there.
    _highlightTween.Kill();
    _highlightTween =
        Sequence::Create()
            .Append(ScaleTo(*_settings.visual, glm::vec2(scale), seconds))
            .Join(Tween::To([halo = _settings.glow] { return halo->Opacity(); }, setGlow, glow, seconds))
            .LinkTo(*this);
}

void BallView::PlayShineEffect() {
    if (_isCoveredByCrate) return;
    _shineTween.Kill();
    SceneObject& glint = _settings.glint->Object();
    glint.SetScale(0.0f);
    glint.SetActive(true);
    // The scale is the sine of an angle from 0 to pi, so the glint grows from 0 to full size at
    // pi/2 and shrinks back to 0 within one tween.
    _shineTween = Tween::Between(0, std::numbers::pi_v<float>, ShineSeconds,
                                 [&glint](float angle) { glint.SetScale(std::sin(angle)); })
                      .SetEase(Ease::InOutSine)
                      .OnComplete([&glint] { glint.SetActive(false); })
                      .LinkTo(glint);
}

void BallView::FaceLight(glm::vec2 light) {
    if (!_settings.gloss) return;
    const glm::vec2 way = light - glm::vec2(_settings.gloss->WorldPosition());
    // Gives the angle from straight up, counter-clockwise: a light right above gives 0 degrees,
    // one to the left 90 and one to the right -90.
    _settings.gloss->SetWorldRotation(glm::degrees(std::atan2(-way.x, way.y)));
}

void BallView::AbsorbWithAnimation(glm::vec2 cell, std::function<void()> onComplete) {
    if (_absorbSoundPlayer)
        _absorbSoundPlayer->Play("absorb", Random::Get().Float(LowestPitch, HighestPitch));
    // With the flag cleared, a later ResetHighlightScale does nothing. Otherwise its tween would
    // work against the scaling during the hop.
    _isHighlighted = false;
    _highlightTween.Kill();
    _settings.shadow->Object().SetActive(false);
    _settings.glow->Object().SetActive(false);
    _settings.glint->Object().SetActive(false);
    SetOrder(BoardOrder::SwallowedBall);

    // Moves in the piece's local space, as the piece may still be dragged.
    auto& segment = *Object().FindAbove<PieceSegmentView>();
    SceneObject& ball = Object();
    SceneObject& glass = segment.Glass();
    const auto depth = float(segment.DepthBelow(cell));
    // The object's position is its cell's anchor, not the ball's middle, so the distance between
    // the two is added to bring the middle onto the cell. With the object at (2, 1), the visual at
    // (2.5, 1.5) and the cell at (4, 3), the object lands at (3.5, 2.5).
    const glm::vec2 landing =
        glm::vec2(ball.WorldPosition()) + cell - glm::vec2(_settings.visual->WorldPosition());
    const glm::vec2 end = glass.ToLocal(landing) - glm::vec2(0, depth);
    // Below this height the ball isn't drawn. If the cell's middle is at y = 2 in the glass and
    // the depth is 3, the ball's middle ends at -1 and the limit is 2 - 3 + 0.5 + 0.1 = -0.4, so
    // the ball sinks out of sight before it is destroyed.
    const float rim = glass.ToLocal(cell).y - depth + 0.5f + RimHeight;
    // The fall takes longer the deeper it goes: at depth 3 it lasts 0.3 seconds, and the jump
    // animation, which spans hop and fall, 0.4.
    const float fallSeconds = depth * FallSecondsPerCell;
    if (_settings.animation) _settings.animation->PlayJump(HopSeconds + fallSeconds);
    Sequence::Create()
        .Append(MoveTo(ball, ball.Parent()->ToLocal(landing), HopSeconds))
        // All balls in a piece are equally large, also small ones from dispensers and highlighted ones.
        .Join(ScaleTo(*_settings.visual, 1.0f / ball.Scale(), HopSeconds))
        .AppendCall([this, &glass, rim] { EnterGlass(glass, rim); })
        .Append(MoveTo(ball, end, fallSeconds).SetEase(Ease::InQuad))
        .AppendCall([this, &segment, onComplete = std::move(onComplete)] {
            if (_haptics) _haptics->Play(AbsorbHaptic);
            segment.PlayCounted();
            // Called without a check, so callers must pass a function that isn't empty. It runs
            // while the ball still exists; Destroy comes last, as nothing here may use the view
            // after it.
            onComplete();
            Object().Destroy();
        })
        .LinkTo(*this);
}

// Draws the ball within its piece from now on, and nothing of it below the rim.
void BallView::EnterGlass(SceneObject& glass, float rim) {
    _settings.star->SetActive(false);
    // Has to come before SetParent: until then the ball's parent is the piece, which is to carry
    // the effect, and afterwards it would be the glass.
    PieceEffects::PlaySwallowing(*Object().Parent(), glm::vec2(_settings.visual->WorldPosition()),
                                 ColorUtilities::GetElementTones(GetColor()));
    Object().SetParent(glass);
    for (Renderer* renderer : Renderers()) {
        // The effects are read, changed and written back as a whole, so that the renderer's other
        // effects are kept.
        Effects effects = renderer->GetEffects();
        effects.clipBelowY = rim;
        renderer->SetEffects(effects);
    }
}

// The hammer swings back during its flight and strikes at the end.
static Tween Strike(SceneObject& hammer, float seconds) {
    return Tween::To([&hammer] { return hammer.Rotation(); },
                     [&hammer](float degrees) { hammer.SetRotation(degrees); }, StrikeDegrees, seconds)
        .SetEase(Ease(Ease::InBack, StrikeSwing))
        .LinkTo(hammer);
}

void BallView::RunDetachedKeyAndHandFlight(std::optional<glm::vec2> lock, std::optional<glm::vec2> crate,
                                           std::function<void()> onComplete, float seconds) {
    // A mark flies only if the ball carries it and its target is given. If neither flies,
    // onComplete runs before this method returns, so callers must be ready for an immediate call.
    const bool keyFlies = lock && _hasKey, handFlies = crate && _hasHand;
    if (!keyFlies && !handFlies) return onComplete();
    // Destroyed marks end their tweens without a callback, so it belongs to a sequence linked to the board.
    Sequence flight = Sequence::Create();
    if (keyFlies) flight.Join(Fly(*_settings.key, *lock, seconds));
    if (handFlies) flight.Join(Strike(*_settings.hand, seconds)).Join(Fly(*_settings.hand, *crate, seconds));
    flight.AppendCall(std::move(onComplete)).LinkTo(*_board);
}

Tween BallView::Fly(SceneObject& mark, glm::vec2 target, float seconds) {
    // From here on the mark neither moves with the ball nor ends with it. The order for effects
    // lifts it above pieces, also a held one, on its way.
    mark.SetParent(*_board);
    for (Renderer* renderer : mark.FindAllBelow<Renderer>(true)) renderer->SetOrder(BoardOrder::Effects);
    return Tween::To([&mark] { return glm::vec2(mark.WorldPosition()); },
                     [&mark](glm::vec2 place) { mark.SetWorldPosition(place); }, target, seconds)
        .OnComplete([&mark] { mark.Destroy(); });
}

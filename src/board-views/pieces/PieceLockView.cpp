/*
 * Shows the lock of a piece with its chains and missing keys, and animates it when keys arrive.
 * Show lays everything out from the model and stores the lock's resting scale, which Bounce and
 * Open animate around, so it has to run before them. The tweens also tell Show what to leave
 * alone: a running _opening keeps the object active although the piece is no longer locked, and a
 * running _bouncing keeps its hold on the scale.
 */
#include "board-views/pieces/PieceLockView.h"

#include "board-views/BoardOrder.h"
#include "board-views/ColorUtilities.h"
#include "board-views/pieces/OverlayPlacement.h"
#include "board-views/pieces/PieceLook.h"
#include "core-play/model/PieceModel.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <string>

constexpr float LockScale = 0.9f, SwollenScale = 1.2f;
// On a line of cells, the lock and its links are small enough to show the short chain on both sides.
constexpr float LockScaleOnLine = 0.62f, ChainScaleOnLine = 0.5f;
constexpr float BounceUpSeconds = 0.12f, BounceDownSeconds = 0.28f;
constexpr float VanishSeconds = 0.16f;
// The chains end a little inside the piece.
constexpr float ChainMargin = 0.045f;

static void PlaceChain(SpriteRenderer& chain, const OverlayPlacement::Line& line, int axis, float scale) {
    // Open switches the chains off, so a lock that is shown again has to switch them on.
    chain.Object().SetActive(true);
    chain.Object().SetPosition(line.middle);
    chain.Object().SetScale(scale);
    glm::vec2 size = chain.GetSprite().Size() / ArtUnitsPerWorldUnit;
    // The object's scale shrinks the size again, hence the division: 3 cells at scale 0.5 become
    // (3 - 0.09) / 0.5 = 5.82, which shows as 2.91.
    size[axis] = (float(line.length) - 2 * ChainMargin) / scale;
    chain.SetSize(size);
}

void PieceLockView::Show(const PieceModel& piece, const std::vector<Cell>& visible) {
    const bool isShown = piece.IsLocked() && !visible.empty();
    Object().SetActive(isShown || _opening);
    if (!isShown) return;

    const auto placement = OverlayPlacement::GetLockPlacement(visible);
    // One chain of length 1 is enough, so a single cell counts as a line, too.
    const bool isOnLine = std::min(placement.horizontalChain.length, placement.verticalChain.length) == 1;
    const float chainScale = isOnLine ? ChainScaleOnLine : 1;
    PlaceChain(*_settings.horizontalChain, placement.horizontalChain, 0, chainScale);
    PlaceChain(*_settings.verticalChain, placement.verticalChain, 1, chainScale);
    _settings.lock->SetPosition(placement.middle);
    _scale = glm::vec2(isOnLine ? LockScaleOnLine : LockScale);
    if (!_bouncing) _settings.lock->SetScale(_scale);

    const Tones& key = ColorUtilities::GetElementTones(piece.LockConfig().colorOfUnderLayerPiece);
    _settings.base->SetTint(key.base);
    _settings.deep->SetTint(key.deep);
    _settings.light->SetTint(Mix(key.base, key.light, 0.55f));
    const int missing = piece.KeysRequired() - piece.KeysProgress();
    _settings.plate->SetSprite(missing > 0 ? "locks/lock_plate" : "locks/keyhole");
    _settings.keys->SetText(missing > 0 ? std::to_string(missing) : "");
    _settings.keys->SetTint(DigitsOn(key));
}

void PieceLockView::Bounce() {
    // Ends a bounce that still runs, so that two tweens don't set the scale at once.
    _bouncing.Kill();
    _bouncing = Sequence::Create()
                    .Append(ScaleTo(*_settings.lock, SwollenScale * _scale, BounceUpSeconds))
                    .Append(ScaleTo(*_settings.lock, _scale, BounceDownSeconds).SetEase(Ease::OutBack))
                    .LinkTo(*this);
}

void PieceLockView::Open() {
    _bouncing.Kill();
    _settings.horizontalChain->Object().SetActive(false);
    _settings.verticalChain->Object().SetActive(false);
    _settings.keys->SetText("");
    _settings.plate->SetSprite("locks/keyhole");
    // A dispenser may serve the piece at once. Its ball sinks behind the lock.
    for (Renderer* part : _settings.lock->FindAllBelow<Renderer>(true))
        part->SetOrder(part->Order() + BoardOrder::SwallowedBall);
    // The lock is gone after 0.12 + 0.16 seconds. The object is hidden after that and not before,
    // as Show has left it active for this tween.
    _opening = Sequence::Create()
                   .Append(ScaleTo(*_settings.lock, SwollenScale * _scale, BounceUpSeconds))
                   .Append(ScaleTo(*_settings.lock, glm::vec2(0), VanishSeconds).SetEase(Ease::InCubic))
                   .AppendCall([this] { Object().SetActive(false); })
                   .LinkTo(*this);
}

glm::vec2 PieceLockView::LockPosition() const {
    return glm::vec2(_settings.lock->WorldPosition());
}

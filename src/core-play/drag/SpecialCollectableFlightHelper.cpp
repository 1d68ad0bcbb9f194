/*
 * Separates the effects of a taken ball into those that wait for an animation and those that apply
 * at once. Both targets are first looked up among the given views. A target found there delays its
 * effect until the ball's flight calls back, while a key or hand without one changes the model
 * directly. Key and hand are decided independently, so one may fly while the other has already
 * been applied.
 */
#include "core-play/drag/SpecialCollectableFlightHelper.h"

#include "board-views/BallView.h"
#include "board-views/pieces/PieceView.h"
#include "core-play/model/LevelModel.h"
#include "core-play/model/PieceModel.h"

#include <optional>

// The position of the first lock that the key fits.
static std::optional<glm::vec2> TryResolveKeyLockWorld(std::span<PieceView* const> pieces,
                                                       const BallKeyConfig& key) {
    for (const PieceView* piece : pieces)
        if (piece->GetModel() && piece->GetModel()->WouldAcceptKey(key))
            if (const auto lock = piece->KeyLockPosition()) return lock;
    return std::nullopt;
}

static std::optional<glm::vec2> TryResolveHammerWorldPosition(std::span<PieceView* const> pieces,
                                                              const PieceModel& crate) {
    for (const PieceView* piece : pieces)
        if (piece->GetModel().get() == &crate) return piece->CenterOfMassPosition();
    return std::nullopt;
}

void SpecialCollectableFlightHelper::ApplyKeyAndHammerWithOptionalFlight(
    BallView* ball, const std::shared_ptr<LevelModel>& level, std::span<PieceView* const> activePieces,
    const BallKeyConfig& key, Cell from, bool hasHandIfNoBall) {
    const bool hasKey = ball ? ball->HasKey() : key.hasKey;
    const bool hasHand = ball ? ball->HasHand() : hasHandIfNoBall;
    // The crate is chosen now, from the ball's cell, and the same crate is used on arrival.
    const auto crate = hasHand ? level->TryGetHammerTargetPiece(from) : nullptr;

    std::optional<glm::vec2> lockPlace, cratePlace;
    // Without a ball both places stay empty. Past the return below at least one is set, so `ball`
    // can't be null there.
    if (ball && hasKey) lockPlace = TryResolveKeyLockWorld(activePieces, key);
    if (ball && crate) cratePlace = TryResolveHammerWorldPosition(activePieces, *crate);

    if (hasKey && !lockPlace) level->ApplyKeyToAllPieces(key);
    if (crate && !cratePlace) crate->HitCrate();
    if (!lockPlace && !cratePlace) return;
    // Captures by value: the callback runs after this call has returned, and its copy of the
    // shared pointer keeps the level alive until then.
    ball->RunDetachedKeyAndHandFlight(lockPlace, cratePlace, [=] {
        if (lockPlace) level->ApplyKeyToAllPieces(key);
        if (!cratePlace) return;
        // Another hand may have opened this crate meanwhile.
        crate->IsCrated() ? crate->HitCrate() : level->ApplyHammerBallConsumed(from);
    });
}

/*
 * Derives the look of a segment from the piece's model. GetPieceLook picks the outermost cover and
 * the material below it, lets ice tint that material, and last chooses the number to show: steps
 * left for a cover, balls left for bare glass. MakeRoomForLock is a separate later step that needs
 * the finished count and changes nothing but its scale and place.
 */
#include "board-views/pieces/PieceLook.h"

#include "board-views/ColorUtilities.h"
#include "board-views/pieces/OverlayPlacement.h"
#include "board-views/themes/Materials.h"
#include "core-play/model/PieceModel.h"

#include <glm/geometric.hpp>

// A count that the lock would cover is smaller and lies in a corner of its cell.
constexpr float LockReach = 0.75f;
constexpr float ScaleInCorner = 0.55f, CornerPlace = 0.27f;

// Pieces can be closed like a crate, too.
static bool IsWooden(const PieceModel& piece) {
    return piece.IsCrate() || piece.IsCrated();
}

static PieceLook::Cover OutermostCover(const PieceModel& piece) {
    using enum PieceLook::Cover;
    // The order runs from the outside in: a piece that is both crated and iced shows the crate
    // until that is gone.
    if (IsWooden(piece)) return Crate;
    if (piece.IsIced()) return Ice;
    if (piece.IsMystery()) return Mystery;
    return piece.IsObstacle() ? Stone : None;
}

// The material of the piece itself, ignoring ice.
static Tones MaterialOf(const PieceModel& piece, const PieceSegmentData& segment) {
    if (IsWooden(piece)) return Materials::Wood;
    if (piece.IsMystery()) return Materials::Mystery;
    if (piece.IsObstacle()) return Materials::Stone;
    return ColorUtilities::GetElementTones(segment.color);
}

Color DigitsOn(const Tones& tones) {
    return Mix(tones.deep, Rgb(0x2B3170), 0.25f);
}

// The steps that are left until the outermost cover breaks.
static std::optional<PieceLook::Count> CountOfCover(const PieceModel& piece, PieceLook::Cover cover) {
    switch (cover) {
        case PieceLook::Cover::Ice:
            return {{piece.IceCount() - piece.IceProgress(), "covers/ice_badge", {}, Rgb(0x1F5FA8)}};
        case PieceLook::Cover::Mystery:
            return {{piece.MysteryCount() - piece.MysteryProgress(),
                     "covers/mystery_badge",
                     {},
                     Materials::Mystery.deep}};
        case PieceLook::Cover::Crate:
            // A piece that is itself a crate has this cover, too, but no steps to count.
            if (!piece.IsCrated()) return std::nullopt;
            return {
                {piece.CrateHandsCount() - piece.CrateProgress(), "covers/crate_badge", {}, Rgb(0x6A3A16)}};
        default:
            return std::nullopt;
    }
}

// The balls that the current layer still needs.
static std::optional<PieceLook::Count> CountOfBalls(const PieceModel& piece, int segmentIndex) {
    const auto slot = piece.GetAbsorbSlot(segmentIndex);
    if (!slot) return std::nullopt;
    const PieceSegmentData& segment = *piece.Segments()[segmentIndex];
    const int missing = segment.FullRequirement() - piece.GetConsumedCountForSegment(segmentIndex);
    // The inner layer fills first. With a full requirement of 5, of which 3 are requiredBalls, an
    // empty segment misses 5 and shows 2; after two balls it misses 3 and shows 3.
    const bool isInner = missing > segment.requiredBalls;
    const Tones& tones = ColorUtilities::GetElementTones(slot->color);
    return {{.number = isInner ? missing - segment.requiredBalls : missing,
             .plate = slot->hasStars ? "pieces/badge_star" : "pieces/badge",
             .rim = slot->hasStars ? "pieces/badge_star_deep" : "pieces/badge_deep",
             .digits = DigitsOn(tones),
             .rimTint = tones.deep,
             .scale = isInner ? 0.9f : 1}};
}

void PieceLook::MakeRoomForLock(std::span<const Cell> piece, std::span<const Cell> segment) {
    const glm::vec2 way =
        OverlayPlacement::GetLockPlacement(piece).middle - OverlayPlacement::GetPieceTextPosition(segment);
    if (!count || glm::length(way) > LockReach) return;
    count->scale = ScaleInCorner;
    // Away from the lock on both axes. If the lock lies exactly on the count, the way is zero and
    // the count goes to the lower right, (0.27, -0.27).
    count->place = CornerPlace * glm::vec2(way.x > 0 ? -1 : 1, way.y < 0 ? 1 : -1);
}

PieceLook GetPieceLook(const PieceModel& piece, int segmentIndex) {
    const PieceSegmentData& segment = *piece.Segments()[segmentIndex];
    PieceLook look;
    look.cover = OutermostCover(piece);
    look.tones = MaterialOf(piece, segment);
    look.shade = Mix(look.tones.base, look.tones.deep, 0.35f);

    const bool showsGlass = !IsWooden(piece) && !piece.IsMystery() && !piece.IsObstacle();
    // With an inner requirement of 2 the layer shows for 0 and 1 consumed balls, and with a
    // requirement of 0 it doesn't show.
    if (showsGlass && piece.GetConsumedCountForSegment(segmentIndex) < segment.innerLayerRequiredBalls)
        look.innerLayer = ColorUtilities::GetElementTones(segment.innerLayerColor);

    if (look.cover == PieceLook::Cover::Ice) {
        const auto freeze = [](Color color) { return Mix(color, White, 0.35f); };
        look.tones = {freeze(look.tones.base), Materials::Ice.deep, White};
        // Uses the base that has just been frozen, so the tones have to be set first.
        look.shade = Mix(look.tones.base, White, 0.4f);
        if (look.innerLayer)
            look.innerLayer = {freeze(look.innerLayer->base), freeze(look.innerLayer->deep), White};
        // Checked first, so ice with a single step is about to break from the start, without
        // having been hit.
        if (piece.IceCount() - piece.IceProgress() == 1)
            look.damage = PieceLook::Damage::AboutToBreak;
        else if (piece.IceProgress() > 0)
            look.damage = PieceLook::Damage::Cracked;
    }

    look.hasStars = look.cover == PieceLook::Cover::None && segment.hasStars;
    // Balls are counted for each segment, but a cover belongs to the whole piece, so just the
    // first segment shows its count.
    if (look.cover == PieceLook::Cover::None)
        look.count = CountOfBalls(piece, segmentIndex);
    else if (segmentIndex == 0)
        look.count = CountOfCover(piece, look.cover);
    return look;
}

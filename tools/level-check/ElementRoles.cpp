/*
 * Applies a table of edits to fresh copies of a level, each edit taking out one kind of element,
 * and keeps the copies whose encoded form differs from that of the whole level. Gates and stones
 * have two entries each: one leaves their cells as open floor, the other turns them into wall.
 */
#include "tools/level-check/ElementRoles.h"

#include "core-play/model/LevelCodec.h"

namespace {

template <auto Member>
void ResetPieces(LevelData& level) {
    for (PieceConfig& piece : level.pieces) piece.*Member = {};
}

void TakeGates(LevelData& level) {
    level.coloredInGameObstacles.clear();
}

void ShutGates(LevelData& level) {
    for (const auto& gate : level.coloredInGameObstacles) std::erase(level.emptyCells, gate.position);
    TakeGates(level);
}

void TakeStones(LevelData& level) {
    std::erase_if(level.pieces, [](const PieceConfig& piece) { return piece.isObstacle; });
}

// The cells have to leave the floor before TakeStones erases the pieces that tell where they are.
void WallUpStones(LevelData& level) {
    for (const PieceConfig& piece : level.pieces)
        for (const Cell local : piece.footprint)
            if (piece.isObstacle) std::erase(level.emptyCells, piece.position + local);
    TakeStones(level);
}

struct Omission {
    std::string_view element;
    void (*leaveOut)(LevelData&);
};

constexpr Omission Omissions[] = {
    {"axes", ResetPieces<&PieceConfig::orientationConstraint>},
    {"ice", ResetPieces<&PieceConfig::iceCount>},
    {"locks", ResetPieces<&PieceConfig::lockConfig>},
    {"masks", ResetPieces<&PieceConfig::mysteryCount>},
    {"crates", [](LevelData& level) { level.crates.clear(); }},
    {"joints", [](LevelData& level) { level.connectedPieces.clear(); }},
    {"gates", TakeGates},
    {"a way through gates", ShutGates},
    {"stones", TakeStones},
    {"stones that move", WallUpStones},
};

}  // namespace

std::vector<LevelWithout> LeaveOutElements(const LevelData& level) {
    std::vector<LevelWithout> rests;
    const std::string whole = LevelCodec::Encode(level);
    for (const auto& [element, leaveOut] : Omissions) {
        LevelWithout rest{element, level};
        leaveOut(rest.level);
        // An edit that finds nothing to take out leaves the encoding as it was, so no entry is
        // made for that element.
        if (LevelCodec::Encode(rest.level) != whole) rests.push_back(std::move(rest));
    }
    return rests;
}

/*
 * Reads the segments of a PieceModel as plain lists and lookups. The two creators build a
 * temporary PieceModel from configurations and copy its segments out, so the division into
 * segments is the same as in a real piece.
 */
#pragma once

#include "core-play/model/PieceModel.h"

// Segments of a piece for PieceModel::ConfigureSegments, and where to find them.
namespace PieceSegments {

// Dereferencing stores each segment as a SegmentInit value instead of sharing the piece's own
// object. The order of the segments is kept.
inline std::vector<SegmentInit> InitsOf(const PieceModel& piece) {
    std::vector<SegmentInit> inits;
    for (const auto& segment : piece.Segments()) inits.push_back(*segment);
    return inits;
}

inline std::vector<SegmentInit> CreateSegmentInitsFromConfig(const PieceConfig& config) {
    return InitsOf(PieceModel(config));
}

struct SegmentGroup {
    std::vector<SegmentInit> segments;
    std::vector<Cell> footprint;  // of all segments
};
// No members give an empty group, without a PieceModel being constructed from nothing.
inline SegmentGroup CreateSegmentInitsFromGroup(std::span<const PieceConfig> members) {
    if (members.empty()) return {};
    const PieceModel piece(members, PieceModel::Kind::Connected);
    return {InitsOf(piece), piece.Footprint()};
}

// Null if no segment covers the cell.
inline std::shared_ptr<const PieceSegmentData> TryGetSegmentAtLocal(const PieceModel& piece, Cell local) {
    const auto index = piece.TryGetSegmentIndexAtLocal(local);
    return index ? piece.Segments()[*index] : nullptr;
}

// An index out of range gives nullopt, which differs from a segment whose list of cells is empty.
inline std::optional<std::vector<Cell>> GetSegmentLocals(const PieceModel& piece, int index) {
    if (index < 0 || index >= int(piece.Segments().size())) return std::nullopt;
    return piece.Segments()[index]->locals;
}

// The inverse of GetSegmentLocals, for many lookups in one piece. If two segments listed the same
// cell, the later index would win.
inline CellMap<int> LocalToSegmentIndex(const PieceModel& piece) {
    CellMap<int> indexes;
    for (int i = 0; i < int(piece.Segments().size()); ++i)
        for (const Cell local : piece.Segments()[i]->locals) indexes[local] = i;
    return indexes;
}

}  // namespace PieceSegments

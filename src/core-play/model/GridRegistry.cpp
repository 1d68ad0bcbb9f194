/*
 * Keeps, for each board cell, the list of its occupants and the union of their layers as flags.
 * Register, Unregister and Move go through Enter and Exit, which update one cell completely before
 * raising its events, so listeners read current data for that cell. Other cells of the same
 * occupant may still be waiting for their update at that moment.
 */
#include "core-play/model/GridRegistry.h"

#include <algorithm>
#include <stdexcept>

std::span<const Cell> SingleCellFootprint::Structure() const {
    static constexpr Cell Single{0, 0};
    return {&Single, 1};
}

int GridRegistry::CellEntry::CountOf(GridLayer layer) const {
    // An occupant counts once if it shares any bit with the mask, so Borders counts obstacles and
    // card boxes together.
    return int(std::ranges::count_if(
        occupants, [&](const auto* each) { return (each->Layer() & layer) != GridLayer::None; }));
}

GridRegistry::GridRegistry(int width, int height) : _width(width), _height(height) {
    if (width < 1 || height < 1) throw std::invalid_argument("Grid dimensions must be positive.");
    _cells.resize(std::size_t(width) * height);
}

// Listeners may reshape or move the occupant during a loop over its cells, so the loops use a copy.
static std::vector<Cell> CopyOf(std::span<const Cell> cells) {
    return {cells.begin(), cells.end()};
}

void GridRegistry::Register(IGridFootprint& occupant) {
    for (const Cell local : CopyOf(occupant.Structure())) Enter(occupant, occupant.Position() + local);
}

void GridRegistry::Unregister(IGridFootprint& occupant) {
    UnregisterLocalCells(occupant, occupant.Structure());
}

void GridRegistry::UnregisterLocalCells(IGridFootprint& occupant, std::span<const Cell> localCells) {
    for (const Cell local : CopyOf(localCells)) Exit(occupant, occupant.Position() + local);
}

void GridRegistry::Move(IGridFootprint& occupant, Cell from, Cell to) {
    // Works cell by cell. A piece on x 0 and 1 that goes one step to the right leaves 0, enters 1
    // for a second time, leaves 1 once and enters 2.
    for (const Cell local : CopyOf(occupant.Structure())) {
        Exit(occupant, from + local);
        Enter(occupant, to + local);
    }
}

void GridRegistry::Enter(IGridFootprint& occupant, Cell cell) {
    if (!IsInside(cell)) return;
    CellEntry& entry = At(cell);
    const GridLayer before = entry.flags;
    const GridLayer after = before | occupant.Layer();
    entry.flags = after;
    entry.occupants.push_back(&occupant);
    OnCellEntered(occupant, cell);
    if (after != before) OnCellFlagsChanged(cell, before, after);
}

void GridRegistry::Exit(IGridFootprint& occupant, Cell cell) {
    if (!IsInside(cell)) return;
    CellEntry& entry = At(cell);
    const GridLayer before = entry.flags;
    // Removes only one entry: during a move an occupant can be listed twice in a cell.
    if (const auto found = std::ranges::find(entry.occupants, &occupant); found != entry.occupants.end())
        entry.occupants.erase(found);
    GridLayer after = GridLayer::None;
    // The flags are rebuilt from those who remain, because another occupant may have the same
    // layer and its bit must stay.
    for (const IGridFootprint* other : entry.occupants) after = after | other->Layer();
    entry.flags = after;
    OnCellExited(occupant, cell);
    if (after != before) OnCellFlagsChanged(cell, before, after);
}

bool GridRegistry::IsInside(Cell cell) const {
    return cell.x >= 0 && cell.x < _width && cell.y >= 0 && cell.y < _height;
}

GridLayer GridRegistry::GetFlags(Cell cell) const {
    const CellEntry* entry = GetCell(cell);
    return entry ? entry->flags : GridLayer::None;
}

const GridRegistry::CellEntry* GridRegistry::GetCell(Cell cell) const {
    return IsInside(cell) ? &_cells[std::size_t(cell.y) * _width + cell.x] : nullptr;
}

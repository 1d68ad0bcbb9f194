#pragma once

#include "core-play/model/Cell.h"
#include "engine/core/Event.h"

#include <cstdint>
#include <span>
#include <vector>

// What a cell can hold. The values are bit flags.
enum class GridLayer : std::uint16_t {
    None = 0,
    Empty = 1,  // playable floor
    Obstacle = 2,
    Piece = 4,
    Ball = 8,
    CardBoxDispenser = 16,
    TowerDispenser = 32,
    DispenserTrigger = 64,
    Borders = Obstacle | CardBoxDispenser,
    AnyDispenser = CardBoxDispenser | TowerDispenser,
    NonPlayableTile = Obstacle | AnyDispenser,
};

constexpr GridLayer operator|(GridLayer a, GridLayer b) {
    return GridLayer(int(a) | int(b));
}
constexpr GridLayer operator&(GridLayer a, GridLayer b) {
    return GridLayer(int(a) & int(b));
}

// Something that covers cells of the board.
class IGridFootprint {
public:
    virtual ~IGridFootprint() = default;
    virtual GridLayer Layer() const = 0;
    virtual Cell Position() const = 0;
    virtual std::span<const Cell> Structure() const = 0;  // relative to Position()
};

class SingleCellFootprint final : public IGridFootprint {
public:
    SingleCellFootprint(GridLayer layer, Cell position) : _layer(layer), _position(position) {}

    GridLayer Layer() const override { return _layer; }
    Cell Position() const override { return _position; }
    std::span<const Cell> Structure() const override;

private:
    GridLayer _layer;
    Cell _position;
};

// Tracks the occupants of each cell. Cells outside the board are ignored and always empty. Occupants aren't
// owned: callers unregister them before destroying them.
class GridRegistry {
public:
    struct CellEntry {
        GridLayer flags = GridLayer::None;       // combined from all occupants
        std::vector<IGridFootprint*> occupants;  // in the order of their arrival

        int CountOf(GridLayer layer) const;
        int PieceCount() const { return CountOf(GridLayer::Piece); }
        int BallCount() const { return CountOf(GridLayer::Ball); }
        int ObstacleCount() const { return CountOf(GridLayer::Obstacle); }
        int EmptyCount() const { return CountOf(GridLayer::Empty); }
        int CardBoxDispenserCount() const { return CountOf(GridLayer::CardBoxDispenser); }
        int TowerDispenserCount() const { return CountOf(GridLayer::TowerDispenser); }
    };

    GridRegistry(int width, int height);

    Event<IGridFootprint&, Cell> OnCellEntered;
    Event<IGridFootprint&, Cell> OnCellExited;
    Event<Cell, GridLayer, GridLayer> OnCellFlagsChanged;  // before, after

    void Register(IGridFootprint& occupant);
    void Unregister(IGridFootprint& occupant);
    // For an occupant whose shape has changed: `localCells` are its old cells, relative to its new position.
    void UnregisterLocalCells(IGridFootprint& occupant, std::span<const Cell> localCells);
    void Move(IGridFootprint& occupant, Cell from, Cell to);

    int Width() const { return _width; }
    int Height() const { return _height; }
    bool IsInside(Cell cell) const;
    GridLayer GetFlags(Cell cell) const;
    bool HasLayer(Cell cell, GridLayer mask) const { return (GetFlags(cell) & mask) != GridLayer::None; }
    const CellEntry* GetCell(Cell cell) const;  // null outside

    // The first occupant of type T, or null.
    template <class T>
    T* TryGetFirst(Cell cell) const {
        if (const CellEntry* entry = GetCell(cell))
            for (IGridFootprint* occupant : entry->occupants)
                if (auto* found = dynamic_cast<T*>(occupant)) return found;
        return nullptr;
    }

private:
    void Enter(IGridFootprint& occupant, Cell cell);
    void Exit(IGridFootprint& occupant, Cell cell);
    CellEntry& At(Cell cell) { return _cells[std::size_t(cell.y) * _width + cell.x]; }

    int _width;
    int _height;
    std::vector<CellEntry> _cells;
};

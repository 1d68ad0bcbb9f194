#pragma once

#include "core-play/model/GridRegistry.h"
#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"

#include <array>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

class DispenserModel;
class IDispenseGate;
class PieceModel;
struct AbsorbSlot;
struct PieceSegmentData;

// The rules of a loaded level: which cells are occupied, when pieces leave and what that uncovers, which
// pieces dispensers serve, when the level is won. It knows no views.
//
// Calls are reentrant: one SetPosition of a piece can dispense a ball, fill the piece, take it off the board,
// reveal another and dispense again before it returns.
//
// Must be created with std::make_shared.
class LevelModel : public std::enable_shared_from_this<LevelModel> {
public:
    // Builds the whole board: floor, walls, crates, dispensers and pieces. Throws for a level without cells.
    // Without a gate no dispenser ever hands out a ball.
    explicit LevelModel(const LevelData& level, std::shared_ptr<IDispenseGate> dispenseGate = nullptr);

    Event<std::shared_ptr<PieceModel>> OnPieceAdded;
    Event<std::shared_ptr<PieceModel>> OnPieceRemoved;  // finished pieces and opened crates
    // Only finished pieces that had to leave; missions count them.
    Event<std::shared_ptr<PieceModel>> OnPieceClosed;
    // A piece stands at a dispenser whose front ball it can take. Pop the ball once the piece has taken it;
    // otherwise drop the dispenser's pause (IDispenseGate::ForceBeginPowerUpDispense).
    Event<std::shared_ptr<PieceModel>, std::shared_ptr<DispenserModel>, Cell, BallConfig> OnBallDispensed;
    Event<> OnLevelCompleted;  // once

    int Width() const { return _grid.Width(); }
    int Height() const { return _grid.Height(); }
    GridRegistry& Grid() { return _grid; }
    const GridRegistry& Grid() const { return _grid; }
    // Every cell with a floor tile, including those of coloured obstacles.
    const std::vector<Cell>& FloorCells() const { return _floorCells; }
    // The cells on which only a segment of one colour may stand.
    const CellMap<ElementColor>& ColoredObstacleCells() const { return _coloredObstacleCells; }
    // All pieces on the board: crates first, then connected pieces, then single ones.
    const std::vector<std::shared_ptr<PieceModel>>& Pieces() const { return _pieces; }
    const std::vector<std::shared_ptr<DispenserModel>>& Dispensers() const { return _dispensers; }
    std::shared_ptr<IDispenseGate> DispenseGate() const { return _dispenseGate; }
    // The dispenser that serves a piece on this cell, or null.
    std::shared_ptr<DispenserModel> TryGetDispenserAtCell(Cell cell) const;

    // Whether the player can drag the piece: no crate, not locked or iced, not entirely under closed crates.
    bool CanBeDragged(const PieceModel& piece) const;
    // The cell of the piece that takes this ball: the one nearest to the dispenser in a matching segment.
    std::optional<Cell> FindTaker(const PieceModel& piece, const DispenserModel& dispenser,
                                  const BallConfig& ball) const;
    // Whether coloured obstacles let the piece stand there. Ignores walls and other pieces.
    bool CanPlacePieceAt(const PieceModel& piece, Cell anchor) const;
    // Whether the piece can rest there: additionally requires floor without other pieces.
    bool CanRestAt(const PieceModel& piece, Cell anchor) const;
    bool IsUnderCrate(Cell cell) const;
    bool IsCellOccupied(Cell cell) const { return _grid.HasLayer(cell, GridLayer::Piece); }
    // Only the closing animations of the last pieces are left.
    bool IsVictoryPending() const;

    // Adds one key to every lock that it fits.
    void ApplyKeyToAllPieces(const BallKeyConfig& key);
    // The closed crate nearest to the ball, which its hand strikes; null if there is none.
    std::shared_ptr<PieceModel> TryGetHammerTargetPiece(Cell ball) const;
    void ApplyHammerBallConsumed(Cell ball);
    void ApplyHammerHit(const std::shared_ptr<PieceModel>& crate);

    // The steps of the constructor, for boards that change later. Views don't follow them.
    void SetDispenseGate(std::shared_ptr<IDispenseGate> gate);
    void RegisterEmptyCell(Cell cell);
    void RegisterObstacle(Cell cell) { PlaceTile(GridLayer::Obstacle, cell); }
    void RegisterColoredObstacle(Cell cell, ElementColor color) { _coloredObstacleCells[cell] = color; }
    void RegisterDispenser(std::shared_ptr<DispenserModel> dispenser);
    void RegisterDispenserCell(Cell cell, DispenserType type);
    void RegisterDispenserTrigger(Cell cell, std::shared_ptr<DispenserModel> dispenser);
    void AttachPiece(std::shared_ptr<PieceModel> piece);
    // Takes a full piece off the board.
    void DetachPiece(const std::shared_ptr<PieceModel>& piece);

    // Hands out at most one ball, at the first of these cells where a dispenser has one for these slots.
    using DispenseHandler = std::function<void(std::shared_ptr<DispenserModel>, Cell, const BallConfig&)>;
    void TryCollectFromDispensersForFootprint(const std::vector<Cell>& cells,
                                              const std::vector<AbsorbSlot>& slots,
                                              const DispenseHandler& handOut);

    // To be called after PieceModel::ShrinkTo1x1, which raises no event.
    void RefreshPieceOccupancy(PieceModel& piece, Cell oldPosition, std::vector<Cell> oldFootprint);
    void RaiseLevelCompletedForDebug() { CompleteLevel(); }

private:
    void PlaceFloor(const LevelData& level);
    void PlaceDispensers(const LevelData& level);
    void PlacePieces(const LevelData& level);
    void PlaceTile(GridLayer layer, Cell cell);

    void HandlePositionChanged(const std::shared_ptr<PieceModel>& piece, Cell from, Cell to);
    void HandleNextLayerPromoted(const std::shared_ptr<PieceModel>& piece, const PieceSegmentData& segment);
    void HandleSegmentCompleted(const std::shared_ptr<PieceModel>& piece, const PieceSegmentData& segment);
    void HandleCrateOpened(const std::shared_ptr<PieceModel>& crate);
    void HandleCooldownCompleted(const DispenserModel& dispenser);

    bool IsOnBoard(const PieceModel& piece) const;
    bool IsSealed(const PieceModel& piece) const;
    bool IsCleared() const;
    void TakeOffBoard(PieceModel& piece);
    void HitCovers();
    void TryDispenseTo(const std::shared_ptr<PieceModel>& piece);
    void TryDispenseOn(const std::vector<Cell>& cells);
    void CompleteLevelIfDone();
    void CompleteLevel();

    GridRegistry _grid;
    std::deque<SingleCellFootprint> _staticFootprints;
    std::vector<Cell> _floorCells;
    CellMap<ElementColor> _coloredObstacleCells;
    std::vector<std::shared_ptr<PieceModel>> _pieces;
    std::unordered_map<const PieceModel*, std::array<Subscription, 8>> _pieceSubscriptions;
    std::vector<std::shared_ptr<DispenserModel>> _dispensers;
    CellMap<std::shared_ptr<DispenserModel>> _dispenserTriggers;
    std::shared_ptr<IDispenseGate> _dispenseGate;
    Subscription _cooldownSubscription;
    std::vector<const DispenserModel*> _offering;  // their front balls are being offered right now
    bool _levelCompleteRaised = false;
    int _closingPiecesCount = 0;
};

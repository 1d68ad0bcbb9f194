#pragma once

#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"

#include <array>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

class DispenserModel;
class IDispenseGate;
class PieceModel;
struct PieceSegmentData;

// The rules of one loaded level: who stands where, when a piece leaves and what that breaks, who gets the
// balls of the dispensers, when the level is won. It draws nothing and knows no views.
//
// Whole chains run inside the call that starts them: one SetPosition of a piece can dispense a ball, fill the
// piece, take it off the board, reveal another and dispense again before it returns.
//
// Make it with std::make_shared.
class LevelModel : public std::enable_shared_from_this<LevelModel> {
public:
    // Without a dispense gate no dispenser ever hands out a ball.
    explicit LevelModel(const LevelData& level, std::shared_ptr<IDispenseGate> dispenseGate = nullptr);

    Event<std::shared_ptr<PieceModel>> OnPieceRemoved;  // finished pieces and opened crates
    // Only finished pieces that had to leave: what missions count.
    Event<std::shared_ptr<PieceModel>> OnPieceClosed;
    // A piece stands at a dispenser whose front ball it can take. Pop the ball once the piece has taken it;
    // otherwise drop the dispenser's pause (IDispenseGate::ForceBeginPowerUpDispense).
    Event<std::shared_ptr<PieceModel>, std::shared_ptr<DispenserModel>, Cell, BallConfig> OnBallDispensed;
    Event<> OnLevelCompleted;  // once

    // Every cell with a floor tile.
    const std::vector<Cell>& FloorCells() const { return _floorCells; }
    // The cells on which only a segment of one colour may stand.
    const CellMap<ElementColor>& Gates() const { return _gates; }
    // What is on the board: crates first, then connected pieces, then single ones.
    const std::vector<std::shared_ptr<PieceModel>>& Pieces() const { return _pieces; }
    const std::vector<std::shared_ptr<DispenserModel>>& Dispensers() const { return _dispensers; }
    std::shared_ptr<IDispenseGate> DispenseGate() const { return _dispenseGate; }
    // The dispenser that serves a piece on this cell, or null.
    std::shared_ptr<DispenserModel> TryGetDispenserAtCell(Cell cell) const;

    // Whether the piece can be moved by hand: nothing keeps it, and not all of it lies under closed crates.
    bool CanBeDragged(const PieceModel& piece) const;
    // Which of the piece's cells takes this ball from a dispenser: the nearest of a segment that wants it.
    std::optional<Cell> FindTaker(const PieceModel& piece, const DispenserModel& dispenser,
                                  const BallConfig& ball) const;
    // Whether the gates let the piece stand there. Walls and other pieces are not asked.
    bool DoGatesAllow(const PieceModel& piece, Cell anchor) const;
    // Whether the piece could lie there: on floor and beside the others, too.
    bool CanRestAt(const PieceModel& piece, Cell anchor) const;
    bool IsUnderCrate(Cell cell) const;
    // Nothing is left to do but to see the last pieces close.
    bool IsVictoryPending() const;

    // One key opens every lock that it fits by one step.
    void ApplyKeyToAllPieces(ElementColor key);
    // The closed crate that a ball with a hand strikes from its cell, or null.
    std::shared_ptr<PieceModel> TryGetHammerTargetPiece(Cell ball) const;
    void ApplyHammerBallConsumed(Cell ball);

    void RaiseLevelCompletedForDebug() { CompleteLevel(); }

private:
    void PlaceFloor(const LevelData& level);
    void PlaceDispensers(const LevelData& level);
    void PlacePieces(const LevelData& level);
    void AttachPiece(std::shared_ptr<PieceModel> piece);

    void HandleSegmentCompleted(const std::shared_ptr<PieceModel>& piece, const PieceSegmentData& segment);
    void HandleCrateOpened(const std::shared_ptr<PieceModel>& crate);
    void HandleCooldownCompleted(const DispenserModel& dispenser);

    bool IsOnBoard(const PieceModel& piece) const;
    bool IsCleared() const;
    void DetachPiece(const std::shared_ptr<PieceModel>& piece);
    void TakeOffBoard(PieceModel& piece);
    void HitCovers();
    void TryDispenseTo(const std::shared_ptr<PieceModel>& piece);
    void CompleteLevelIfDone();
    void CompleteLevel();

    std::vector<Cell> _floorCells;
    CellSet _openFloor;  // where pieces can lie: no wall and no dispenser stands there
    CellMap<ElementColor> _gates;
    std::vector<std::shared_ptr<PieceModel>> _pieces;
    std::unordered_map<const PieceModel*, std::array<Subscription, 6>> _pieceSubscriptions;
    std::vector<std::shared_ptr<DispenserModel>> _dispensers;
    CellMap<std::shared_ptr<DispenserModel>> _dispenserTriggers;
    std::shared_ptr<IDispenseGate> _dispenseGate;
    Subscription _cooldownSubscription;
    std::vector<const DispenserModel*> _offering;  // their front balls are on offer at this moment
    bool _levelCompleteRaised = false;
    int _closingPiecesCount = 0;
};

#pragma once

#include "core-play/model/GridRegistry.h"
#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"

#include <any>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <vector>

// One coloured part of a piece, with cells and a count of balls of its own.
struct SegmentInit {
    ElementColor color = ElementColor::Cyan;
    std::vector<Cell> locals;  // relative to the piece's position
    bool hasStars = false;
    int requiredBalls = 0;
    bool hasInnerLayer = false;  // never set for a layer that needs no balls
    ElementColor innerLayerColor = ElementColor::Cyan;
    int innerLayerRequiredBalls = 0;

    int FullRequirement() const;  // both layers
};

// A segment within its piece.
struct PieceSegmentData : SegmentInit {
    int id = 0;  // its initial index; kept when other segments are removed
};

// The balls that a segment currently takes.
struct AbsorbSlot {
    ElementColor color = ElementColor::Cyan;
    bool hasStars = false;

    bool operator==(const AbsorbSlot&) const = default;
};

// The slot that a ball fills.
inline AbsorbSlot SlotFor(const BallConfig& ball) {
    return {ball.color, ball.hasStar};
}

// The state of one piece: its position, the balls in its segments, its lock and covers. It knows neither
// other pieces nor the board, and leaves it to callers to check whether a ball fits.
//
// Calls that raise events are reentrant: AddConsumedAtSegment may remove the full segment or take the piece
// off the board. Hold the piece by its shared pointer, and look up segments and indexes again afterwards.
class PieceModel final : public IGridFootprint {
public:
    enum class Kind { Single, Connected, Crate };

    explicit PieceModel(const PieceConfig& config);
    // A connected piece has a segment for each member; everything else comes from the first one.
    PieceModel(std::span<const PieceConfig> members, Kind kind);
    static std::shared_ptr<PieceModel> CreateCrate(int id, const CrateConfig& crate);

    Event<Cell, Cell> OnPositionChanged;                      // from, to
    Event<const PieceSegmentData&> OnSegmentProgressChanged;  // one more ball
    Event<const PieceSegmentData&> OnNextLayerPromoted;       // its inner layer is full
    Event<const PieceSegmentData&> OnSegmentCompleted;
    Event<int> OnSegmentRemoved;            // the index that it had
    Event<int, int> OnLockProgressChanged;  // received, required; so are the other three
    Event<int, int> OnIceProgressChanged;
    Event<int, int> OnMysteryProgressChanged;
    Event<int, int> OnCrateProgressChanged;
    Event<> OnLockStateChanged;     // the lock is open
    Event<> OnIceStateChanged;      // the ice is broken
    Event<> OnMysteryStateChanged;  // the piece shows its colour
    Event<> OnCrateOpened;
    Event<> OnRemoved;  // the piece has left the board: views close it, then call NotifyViewCloseComplete

    // For callers to raise. The level runs the callback of the collector's animation at once.
    Event<const std::any&, const std::function<void()>&> OnSpecialCollectableAnimationStart;
    Event<> OnDragBegan;
    Event<> OnDragEnded;
    Event<const PieceSegmentData&> OnSegmentStructureChanged;

    int Id() const { return _config.id; }
    ElementColor Color() const { return _config.color; }
    bool HasStar() const { return _config.hasStar; }
    int BallsRequired() const { return _config.ballsRequired; }  // as configured; see TotalRequiredBalls
    const PieceInnerLayerConfig& InnerLayerConfig() const { return _config.innerLayerConfig; }
    MovementConstraint OrientationConstraint() const { return _config.orientationConstraint; }
    bool IsObstacle() const { return _config.isObstacle; }
    bool IsConnectedPiece() const { return _kind == Kind::Connected; }
    bool IsCrate() const { return _kind == Kind::Crate; }
    // Neither an obstacle nor a crate: the level isn't won before it has left.
    bool MustLeave() const { return !IsObstacle() && !IsCrate(); }

    GridLayer Layer() const override { return GridLayer::Piece; }
    Cell Position() const override { return _position; }
    std::span<const Cell> Structure() const override { return _footprint; }
    const std::vector<Cell>& Footprint() const { return _footprint; }
    void SetPosition(Cell position);

    // Starts over with these segments, without balls, keys and hits. The footprint stays.
    void ConfigureSegments(std::vector<SegmentInit> segments);
    const std::vector<std::shared_ptr<const PieceSegmentData>>& Segments() const { return _segments; }
    std::optional<int> GetSegmentIndex(const PieceSegmentData& segment) const;
    std::optional<int> TryGetSegmentIndexAtLocal(Cell local) const;
    int GetConsumedCountForSegment(int index) const;
    int TotalRequiredBalls() const;
    int TotalConsumedBalls() const;
    int RemainingBalls() const { return TotalRequiredBalls() - TotalConsumedBalls(); }
    bool IsComplete() const { return RemainingBalls() < 1; }

    // The colour that a segment takes now, whether or not it is full.
    ElementColor GetActiveColor(int segmentIndex) const;
    std::optional<ElementColor> TryGetActiveColorAtLocal(Cell local) const;
    // What a segment takes now. Nothing when it is full, nor for obstacles, crates and hidden pieces.
    std::optional<AbsorbSlot> GetAbsorbSlot(int segmentIndex) const;
    // The same for all segments, in their order.
    std::vector<AbsorbSlot> CollectActiveAbsorbSlots() const;
    std::vector<ElementColor> GetActiveColors() const;

    // Counts one ball. False when the segment needs no more.
    bool AddConsumedAtSegment(int index);
    void RemoveSegment(int index);
    // Shrinks the piece to a single cell that needs as many balls as before, with the same lock and covers; a
    // no-op for a full piece. Callers then update the board (LevelModel::RefreshPieceOccupancy) and the view.
    void ShrinkTo1x1(Cell cell);

    const PieceLockConfig& LockConfig() const { return _config.lockConfig; }
    bool IsLocked() const { return _isLocked; }
    int KeysProgress() const { return _keysProgress; }
    int KeysRequired() const { return LockConfig().hasLock ? LockConfig().numberOfKeysRequired : 0; }
    bool WouldAcceptKey(const BallKeyConfig& key) const;
    void ApplyKeyFromBall(const BallKeyConfig& key);

    int IceCount() const { return _config.iceCount; }
    int IceProgress() const { return _iceProgress; }
    bool IsIced() const { return _iceProgress < IceCount(); }
    void HitIce();

    int MysteryCount() const { return _config.mysteryCount; }
    int MysteryProgress() const { return _mysteryProgress; }
    bool IsMystery() const { return _mysteryProgress < MysteryCount(); }
    void HitMystery();

    int CrateHandsCount() const { return _config.crateHandsCount; }
    int CrateProgress() const { return _crateProgress; }
    bool IsCrated() const { return _crateProgress < CrateHandsCount(); }
    void HitCrate();

    // The level's callback is called once, when the view has finished its closing animation.
    void RaiseRemoved(std::function<void()> onViewCloseComplete);
    void NotifyViewCloseComplete();

private:
    void SetSegments(std::vector<SegmentInit> segments);
    void TakeFootprintFromSegments();
    bool IsSegment(int index) const { return index >= 0 && index < static_cast<int>(_segments.size()); }

    PieceConfig _config;
    Kind _kind;
    Cell _position;
    std::vector<Cell> _footprint;
    std::vector<std::shared_ptr<const PieceSegmentData>> _segments;
    std::vector<int> _consumedPerSegment;
    bool _isLocked = false;
    int _keysProgress = 0;
    int _iceProgress = 0;
    int _mysteryProgress = 0;
    int _crateProgress = 0;
    std::function<void()> _onViewCloseComplete;
};

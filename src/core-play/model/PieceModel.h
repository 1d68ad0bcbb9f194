#pragma once

#include "core-play/model/LevelData.h"
#include "engine/core/Event.h"

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <vector>

// One coloured part of a piece, with cells and a count of balls of its own.
struct PieceSegmentData {
    int id = 0;  // its index when the piece was made; kept when others leave
    ElementColor color = ElementColor::Cyan;
    std::vector<Cell> locals;  // relative to the piece's position
    bool hasStars = false;
    int requiredBalls = 0;
    ElementColor innerLayerColor = ElementColor::Cyan;
    int innerLayerRequiredBalls = 0;  // 0: there is no inner layer

    int FullRequirement() const;  // both layers
};

// What a segment takes at the moment.
struct AbsorbSlot {
    ElementColor color = ElementColor::Cyan;
    bool hasStars = false;

    bool operator==(const AbsorbSlot&) const = default;
};

// The slot that a ball fills.
inline AbsorbSlot SlotFor(const BallConfig& ball) {
    return {ball.color, ball.hasStar};
}

// The state of one piece: where it is, what its segments have swallowed, what still covers it. It counts what
// happens to it and says so; it never looks at other pieces or at the board, and it leaves it to the callers
// to ask whether a ball fits.
//
// A call that raises an event may return to a changed piece: a full segment leaves inside
// AddConsumedAtSegment, and the last one takes the piece off the board. So hold the piece by its shared
// pointer, and read segments and indexes anew after such a call.
class PieceModel final {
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
    Event<> OnRemoved;  // the piece has left the board: close, then call NotifyViewCloseComplete

    int Id() const { return _config.id; }
    ElementColor Color() const { return _config.color; }
    bool HasStar() const { return _config.hasStar; }
    MovementConstraint OrientationConstraint() const { return _config.orientationConstraint; }
    bool IsObstacle() const { return _config.isObstacle; }
    bool IsConnectedPiece() const { return _kind == Kind::Connected; }
    bool IsCrate() const { return _kind == Kind::Crate; }
    // Neither an obstacle nor a crate: the level isn't won before it has left.
    bool MustLeave() const { return !IsObstacle() && !IsCrate(); }

    Cell Position() const { return _position; }
    const std::vector<Cell>& Footprint() const { return _footprint; }  // relative to Position()
    bool Covers(Cell cell) const;
    void SetPosition(Cell position);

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
    // The same of all segments, in their order.
    std::vector<AbsorbSlot> CollectActiveAbsorbSlots() const;
    std::vector<ElementColor> GetActiveColors() const;

    // Counts one ball. False when the segment needs no more.
    bool AddConsumedAtSegment(int index);
    void RemoveSegment(int index);
    // Makes the piece a single cell that still needs as many balls as before; a full one stays as it is. Its
    // lock and covers are kept. The caller then renews its view.
    void ShrinkTo1x1(Cell cell);

    const std::optional<LockConfig>& Lock() const { return _config.lock; }
    bool IsLocked() const { return _isLocked; }
    int KeysProgress() const { return _keysProgress; }
    int KeysRequired() const { return Lock() ? Lock()->keysRequired : 0; }
    bool WouldAcceptKey(ElementColor key) const;
    void ApplyKey(ElementColor key);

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

    // The level keeps its callback here until the view has played the piece's end; it is called once.
    void RaiseRemoved(std::function<void()> onViewCloseComplete);
    void NotifyViewCloseComplete();

private:
    void SetSegments(std::vector<PieceSegmentData> segments);
    void TakeFootprintFromSegments();
    bool IsSegment(int index) const { return index >= 0 && index < static_cast<int>(_segments.size()); }

    PieceConfig _config;
    Kind _kind;
    Cell _position;
    std::vector<Cell> _footprint;
    std::vector<std::shared_ptr<const PieceSegmentData>> _segments;
    std::vector<int> _consumedPerSegment;
    bool _isLocked;
    int _keysProgress = 0;
    int _iceProgress = 0;
    int _mysteryProgress = 0;
    int _crateProgress = 0;
    std::function<void()> _onViewCloseComplete;
};

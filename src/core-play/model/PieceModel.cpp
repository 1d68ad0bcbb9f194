/*
 * Keeps the state of a piece as two parallel lists, the segments and the balls counted for each,
 * plus progress counters for lock, ice, mystery and crate. Configs become segments whose cells are
 * relative to the piece's position, and the footprint is the union of those cells. A ball enters
 * through AddConsumedAtSegment, which fills the inner layer before the outer one and raises events
 * on the way. State is changed before the event that reports it, because listeners may call back
 * into the piece.
 */
#include "core-play/model/PieceModel.h"

#include "engine/core/ClampedCount.h"

#include <algorithm>
#include <stdexcept>

// Counts come from level texts and may be large enough to overflow.
static int SumOfBalls(int a, int b) {
    // Added in 64 bits, since 2,000,000,000 + 2,000,000,000 would already overflow a 32-bit int
    // before it could be clamped.
    return ClampedCount(std::int64_t(a) + b);
}

int SegmentInit::FullRequirement() const {
    return SumOfBalls(requiredBalls, innerLayerRequiredBalls);
}

// The offset turns cells relative to the member into cells relative to the whole piece. With the
// piece at (3,3) and a member at (5,3), the offset is (2,0) and the member's cell (0,1) becomes
// (2,1).
static SegmentInit MakeSegment(const PieceConfig& config, Cell offset) {
    SegmentInit segment;
    segment.color = config.color;
    segment.hasStars = config.hasStar;
    segment.requiredBalls = config.ballsRequired;
    const auto& inner = config.innerLayerConfig;
    if (inner.doesPieceHaveInnerLayer && inner.ballsRequiredForInnerLayer > 0) {
        segment.hasInnerLayer = true;
        segment.innerLayerColor = inner.colorOfInnerLayerPiece;
        segment.innerLayerRequiredBalls = inner.ballsRequiredForInnerLayer;
    }
    for (const Cell cell : config.footprint) segment.locals.push_back(cell + offset);
    return segment;
}

// Runs in the initializer of _config, so an empty group throws before anything reads its first
// member.
static const PieceConfig& FirstOf(std::span<const PieceConfig> members) {
    if (members.empty()) throw std::invalid_argument("Group must have at least one config.");
    return members.front();
}

PieceModel::PieceModel(const PieceConfig& config) : PieceModel({&config, 1}, Kind::Single) {}

PieceModel::PieceModel(std::span<const PieceConfig> members, Kind kind)
    : _config(FirstOf(members)), _kind(kind), _position(_config.position) {
    std::vector<SegmentInit> segments;
    // Members without cells get no segment, so segment indexes can differ from member indexes.
    for (const PieceConfig& member : members)
        if (!member.footprint.empty()) segments.push_back(MakeSegment(member, member.position - _position));
    ConfigureSegments(std::move(segments));
    TakeFootprintFromSegments();
}

std::shared_ptr<PieceModel> PieceModel::CreateCrate(int id, const CrateConfig& crate) {
    if (crate.structure.empty())
        throw std::invalid_argument("Crate structure must contain at least one cell.");
    PieceConfig config;
    config.id = id;
    config.crateHandsCount = crate.ballsNeededToOpen;
    // The position becomes the lower corner of the bounding box, which need not be a cell of the
    // crate. Cells (4,2) and (3,3) give position (3,2) and footprint (1,0), (0,1).
    config.position = crate.structure.front();
    for (const Cell cell : crate.structure) config.position = glm::min(config.position, cell);
    for (const Cell cell : crate.structure) config.footprint.push_back(cell - config.position);
    return std::make_shared<PieceModel>(std::span(&config, 1), Kind::Crate);
}

void PieceModel::ConfigureSegments(std::vector<SegmentInit> segments) {
    SetSegments(std::move(segments));
    _isLocked = LockConfig().hasLock;
    _keysProgress = _iceProgress = _mysteryProgress = _crateProgress = 0;
}

// Replaces all segments with new objects, numbers them from 0 and clears their balls. Lock and
// cover progress are left alone, which ShrinkTo1x1 relies on.
void PieceModel::SetSegments(std::vector<SegmentInit> segments) {
    _segments.clear();
    for (auto& segment : segments) {
        // The other methods add and compare this count without looking at hasInnerLayer, so it has
        // to be 0 when there is no such layer.
        if (!segment.hasInnerLayer) segment.innerLayerRequiredBalls = 0;
        const int id = static_cast<int>(_segments.size());
        _segments.push_back(
            std::make_shared<const PieceSegmentData>(PieceSegmentData{std::move(segment), id}));
    }
    _consumedPerSegment.assign(_segments.size(), 0);
}

void PieceModel::TakeFootprintFromSegments() {
    _footprint.clear();
    if (_segments.size() == 1) {
        _footprint = _segments.front()->locals;
        return;
    }
    // Segments may share cells, but the footprint lists each one once, in order of first
    // appearance.
    CellSet taken;
    for (const auto& segment : _segments)
        for (const Cell local : segment->locals)
            if (taken.insert(local).second) _footprint.push_back(local);
}

void PieceModel::SetPosition(Cell position) {
    if (position == _position) return;
    const Cell from = std::exchange(_position, position);
    OnPositionChanged(from, position);
}

std::optional<int> PieceModel::GetSegmentIndex(const PieceSegmentData& segment) const {
    // Compares addresses, not contents: a copy of a segment, or one that has been removed, isn't
    // found.
    for (std::size_t i = 0; i < _segments.size(); ++i)
        if (_segments[i].get() == &segment) return static_cast<int>(i);
    return std::nullopt;
}

std::optional<int> PieceModel::TryGetSegmentIndexAtLocal(Cell local) const {
    // On a cell that two segments share, the later one counts.
    for (int i = static_cast<int>(_segments.size()) - 1; i >= 0; --i)
        if (std::ranges::find(_segments[i]->locals, local) != _segments[i]->locals.end()) return i;
    return std::nullopt;
}

int PieceModel::GetConsumedCountForSegment(int index) const {
    return IsSegment(index) ? _consumedPerSegment[index] : 0;
}

// Removing a segment takes its balls out of both totals, so removing a full one leaves
// RemainingBalls as it was, as long as no sum was clamped. A piece without segments needs nothing
// and counts as complete.
int PieceModel::TotalRequiredBalls() const {
    int total = 0;
    for (const auto& segment : _segments) total = SumOfBalls(total, segment->FullRequirement());
    return total;
}

int PieceModel::TotalConsumedBalls() const {
    int total = 0;
    for (const int consumed : _consumedPerSegment) total = SumOfBalls(total, consumed);
    return total;
}

ElementColor PieceModel::GetActiveColor(int segmentIndex) const {
    if (!IsSegment(segmentIndex)) return ElementColor::Cyan;
    const PieceSegmentData& segment = *_segments[segmentIndex];
    // With 2 inner and 3 outer balls, counts 0 and 1 give the inner colour and counts from 2 on
    // the outer one.
    return _consumedPerSegment[segmentIndex] < segment.innerLayerRequiredBalls ? segment.innerLayerColor
                                                                               : segment.color;
}

std::optional<ElementColor> PieceModel::TryGetActiveColorAtLocal(Cell local) const {
    const auto index = TryGetSegmentIndexAtLocal(local);
    if (!index) return std::nullopt;
    return GetActiveColor(*index);
}

std::optional<AbsorbSlot> PieceModel::GetAbsorbSlot(int segmentIndex) const {
    // Lock and ice aren't considered here: they don't stop a piece from taking balls.
    if (!MustLeave() || IsMystery() || !IsSegment(segmentIndex)) return std::nullopt;
    const PieceSegmentData& segment = *_segments[segmentIndex];
    if (_consumedPerSegment[segmentIndex] >= segment.FullRequirement()) return std::nullopt;
    return AbsorbSlot{GetActiveColor(segmentIndex), segment.hasStars};
}

std::vector<AbsorbSlot> PieceModel::CollectActiveAbsorbSlots() const {
    std::vector<AbsorbSlot> slots;
    for (int i = 0; i < static_cast<int>(_segments.size()); ++i)
        if (const auto slot = GetAbsorbSlot(i)) slots.push_back(*slot);
    return slots;
}

std::vector<ElementColor> PieceModel::GetActiveColors() const {
    std::vector<ElementColor> colors;
    for (const AbsorbSlot& slot : CollectActiveAbsorbSlots()) colors.push_back(slot.color);
    return colors;
}

bool PieceModel::AddConsumedAtSegment(int index) {
    if (!IsSegment(index)) return false;
    // Kept alive, as a listener may remove the segment or add the next ball to it.
    const auto segment = _segments[index];
    const int required = segment->FullRequirement();
    if (_consumedPerSegment[index] >= required) return false;
    // The events below use this local count, not the list, because a listener may shift the
    // indexes or add another ball. With 2 inner and 3 outer balls, the second ball raises
    // OnNextLayerPromoted and the fifth OnSegmentCompleted.
    const int consumed = ++_consumedPerSegment[index];

    OnSegmentProgressChanged(*segment);
    if (segment->hasInnerLayer && consumed == segment->innerLayerRequiredBalls) OnNextLayerPromoted(*segment);
    if (consumed == required) OnSegmentCompleted(*segment);
    return true;
}

void PieceModel::RemoveSegment(int index) {
    if (!IsSegment(index)) return;
    _segments.erase(_segments.begin() + index);
    // Both lists must lose the same index to stay parallel. Later segments move down by one but
    // keep their ids.
    _consumedPerSegment.erase(_consumedPerSegment.begin() + index);
    TakeFootprintFromSegments();
    OnSegmentRemoved(index);
}

void PieceModel::ShrinkTo1x1(Cell cell) {
    if (IsComplete()) return;  // it is about to leave the board
    // A cell outside the piece falls back to the first segment, which exists because an incomplete
    // piece has at least one.
    const int index = TryGetSegmentIndexAtLocal(cell - _position).value_or(0);
    const int consumed = _consumedPerSegment[index];
    const int stillNeeded = RemainingBalls();

    SegmentInit segment = *_segments[index];
    // The new segment starts with no balls, so those already taken are subtracted here. Say the
    // kept segment has 2 inner and 3 outer balls with 1 taken, and another segment needs 4: 8 are
    // still needed, 1 of them inner, so the outer layer gets 7.
    const int innerLeft = std::max(segment.innerLayerRequiredBalls - consumed, 0);
    const int outerDone = std::max(consumed - segment.innerLayerRequiredBalls, 0);
    segment.locals = {Cell(0, 0)};
    segment.hasInnerLayer = innerLeft > 0;
    segment.innerLayerRequiredBalls = innerLeft;
    segment.requiredBalls = std::max({segment.requiredBalls - outerDone, stillNeeded - innerLeft, 0});

    _position = cell;
    _footprint = segment.locals;
    SetSegments({std::move(segment)});
}

bool PieceModel::WouldAcceptKey(const BallKeyConfig& key) const {
    return key.hasKey && _isLocked && key.keyColor == LockConfig().colorOfUnderLayerPiece;
}

void PieceModel::ApplyKeyFromBall(const BallKeyConfig& key) {
    if (!WouldAcceptKey(key)) return;
    // Listeners of the last key's progress still see the piece locked; the lock opens after that
    // event.
    OnLockProgressChanged(++_keysProgress, KeysRequired());
    if (_keysProgress < KeysRequired()) return;
    _isLocked = false;
    OnLockStateChanged();
}

// Shared by ice, mystery and crate. With a count of 2, the first hit reports (1, 2), the second
// reports (2, 2) and then raises onLast, and further hits do nothing. A count of 0 raises no event
// at all.
static void Hit(int& progress, int count, const Event<int, int>& onProgress, const Event<>& onLast) {
    if (progress >= count) return;
    const int received = ++progress;
    onProgress(received, count);
    if (received == count) onLast();
}

void PieceModel::HitIce() {
    Hit(_iceProgress, IceCount(), OnIceProgressChanged, OnIceStateChanged);
}

void PieceModel::HitMystery() {
    Hit(_mysteryProgress, MysteryCount(), OnMysteryProgressChanged, OnMysteryStateChanged);
}

void PieceModel::HitCrate() {
    Hit(_crateProgress, CrateHandsCount(), OnCrateProgressChanged, OnCrateOpened);
}

void PieceModel::RaiseRemoved(std::function<void()> onViewCloseComplete) {
    // Stored before the event, so that a listener without an animation can call
    // NotifyViewCloseComplete right away.
    _onViewCloseComplete = std::move(onViewCloseComplete);
    OnRemoved();
}

void PieceModel::NotifyViewCloseComplete() {
    // Cleared before it is called, so a repeated or nested notification does nothing.
    if (const auto callback = std::exchange(_onViewCloseComplete, nullptr)) callback();
}

/*
 * Plays a level on bit sets, so that many states can be tried quickly. Cell (x, y) is bit y *
 * _width + x. The constructor turns the level into fixed tables and a start state; from then on
 * only QuickState values change. Drags and Path ask ReachOf where a piece can go and let Place put
 * it down. Place and Feed pass each ball to Swallow, which updates needs, keys and crates and may
 * make dispensers serve further balls, so Swallow and the Serve methods call each other.
 */
#include "tools/level-check/QuickBoard.h"

#include "core-play/model/DispenserModel.h"

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <limits>
#include <stdexcept>
#include <unordered_set>

// Padding bytes would have no defined value, so two equal states could differ as bytes.
static_assert(std::has_unique_object_representations_v<QuickState>,
              "states are compared and hashed as bytes");

namespace {

constexpr CellBits One = 1;

// Takes a set with at least one cell; for an empty one it would return 128, which is no cell. If
// only bit 70 is set, the lower half is 0 and the result is 64 + 6.
int LowestOf(CellBits cells) {
    const auto low = static_cast<std::uint64_t>(cells);
    return low ? std::countr_zero(low) : 64 + std::countr_zero(static_cast<std::uint64_t>(cells >> 64));
}

int CountOf(CellBits cells) {
    return std::popcount(static_cast<std::uint64_t>(cells)) +
           std::popcount(static_cast<std::uint64_t>(cells >> 64));
}

template <class Visit>
void ForEachBit(CellBits cells, Visit visit) {
    // Subtracting 1 and masking clears the lowest set bit, so the cells come in ascending order:
    // 0b1100 gives 2, then 3.
    for (; cells; cells &= cells - 1) visit(LowestOf(cells));
}

void Require(bool fits, const char* orElse) {
    if (!fits) throw std::invalid_argument(orElse);
}

}  // namespace

QuickBoard::QuickBoard(const LevelData& level) : _width(level.width), _height(level.height) {
    // The limit keeps shifts by a cell number within the bit set and lets each cell number fit
    // into the std::uint8_t of a corner.
    Require(_width > 0 && _height > 0 && _width * _height <= 120, "the board is too large or has no cells");
    // The order matters: dispensers take their cells out of the finished floor, and CanBeForgiving
    // looks at the pieces, crates and closed cells placed before.
    PlaceFloor(level);
    PlaceBalls(level);
    PlaceDispensers(level);
    PlacePieces(level);
    _isForgiving = CanBeForgiving();
}

void QuickBoard::PlaceFloor(const LevelData& level) {
    // Sets one bit per cell: a board of 3 by 2 gives 0b111111.
    _board = (One << _width * _height) - 1;
    for (int y = 0; y < _height; ++y) {
        _leftColumn |= Bit({0, y});
        _rightColumn |= Bit({_width - 1, y});
    }
    for (const Cell cell : level.emptyCells) _floor |= Bit(cell);
    if (level.emptyCells.empty()) _floor = _board;
    // A closed cell is floor, but is entered as closed for each colour except its own. ReachOf can
    // then remove all gates of a colour with a single mask.
    for (const auto& closed : level.coloredInGameObstacles) {
        _floor |= Bit(closed.position);
        for (int color = 0; color < static_cast<int>(_closedToColor.size()); ++color)
            if (color != int(closed.colorThatCanPassThrough)) _closedToColor[color] |= Bit(closed.position);
    }
    for (const CrateConfig& config : level.crates) {
        Crate crate{.need = config.ballsNeededToOpen};
        for (const Cell cell : config.structure) crate.body |= Bit(cell);
        _crates.push_back(crate);
    }
    Require(_crates.size() <= _start.blows.size(), "too many crates");
}

// Each colour has two slots, without and with a star, so halving a slot gives back the colour. A
// keyColor of -1 means that the ball has no key.
QuickBoard::Ball QuickBoard::MakeBall(const BallConfig& ball) {
    return {SlotOf(ball.color, ball.hasStar), ball.key.hasKey ? int(ball.key.keyColor) : -1, ball.hasHand};
}

void QuickBoard::PlaceBalls(const LevelData& level) {
    // Looked up by cell number and never cleared. Which balls are still lying there is told by the
    // state.
    _balls.resize(_width * _height);
    for (const BallConfig& config : level.balls) {
        const Ball ball = MakeBall(config);
        _start.balls |= Bit(config.position);
        _ballsOfSlot[ball.slot] |= Bit(config.position);
        _balls[config.position.y * _width + config.position.x] = ball;
    }
}

void QuickBoard::PlaceDispensers(const LevelData& level) {
    for (const DispenserConfig& config : level.dispensers) {
        Dispenser dispenser{.place = config.position.y * _width + config.position.x};
        // Trigger cells beyond the edge are dropped, since their bit would belong to a cell in
        // another row or to none.
        for (const Cell cell : DispenserModel(config).TriggerCells())
            if (cell == glm::clamp(cell, Cell(0, 0), Cell(_width - 1, _height - 1)))
                dispenser.triggers |= Bit(cell);
        for (const BallConfig& ball : config.balls) dispenser.queue.push_back(MakeBall(ball));
        // Pieces can't enter the cell of a dispenser.
        _floor &= ~Bit(config.position);
        _dispensers.push_back(std::move(dispenser));
    }
    Require(_dispensers.size() <= _start.handedOut.size(), "too many dispensers");
}

void QuickBoard::PlacePieces(const LevelData& level) {
    // In the order in which the rule model asks the pieces: connected ones first.
    std::unordered_set<int> connected;
    // Each listed id has to belong to a piece of the level, because the search result is
    // dereferenced at once.
    for (const auto& group : level.connectedPieces) {
        std::vector<const PieceConfig*> members;
        for (const int id : group.connectedPiecesIds) {
            members.push_back(&*std::ranges::find(level.pieces, id, &PieceConfig::id));
            connected.insert(id);
        }
        AddPiece(members);
    }
    for (const PieceConfig& piece : level.pieces)
        if (!connected.contains(piece.id)) AddPiece({&piece});
}

// Joined pieces become one piece with a segment per member. Axis, ice, mystery and lock come from
// the first member alone, while colours and needs stay with each segment.
void QuickBoard::AddPiece(const std::vector<const PieceConfig*>& members) {
    const PieceConfig& first = *members.front();
    Piece piece{.id = first.id,
                .axis = first.orientationConstraint,
                .isObstacle = first.isObstacle,
                .ice = first.iceCount,
                .mystery = first.mysteryCount,
                .keyColor = int(first.lockConfig.colorOfUnderLayerPiece),
                .keysNeeded = first.lockConfig.hasLock ? first.lockConfig.numberOfKeysRequired : 0,
                .firstSegment = static_cast<int>(_segments.size()),
                .segmentCount = static_cast<int>(members.size())};
    for (const PieceConfig* member : members) {
        const auto& inner = member->innerLayerConfig;
        Segment segment{.innerSlot = SlotOf(inner.colorOfInnerLayerPiece, member->hasStar),
                        .outerSlot = SlotOf(member->color, member->hasStar),
                        .innerNeed = inner.doesPieceHaveInnerLayer ? inner.ballsRequiredForInnerLayer : 0};
        // The inner layer is filled first. With an inner need of 3 and 5 more for the outer layer,
        // balls 1 to 3 go inside, 4 to 8 outside, and the segment is full at 8.
        segment.fullNeed = segment.innerNeed + member->ballsRequired;
        for (const Cell cell : member->footprint)
            segment.locals.push_back(cell + member->position - first.position);
        _segments.push_back(std::move(segment));
    }
    // One shape for each set of segments that can be left, with the set as the index. Two segments
    // give 4 entries: 3 is the whole piece, 1 and 2 are the halves, and 0 stays empty. The
    // segments have to be stored already, as MakeShape reads them.
    piece.shapes.resize(std::size_t(1) << piece.segmentCount);
    for (int left = 1; left < static_cast<int>(piece.shapes.size()); ++left)
        piece.shapes[left] = MakeShape(piece, left);

    Require(_pieces.size() < _start.corners.size() && _segments.size() <= _start.swallowed.size(),
            "too many pieces");
    // A state stores the low corner of the bounding box, not the position of the piece. A piece at
    // (3, 2) that reaches one cell further left has its corner at (2, 2), which is 18 on a board 8
    // wide.
    const Cell corner = first.position + piece.shapes.back().corner;
    _start.corners[_pieces.size()] = static_cast<std::uint8_t>(corner.y * _width + corner.x);
    _pieces.push_back(std::move(piece));
}

// Tells whether it makes no difference which balls a piece takes first. No two layers may want the
// same kind, and there may be one crate at most, since with several the place of a ball decides
// which one its hand strikes. Also, layers that change colour mustn't meet closed cells, as the
// colour decides which of them can be passed.
bool QuickBoard::CanBeForgiving() const {
    std::array<int, 20> wantedBy{};
    bool changesColor = false;
    for (const Piece& piece : _pieces) {
        for (int i = piece.firstSegment; i < piece.firstSegment + piece.segmentCount && !piece.isObstacle;
             ++i) {
            ++wantedBy[_segments[i].outerSlot];
            if (_segments[i].innerNeed == 0) continue;
            ++wantedBy[_segments[i].innerSlot];
            changesColor = true;
        }
    }
    const bool hasClosedCells =
        std::ranges::any_of(_closedToColor, [](CellBits cells) { return cells != 0; });
    return std::ranges::all_of(wantedBy, [](int segments) { return segments < 2; }) && _crates.size() < 2 &&
           !(changesColor && hasClosedCells);
}

QuickBoard::Shape QuickBoard::MakeShape(const Piece& piece, int segmentsLeft) const {
    Shape shape;
    Cell low(1000, 1000), high(-1000, -1000);
    const auto forEachSegment = [&](auto visit) {
        for (int i = 0; i < piece.segmentCount; ++i)
            if (segmentsLeft >> i & 1) visit(piece.firstSegment + i);
    };
    // The box has to be known before the second pass can measure offsets from its corner.
    forEachSegment([&](int segment) {
        for (const Cell local : _segments[segment].locals) {
            low = glm::min(low, local);
            high = glm::max(high, local);
        }
    });
    forEachSegment([&](int segment) {
        auto& offsets = shape.cells.emplace_back(segment, std::vector<int>()).second;
        for (const Cell local : _segments[segment].locals) {
            // On a board 8 wide, a cell one row up and one to the right of the corner has offset
            // 9. Shifting by a corner number then puts it in its place on the board.
            offsets.push_back((local.y - low.y) * _width + local.x - low.x);
            shape.body |= One << offsets.back();
        }
    });
    shape.corner = low;
    // Only corners where the whole box fits on the board. This keeps a shifted shape from wrapping
    // into the next row: one 2 cells wide on a board of 8 may have its corner at x = 0 to 6.
    for (int y = 0; y + high.y - low.y < _height; ++y)
        for (int x = 0; x + high.x - low.x < _width; ++x) shape.corners |= Bit({x, y});
    return shape;
}

int QuickBoard::PiecesLeft(const QuickState& state) const {
    int left = 0;
    for (int i = 0; i < PieceCount(); ++i)
        left += state.corners[i] != QuickState::Gone && !_pieces[i].isObstacle;
    return left;
}

// Finds out whether a step can cover two balls of the inner colour at once while there are more of
// them than needed. With a need of 3 and 2 swallowed, the first ball fills the layer and the
// second stays under a piece that now wants another colour.
bool QuickBoard::CanHideBalls(int index) const {
    // Alone on an empty board it gets wherever it ever can.
    QuickState alone = _start;
    // No balls, no other pieces, open crates and empty dispensers: nothing blocks or feeds the
    // piece, so ReachOf runs through to the end.
    alone.balls = 0;
    alone.corners.fill(QuickState::Gone);
    alone.corners[index] = _start.corners[index];
    alone.blows.fill(std::numeric_limits<std::uint8_t>::max());
    for (std::size_t i = 0; i < _dispensers.size(); ++i)
        alone.handedOut[i] = static_cast<std::uint8_t>(_dispensers[i].queue.size());
    const CellBits places = ReachOf(alone, index).free;

    const CellBits whole = ShapeOf(alone, index).body;
    for (const auto& [segment, offsets] : ShapeOf(alone, index).cells) {
        const int need = _segments[segment].innerNeed;
        const CellBits balls = _start.balls & _ballsOfSlot[_segments[segment].innerSlot];
        // Without spare balls it takes all that it reaches.
        if (need == 0 || CountOf(balls) <= need) continue;
        CellBits own = 0;
        for (const int offset : offsets) own |= One << offset;
        bool hides = false;
        ForEachBit(places, [&](int from) {
            // Counts just the balls that the step newly covers, hence without the cells where the
            // piece was before.
            ForEachBit(Neighbours(One << from, _pieces[index].axis) & places,
                       [&](int to) { hides |= CountOf(own << to & ~(whole << from) & balls) > 1; });
        });
        if (hides) return true;
    }
    return false;
}

const QuickBoard::Shape& QuickBoard::ShapeOf(const QuickState& state, int index) const {
    const Piece& piece = _pieces[index];
    // A single segment keeps its shape even when it is full, so an empty body doesn't tell that
    // such a piece is finished. Swallow checks this case separately.
    if (piece.segmentCount == 1) return piece.shapes[1];
    int left = 0;
    for (int i = 0; i < piece.segmentCount; ++i) {
        const int segment = piece.firstSegment + i;
        // If the middle one of three segments is full, `left` is 0b101 and the shape has a gap.
        if (state.swallowed[segment] < _segments[segment].fullNeed) left |= 1 << i;
    }
    return piece.shapes[left];
}

// The kind of ball that a segment wants now, or -1 if none: for obstacles, for mysteries until
// enough pieces have left, and for full segments.
int QuickBoard::SlotNow(const QuickState& state, int piece, int index) const {
    const Segment& segment = _segments[index];
    const int swallowed = state.swallowed[index];
    if (_pieces[piece].isObstacle || state.left < _pieces[piece].mystery || swallowed >= segment.fullNeed)
        return -1;
    return swallowed < segment.innerNeed ? segment.innerSlot : segment.outerSlot;
}

// Gone has to be tested first, as it is no cell to shift by. One cell outside the closed crates is
// enough to make the piece accessible.
bool QuickBoard::IsSealed(const QuickState& state, int index) const {
    return state.corners[index] == QuickState::Gone || state.left < _pieces[index].ice ||
           !(ShapeOf(state, index).body << state.corners[index] & ~ClosedCrates(state));
}

// A lock only prevents dragging. Serve asks IsSealed instead, so a locked piece can still get
// balls from a dispenser.
bool QuickBoard::IsHeld(const QuickState& state, int index) const {
    const Piece& piece = _pieces[index];
    return IsSealed(state, index) || state.keys[piece.keyColor] < piece.keysNeeded;
}

// A mystery can be dragged before it is revealed, but doesn't want balls yet. Swallow uses this
// stricter test to notice pieces that have just become ready.
bool QuickBoard::IsFree(const QuickState& state, int index) const {
    return !IsHeld(state, index) && state.left >= _pieces[index].mystery;
}

CellBits QuickBoard::ClosedCrates(const QuickState& state) const {
    CellBits closed = 0;
    for (std::size_t i = 0; i < _crates.size(); ++i)
        if (state.blows[i] < _crates[i].need) closed |= _crates[i].body;
    return closed;
}

// All that blocks the piece `except`, apart from balls and gates. Bits beyond the board count as
// solid too, because they aren't floor.
CellBits QuickBoard::Solid(const QuickState& state, int except) const {
    CellBits solid = ~_floor | ClosedCrates(state);
    for (int i = 0; i < PieceCount(); ++i)
        if (i != except && state.corners[i] != QuickState::Gone)
            solid |= ShapeOf(state, i).body << state.corners[i];
    return solid;
}

// Shifting by 1 changes the column and by _width the row. Without the column masks, a step to the
// right from cell 7 of a board 8 wide would end in cell 8, at the other side of the next row.
CellBits QuickBoard::Neighbours(CellBits corners, MovementConstraint axis) const {
    CellBits reached = 0;
    if (axis != MovementConstraint::Vertical)
        reached |= (corners & ~_rightColumn) << 1 | (corners & ~_leftColumn) >> 1;
    if (axis != MovementConstraint::Horizontal) reached |= (corners << _width & _board) | corners >> _width;
    return reached;
}

// Spreads in waves from the current corner. `free` gets the corners where nothing is swallowed,
// including the start, and `swallow` those where the piece gets a ball.
QuickBoard::Reach QuickBoard::ReachOf(const QuickState& state, int index) const {
    const Shape& shape = ShapeOf(state, index);
    const CellBits open = ~Solid(state, index);
    CellBits possible = shape.corners, swallowing = 0;
    for (const auto& [segment, offsets] : shape.cells) {
        const int slot = SlotNow(state, index, segment);
        const bool isInner = state.swallowed[segment] < _segments[segment].innerNeed;
        // Gates look at the colour even if the segment wants no balls, as with obstacles and
        // mysteries, so it can't be taken from `slot`.
        const int color = (isInner ? _segments[segment].innerSlot : _segments[segment].outerSlot) / 2;
        const CellBits wanted = slot < 0 ? 0 : state.balls & _ballsOfSlot[slot];
        // Wanted balls don't block, all others do.
        const CellBits free = open & ~(state.balls & ~wanted) & ~_closedToColor[color];
        for (const int offset : offsets) {
            // Shifting back by the offset turns cells into corners: a corner stays possible only
            // if each cell of the piece would be free there.
            possible &= free >> offset;
            swallowing |= wanted >> offset;
        }
        // Only the next ball of a dispenser counts. Any cell of the piece may touch the trigger,
        // not just those of the segment that wants the ball.
        for (std::size_t i = 0; i < _dispensers.size() && slot >= 0; ++i) {
            const auto& queue = _dispensers[i].queue;
            if (state.handedOut[i] == queue.size() || queue[state.handedOut[i]].slot != slot) continue;
            ForEachBit(shape.body, [&](int offset) { swallowing |= _dispensers[i].triggers >> offset; });
        }
    }

    Reach reach;
    CellBits edge = One << state.corners[index];
    while (edge) {
        reach.free |= edge;
        const CellBits next = Neighbours(edge, _pieces[index].axis) & possible & ~reach.free;
        reach.swallow |= next & swallowing;
        // Doesn't spread beyond a corner that swallows. The ball may change the piece there, so
        // Drags searches again from the new state.
        edge = next & ~swallowing;
        // In a forgiving level only the nearest balls matter.
        if (_isForgiving && reach.swallow) break;
    }
    return reach;
}

// Works through a growing list of states in which the piece is still held, one for each outcome of
// swallowing. From each it may be put down or go on to further balls. The result holds the drags
// that ended, with the piece at rest or gone.
std::vector<QuickDrag> QuickBoard::Drags(const QuickState& state, int piece) const {
    std::vector<QuickDrag> rested;
    if (IsHeld(state, piece)) return rested;
    std::vector<QuickDrag> inHand{{piece, {}, state}};
    for (std::size_t i = 0; i < inHand.size(); ++i) {
        if (inHand[i].after.corners[piece] == QuickState::Gone) {
            rested.push_back(inHand[i]);
            continue;
        }
        const Reach reach = ReachOf(inHand[i].after, piece);
        // Copies the entry before anything is appended, since push_back may move the list.
        const auto goOn = [&](int corner, bool swallows) {
            QuickDrag next = inHand[i];
            next.stops.push_back(static_cast<std::uint8_t>(corner));
            if (!swallows) {
                next.after.corners[piece] = static_cast<std::uint8_t>(corner);
                rested.push_back(std::move(next));
                return;
            }
            Place(next.after, piece, corner);
            // Different ways can swallow the same balls and end alike. Only the first is followed,
            // which keeps the list from exploding.
            const bool isNew =
                std::ranges::none_of(inHand, [&](const auto& other) { return other.after == next.after; });
            if (isNew) inHand.push_back(std::move(next));
        };
        // One swallowing corner stands for all here, and putting the piece down earlier isn't
        // tried.
        if (_isForgiving && reach.swallow) {
            goOn(LowestOf(reach.swallow), true);
            continue;
        }
        ForEachBit(reach.free, [&](int corner) {
            // Leaving the piece where it was is no drag, unless it has swallowed something on the
            // way.
            if (corner != state.corners[piece] || i > 0) goOn(corner, false);
        });
        ForEachBit(reach.swallow, [&](int corner) { goOn(corner, true); });
    }
    return rested;
}

// States after one use of a booster, for each segment of each piece that isn't held. Where there
// is nothing to pull, the unchanged state is among them.
std::vector<QuickState> QuickBoard::BoosterUses(const QuickState& state) const {
    std::vector<QuickState> uses;
    const CellBits open = ~ClosedCrates(state);
    for (int piece = 0; piece < PieceCount(); ++piece) {
        if (IsHeld(state, piece)) continue;
        for (const auto& [segment, offsets] : ShapeOf(state, piece).cells) {
            const auto hooked = Feed(state, piece, segment, open);
            uses.insert(uses.end(), hooked.begin(), hooked.end());
            // A magnet pulls one ball after another, also from under crates, until the colour is full.
            QuickState pulled = state;
            // Stops when the slot changes, which happens when the layer is full, or when no ball
            // of the kind is left.
            while (SlotNow(pulled, piece, segment) == SlotNow(state, piece, segment)) {
                const auto next = Feed(pulled, piece, segment, _board);
                if (next.empty()) break;
                pulled = next.front();
            }
            uses.push_back(pulled);
        }
    }
    return uses;
}

// Returns one state for each ball that the segment could get next: those lying within `floor` and
// the first in each dispenser. `floor` doesn't restrict the dispensers.
std::vector<QuickState> QuickBoard::Feed(const QuickState& state, int piece, int segment,
                                         CellBits floor) const {
    std::vector<QuickState> fed;
    const int slot = SlotNow(state, piece, segment);
    if (slot < 0) return fed;
    ForEachBit(state.balls & _ballsOfSlot[slot] & floor, [&](int cell) {
        QuickState& after = fed.emplace_back(state);
        after.balls &= ~(One << cell);
        Swallow(after, piece, segment, _balls[cell], cell);
    });
    for (int i = 0; i < static_cast<int>(_dispensers.size()); ++i) {
        const auto& [place, triggers, queue] = _dispensers[i];
        const std::size_t next = state.handedOut[i];
        if (next == queue.size() || queue[next].slot != slot) continue;
        QuickState& after = fed.emplace_back(state);
        ++after.handedOut[i];
        Swallow(after, piece, segment, queue[next], place);
        // The next ball in the queue may suit a piece that is already waiting at the triggers.
        ServeAll(after, i);
    }
    return fed;
}

// Expects a drag that Drags found for this very state, so that each stop can be reached from the
// one before.
std::vector<Cell> QuickBoard::Path(const QuickState& before, const QuickDrag& drag) const {
    std::vector<Cell> path;
    QuickState state = before;
    for (const int stop : drag.stops) {
        // Searches backwards from the stop, so that the path can be read off forwards.
        const Reach reach = ReachOf(state, drag.piece);
        const MovementConstraint axis = _pieces[drag.piece].axis;
        std::vector<CellBits> waves{One << stop};
        CellBits seen = waves.back();
        const CellBits from = One << state.corners[drag.piece];
        while (!(waves.back() & from) && waves.back()) {
            waves.push_back(Neighbours(waves.back(), axis) & reach.free & ~seen);
            seen |= waves.back();
        }
        const Cell corner = ShapeOf(state, drag.piece).corner;
        CellBits here = from;
        // The last wave contains the start, so the walk begins with the one before it. Each step
        // goes to a neighbour in the next wave, which gives a shortest way.
        for (auto wave = waves.rbegin() + 1; wave != waves.rend(); ++wave) {
            here = One << LowestOf(Neighbours(here, axis) & *wave);
            const int place = LowestOf(here);
            // Turns the corner of the shape back into the position of the piece, the reverse of
            // what AddPiece does.
            path.push_back(Cell(place % _width, place / _width) - corner);
        }
        // Repeats the swallowing, because the next stretch starts with the changed piece.
        Place(state, drag.piece, stop);
    }
    return path;
}

// Dispensers serve before balls are taken from the floor. They may already finish the piece, so
// the loop below checks for Gone first.
void QuickBoard::Place(QuickState& state, int piece, int corner) const {
    state.corners[piece] = static_cast<std::uint8_t>(corner);
    ServeAt(state, piece);
    // Each ball can change the colour and the cells of the piece, so the search starts over after each.
    const auto swallowOne = [&] {
        for (const auto& [segment, offsets] : ShapeOf(state, piece).cells) {
            const int slot = SlotNow(state, piece, segment);
            if (slot < 0) continue;
            for (const int offset : offsets) {
                const int cell = state.corners[piece] + offset;
                if (!(state.balls & _ballsOfSlot[slot] & One << cell)) continue;
                state.balls &= ~(One << cell);
                Swallow(state, piece, segment, _balls[cell], cell);
                return true;
            }
        }
        return false;
    };
    while (state.corners[piece] != QuickState::Gone && swallowOne()) {
    }
}

// Books one ball that the caller has already taken from the floor or the queue. Keys and crates
// come before the serving at the end, because they can free pieces that then get balls as well.
void QuickBoard::Swallow(QuickState& state, int piece, int segment, const Ball& ball, int from) const {
    const QuickState before = state;
    const int swallowed = ++state.swallowed[segment];
    const bool isFull = swallowed == _segments[segment].fullNeed;
    if (isFull) {
        const Shape& rest = ShapeOf(state, piece);
        if (_pieces[piece].segmentCount == 1 || !rest.body) {
            state.corners[piece] = QuickState::Gone;
            // Each piece that leaves brings ice and mysteries elsewhere closer to their end.
            ++state.left;
        } else {
            // The box shrinks when a segment goes. If the left 2 columns of a piece vanish, its
            // corner moves from (0, 0) to (2, 0) and the stored number grows by 2, so the
            // remaining cells stay where they are.
            const Cell shift = rest.corner - ShapeOf(before, piece).corner;
            state.corners[piece] =
                static_cast<std::uint8_t>(state.corners[piece] + shift.y * _width + shift.x);
        }
    }
    if (ball.keyColor >= 0) ++state.keys[ball.keyColor];
    if (ball.hasHand) StrikeCrate(state, from);

    if (_dispensers.empty()) return;
    // A full layer may give the piece a new colour, and so a claim to balls at a dispenser that it
    // already touches.
    if (isFull || swallowed == _segments[segment].innerNeed) ServeAt(state, piece);
    // Pieces that this ball has freed may stand at a trigger. The mutual calls come to an end
    // because each serving uses up a ball of a queue.
    for (int i = 0; i < PieceCount(); ++i)
        if (!IsFree(before, i) && IsFree(state, i)) ServeAt(state, i);
}

// The nearest cell decides, counted in steps along rows and columns. On a board 8 wide, from cell
// 10 at (2, 1) to cell 21 at (5, 2) it is 3 + 1 = 4. If all crates are open, nothing happens.
void QuickBoard::StrikeCrate(QuickState& state, int from) const {
    int nearest = -1, shortest = std::numeric_limits<int>::max();
    for (std::size_t i = 0; i < _crates.size(); ++i) {
        if (state.blows[i] >= _crates[i].need) continue;
        ForEachBit(_crates[i].body, [&](int cell) {
            const int distance =
                std::abs(cell % _width - from % _width) + std::abs(cell / _width - from / _width);
            if (distance > shortest) return;  // ties go to the later crate
            shortest = distance;
            nearest = static_cast<int>(i);
        });
    }
    if (nearest >= 0) ++state.blows[nearest];
}

bool QuickBoard::Serve(QuickState& state, int piece, int index) const {
    const Dispenser& dispenser = _dispensers[index];
    if (IsSealed(state, piece) || state.handedOut[index] == dispenser.queue.size()) return false;
    const Shape& shape = ShapeOf(state, piece);
    if (!(shape.body << state.corners[piece] & dispenser.triggers)) return false;
    const Ball& ball = dispenser.queue[state.handedOut[index]];
    for (const auto& [segment, offsets] : shape.cells) {
        if (SlotNow(state, piece, segment) != ball.slot) continue;
        // Has to come before Swallow, which may serve again and would otherwise hand out the same
        // ball twice.
        ++state.handedOut[index];
        Swallow(state, piece, segment, ball, dispenser.place);
        return true;
    }
    return false;
}

// Starts over with the first piece after each ball, so earlier pieces keep their precedence for
// the next one. It ends when no piece takes the first ball of the queue.
void QuickBoard::ServeAll(QuickState& state, int dispenser) const {
    for (int i = 0; i < PieceCount(); ++i)
        if (Serve(state, i, dispenser)) i = -1;
}

// Offers each dispenser's next ball to this piece alone, and once it has taken one, the rest of
// the queue to all pieces.
void QuickBoard::ServeAt(QuickState& state, int piece) const {
    for (int i = 0; i < static_cast<int>(_dispensers.size()); ++i)
        if (Serve(state, piece, i)) ServeAll(state, i);
}

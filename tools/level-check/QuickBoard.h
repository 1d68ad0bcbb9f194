#pragma once

#include "core-play/model/LevelData.h"

#include <array>
#include <cstdint>
#include <vector>

// A set of cells, one bit each: cell (x, y) is bit y * width + x.
using CellBits = unsigned __int128;

// The state of a running level. Small and flat, because a search keeps millions of them.
struct QuickState {
    static constexpr std::uint8_t Gone = 255;

    CellBits balls = 0;                        // those left on the floor
    std::array<std::uint8_t, 16> corners{};    // lower left cell of each piece's bounding box, or Gone
    std::array<std::uint8_t, 24> swallowed{};  // of each segment
    std::array<std::uint8_t, 6> handedOut{};   // of each dispenser
    std::array<std::uint8_t, 7> blows{};       // on each crate
    std::array<std::uint8_t, 10> keys{};       // of each colour
    std::uint8_t left = 0;                     // pieces that have left the board

    bool operator==(const QuickState&) const = default;
};

// One drag of a piece, from touch to release.
struct QuickDrag {
    int piece = 0;
    std::vector<std::uint8_t> stops;  // corners where it swallows something, and the one where it rests
    QuickState after;
};

// A fast copy of the level rules for searches, since the rule model can't be copied and raises events.
// Solutions are verified with the rule model (see PlayBack in Solver.h), which reveals any difference.
class QuickBoard {
public:
    // Throws std::invalid_argument if the level exceeds the limits of a QuickState.
    explicit QuickBoard(const LevelData& level);

    const QuickState& Start() const { return _start; }
    int PieceCount() const { return static_cast<int>(_pieces.size()); }
    int PieceId(int piece) const { return _pieces[piece].id; }
    // The number of pieces that still have to leave.
    int PiecesLeft(const QuickState& state) const;

    // Whether swallowing a ball never does harm: no other piece needs it, and no cell is closed to the colour
    // that comes next. Such a level can't be lost.
    bool IsForgiving() const { return _isForgiving; }

    // Whether the piece can reach more balls in one step than its inner colour still needs. It would cover
    // the rest in its outer colour and hide them from the player.
    bool CanHideBalls(int piece) const;

    // All possible results of one drag. In a forgiving level the piece swallows everything within reach.
    std::vector<QuickDrag> Drags(const QuickState& state, int piece) const;

    // All possible results of one magnet or one hook. Dispensers only give their front ball, because a state
    // can't represent gaps in a queue.
    std::vector<QuickState> BoosterUses(const QuickState& state) const;

    // The positions of the piece along the drag, without the first one.
    std::vector<Cell> Path(const QuickState& before, const QuickDrag& drag) const;

private:
    // A number for each kind of ball: its colour, with or without a star.
    static int SlotOf(ElementColor color, bool hasStar) { return int(color) * 2 + hasStar; }

    struct Ball {
        int slot = -1;
        int keyColor = -1;  // -1: no key
        bool hasHand = false;
    };
    struct Segment {
        std::vector<Cell> locals;
        int innerSlot = 0, outerSlot = 0;
        int innerNeed = 0, fullNeed = 0;
    };
    // The shape of a piece with some of its segments. Full ones are gone.
    struct Shape {
        Cell corner{0, 0};     // relative to the piece's position
        CellBits body = 0;     // with the corner at cell 0
        CellBits corners = 0;  // positions of the corner with the whole shape on the board
        std::vector<std::pair<int, std::vector<int>>> cells;  // by segment, as offsets from the corner
    };
    struct Piece {
        int id = 0;
        MovementConstraint axis = MovementConstraint::Free;
        bool isObstacle = false;
        int ice = 0, mystery = 0;
        int keyColor = 0, keysNeeded = 0;
        int firstSegment = 0, segmentCount = 0;
        std::vector<Shape> shapes;  // indexed by the bit set of remaining segments
    };
    struct Dispenser {
        int place = 0;
        CellBits triggers = 0;
        std::vector<Ball> queue;
    };
    struct Crate {
        CellBits body = 0;
        int need = 0;
    };
    // The places that a piece can reach, as corners.
    struct Reach {
        CellBits free = 0;     // without swallowing anything
        CellBits swallow = 0;  // one step further, where it swallows something
    };

    CellBits Bit(Cell cell) const { return CellBits(1) << (cell.y * _width + cell.x); }
    void PlaceFloor(const LevelData& level);
    void PlaceBalls(const LevelData& level);
    void PlaceDispensers(const LevelData& level);
    void PlacePieces(const LevelData& level);
    void AddPiece(const std::vector<const PieceConfig*>& members);
    static Ball MakeBall(const BallConfig& ball);
    Shape MakeShape(const Piece& piece, int segmentsLeft) const;
    bool CanBeForgiving() const;

    const Shape& ShapeOf(const QuickState& state, int piece) const;
    int SlotNow(const QuickState& state, int piece, int segment) const;  // -1: takes nothing
    CellBits ClosedCrates(const QuickState& state) const;
    CellBits Solid(const QuickState& state, int except) const;
    bool IsSealed(const QuickState& state, int piece) const;  // under ice or crates, or gone
    bool IsHeld(const QuickState& state, int piece) const;    // can't be dragged
    bool IsFree(const QuickState& state, int piece) const;    // neither held nor hidden
    CellBits Neighbours(CellBits corners, MovementConstraint axis) const;
    Reach ReachOf(const QuickState& state, int piece) const;

    // The possible results of feeding a segment one ball, from these cells or from the front of a dispenser.
    std::vector<QuickState> Feed(const QuickState& state, int piece, int segment, CellBits floor) const;
    void Place(QuickState& state, int piece, int corner) const;
    void Swallow(QuickState& state, int piece, int segment, const Ball& ball, int from) const;
    void StrikeCrate(QuickState& state, int from) const;
    bool Serve(QuickState& state, int piece, int dispenser) const;
    void ServeAll(QuickState& state, int dispenser) const;
    void ServeAt(QuickState& state, int piece) const;

    int _width = 0, _height = 0;
    CellBits _board = 0, _floor = 0, _leftColumn = 0, _rightColumn = 0;
    std::array<CellBits, 20> _ballsOfSlot{};
    std::array<CellBits, 10> _closedToColor{};  // cells that a colour can't enter
    std::vector<Ball> _balls;                   // by cell
    std::vector<Segment> _segments;
    std::vector<Piece> _pieces;
    std::vector<Dispenser> _dispensers;
    std::vector<Crate> _crates;
    bool _isForgiving = false;
    QuickState _start;
};

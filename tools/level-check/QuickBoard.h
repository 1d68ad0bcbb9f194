#pragma once

#include "core-play/model/LevelData.h"

#include <array>
#include <cstdint>
#include <vector>

// A set of cells, one bit each: cell (x, y) is bit y * width + x.
using CellBits = unsigned __int128;

// What changes while a level is played. Small and flat: a search keeps millions of them.
struct QuickState {
    static constexpr std::uint8_t Gone = 255;

    CellBits balls = 0;                        // those left on the floor
    std::array<std::uint8_t, 16> corners{};    // of each piece the lowest left cell of its box, or Gone
    std::array<std::uint8_t, 24> swallowed{};  // of each segment
    std::array<std::uint8_t, 6> handedOut{};   // of each dispenser
    std::array<std::uint8_t, 7> blows{};       // on each crate
    std::array<std::uint8_t, 10> keys{};       // of each colour
    std::uint8_t left = 0;                     // pieces that have left the board

    bool operator==(const QuickState&) const = default;
};

// A piece taken along by a finger that touches the board once.
struct QuickDrag {
    int piece = 0;
    std::vector<std::uint8_t> stops;  // corners where it swallows something, and the one where it rests
    QuickState after;
};

// The rules of a board in a form that a search can try a million times a second. The rule model itself can't
// be copied and raises events, so the solver looks for a way here and then plays it there (see Solver.h):
// what the two disagree about is never taken for a solution.
class QuickBoard {
public:
    // Throws std::invalid_argument for what no level of ours may hold.
    explicit QuickBoard(const LevelData& level);

    const QuickState& Start() const { return _start; }
    int PieceCount() const { return static_cast<int>(_pieces.size()); }
    int PieceId(int piece) const { return _pieces[piece].id; }
    // Pieces that have to leave before the level is won.
    int PiecesLeft(const QuickState& state) const;

    // Swallowing a ball never shuts a door: nobody else needs that ball, and no cell is closed to the colour
    // that comes next. So whoever can swallow may as well do it, and the level can't be lost.
    bool IsForgiving() const { return _isForgiving; }

    // All that one drag of the piece can come to. In a forgiving level it swallows whatever it can reach.
    std::vector<QuickDrag> Drags(const QuickState& state, int piece) const;

    // All that one magnet or one hook can come to, whatever it is aimed at. What waits behind the first ball
    // of a dispenser stays there: a state can't leave it out.
    std::vector<QuickState> BoosterUses(const QuickState& state) const;

    // The positions through which the piece goes on such a drag, the first one not included.
    std::vector<Cell> Path(const QuickState& before, const QuickDrag& drag) const;

private:
    // What a ball is for: a number for each colour, with and without star.
    static int SlotOf(ElementColor color, bool hasStar) { return int(color) * 2 + hasStar; }

    struct Ball {
        int slot = -1;
        int keyColor = -1;  // -1: it carries no key
        bool hasHand = false;
    };
    struct Segment {
        std::vector<Cell> locals;
        int innerSlot = 0, outerSlot = 0;
        int innerNeed = 0, fullNeed = 0;
    };
    // A piece with some of its segments: the first ones may be full and gone.
    struct Shape {
        Cell corner{0, 0};     // relative to the piece's position
        CellBits body = 0;     // with the corner at cell 0
        CellBits corners = 0;  // where the corner may be, so that the whole shape lies on the board
        std::vector<std::pair<int, std::vector<int>>> cells;  // of each segment, as distances from the corner
    };
    struct Piece {
        int id = 0;
        MovementConstraint axis = MovementConstraint::Free;
        bool isObstacle = false;
        int ice = 0, mystery = 0;
        int keyColor = 0, keysNeeded = 0;
        int firstSegment = 0, segmentCount = 0;
        std::vector<Shape> shapes;  // by the set of segments that are left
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
    // Where a piece can go from here, as corners.
    struct Reach {
        CellBits free = 0;     // without swallowing anything
        CellBits swallow = 0;  // one step further it swallows something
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
    bool IsHeld(const QuickState& state, int piece) const;
    CellBits Neighbours(CellBits corners, MovementConstraint axis) const;
    Reach ReachOf(const QuickState& state, int piece) const;

    // What comes of giving the piece one ball from afar: from these cells, or from the front of a dispenser.
    std::vector<QuickState> Feed(const QuickState& state, int piece, int segment, CellBits floor) const;
    void Place(QuickState& state, int piece, int corner) const;
    void Swallow(QuickState& state, int piece, int segment, const Ball& ball, int from) const;
    void Leave(QuickState& state, int piece) const;
    bool Serve(QuickState& state, int piece, int dispenser) const;
    void ServeAll(QuickState& state, int dispenser) const;
    void ServeAt(QuickState& state, int piece) const;

    int _width = 0, _height = 0;
    CellBits _board = 0, _floor = 0, _leftColumn = 0, _rightColumn = 0;
    std::array<CellBits, 20> _ballsOfSlot{};
    std::array<CellBits, 10> _closedToColor{};  // cells on which only another colour may stand
    std::vector<Ball> _balls;                   // by cell
    std::vector<Segment> _segments;
    std::vector<Piece> _pieces;
    std::vector<Dispenser> _dispensers;
    std::vector<Crate> _crates;
    bool _isForgiving = false;
    QuickState _start;
};

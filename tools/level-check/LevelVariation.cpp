#include "tools/level-check/LevelVariation.h"

#include "engine/core/Random.h"
#include "tools/level-check/ElementRoles.h"
#include "tools/level-check/LevelFaults.h"
#include "tools/level-check/QuickBoard.h"
#include "tools/level-check/Solver.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <map>

namespace {

// Enough for any level that a person will solve, and quickly over for the many that nobody can.
constexpr std::size_t StatesToTry = 5'000;

using Mirror = std::function<Cell(Cell)>;

// Cells on which something else lies than on their mirror images.
int CountOddCells(const LevelData& level, const Mirror& mirror) {
    CellSet balls, pieces;
    for (const BallConfig& ball : level.balls) balls.insert(ball.position);
    for (const PieceConfig& piece : level.pieces)
        for (const Cell local : piece.footprint) pieces.insert(piece.position + local);
    int odd = 0;
    for (const CellSet* cells : {&balls, &pieces})
        for (const Cell cell : *cells) odd += !cells->contains(mirror(cell));
    return odd;
}

// Of the mirror images that the floor has of itself, the one that suits what lies on it. Without one,
// everything is its own image.
Mirror FindMirror(const LevelData& level) {
    const Cell last(level.width - 1, level.height - 1);
    const Mirror mirrors[] = {[last](Cell cell) { return Cell(last.x - cell.x, cell.y); },
                              [last](Cell cell) { return last - cell; },
                              [last](Cell cell) { return Cell(cell.x, last.y - cell.y); }};
    const CellSet floor(level.emptyCells.begin(), level.emptyCells.end());
    Mirror best = [](Cell cell) { return cell; };
    int fewest = std::numeric_limits<int>::max();
    for (const Mirror& mirror : mirrors) {
        const int odd = CountOddCells(level, mirror);
        if (odd >= fewest || !std::ranges::all_of(floor, [&](Cell c) { return floor.contains(mirror(c)); }))
            continue;
        best = mirror;
        fewest = odd;
    }
    return best;
}

// Balls of one kind that touch each other, by their places in the list.
std::vector<std::vector<std::size_t>> GroupBalls(const std::vector<BallConfig>& balls) {
    std::vector<std::vector<std::size_t>> groups;
    std::vector<bool> grouped(balls.size());
    for (std::size_t first = 0; first < balls.size(); ++first) {
        if (grouped[first]) continue;
        grouped[first] = true;
        auto& group = groups.emplace_back(1, first);
        for (std::size_t i = 0; i < group.size(); ++i) {
            for (std::size_t other = 0; other < balls.size(); ++other) {
                const Cell apart = balls[group[i]].position - balls[other].position;
                if (grouped[other] || apart.x * apart.x + apart.y * apart.y != 1) continue;
                if (balls[other].color != balls[first].color || balls[other].hasStar != balls[first].hasStar)
                    continue;
                grouped[other] = true;
                group.push_back(other);
            }
        }
    }
    return groups;
}

class Variation {
public:
    Variation(const LevelData& idea, const RiddleWish& wish)
        : _random(std::uint64_t(wish.seed)),
          _mirror(FindMirror(idea)),
          _mostOddCells(CountOddCells(idea, _mirror)),
          _piecesStay(wish.piecesStay),
          _ballsStay(wish.ballsStay) {}

    LevelData Change(LevelData level) {
        for (int changes = _random.Int(1, 3); changes > 0; --changes) {
            if (_random.Chance(0.65f))
                TradeColors(level);
            else if (_random.Chance(0.5f))
                ShiftPieces(level);
            else
                ShiftBalls(level);
        }
        return level;
    }

    bool IsComposed(const LevelData& level) const { return CountOddCells(level, _mirror) <= _mostOddCells; }

    bool Accepts(double gain, double patience) {
        return gain >= 0 || _random.Chance(float(std::exp(gain / patience)));
    }

private:
    Cell RandomStep() {
        constexpr Cell Steps[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
        return _random.Pick(Steps);
    }
    // The same step as the mirror shows it.
    Cell Mirrored(Cell step) const { return _mirror(step) - _mirror(Cell(0, 0)); }

    // Joined pieces are one thing.
    static std::vector<std::vector<PieceConfig*>> ThingsOf(LevelData& level) {
        std::vector<std::vector<PieceConfig*>> things;
        std::map<int, std::size_t> thingOfFirst;
        for (PieceConfig& piece : level.pieces) {
            int first = piece.id;
            for (const auto& group : level.connectedPieces)
                if (std::ranges::find(group.connectedPiecesIds, piece.id) != group.connectedPiecesIds.end())
                    first = group.connectedPiecesIds.front();
            const auto [thing, isNew] = thingOfFirst.try_emplace(first, things.size());
            if (isNew) things.emplace_back();
            things[thing->second].push_back(&piece);
        }
        return things;
    }

    void ShiftPieces(LevelData& level) {
        if (_piecesStay) return;
        const auto cellsOf = [](const std::vector<PieceConfig*>& thing) {
            CellSet cells;
            for (const PieceConfig* piece : thing)
                for (const Cell local : piece->footprint) cells.insert(piece->position + local);
            return cells;
        };
        const auto things = ThingsOf(level);
        const auto& thing = _random.Pick(things);
        CellSet image;
        for (const Cell cell : cellsOf(thing)) image.insert(_mirror(cell));
        const Cell step = RandomStep();
        for (const auto& other : things)
            if (&other != &thing && cellsOf(other) == image)
                for (PieceConfig* piece : other) piece->position += Mirrored(step);
        for (PieceConfig* piece : thing) piece->position += step;
    }

    void ShiftBalls(LevelData& level) {
        if (_ballsStay || level.balls.empty()) return;
        const auto groups = GroupBalls(level.balls);
        const auto& group = _random.Pick(groups);
        CellSet image;
        for (const std::size_t ball : group) image.insert(_mirror(level.balls[ball].position));
        const Cell step = RandomStep();
        for (std::size_t i = 0; i < level.balls.size(); ++i) {
            const bool isOwn = std::ranges::find(group, i) != group.end();
            if (!isOwn && image.contains(level.balls[i].position)) level.balls[i].position += Mirrored(step);
        }
        for (const std::size_t ball : group) level.balls[ball].position += step;
    }

    void TradeColors(LevelData& level) {
        if (level.balls.empty()) return;
        const auto groups = GroupBalls(level.balls);
        const auto& one = _random.Pick(groups);
        const auto& other = _random.Pick(groups);
        const BallConfig a = level.balls[one.front()], b = level.balls[other.front()];
        const auto paint = [&](const std::vector<std::size_t>& group, const BallConfig& like) {
            for (const std::size_t ball : group) {
                level.balls[ball].color = like.color;
                level.balls[ball].hasStar = like.hasStar;
            }
        };
        paint(one, b);
        if (_random.Chance(0.8f)) paint(other, a);
    }

    Random _random;
    Mirror _mirror;
    int _mostOddCells;
    bool _piecesStay, _ballsStay;
};

// Lets every piece that is alone with its wish need all balls that there are for it.
void FitNeeds(LevelData& level) {
    using Kind = std::pair<ElementColor, bool>;
    std::map<Kind, int> balls;
    for (const BallConfig& ball : level.balls) ++balls[{ball.color, ball.hasStar}];
    for (const DispenserConfig& dispenser : level.dispensers)
        for (const BallConfig& ball : dispenser.balls) ++balls[{ball.color, ball.hasStar}];
    std::map<Kind, std::vector<int*>> needs;
    for (PieceConfig& piece : level.pieces) {
        auto& inner = piece.innerLayerConfig;
        if (piece.isObstacle) continue;
        needs[{piece.color, piece.hasStar}].push_back(&piece.ballsRequired);
        if (inner.doesPieceHaveInnerLayer)
            needs[{inner.colorOfInnerLayerPiece, piece.hasStar}].push_back(&inner.ballsRequiredForInnerLayer);
    }
    for (const auto& [kind, of] : needs)
        if (of.size() == 1) *of.front() = balls[kind];
}

// The kinds of elements without which it would take as many drags.
int CountIdleElements(const LevelData& level, std::size_t drags) {
    int idle = 0;
    for (const auto& [element, rest] : LeaveOutElements(level)) {
        const auto solution = Solve(rest, StatesToTry);
        idle += solution && solution->drags.size() == drags;
    }
    return idle;
}

// How good a puzzle is. What nobody can win is worth nothing, and what breaks a rule of level making even
// less: an idea that can't be won yet is varied within the rules until it can.
double Rate(const LevelData& level, int wantedDetours) {
    constexpr double Worthless = -1000;
    if (!FindLevelFaults(level).empty()) return 2 * Worthless;
    const auto rhythm = FeelRhythm(level, StatesToTry);
    const auto solution = Solve(level, StatesToTry);
    if (!rhythm || !solution || !FindWayToLose(level, StatesToTry).empty()) return Worthless;
    const auto drags = static_cast<double>(solution->drags.size());
    const QuickBoard board(level);
    const double detours = drags - board.PiecesLeft(board.Start());
    const double thought = std::min(std::log(DragsByChance(level) / drags), 3.4);
    int greed = 0;
    for (const PieceConfig& piece : level.pieces) greed += std::max(0, piece.ballsRequired - 5);
    return 3 * thought + 2 * std::min(rhythm->knots, 4) + 1.2 * std::min(rhythm->rounds, 7) + rhythm->movers -
           4 * std::abs(detours - wantedDetours) - 4 * rhythm->idlers -
           3 * CountIdleElements(level, solution->drags.size()) - 0.7 * greed;
}

}  // namespace

LevelData VaryLevel(const LevelData& idea, const RiddleWish& wish) {
    Variation variation(idea, wish);
    LevelData current = idea;
    FitNeeds(current);
    LevelData best = current;
    double currentRate = Rate(current, wish.detours), bestRate = currentRate;
    const auto start = std::chrono::steady_clock::now();
    for (auto now = start; now < start + wish.time; now = std::chrono::steady_clock::now()) {
        LevelData changed = variation.Change(current);
        if (!variation.IsComposed(changed)) continue;
        FitNeeds(changed);
        const double rate = Rate(changed, wish.detours);
        // A worse board may lead to a better one, above all in the beginning.
        const double patience = 3 * (1 - (now - start) / std::chrono::duration<double>(wish.time)) + 0.05;
        if (!variation.Accepts(rate - currentRate, patience)) continue;
        current = changed;
        currentRate = rate;
        if (rate > bestRate) {
            best = changed;
            bestRate = rate;
        }
    }
    return best;
}

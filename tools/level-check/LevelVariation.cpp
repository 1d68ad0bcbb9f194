#include "tools/level-check/LevelVariation.h"

#include "engine/core/Random.h"
#include "tools/level-check/LevelFaults.h"
#include "tools/level-check/Solver.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace {

// Enough for any level that a person will solve, and quickly over for the many that nobody can.
constexpr std::size_t EnoughStates = 5'000;

using Mirror = std::function<Cell(Cell)>;

// The mirror image that the floor has of itself; without one, everything is its own image.
Mirror FindMirror(const LevelData& level) {
    const Cell last(level.width - 1, level.height - 1);
    const Mirror mirrors[] = {[last](Cell cell) { return Cell(last.x - cell.x, cell.y); },
                              [last](Cell cell) { return Cell(cell.x, last.y - cell.y); },
                              [last](Cell cell) { return last - cell; }};
    const CellSet floor(level.floor.begin(), level.floor.end());
    for (const Mirror& mirror : mirrors)
        if (std::ranges::all_of(floor, [&](Cell cell) { return floor.contains(mirror(cell)); }))
            return mirror;
    return [](Cell cell) { return cell; };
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
    explicit Variation(const LevelData& idea) : _mirror(FindMirror(idea)) {}

    LevelData Change(LevelData level) {
        for (int changes = _random.Int(1, 3); changes > 0; --changes) {
            switch (_random.Int(0, 2)) {
                case 0:
                    ShiftPieces(level);
                    break;
                case 1:
                    ShiftBalls(level);
                    break;
                case 2:
                    TradeColors(level);
                    break;
            }
        }
        return level;
    }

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

    void ShiftPieces(LevelData& level) {
        const auto cellsOf = [](const PieceConfig& piece) {
            CellSet cells;
            for (const Cell local : piece.footprint) cells.insert(piece.position + local);
            return cells;
        };
        PieceConfig& piece = _random.Pick(level.pieces);
        CellSet image;
        for (const Cell cell : cellsOf(piece)) image.insert(_mirror(cell));
        const Cell step = RandomStep();
        for (PieceConfig& other : level.pieces)
            if (&other != &piece && cellsOf(other) == image) other.position += Mirrored(step);
        piece.position += step;
    }

    void ShiftBalls(LevelData& level) {
        if (level.balls.empty()) return;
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
        if (one.size() != other.size()) return;
        for (std::size_t i = 0; i < one.size(); ++i) {
            std::swap(level.balls[one[i]].color, level.balls[other[i]].color);
            std::swap(level.balls[one[i]].hasStar, level.balls[other[i]].hasStar);
        }
    }

    Random _random{1};
    Mirror _mirror;
};

// How good a puzzle is. What nobody can win is worth nothing, and what breaks a rule of level making even
// less: an idea that can't be won yet is varied within the rules until it can.
double Rate(const LevelData& level, int wantedDetours) {
    constexpr double Worthless = -1000;
    if (!FindLevelFaults(level).empty()) return 2 * Worthless;
    const auto solution = Solve(level, EnoughStates);
    if (!solution || CanFirstDragLose(level)) return Worthless;
    const auto drags = static_cast<double>(solution->drags.size());
    const double detours = drags - static_cast<double>(level.pieces.size());
    const double thought = std::log(DragsByChance(level) / drags);
    return 2 * thought + 0.15 * solution->wrongTurns - 6 * std::abs(detours - wantedDetours);
}

}  // namespace

LevelData VaryLevel(const LevelData& idea, int detours, std::chrono::seconds time) {
    Variation variation(idea);
    LevelData current = idea, best = idea;
    double currentRate = Rate(idea, detours), bestRate = currentRate;
    const auto start = std::chrono::steady_clock::now();
    for (auto now = start; now < start + time; now = std::chrono::steady_clock::now()) {
        const LevelData changed = variation.Change(current);
        const double rate = Rate(changed, detours);
        // A worse board may lead to a better one, above all in the beginning.
        const double patience = 3 * (1 - (now - start) / std::chrono::duration<double>(time)) + 0.05;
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

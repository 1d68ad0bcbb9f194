/*
 * Improves a level by a random search: VaryLevel changes a copy of the current level, adapts the
 * needs of its pieces, rates it and decides whether to go on from there. Variation holds what
 * stays fixed during the search, namely the mirror found in the idea and the steps that the wish
 * allows, along with the random numbers. The steps work through pointers into the level at hand,
 * so none of them adds or removes a ball or a piece. FitNeeds has to run before Rate, because
 * repainting changes how many balls of a kind there are.
 */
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

// Enough for any level that people can solve, and few enough to reject unsolvable ones quickly.
constexpr std::size_t StatesToTry = 5'000;

using Mirror = std::function<Cell(Cell)>;

// Counts the balls and the cells of pieces that have no counterpart at their mirrored position.
int CountOddCells(const LevelData& level, const Mirror& mirror) {
    // Balls and pieces are kept apart, so a ball doesn't count as the counterpart of a piece.
    // Colours play no part. If a board 6 cells wide is mirrored sideways, a ball at x = 1 needs
    // another at x = 4 in the same row.
    CellSet balls, pieces;
    for (const BallConfig& ball : level.balls) balls.insert(ball.position);
    for (const PieceConfig& piece : level.pieces)
        for (const Cell local : piece.footprint) pieces.insert(piece.position + local);
    int odd = 0;
    for (const CellSet* cells : {&balls, &pieces})
        for (const Cell cell : *cells) odd += !cells->contains(mirror(cell));
    return odd;
}

// Finds the symmetry of the floor that suits balls and pieces best. Falls back to the identity.
Mirror FindMirror(const LevelData& level) {
    const Cell last(level.width - 1, level.height - 1);
    // Sideways, by a half turn and upside down. Among equally good ones the first wins, since a
    // later one needs strictly fewer odd cells.
    const Mirror mirrors[] = {[last](Cell cell) { return Cell(last.x - cell.x, cell.y); },
                              [last](Cell cell) { return last - cell; },
                              [last](Cell cell) { return Cell(cell.x, last.y - cell.y); }};
    const CellSet floor(level.emptyCells.begin(), level.emptyCells.end());
    // Under the identity each cell is its own counterpart, so the count of odd cells stays 0 and
    // IsComposed accepts whatever it gets.
    Mirror best = [](Cell cell) { return cell; };
    int fewest = std::numeric_limits<int>::max();
    for (const Mirror& mirror : mirrors) {
        const int odd = CountOddCells(level, mirror);
        // A mirror qualifies only if it maps the floor onto itself. A level that lists no floor
        // cells passes this test each time.
        if (odd >= fewest || !std::ranges::all_of(floor, [&](Cell c) { return floor.contains(mirror(c)); }))
            continue;
        best = mirror;
        fewest = odd;
    }
    return best;
}

using BallGroup = std::vector<BallConfig*>;

bool AreAlike(const BallConfig& one, const BallConfig& other) {
    return one.color == other.color && one.hasStar == other.hasStar;
}

// Groups touching balls of one kind.
std::vector<BallGroup> GroupFloorBalls(LevelData& level) {
    std::vector<BallGroup> groups;
    std::vector<BallConfig*> rest;
    for (BallConfig& ball : level.balls) rest.push_back(&ball);
    while (!rest.empty()) {
        BallGroup group{rest.back()};
        rest.pop_back();
        // The group grows while it is walked through, so each ball that joins brings in its own
        // neighbours. A squared distance of 1 means side by side, not diagonal.
        for (std::size_t i = 0; i < group.size(); ++i) {
            const auto joins = [&, last = group[i]](const BallConfig* ball) {
                const Cell apart = ball->position - last->position;
                return apart.x * apart.x + apart.y * apart.y == 1 && AreAlike(*ball, *last);
            };
            // Moves the joining balls to the end of `rest`, where they can be copied and cut off
            // in one go. So each ball ends up in exactly one group.
            const auto joining = std::partition(rest.begin(), rest.end(), std::not_fn(joins));
            group.insert(group.end(), joining, rest.end());
            rest.erase(joining, rest.end());
        }
        groups.push_back(std::move(group));
    }
    return groups;
}

// Groups consecutive balls of one kind in the dispensers.
std::vector<BallGroup> GroupWaitingBalls(LevelData& level) {
    std::vector<BallGroup> groups;
    for (DispenserConfig& dispenser : level.dispensers)
        for (BallConfig& ball : dispenser.balls) {
            // The first ball of a dispenser opens a new group, so no group spans two dispensers.
            // This test has to come first, because `groups` may still be empty.
            if (&ball == &dispenser.balls.front() || !AreAlike(ball, *groups.back().front()))
                groups.emplace_back();
            groups.back().push_back(&ball);
        }
    return groups;
}

class Variation {
public:
    Variation(const LevelData& idea, const RiddleWish& wish)
        : _random(std::uint64_t(wish.seed)),
          _mirror(FindMirror(idea)),
          _mostOddCells(CountOddCells(idea, _mirror)),
          _kept(wish.keptBalls) {
        // Lists a step as often as its weight says. With all five steps that makes 12 + 4 * 3 = 24
        // entries, half of them for trading colours.
        const auto add = [this](bool canBe, std::size_t weight, Step step) {
            if (canBe) _steps.insert(_steps.end(), weight, step);
        };
        const auto hasKey = [](const BallConfig& ball) { return ball.key.hasKey; };
        add(true, 12, &Variation::TradeColors);
        add(!wish.piecesStay, 3, &Variation::ShiftPieces);
        add(!wish.ballsStay && !idea.balls.empty(), 3, &Variation::ShiftBalls);
        // TradeKeys picks among the balls with keys, so it needs at least one. Its swaps keep the
        // number of keys, so checking the idea is enough.
        add(std::ranges::any_of(idea.balls, hasKey), 3, &Variation::TradeKeys);
        add(!idea.coloredInGameObstacles.empty(), 3, &Variation::TradeGates);
    }

    LevelData Change(LevelData level) {
        for (int changes = _random.Int(1, 3); changes > 0; --changes) (this->*_random.Pick(_steps))(level);
        return level;
    }

    // Compares with the idea rather than with the previous level, so that small losses of symmetry
    // can't add up over many changes.
    bool IsComposed(const LevelData& level) const { return CountOddCells(level, _mirror) <= _mostOddCells; }

    // A loss is accepted with a chance of exp(gain / patience). Losing 1 point passes at about 72%
    // with the initial patience of 3.05, but practically not at all with the final 0.05.
    bool Accepts(double gain, double patience) {
        return gain >= 0 || _random.Chance(float(std::exp(gain / patience)));
    }

private:
    using Step = void (Variation::*)(LevelData& level);

    Cell RandomStep() {
        constexpr Cell Steps[] = {{1, 0}, {-1, 0}, {0, 1}, {0, -1}};
        return _random.Pick(Steps);
    }
    // Mirrors a direction instead of a place, hence the subtraction. On a board 6 wide mirrored
    // sideways, (1, 0) becomes (4, 0) - (5, 0) = (-1, 0), while (0, 1) stays (0, 1).
    Cell Mirrored(Cell step) const { return _mirror(step) - _mirror(Cell(0, 0)); }

    // Groups joined pieces, which move as one.
    static std::vector<std::vector<PieceConfig*>> ThingsOf(LevelData& level) {
        std::vector<std::vector<PieceConfig*>> things;
        std::map<int, std::size_t> thingOfFirst;
        for (PieceConfig& piece : level.pieces) {
            // Joined pieces are filed under the first id of their group, a single piece under its
            // own.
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

    // Moves one thing by one cell and, if another covers exactly the mirrored cells, that one by
    // the mirrored step. It doesn't check whether the new places are allowed: Rate gives a level
    // with faults the lowest rating.
    void ShiftPieces(LevelData& level) {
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
        // The thing itself is left out, or one that is its own mirror image would be moved twice.
        for (const auto& other : things)
            if (&other != &thing && cellsOf(other) == image)
                for (PieceConfig* piece : other) piece->position += Mirrored(step);
        for (PieceConfig* piece : thing) piece->position += step;
    }

    std::vector<BallGroup> Movable(std::vector<BallGroup> groups) const {
        // All balls of a group have the same colour, so the first one speaks for the group.
        std::erase_if(groups, [this](const BallGroup& group) {
            return std::ranges::find(_kept, group.front()->color) != _kept.end();
        });
        return groups;
    }

    void ShiftBalls(LevelData& level) {
        const auto groups = Movable(GroupFloorBalls(level));
        if (groups.empty()) return;
        const BallGroup& group = _random.Pick(groups);
        CellSet image;
        for (const BallConfig* ball : group) image.insert(_mirror(ball->position));
        const Cell step = RandomStep();
        // Unlike with pieces, the image needn't be complete: each ball on a mirrored cell moves
        // along, whatever its colour. Balls of the group itself are skipped here because they get
        // their step below.
        for (BallConfig& ball : level.balls) {
            const bool isOwn = std::ranges::find(group, &ball) != group.end();
            if (!isOwn && image.contains(ball.position)) ball.position += Mirrored(step);
        }
        for (BallConfig* ball : group) ball->position += step;
    }

    void TradeColors(LevelData& level) {
        auto groups = Movable(GroupFloorBalls(level));
        for (BallGroup& group : Movable(GroupWaitingBalls(level))) groups.push_back(std::move(group));
        if (groups.empty()) return;
        // Only colour and star are passed on. Keys and hands stay with the balls that carry them.
        const auto paint = [](const BallGroup& group, const BallConfig& like) {
            for (BallConfig* ball : group) {
                ball->color = like.color;
                ball->hasStar = like.hasStar;
            }
        };
        const BallGroup &one = _random.Pick(groups), &other = _random.Pick(groups);
        // A copy, because painting `one` overwrites the ball that `other` is painted after.
        const BallConfig before = *one.front();
        paint(one, *other.front());
        // Mostly the groups swap their kinds, which moves the colours about. Otherwise both end up
        // as one kind, which shifts the number of balls per kind. If both picks are the same
        // group, nothing changes.
        if (_random.Chance(0.8f)) paint(other, before);
    }

    void TradeKeys(LevelData& level) {
        BallConfig& other = _random.Pick(level.balls);
        std::vector<BallConfig*> carriers;
        for (BallConfig& ball : level.balls)
            if (ball.key.hasKey) carriers.push_back(&ball);
        // If the other ball has a key too, the two keys change places.
        std::swap(_random.Pick(carriers)->key, other.key);
    }

    void TradeGates(LevelData& level) {
        const ElementColor one = _random.Pick(level.coloredInGameObstacles).colorThatCanPassThrough;
        const ElementColor other = _random.Pick(level.pieces).color;
        // Swaps the two colours on all gates at once. With red and blue, red gates turn blue, blue
        // ones red and green ones stay. If no gate has the second colour, the first is simply
        // replaced.
        for (auto& [color, position] : level.coloredInGameObstacles)
            color = color == one ? other : color == other ? one : color;
    }

    Random _random;
    Mirror _mirror;
    int _mostOddCells;
    std::vector<ElementColor> _kept;
    std::vector<Step> _steps;  // repeated by weight
};

// If only one piece wants a kind of ball, it is changed to need all of them.
void FitNeeds(LevelData& level) {
    using Kind = std::pair<ElementColor, bool>;
    // Balls on the floor and in the dispensers count alike, since a piece can get either.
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
    // With 7 balls on the floor and 2 waiting, a single taker needs 9, so none is left over. Where
    // several layers want the same kind, their needs stay as they are.
    for (const auto& [kind, of] : needs)
        if (of.size() == 1) *of.front() = balls[kind];
}

// Counts the kinds of elements without which the level would take as many drags.
int CountIdleElements(const LevelData& level, std::size_t drags) {
    int idle = 0;
    for (const auto& [element, rest] : LeaveOutElements(level)) {
        // A rest that isn't solved within the limit doesn't count as idle.
        const auto solution = Solve(rest, StatesToTry);
        idle += solution && solution->drags.size() == drags;
    }
    return idle;
}

// Rates a puzzle. Levels that can be lost rate low, unsolvable ones lower and faulty ones lowest, so that an
// unsolvable idea is varied within the rules until it can be won.
double Rate(const LevelData& level, int wantedDetours) {
    constexpr double Worthless = -1000;
    if (!FindLevelFaults(level).empty()) return 2 * Worthless;
    const auto rhythm = FeelRhythm(level, StatesToTry);
    const auto solution = Solve(level, StatesToTry);
    if (!rhythm || !solution) return Worthless + CountLeaving(level, StatesToTry);
    if (!FindWayToLose(level, StatesToTry).empty()) return Worthless / 2;
    const auto drags = static_cast<double>(solution->drags.size());
    const QuickBoard board(level);
    // A solution of 8 drags for 6 pieces has 2 detours. Joined pieces count as one, obstacles not
    // at all.
    const double detours = drags - board.PiecesLeft(board.Start());
    // The cap stops the search from chasing mere difficulty: from about 30 times the fewest drags
    // on, random play adds nothing more to the rate.
    const double thought = std::min(std::log(DragsByChance(level) / drags), 3.4);
    int greed = 0;
    // A piece that needs 8 balls adds 3 here, which costs 2.1 points.
    for (const PieceConfig& piece : level.pieces) greed += std::max(0, piece.ballsRequired - 5);
    return 3 * thought + 2 * std::min(rhythm->knots, 4) + 1.2 * std::min(rhythm->rounds, 7) + rhythm->movers -
           4 * std::abs(detours - wantedDetours) - 4 * rhythm->idlers -
           3 * CountIdleElements(level, solution->drags.size()) - 0.7 * greed;
}

}  // namespace

LevelData VaryLevel(const LevelData& idea, const RiddleWish& wish) {
    Variation variation(idea, wish);
    LevelData current = idea;
    // The idea gets the same treatment as its variations, or their rates couldn't be compared.
    FitNeeds(current);
    LevelData best = current;
    double currentRate = Rate(current, wish.detours), bestRate = currentRate;
    const auto start = std::chrono::steady_clock::now();
    // The clock is read only between rounds, so the last one may run past the wished time.
    for (auto now = start; now < start + wish.time; now = std::chrono::steady_clock::now()) {
        LevelData changed = variation.Change(current);
        // Done before the rating, which has to solve the level several times and is far slower.
        if (!variation.IsComposed(changed)) continue;
        FitNeeds(changed);
        const double rate = Rate(changed, wish.detours);
        // Simulated annealing: a worse level may lead to a better one, above all in the beginning.
        const double patience = 3 * (1 - (now - start) / std::chrono::duration<double>(wish.time)) + 0.05;
        if (!variation.Accepts(rate - currentRate, patience)) continue;
        current = changed;
        currentRate = rate;
        // Kept apart from `current`, which may get worse again.
        if (rate > bestRate) {
            best = changed;
            bestRate = rate;
        }
    }
    return best;
}

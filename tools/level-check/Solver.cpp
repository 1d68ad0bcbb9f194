/*
 * Finds ways to win a level by searching the states of a QuickBoard, and measures from them how
 * the level plays. FindWay tries a full search for the fewest detours, then falls back to freeing
 * one piece at a time if that yields nothing. Solve turns the resulting QuickDrags into the cell
 * paths of public Drags, while FeelRhythm counts over them and then plays greedy rounds of its
 * own. PlayBack feeds such paths to LevelPlay, so a solution is confirmed by different code from
 * that which found it. A Search keeps its states after a Run, so each Run gets a new one.
 */
#include "tools/level-check/Solver.h"

#include "core-play/model/LevelPlay.h"
#include "core-play/model/PieceModel.h"
#include "engine/core/Random.h"
#include "tools/level-check/QuickBoard.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstring>
#include <set>
#include <string_view>
#include <unordered_map>

namespace {

struct StateHash {
    std::size_t operator()(const QuickState& state) const {
        // Hashing raw bytes requires a QuickState without padding: 16 bytes of balls and 64 of
        // counters make 80, a multiple of its alignment. A field that leaves a gap could give
        // equal states different hashes, and `_places` would then store them twice.
        return std::hash<std::string_view>()({reinterpret_cast<const char*>(&state), sizeof state});
    }
};

// Searches the states of a board for a solution with the fewest detours: drags after which no piece leaves.
// Drags that let a piece leave are free, because each piece needs one.
class Search {
public:
    explicit Search(const QuickBoard& board) : _board(board) {}

    // The drags from `start` to the first state that has fewer than `piecesLeft` pieces.
    std::optional<std::vector<QuickDrag>> Run(const QuickState& start, int piecesLeft,
                                              std::size_t maxStates) {
        _line.assign(1, {});
        // The start must get place 0, because WayTo stops there.
        Reach(start, {}, 0, 0);
        // States wait in `_line` by their number of detours, and Expand adds only to the current
        // number or the next. So the first goal taken out has the fewest detours. The size is read
        // again each time because Reach lengthens the list.
        for (std::size_t detours = 0; detours < _line.size(); ++detours) {
            while (!_line[detours].empty()) {
                const std::size_t place = _line[detours].back();
                _line[detours].pop_back();
                // A copy, since Reach may reallocate `_states` while Expand still reads the state.
                const QuickState state = _states[place].state;
                // A state first reached with 1 detour and later with 0 stands in both queues. The
                // entry with the higher number is out of date.
                if (_states[place].detours < detours) continue;
                if (_board.PiecesLeft(state) < piecesLeft) return WayTo(place);
                // This counts the waiting states too, not just the expanded ones.
                if (_states.size() > maxStates) return std::nullopt;
                Expand(state, place, detours);
            }
        }
        return std::nullopt;
    }

private:
    // Keeps the piece but not its whole drag, so that an entry stays small. WayTo works out the
    // drag again.
    struct Reached {
        QuickState state;
        std::size_t from;
        std::uint8_t piece;
        std::size_t detours;
    };

    void Expand(const QuickState& state, std::size_t place, std::size_t detours) {
        const int left = _board.PiecesLeft(state);
        std::vector<QuickDrag> drags;
        for (int piece = 0; piece < _board.PieceCount(); ++piece) {
            for (QuickDrag& drag : _board.Drags(state, piece)) {
                // Returning here also drops the drags collected from earlier pieces, so the state
                // gets a single successor.
                if (_board.IsForgiving() && _board.PiecesLeft(drag.after) < left) {
                    // In a forgiving level it is always best to let a piece leave.
                    Reach(drag.after, drag, place, detours);
                    return;
                }
                drags.push_back(std::move(drag));
            }
        }
        // The comparison adds 1 if as many pieces are left as before, which makes the drag a
        // detour.
        for (const QuickDrag& drag : drags)
            Reach(drag.after, drag, place, detours + (_board.PiecesLeft(drag.after) == left));
    }

    // Records a state the first time, or again if this way to it has fewer detours. An equal
    // number changes nothing, so the search can't run in circles.
    void Reach(const QuickState& state, const QuickDrag& drag, std::size_t from, std::size_t detours) {
        const auto [known, isNew] = _places.try_emplace(state, _states.size());
        if (isNew)
            _states.push_back({state, from, static_cast<std::uint8_t>(drag.piece), detours});
        else if (_states[known->second].detours <= detours)
            return;
        else
            _states[known->second] = {state, from, static_cast<std::uint8_t>(drag.piece), detours};
        if (_line.size() <= detours) _line.resize(detours + 1);
        _line[detours].push_back(known->second);
    }

    std::vector<QuickDrag> WayTo(std::size_t place) const {
        std::vector<QuickDrag> way;
        for (; place != 0; place = _states[place].from) {
            const Reached& reached = _states[place];
            const auto drags = _board.Drags(_states[reached.from].state, reached.piece);
            // The state came from the same call of Drags in Expand, so the drag is found again,
            // provided that Drags gives the same results for the same state.
            way.push_back(*std::ranges::find(drags, reached.state, &QuickDrag::after));
        }
        std::ranges::reverse(way);
        return way;
    }

    const QuickBoard& _board;
    std::vector<Reached> _states;
    std::unordered_map<QuickState, std::size_t, StateHash> _places;
    std::vector<std::vector<std::size_t>> _line;
};

// Leaving takes precedence: a drag that swallows the last balls a piece needs counts as Leaves,
// not Swallows. Balls from a dispenser show only in `handedOut`, so both fields are compared.
Drag::Effect EffectOf(const QuickBoard& board, const QuickState& before, const QuickDrag& drag) {
    if (board.PiecesLeft(drag.after) < board.PiecesLeft(before)) return Drag::Leaves;
    const bool getsNothing = drag.after.balls == before.balls && drag.after.handedOut == before.handedOut;
    return getsNothing ? Drag::MakesRoom : Drag::Swallows;
}

int CountWrongTurns(const QuickBoard& board, const QuickState& state) {
    int wrong = 0;
    for (int piece = 0; piece < board.PieceCount(); ++piece) {
        const auto drags = board.Drags(state, piece);
        const auto getsNothing = [&](const QuickDrag& drag) {
            return EffectOf(board, state, drag) == Drag::MakesRoom;
        };
        // A piece that can't move has no drags and isn't counted, although all_of would be true
        // for it.
        wrong += !drags.empty() && std::ranges::all_of(drags, getsNothing);
    }
    return wrong;
}

std::optional<QuickDrag> DragToLeave(const QuickBoard& board, const QuickState& state, int piece) {
    for (const QuickDrag& drag : board.Drags(state, piece))
        if (EffectOf(board, state, drag) == Drag::Leaves) return drag;
    return std::nullopt;
}

// Lets one piece after another leave until none can. Also solves boards that are too large for a full search,
// though not always by the shortest way.
std::vector<QuickDrag> LeaveOneByOne(const QuickBoard& board, QuickState state, std::size_t maxStates) {
    // Each round has its own budget of `maxStates`. When a search fails, the drags so far are
    // returned, so callers must check how many pieces are left at the end.
    std::vector<QuickDrag> way;
    while (board.PiecesLeft(state) > 0) {
        const auto next = Search(board).Run(state, board.PiecesLeft(state), maxStates);
        if (!next) break;
        way.insert(way.end(), next->begin(), next->end());
        // The way can't be empty here: the search needs fewer pieces than its start has, which
        // takes at least one drag.
        state = way.back().after;
    }
    return way;
}

struct Way {
    std::vector<QuickDrag> drags;
    bool isShortest = false;
};

std::optional<Way> FindWay(const QuickBoard& board, const QuickState& from, std::size_t maxStates) {
    // Fewer than 1 piece left means that the level is won. The search comes back empty both when
    // there is no way and when it gave up, and either case leads to the fallback.
    if (auto shortest = Search(board).Run(from, 1, maxStates)) return Way{std::move(*shortest), true};
    auto drags = LeaveOneByOne(board, from, maxStates);
    if (drags.empty() || board.PiecesLeft(drags.back().after) > 0) return std::nullopt;
    return Way{std::move(drags)};
}

// A random drag of a random piece. Empty if no piece can move.
std::optional<QuickDrag> DragByChance(const QuickBoard& board, const QuickState& state, Random& random) {
    // Starts at a random piece and takes the next one that can move: of 5 pieces, 3 as the first
    // gives the order 3, 4, 0, 1, 2.
    const int first = random.Int(0, board.PieceCount() - 1);
    for (int i = 0; i < board.PieceCount(); ++i)
        if (auto drags = board.Drags(state, (first + i) % board.PieceCount()); !drags.empty())
            return random.Pick(drags);
    return std::nullopt;
}

// Whether the level takes no more drags if the piece stays in its place until all others have left.
bool CanWait(LevelData level, int pieceId, std::size_t drags, std::size_t maxStates) {
    const auto piece = std::ranges::find(level.pieces, pieceId, &PieceConfig::id);
    // With 6 pieces this sets the ice to 5, one for each of the others. It replaces the piece's
    // own ice, but only in this copy of the level.
    piece->iceCount = QuickBoard(level).PiecesLeft(QuickBoard(level).Start()) - 1;
    const QuickBoard board(level);
    const auto way = Search(board).Run(board.Start(), 1, maxStates);
    // A search that gave up counts as a no.
    return way && way->size() <= drags;
}

}  // namespace

std::optional<Rhythm> FeelRhythm(const LevelData& level, std::size_t maxStates) {
    const QuickBoard board(level);
    const auto way = FindWay(board, board.Start(), maxStates);
    if (!way) return std::nullopt;

    Rhythm rhythm;
    std::set<int> movers;
    QuickState state = board.Start();
    for (const QuickDrag& drag : way->drags) {
        if (EffectOf(board, state, drag) == Drag::MakesRoom) {
            ++rhythm.aside;
            movers.insert(drag.piece);
        }
        state = drag.after;
    }
    rhythm.movers = static_cast<int>(movers.size());

    // Each turn is one round, and at least one piece leaves in it, so the loop ends.
    for (state = board.Start(); board.PiecesLeft(state) > 0; ++rhythm.rounds) {
        const QuickState before = state;
        std::vector<int> leaving;
        // All pieces are tested against the state at the beginning of the round. One that is freed
        // during the round has to wait for the next.
        for (int piece = 0; piece < board.PieceCount(); ++piece)
            if (DragToLeave(board, before, piece)) leaving.push_back(piece);
        for (const int piece : leaving) {
            // Only pieces that can leave in the first round are candidates for idlers, since the
            // others wait for something.
            if (rhythm.rounds == 0)
                rhythm.idlers += CanWait(level, board.PieceId(piece), way->drags.size(), maxStates);
            // Asks again, because pieces that left earlier in this round have changed the state.
            // If the piece can't leave any more, a later round takes care of it.
            if (const auto drag = DragToLeave(board, state, piece)) state = drag->after;
        }
        if (!leaving.empty()) continue;
        ++rhythm.knots;
        const auto next = Search(board).Run(state, board.PiecesLeft(state), maxStates);
        if (!next) return std::nullopt;
        // The search stops at the first state with fewer pieces, so its last drag is the one that
        // lets a piece leave.
        state = next->back().after;
    }
    return rhythm;
}

std::optional<Solution> Solve(const LevelData& level, std::size_t maxStates) {
    const QuickBoard board(level);
    const auto way = FindWay(board, board.Start(), maxStates);
    if (!way) return std::nullopt;
    // The search minimises detours, and the total equals the drags that leave plus the detours
    // only if each leaving drag frees one piece. Dispensers break that.
    Solution solution{.isShortest = way->isShortest && level.dispensers.empty()};
    QuickState state = board.Start();
    for (const QuickDrag& drag : way->drags) {
        solution.drags.push_back(
            {board.PieceId(drag.piece), board.Path(state, drag), EffectOf(board, state, drag)});
        // Counted in the state before the drag, as the player sees it when choosing.
        solution.wrongTurns += CountWrongTurns(board, state);
        state = drag.after;
    }
    return solution;
}

int CountLeaving(const LevelData& level, std::size_t maxStates) {
    const QuickBoard board(level);
    const auto drags = LeaveOneByOne(board, board.Start(), maxStates);
    return drags.empty() ? 0 : board.PiecesLeft(board.Start()) - board.PiecesLeft(drags.back().after);
}

std::string PlayBack(const LevelData& level, const std::vector<Drag>& drags) {
    LevelPlay play(level);
    for (std::size_t i = 0; i < drags.size(); ++i) {
        // Looked up anew for each drag, since a piece that has left is reported as an error.
        const auto& pieces = play.Level().Pieces();
        const auto found = std::ranges::find(pieces, drags[i].pieceId, &PieceModel::Id);
        if (found == pieces.end()) return fmt::format("drag {}: piece {} has left", i + 1, drags[i].pieceId);
        const auto piece = *found;
        for (const Cell cell : drags[i].path) {
            const Cell from = piece->Position();
            // Move takes a step, not a target: from (3, 2) to (4, 2) it is (1, 0). The start is
            // read from the model each time.
            if (!play.Move(piece, cell - from))
                return fmt::format("drag {}: piece {} can't go from ({}, {}) to ({}, {})", i + 1,
                                   drags[i].pieceId, from.x, from.y, cell.x, cell.y);
            play.Wait();
        }
    }
    return play.IsWon() ? "" : "the way does not win the level";
}

int DragsByChance(const LevelData& level, int limit) {
    // An odd number, so that the median is a single count: index 10, with ten on either side.
    constexpr int Plays = 21;
    const QuickBoard board(level);
    // The fixed seed gives the same result for the same level on each run.
    Random random(1);
    std::vector<int> counts;
    for (int play = 0; play < Plays; ++play) {
        QuickState state = board.Start();
        int count = 0;
        while (board.PiecesLeft(state) > 0 && count < limit) {
            const auto drag = DragByChance(board, state, random);
            // A stuck game counts as the full limit, which also ends the loop.
            count = drag ? count + 1 : limit;  // no piece can move
            if (drag) state = drag->after;
        }
        counts.push_back(count);
    }
    std::ranges::nth_element(counts, counts.begin() + Plays / 2);
    return counts[Plays / 2];
}

std::string FindWayToLose(const LevelData& level, std::size_t maxStates) {
    constexpr int Plays = 30, DragsAPlay = 25, DragsABooster = 12;
    const QuickBoard board(level);
    if (board.IsForgiving()) return "";
    // The greedy way is tried first, and the full search runs only if it gets stuck. A state
    // counts as lost if neither wins within `maxStates`.
    const auto isLost = [&](const QuickState& state) {
        const auto drags = LeaveOneByOne(board, state, maxStates);
        return board.PiecesLeft(drags.empty() ? state : drags.back().after) > 0 &&
               !Search(board).Run(state, 1, maxStates);
    };
    for (int piece = 0; piece < board.PieceCount(); ++piece)
        for (const QuickDrag& drag : board.Drags(board.Start(), piece))
            if (isLost(drag.after)) return "the first drag can lose it";
    if (std::ranges::any_of(board.BoosterUses(board.Start()), isLost))
        return "one magnet or hook at its beginning can lose it";
    Random random(1);
    for (int play = 0; play < Plays; ++play) {
        QuickState state = board.Start();
        for (int count = 1; count <= DragsAPlay && board.PiecesLeft(state) > 0; ++count) {
            if (const auto drag = DragByChance(board, state, random)) state = drag->after;
            // Within the 25 drags of a game, boosters are tried after the 12th and the 24th.
            if (count % DragsABooster == 0 && std::ranges::any_of(board.BoosterUses(state), isLost))
                return "one magnet or hook in the middle of it can lose it";
        }
        // Tested once at the end of a game. A loss that occurred on the way still shows here, as
        // drags can't undo it.
        if (isLost(state)) return "it is lost by dragging anything anywhere";
    }
    return "";
}

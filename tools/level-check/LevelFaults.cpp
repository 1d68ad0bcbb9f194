/*
 * Gathers the faults of a level as short sentences. FindLevelFaults compares the size of the board
 * with its limits, then runs the checks one after another, and each adds to the same Faults list
 * without stopping the others. The search for pieces that can hide balls comes last and only runs
 * while the list is empty, so its QuickBoard is built from a level that has passed all the other
 * checks.
 */
#include "tools/level-check/LevelFaults.h"

#include "core-play/model/DispenserModel.h"
#include "core-play/model/PieceModel.h"
#include "tools/level-check/QuickBoard.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

namespace {

// Within these sizes the cells on a phone are large enough for a finger.
constexpr Cell SmallestBoard{5, 6}, LargestBoard{9, 11};
constexpr std::size_t MaxSegments = 3;

class Faults {
public:
    // The format is checked against its arguments at compile time, so a wrong placeholder doesn't
    // build.
    template <class... Args>
    void Add(fmt::format_string<Args...> format, Args&&... args) {
        _found.push_back(fmt::format(format, std::forward<Args>(args)...));
    }
    bool IsEmpty() const { return _found.empty(); }
    // Moves the list out, so this is the last call to make.
    std::vector<std::string> Take() { return std::move(_found); }

private:
    std::vector<std::string> _found;
};

void CheckPlaces(const LevelData& level, Faults& faults) {
    const CellSet floor(level.emptyCells.begin(), level.emptyCells.end());
    CellSet taken;
    const auto put = [&](Cell cell, std::string_view what) {
        if (!floor.contains(cell)) faults.Add("a {} lies beside the floor at ({}, {})", what, cell.x, cell.y);
        // Inserting fails if the cell is already taken, which shows the overlap without a second
        // lookup. One cell can bring both complaints.
        if (!taken.insert(cell).second)
            faults.Add("a {} lies on something at ({}, {})", what, cell.x, cell.y);
    };
    for (const PieceConfig& piece : level.pieces)
        for (const Cell local : piece.footprint) put(piece.position + local, "piece");
    for (const DispenserConfig& dispenser : level.dispensers) put(dispenser.position, "dispenser");
    // Crates are compared with pieces, dispensers and each other. Then this copy is put back, so
    // balls are compared with all but the crates.
    const CellSet underCrates = taken;
    for (const CrateConfig& crate : level.crates)
        for (const Cell cell : crate.structure) put(cell, "crate");
    taken = underCrates;  // balls may lie under a crate
    for (const BallConfig& ball : level.balls) put(ball.position, "ball");
}

void CheckBalls(const LevelData& level, Faults& faults) {
    // Supply minus demand for each colour, with starred balls counted apart, because a plain ball
    // doesn't make up for a starred one. Each kind has to end at 0: 4 balls for two pieces that
    // need 3 each leave -2, reported as 2 too few.
    std::map<std::pair<ElementColor, bool>, int> balls;
    for (const BallConfig& ball : level.balls) ++balls[{ball.color, ball.hasStar}];
    for (const DispenserConfig& dispenser : level.dispensers)
        for (const BallConfig& ball : dispenser.balls) ++balls[{ball.color, ball.hasStar}];
    for (const PieceConfig& piece : level.pieces) {
        const auto& inner = piece.innerLayerConfig;
        if (piece.isObstacle) continue;
        if (piece.ballsRequired < 1) faults.Add("piece {} needs no ball", piece.id);
        // A kind without any ball gets its entry here, starting at 0, so a missing colour is
        // reported as well.
        balls[{piece.color, piece.hasStar}] -= piece.ballsRequired;
        if (inner.doesPieceHaveInnerLayer)
            balls[{inner.colorOfInnerLayerPiece, piece.hasStar}] -= inner.ballsRequiredForInnerLayer;
    }
    for (const auto& [kind, left] : balls)
        if (left != 0)
            faults.Add("{} {}{} balls too {}", std::abs(left), kind.second ? "starred " : "",
                       EnumName(kind.first), left > 0 ? "many" : "few");
}

void CheckTouch(const LevelData& level, const std::vector<int>& joined, Faults& faults) {
    CellSet apart;
    for (const int id : joined) {
        const PieceConfig& piece = *std::ranges::find(level.pieces, id, &PieceConfig::id);
        for (const Cell local : piece.footprint) apart.insert(piece.position + local);
    }
    std::vector<Cell> reached{*apart.begin()};
    apart.erase(apart.begin());
    // Spreads from one cell to its neighbours. Erasing succeeds only for a cell not reached
    // before, which then joins the list that this loop is still walking; the index stays valid
    // while the list grows. Cells that are left over have no shared edge with the rest, and
    // touching at a corner is not enough.
    for (std::size_t i = 0; i < reached.size(); ++i)
        for (const Cell step : {Cell(1, 0), Cell(-1, 0), Cell(0, 1), Cell(0, -1)})
            if (apart.erase(reached[i] + step)) reached.push_back(reached[i] + step);
    if (!apart.empty()) faults.Add("piece {} is joined to one that it doesn't touch", joined.front());
}

void CheckPieces(const LevelData& level, Faults& faults) {
    for (const PieceConfig& piece : level.pieces)
        if (piece.crateHandsCount > 0) faults.Add("nothing can open piece {}", piece.id);
    for (const auto& group : level.connectedPieces) {
        const auto& ids = group.connectedPiecesIds;
        if (ids.size() < 2 || ids.size() > MaxSegments) faults.Add("{} pieces are joined", ids.size());
        CheckTouch(level, ids, faults);
        for (const int id : ids) {
            const auto piece = std::ranges::find(level.pieces, id, &PieceConfig::id);
            const bool isSpecial = piece->lockConfig.hasLock || piece->iceCount > 0 ||
                                   piece->mysteryCount > 0 || piece->isObstacle ||
                                   piece->orientationConstraint != MovementConstraint::Free;
            // The first member may have them, since it stands for the whole group.
            if (id != ids.front() && isSpecial)
                faults.Add("piece {} loses its lock, cover or axis to piece {}", id, ids.front());
        }
    }
}

// Dispensers only serve pieces that move to them, so a piece that starts there gets nothing and looks broken.
void CheckDispensers(const LevelData& level, Faults& faults) {
    for (const DispenserConfig& dispenser : level.dispensers) {
        // Without a ball there is nothing to miss, and front() below needs one.
        if (dispenser.balls.empty()) continue;
        // The cells come from the game's own model, so the check follows any change of its rule.
        const auto served = DispenserModel(dispenser).TriggerCells();
        for (const PieceConfig& piece : level.pieces) {
            const bool isThere = std::ranges::any_of(piece.footprint, [&](Cell local) {
                return std::ranges::find(served, piece.position + local) != served.end();
            });
            // A piece is only at fault if its first segment takes just the kind of ball that comes
            // out next.
            if (isThere && PieceModel(piece).GetAbsorbSlot(0) == SlotFor(dispenser.balls.front()))
                faults.Add("piece {} waits at a dispenser before it has moved", piece.id);
        }
    }
}

void CheckHiding(const LevelData& level, Faults& faults) {
    const QuickBoard board(level);
    // The board counts its pieces from 0; PieceId gives the id that the level uses.
    for (int piece = 0; piece < board.PieceCount(); ++piece)
        if (board.CanHideBalls(piece))
            faults.Add("piece {} can hide balls that it doesn't take", board.PieceId(piece));
}

}  // namespace

std::vector<std::string> FindLevelFaults(const LevelData& level) {
    Faults faults;
    const Cell size(level.width, level.height);
    // Clamping works on each axis, so the size stays the same only if both fit: 10 × 8 becomes 9 ×
    // 8 and is reported, while 5 × 6 passes.
    if (glm::clamp(size, SmallestBoard, LargestBoard) != size)
        faults.Add("a board of {} × {} does not suit a phone: {} × {} to {} × {} do", size.x, size.y,
                   SmallestBoard.x, SmallestBoard.y, LargestBoard.x, LargestBoard.y);
    CheckPlaces(level, faults);
    CheckBalls(level, faults);
    CheckPieces(level, faults);
    CheckDispensers(level, faults);
    if (faults.IsEmpty()) CheckHiding(level, faults);
    return faults.Take();
}

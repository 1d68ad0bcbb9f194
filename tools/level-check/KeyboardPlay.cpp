/*
 * Turns typed lines into moves of a running level and draws the board before each of them. Run
 * reads a piece name and a string of directions, and Lead walks the piece along them cell by cell.
 * What happens on the way is printed by event handlers that the constructor subscribes. For the
 * drawing, Remaining folds the progress of the play back into a LevelData, so the same DrawLevel
 * serves a running game.
 */
#include "tools/level-check/KeyboardPlay.h"

#include "core-play/model/DispenserModel.h"
#include "core-play/model/LevelPlay.h"
#include "core-play/model/PieceModel.h"
#include "tools/level-check/LevelDrawing.h"

#include <fmt/format.h>

#include <algorithm>
#include <iostream>
#include <sstream>

namespace {

constexpr std::string_view Help =
    "Take a piece by its letters and lead it: \"Y uur\" is two cells up and one to the right (u d l r).\n"
    "An empty line ends the game.\n";

class KeyboardPlay {
public:
    explicit KeyboardPlay(const LevelData& level) : _level(level), _names(NamePieces(level)), _play(level) {
        for (const auto& piece : _play.Level().Pieces()) Follow(piece);
        // The handler captures this to look up names, so the object has to stay in one place while
        // it is subscribed.
        _subscriptions.push_back(_play.Level().OnBallDispensed.Subscribe(
            [this](const auto& piece, const auto&, Cell, const BallConfig& ball) {
                fmt::print("  {} is handed a {} ball\n", NameOf(*piece), EnumName(ball.color));
            }));
    }

    void Run() {
        fmt::print("{}", Help);
        while (!_play.IsWon()) {
            fmt::print("\n{}\n> ", DrawLevel(Remaining(), _names));
            std::string line, name, way;
            // The end of the input counts as an empty line, so piped moves end the game too.
            if (!std::getline(std::cin, line) || line.empty()) return;
            std::istringstream(line) >> name >> way;
            Lead(name, way);
        }
        fmt::print("The level is won.\n");
    }

private:
    std::string NameOf(const PieceModel& piece) const {
        // Only pieces listed in the level have a name. An id that isn't there is taken for a
        // crate.
        const auto name = _names.find(piece.Id());
        return name == _names.end() ? "The crate" : name->second;
    }

    void Follow(const std::shared_ptr<PieceModel>& piece) {
        const std::string name = NameOf(*piece);
        // Takes events with any number of values, which fill the placeholders in order. The text
        // is a parameter, so fmt can't check it at compile time and needs fmt::runtime.
        const auto tell = [&](auto& event, auto what) {
            _subscriptions.push_back(event.Subscribe([name, what](const auto&... values) {
                fmt::print("  {} {}\n", name, fmt::format(fmt::runtime(what), values...));
            }));
        };
        _subscriptions.push_back(piece->OnSegmentProgressChanged.Subscribe(
            [name](const auto&) { fmt::print("  {} swallows a ball\n", name); }));
        _subscriptions.push_back(piece->OnNextLayerPromoted.Subscribe(
            [name](const auto& segment) { fmt::print("  {} is {} now\n", name, EnumName(segment.color)); }));
        tell(piece->OnLockProgressChanged, "has {} of {} keys");
        tell(piece->OnIceProgressChanged, "has {} of {} cracks in its ice");
        tell(piece->OnMysteryProgressChanged, "is {} of {} steps from showing its colour");
        tell(piece->OnCrateProgressChanged, "took {} of {} blows");
        tell(piece->OnCrateOpened, "is open");
        tell(piece->OnRemoved, "is full and leaves");
    }

    void Lead(const std::string& name, const std::string& way) {
        const auto& pieces = _play.Level().Pieces();
        const auto found =
            std::ranges::find_if(pieces, [&](const auto& piece) { return NameOf(*piece) == name; });
        if (found == pieces.end()) {
            fmt::print("There is no piece {}. {}", name, Help);
            return;
        }
        // A copy of the pointer keeps the piece alive and valid even if a move takes it off the
        // list.
        const auto piece = *found;
        for (const char letter : way) {
            // The y axis points up, so 'u' gives (0, 1) and 'l' gives (-1, 0). Other letters give
            // (0, 0) and stop the walk like a blocked move; steps already made stay.
            const Cell step((letter == 'r') - (letter == 'l'), (letter == 'u') - (letter == 'd'));
            if (step == Cell(0, 0) || !_play.Move(piece, step)) {
                fmt::print("  {} can't go {}\n", name, letter);
                return;
            }
            _play.Wait();
        }
    }

    // The current state of the game as a level that can be drawn.
    LevelData Remaining() const {
        // Size, floor and gates come from the original level, the rest is replaced by its present
        // state.
        LevelData now = _level;
        now.balls = _play.FloorBalls();
        now.pieces.clear();
        now.crates.clear();
        now.connectedPieces.clear();
        for (const auto& piece : _play.Level().Pieces()) {
            if (piece->IsCrate())
                AddCrate(*piece, now);
            else
                AddPiece(*piece, now);
        }
        for (std::size_t i = 0; i < now.dispensers.size(); ++i) {
            const DispenserModel& dispenser = *_play.Level().Dispensers()[i];
            auto& balls = now.dispensers[i].balls;
            // Balls leave from the front, so the last Count() are still inside: of 5 balls with a
            // count of 2, the first 3 are erased.
            balls.erase(balls.begin(), balls.end() - dispenser.Count());
        }
        return now;
    }

    static void AddCrate(const PieceModel& crate, LevelData& to) {
        CrateConfig config{.ballsNeededToOpen = crate.CrateHandsCount() - crate.CrateProgress()};
        for (const Cell local : crate.Footprint()) config.structure.push_back(crate.Position() + local);
        to.crates.push_back(config);
    }

    void AddPiece(const PieceModel& piece, LevelData& to) const {
        // A joined model carries the id of the first member of its group. For a single piece this
        // may be the end iterator, which is not read because IsConnectedPiece is asked first.
        const auto group = std::ranges::find_if(_level.connectedPieces, [&](const StuckPiecesConfig& each) {
            return each.connectedPiecesIds.front() == piece.Id();
        });
        StuckPiecesConfig members;
        // The model holds a joined piece as one body with segments, but a level lists its members
        // one by one, so each segment becomes a piece of its own.
        for (std::size_t i = 0; i < piece.Segments().size(); ++i) {
            const PieceSegmentData& segment = *piece.Segments()[i];
            const int id = piece.IsConnectedPiece() ? group->connectedPiecesIds[segment.id] : piece.Id();
            // Copied from the original level for each drawing, so progress is subtracted from the
            // starting counts and doesn't add up.
            PieceConfig config = *std::ranges::find(_level.pieces, id, &PieceConfig::id);
            const int consumed = piece.GetConsumedCountForSegment(static_cast<int>(i));
            // The inner layer is filled first. With 2 inner and 3 outer balls and 1 consumed,
            // innerLeft is 1 and 5 - 1 - 1 = 3 outer ones remain. With 4 consumed, innerLeft is 0
            // and 1 outer ball remains.
            const int innerLeft = std::max(segment.innerLayerRequiredBalls - consumed, 0);
            config.position = piece.Position();
            config.footprint = segment.locals;
            config.ballsRequired = segment.FullRequirement() - consumed - innerLeft;
            config.innerLayerConfig.doesPieceHaveInnerLayer = innerLeft > 0;
            config.innerLayerConfig.ballsRequiredForInnerLayer = innerLeft;
            config.lockConfig.hasLock = piece.IsLocked();
            config.lockConfig.numberOfKeysRequired -= piece.KeysProgress();
            config.iceCount = piece.IceCount() - piece.IceProgress();
            config.mysteryCount = piece.MysteryCount() - piece.MysteryProgress();
            to.pieces.push_back(config);
            members.connectedPiecesIds.push_back(id);
        }
        // A single segment is drawn as a plain piece, without a note about joining.
        if (members.connectedPiecesIds.size() > 1) to.connectedPieces.push_back(members);
    }

    const LevelData& _level;
    PieceNames _names;
    LevelPlay _play;
    // Declared last, so the handlers are unsubscribed before the play and the names they use are
    // destroyed.
    std::vector<Subscription> _subscriptions;
};

}  // namespace

void PlayByKeyboard(const LevelData& level) {
    KeyboardPlay(level).Run();
}

// Proves that every level can be won, and helps to design new ones.
#include "core-play/model/LevelCodec.h"
#include "engine/core/Strings.h"
#include "tools/level-check/ElementRoles.h"
#include "tools/level-check/KeyboardPlay.h"
#include "tools/level-check/LevelDrawing.h"
#include "tools/level-check/LevelPicture.h"
#include "tools/level-check/LevelSheets.h"
#include "tools/level-check/LevelVariation.h"
#include "tools/level-check/LevelVerdict.h"

#include <fmt/format.h>

#include <atomic>
#include <fstream>
#include <iterator>
#include <span>
#include <thread>

namespace {

// Also serves as the message of the exceptions for wrong arguments, which main prints to stderr.
constexpr std::string_view Usage = R"(Run it in the project's folder.
    level-check               proves all levels; fails if one of them is faulty
    level-check show 12       draws a level in letters
    level-check play 12       plays a level in the terminal
    level-check solution 12   prints a way to win
    level-check read FILE     converts a drawing like those of "show" to the text for the sheet, and reports how
                              it plays, what its elements contribute and which level it resembles
    level-check vary FILE 3   finds and draws the best riddle in a drawing, here with three more drags than pieces
        balls-stay            keeps the positions of the balls
        pieces-stay           keeps the positions of the pieces
        keep=rb               keeps the positions and colours of red and blue balls
        seconds=20            searches this long instead of a minute
        seed=2                finds another riddle
The FILE of a drawing also works in place of a level's number.
)";

// Earlier levels are small: they may look alike and be won by random dragging.
constexpr int FirstLevelToThinkAbout = 8;
// Above this share of equal cells a level is too similar to another one.
constexpr float MaxLikeness = 0.5f;

// Lists the elements in the fixed order of the calls below, whatever their order in the level. One
// with ice and a bound direction gives "axis, ice".
std::string Mechanics(const LevelData& level) {
    std::string names;
    const auto add = [&](bool isThere, std::string_view name) {
        if (isThere) names += fmt::format("{}{}", names.empty() ? "" : ", ", name);
    };
    const auto anyPiece = [&](auto has) { return std::ranges::any_of(level.pieces, has); };
    const auto anyDispenser = [&](DispenserType type) {
        return std::ranges::find(level.dispensers, type, &DispenserConfig::dispenserType) !=
               level.dispensers.end();
    };
    add(anyPiece([](auto& piece) { return piece.orientationConstraint != MovementConstraint::Free; }),
        "axis");
    add(anyDispenser(DispenserType::CardBox), "box");
    add(anyPiece([](auto& piece) { return piece.innerLayerConfig.doesPieceHaveInnerLayer; }), "inner layer");
    add(anyPiece([](auto& piece) { return piece.lockConfig.hasLock; }), "lock");
    add(anyPiece([](auto& piece) { return piece.iceCount > 0; }), "ice");
    add(anyDispenser(DispenserType::Tower), "tower");
    add(!level.connectedPieces.empty(), "joined");
    add(anyPiece([](auto& piece) { return piece.hasStar; }), "star");
    add(!level.coloredInGameObstacles.empty(), "gate");
    add(anyPiece([](auto& piece) { return piece.mysteryCount > 0; }), "mystery");
    add(anyPiece([](auto& piece) { return piece.isObstacle; }), "stone");
    add(!level.crates.empty(), "crate");
    return names;
}

// Calls `work` for all indices below `count`, on all cores.
template <class Work>
void ForEachAtOnce(std::size_t count, Work work) {
    // Must be declared before the workers: locals are destroyed in reverse order, so the threads
    // are joined while the counter still exists.
    std::atomic<std::size_t> next = 0;
    // hardware_concurrency may return 0 if the number of cores is unknown, and without a worker
    // nothing would be done.
    std::vector<std::jthread> workers(std::max(std::thread::hardware_concurrency(), 1u));
    for (std::jthread& worker : workers)
        worker = std::jthread([&] {
            // The atomic increment gives each index to exactly one thread, and a thread that
            // finishes early simply takes the next. `work` is shared by all threads, so it must
            // bear being called at the same time. An exception that escapes from it would end the
            // program.
            for (std::size_t i = next++; i < count; i = next++) work(i);
        });
}

std::vector<LevelVerdict> JudgeAll(std::span<const LevelData> levels) {
    const std::vector<LevelPicture> pictures(levels.begin(), levels.end());
    // Has its full size from the beginning, so each thread writes only its own element and no lock
    // is needed.
    std::vector<LevelVerdict> verdicts(levels.size());
    ForEachAtOnce(levels.size(), [&](std::size_t i) {
        // Indices start at 0 and level numbers at 1, so index 7 is level 8, the first one held to
        // the stricter rules.
        const bool isForThinking = i + 1 >= FirstLevelToThinkAbout;
        try {
            verdicts[i] = JudgeLevel(levels[i], isForThinking, EnoughStates);
        } catch (const std::exception& error) {
            // Turns the exception into a fault of this level, so the others are still judged and
            // the table has a row for it.
            verdicts[i].faults.push_back(error.what());
        }
        // Runs even if judging threw, so a level can show both faults. A likeness of exactly 0.5
        // is still accepted.
        const auto [place, likeness] = FindMostSimilar(pictures[i], pictures);
        if (isForThinking && likeness > MaxLikeness)
            verdicts[i].faults.push_back(
                fmt::format("{:.0f} % of it looks like level {}", likeness * 100, place + 1));
    });
    return verdicts;
}

int ProveAll(std::span<const LevelSheetRow> rows) {
    std::vector<LevelData> levels;
    // Levels are decoded in the order of the rows, so index i means the same level in `rows`,
    // `levels` and `verdicts`.
    for (const LevelSheetRow& row : rows) levels.push_back(LevelCodec::Decode(row.layout));
    const std::vector<LevelVerdict> verdicts = JudgeAll(levels);

    fmt::print("{:>5} {:>5} {:>6} {:>5} {:>5} {:>9}  {}\n", "level", "size", "pieces", "drags", "wrong",
               "by chance", "id and elements");
    int failed = 0;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const LevelData& level = levels[i];
        // Bound by position: the names must follow the order of the members of LevelVerdict.
        const auto& [faults, solution, dragsByChance] = verdicts[i];
        // A "≤" before the drags says that a shorter solution may exist. With 9 drags, "9" is
        // proven to be the minimum and "≤9" is only the best one found.
        fmt::print("{:>5} {:>5} {:>6} {:>5} {:>5} {:>9}  {}{}  {}\n", i + 1,
                   fmt::format("{}×{}", level.width, level.height), level.pieces.size(),
                   fmt::format("{}{}", solution.isShortest ? "" : "≤", solution.drags.size()),
                   solution.wrongTurns, dragsByChance, rows[i].difficulty > 0 ? "HARD " : "", rows[i].id,
                   Mechanics(level));
        for (const auto& fault : faults) fmt::print("      FAILS: {}\n", fault);
        failed += !faults.empty();
    }
    if (failed > 0) fmt::print("{} of {} levels fail\n", failed, rows.size());
    // Becomes the exit code: 1 if at least one level fails, else 0, so that a script can stop on
    // it.
    return failed > 0;
}

void PrintSolution(const LevelData& level) {
    const auto solution = Solve(level);
    // Solve is also empty when its search gave up, so a very large level can end here too.
    if (!solution) throw std::runtime_error("The level can't be won");
    const PieceNames names = NamePieces(level);
    constexpr std::string_view Effects[] = {"makes room", "swallows", "leaves"};  // in the order of Effect
    for (const Drag& drag : solution->drags) {
        // Effect is a plain enum that counts from 0, so it serves as the index. A new effect needs
        // its text at the same place in the array.
        fmt::print("{} (piece {}) {}:", names.at(drag.pieceId), drag.pieceId, Effects[drag.effect]);
        for (const Cell cell : drag.path) fmt::print(" {},{}", cell.x, cell.y);
        fmt::print("\n");
    }
}

LevelData ReadFile(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error(fmt::format("Cannot read {}", path));
    // The empty braces stand for the end of the stream. They also keep the line from being read as
    // the declaration of a function.
    const std::string drawing(std::istreambuf_iterator<char>(file), {});
    return ReadDrawing(drawing);
}

// A level of the game by its number, or a drawing by its file.
LevelData LevelOf(const std::string& name, std::span<const LevelSheetRow> rows) {
    // The number is tried first, so a file whose name is a number can't be reached by that name
    // alone.
    const auto number = TryParse<std::size_t>(name);
    if (!number) return ReadFile(name);
    // Zero has to be refused here, because the index below is the number minus 1 and would wrap
    // around.
    if (*number < 1 || *number > rows.size())
        throw std::invalid_argument(fmt::format("{}There are levels 1 to {}.", Usage, rows.size()));
    return LevelCodec::Decode(rows[*number - 1].layout);
}

void PrintRoles(const LevelData& level) {
    // Each variant of the level lacks one element. If it takes as many drags as the whole level,
    // the element adds little to the solution, and if it can't be won, the level depends on it.
    for (const auto& [element, rest] : LeaveOutElements(level)) {
        const auto solution = Solve(rest);
        fmt::print("Without {}: {}\n", element,
                   solution
                       ? fmt::format("{} drags, {} by chance", solution->drags.size(), DragsByChance(rest))
                       : "it can't be won");
    }
}

// Prints the text for the sheet, and everything that helps to judge the level.
void PrintText(const LevelData& drawn, std::span<const LevelSheetRow> rows) {
    const std::string text = LevelCodec::Encode(drawn);
    fmt::print("{}\n", text);
    // Judges what the text decodes to, not the drawing. Anything that the encoding doesn't keep
    // therefore shows in the results, just as it would in the sheet.
    const LevelData level = LevelCodec::Decode(text);
    // A drawing has no number yet, so it is held to the stricter rules for later levels.
    const LevelVerdict verdict = JudgeLevel(level, true);
    for (const auto& fault : verdict.faults) fmt::print("FAILS: {}\n", fault);
    // Without a solution there is nothing to measure. The faults have been printed by then.
    if (verdict.solution.drags.empty()) return;
    fmt::print("{} drags, {} by chance, {} wrong turns\n", verdict.solution.drags.size(),
               verdict.dragsByChance, verdict.solution.wrongTurns);
    // The rhythm can be missing although a solution exists: its greedy rounds may run into a state
    // from which no further piece is found to leave.
    if (const auto rhythm = FeelRhythm(level))
        fmt::print(
            "{} rounds, {} of them knots; {} drags that only make room, by {} pieces; {} pieces without a "
            "role\n",
            rhythm->rounds, rhythm->knots, rhythm->aside, rhythm->movers, rhythm->idlers);
    PrintRoles(level);
    std::vector<LevelPicture> pictures;
    for (const LevelSheetRow& row : rows) pictures.emplace_back(LevelCodec::Decode(row.layout));
    const auto [place, likeness] = FindMostSimilar(LevelPicture(level), pictures);
    fmt::print("{:.0f} % of it looks like level {}\n", likeness * 100, place + 1);
}

// Needs at least one word, the number of detours. Run ensures this by asking for three words
// before it calls.
RiddleWish ReadWish(std::span<const std::string> words) {
    RiddleWish wish{.detours = std::stoi(words.front())};
    for (const std::string& word : words.subspan(1)) {
        // A function rather than a value, because stoi throws for words without a number such as
        // "balls-stay". For "seed=2" it converts the text after the sign, "2".
        const auto value = [&] { return std::stoi(word.substr(word.find('=') + 1)); };
        if (word == "balls-stay")
            wish.ballsStay = true;
        else if (word == "pieces-stay")
            wish.piecesStay = true;
        else if (word.starts_with("keep="))
            std::ranges::transform(word.substr(5), std::back_inserter(wish.keptBalls), ColorOf);
        else if (word.starts_with("seconds="))
            wish.time = std::chrono::seconds(value());
        else if (word.starts_with("seed="))
            wish.seed = value();
        else
            throw std::invalid_argument(std::string(Usage));
    }
    return wish;
}

int Run(std::span<char*> arguments) {
    // The first argument is the name of the program.
    const std::vector<std::string> words(arguments.begin() + 1, arguments.end());
    // Comes before the general checks, because it takes more than two words and needs no level
    // sheets.
    if (words.size() >= 3 && words[0] == "vary") {
        fmt::print("{}", DrawLevel(VaryLevel(ReadFile(words[1]), ReadWish(std::span(words).subspan(2)))));
        return 0;
    }
    // A relative path, which is why the tool has to be started in the project's folder.
    const std::filesystem::path sheets = "content/config";
    // Apart from "vary", there are either no words or a command and its level. So `words[1]`
    // exists wherever it is used below.
    if ((!words.empty() && words.size() != 2) || !std::filesystem::exists(sheets))
        throw std::invalid_argument(std::string(Usage));
    const auto rows = ReadLevelSheets(sheets);
    // Must precede the next line, which needs a second word.
    if (words.empty()) return ProveAll(rows);
    const LevelData level = LevelOf(words[1], rows);
    if (words[0] == "read")
        PrintText(level, rows);
    else if (words[0] == "show")
        fmt::print("{}", DrawLevel(level));
    else if (words[0] == "play")
        PlayByKeyboard(level);
    else if (words[0] == "solution")
        PrintSolution(level);
    else
        throw std::invalid_argument(std::string(Usage));
    return 0;
}

}  // namespace

// The try block spans the whole function, so exceptions from all commands arrive in one place.
// Wrong arguments, unreadable files and unsolvable levels give exit code 1, the same as faulty
// levels.
int main(int count, char** arguments) try {
    return Run({arguments, static_cast<std::size_t>(count)});
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}

#include "engine/core/Strings.h"
// Proves that every level can be won, and helps those who make them.
#include "core-play/model/LevelCodec.h"
#include "tools/level-check/KeyboardPlay.h"
#include "tools/level-check/LevelDrawing.h"
#include "tools/level-check/LevelFaults.h"
#include "tools/level-check/LevelSheets.h"
#include "tools/level-check/LevelVariation.h"
#include "tools/level-check/Solver.h"

#include <fmt/format.h>

#include <fstream>
#include <iterator>
#include <span>

namespace {

constexpr std::string_view Usage = R"(Run it in the project's folder.
    level-check               proves all levels; fails when one can't be won
    level-check show 12       draws a level in letters
    level-check play 12       lets you play it
    level-check solution 12   prints a way to win it
    level-check read FILE     turns a drawing, made like those of "show", into the text for the sheet
    level-check vary FILE 3   looks a minute for the best riddle in a drawing, here one that takes three drags more
                              than it has pieces, and draws it; with "balls-stay" behind it only pieces move
A drawing's FILE does instead of a level's number, too.
)";

// Somebody who drags anything anywhere should need more than this many times the fewest drags. The first
// levels are for everyone.
constexpr float LeastThought = 1.5f;
constexpr int FirstLevelToThinkAbout = 8;

struct Verdict {
    std::vector<std::string> faults;
    Solution solution;
    int dragsByChance = 0;
};

Verdict Judge(const LevelData& level, bool isForThinking) {
    Verdict verdict{.faults = FindLevelFaults(level)};
    if (!verdict.faults.empty()) return verdict;
    const auto solution = Solve(level);
    if (!solution) {
        verdict.faults.push_back("it can't be won");
        return verdict;
    }
    verdict.solution = *solution;
    verdict.dragsByChance = DragsByChance(level);
    if (const auto error = PlayBack(level, solution->drags); !error.empty()) verdict.faults.push_back(error);
    if (CanFirstDragLose(level)) verdict.faults.push_back("the first drag can lose it");
    if (isForThinking && verdict.dragsByChance < LeastThought * solution->drags.size())
        verdict.faults.push_back("it is won by dragging anything anywhere, as only the first levels may");
    return verdict;
}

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

int ProveAll(std::span<const LevelSheetRow> rows) {
    fmt::print("{:>5} {:>5} {:>6} {:>5} {:>5} {:>9}  {}\n", "level", "size", "pieces", "drags", "wrong",
               "by chance", "what is in it");
    int failed = 0;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const int number = static_cast<int>(i) + 1;
        const LevelData level = LevelCodec::Decode(rows[i].layout);
        const Verdict verdict = Judge(level, number >= FirstLevelToThinkAbout);
        const Solution& solution = verdict.solution;
        fmt::print("{:>5} {:>5} {:>6} {:>5} {:>5} {:>9}  {}{}\n", number,
                   fmt::format("{}×{}", level.width, level.height), level.pieces.size(),
                   fmt::format("{}{}", solution.isShortest ? "" : "≤", solution.drags.size()),
                   solution.wrongTurns, verdict.dragsByChance, rows[i].difficulty > 0 ? "HARD " : "",
                   Mechanics(level));
        for (const auto& fault : verdict.faults) fmt::print("      FAILS: {}\n", fault);
        failed += !verdict.faults.empty();
    }
    if (failed > 0) fmt::print("{} of {} levels fail\n", failed, rows.size());
    return failed > 0;
}

void PrintSolution(const LevelData& level) {
    const auto solution = Solve(level);
    if (!solution) throw std::runtime_error("The level can't be won");
    const PieceNames names = NamePieces(level);
    for (const Drag& drag : solution->drags) {
        fmt::print("{} (piece {}):", names.at(drag.pieceId), drag.pieceId);
        for (const Cell cell : drag.path) fmt::print(" {},{}", cell.x, cell.y);
        fmt::print("\n");
    }
}

LevelData ReadFile(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error(fmt::format("Cannot read {}", path));
    const std::string drawing(std::istreambuf_iterator<char>(file), {});
    return ReadDrawing(drawing);
}

// A level of the game by its number, or a drawing by its file.
LevelData LevelOf(const std::string& name, std::span<const LevelSheetRow> rows) {
    const auto number = TryParse<std::size_t>(name);
    if (!number) return ReadFile(name);
    if (*number < 1 || *number > rows.size())
        throw std::invalid_argument(fmt::format("{}There are levels 1 to {}.", Usage, rows.size()));
    return LevelCodec::Decode(rows[*number - 1].layout);
}

void PrintText(const LevelData& drawn) {
    const std::string text = LevelCodec::Encode(drawn);
    fmt::print("{}\n", text);
    const Verdict verdict = Judge(LevelCodec::Decode(text), true);
    fmt::print("{} drags, {} wrong turns, {} drags by chance\n", verdict.solution.drags.size(),
               verdict.solution.wrongTurns, verdict.dragsByChance);
    if (const auto rhythm = FeelRhythm(drawn))
        fmt::print(
            "{} rounds, {} of them knots; {} drags that only make room, by {} pieces; {} pieces without a "
            "role\n",
            rhythm->rounds, rhythm->knots, rhythm->aside, rhythm->movers, rhythm->idlers);
    for (const auto& fault : verdict.faults) fmt::print("FAILS: {}\n", fault);
}

int Run(std::span<char*> arguments) {
    const std::vector<std::string> words(arguments.begin() + 1, arguments.end());
    if (words.size() == 2 && words[0] == "read") {
        PrintText(ReadFile(words[1]));
        return 0;
    }
    if (words.size() >= 3 && words[0] == "vary") {
        const bool ballsStay = words.size() == 4 && words[3] == "balls-stay";
        fmt::print("{}", DrawLevel(VaryLevel(ReadFile(words[1]), std::stoi(words[2]), ballsStay,
                                             std::chrono::minutes(1))));
        return 0;
    }
    const auto rows = ReadLevelSheets("content/config");
    if (words.empty()) return ProveAll(rows);
    if (words.size() != 2) throw std::invalid_argument(std::string(Usage));
    const LevelData level = LevelOf(words[1], rows);
    if (words[0] == "show")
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

int main(int count, char** arguments) try {
    return Run({arguments, static_cast<std::size_t>(count)});
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}

// Proves that the levels can be won, and shows them to who makes them. See Usage.
#include "core-play/model/LevelCodec.h"
#include "tools/level-check/LevelDrawing.h"
#include "tools/level-check/LevelSheets.h"
#include "tools/level-check/Solver.h"

#include <fmt/format.h>

#include <fstream>
#include <iostream>
#include <iterator>
#include <span>

static void Report(const LevelData& level, const std::string& name) {
    const auto solution = Solve(level);
    if (!solution) { fmt::print("{} can't be won\n", name); return; }
    const auto error = PlayBack(level, solution->drags);
    fmt::print("{} {} {}{} drags, {} wrong turns, {} by chance {} {}\n", name, level.pieces.size(),
               solution->isShortest ? "" : "<=", solution->drags.size(), solution->wrongTurns,
               DragsByChance(level), CanFirstDragLose(level) ? "CAN BE LOST" : "", error);
}

int main(int count, char** arguments) try {
    const std::string command = count > 1 ? arguments[1] : "";
    if (command == "text") {
        std::ifstream file(arguments[2]);
        const LevelData level = ReadDrawing(std::string(std::istreambuf_iterator<char>(file), {}));
        fmt::print("{}\n", LevelCodec::Encode(level));
        Report(LevelCodec::Decode(LevelCodec::Encode(level)), arguments[2]);
        return 0;
    }
    for (const LevelSheetRow& row : ReadLevelSheets("content/config")) {
        const LevelData level = LevelCodec::Decode(row.layout);
        if (command == "show") fmt::print("{}\n{}\n", row.id, DrawLevel(level));
        Report(level, row.id);
    }
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}

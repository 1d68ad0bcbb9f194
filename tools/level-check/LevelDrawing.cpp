#include "tools/level-check/LevelDrawing.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <map>
#include <sstream>
#include <stdexcept>

namespace {

constexpr std::string_view ColorLetters = "crypobkgnl";  // in the order of ElementColor
constexpr std::string_view BoxLetters = "^>v<";          // in the order of DispenserDirection
constexpr char TowerLetter = '+';

char LetterOf(ElementColor color) {
    return ColorLetters.at(static_cast<std::size_t>(color));
}

char CapitalOf(ElementColor color) {
    return static_cast<char>(LetterOf(color) - 'a' + 'A');
}

ElementColor ColorOf(char letter) {
    const auto place = ColorLetters.find(letter);
    if (place == ColorLetters.npos) throw std::invalid_argument(fmt::format("'{}' is no colour", letter));
    return ElementColor(place);
}

std::string WriteBall(const CatConfig& cat) {
    std::string text(1, LetterOf(cat.color));
    if (cat.hasStar) text += '*';
    if (cat.hasHand) text += '^';
    if (cat.catKeyConfig.hasKey) text += {'?', LetterOf(cat.catKeyConfig.keyColor)};
    return text;
}

CatConfig ReadBall(std::string_view text) {
    CatConfig cat{.color = ColorOf(text.front())};
    for (std::size_t i = 1; i < text.size(); ++i) {
        if (text[i] == '*') cat.hasStar = true;
        if (text[i] == '^') cat.hasHand = true;
        if (text[i] == '?') cat.catKeyConfig = {true, ColorOf(text.substr(i + 1).at(0))};
    }
    return cat;
}

// "3b": a count and a colour.
std::pair<int, ElementColor> ReadAmount(std::string_view text) {
    int count = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), count);
    if (error != std::errc()) throw std::invalid_argument(fmt::format("'{}' is no number", text));
    const auto rest = text.substr(end - text.data());
    return {count, rest.empty() ? ElementColor::Cyan : ColorOf(rest.front())};
}

std::string WriteNeeds(const PieceConfig& piece) {
    std::string text = fmt::format("{}", piece.catsRequired);
    if (piece.hasStar) text += " star";
    if (piece.orientationConstraint == MovementConstraint::Horizontal) text += " horizontal";
    if (piece.orientationConstraint == MovementConstraint::Vertical) text += " vertical";
    if (piece.iceCount > 0) text += fmt::format(" ice={}", piece.iceCount);
    if (piece.mysteryCount > 0) text += fmt::format(" mystery={}", piece.mysteryCount);
    if (piece.isObstacle) text += " obstacle";
    if (const auto& inner = piece.innerLayerConfig; inner.doesPieceHaveInnerLayer)
        text += fmt::format(" first={}{}", inner.catsRequiredForInnerLayer, LetterOf(inner.colorOfInnerLayerPiece));
    if (const auto& lock = piece.lockConfig; lock.hasLock)
        text += fmt::format(" lock={}{}", lock.numberOfKeysRequired, LetterOf(lock.colorOfUnderLayerPiece));
    return text;
}

void ReadNeed(std::string_view word, PieceConfig& piece) {
    const auto equals = word.find('=');
    const auto name = word.substr(0, equals);
    const auto amount = equals == word.npos ? std::pair(0, ElementColor::Cyan) : ReadAmount(word.substr(equals + 1));
    if (name == "star")
        piece.hasStar = true;
    else if (name == "horizontal")
        piece.orientationConstraint = MovementConstraint::Horizontal;
    else if (name == "vertical")
        piece.orientationConstraint = MovementConstraint::Vertical;
    else if (name == "ice")
        piece.iceCount = amount.first;
    else if (name == "mystery")
        piece.mysteryCount = amount.first;
    else if (name == "obstacle")
        piece.isObstacle = true;
    else if (name == "first")
        piece.innerLayerConfig = {true, amount.second, amount.first};
    else if (name == "lock")
        piece.lockConfig = {true, amount.second, amount.first};
    else
        throw std::invalid_argument(fmt::format("'{}' says nothing about a piece", word));
}

std::vector<std::string> WordsOf(const std::string& line) {
    std::istringstream stream(line);
    std::vector<std::string> words;
    for (std::string word; stream >> word;) words.push_back(word);
    return words;
}

// Names each thing by its letter, the second one of a kind with a 2 behind it.
class Names {
public:
    std::string Next(char letter) {
        const int number = ++_counts[letter];
        return number == 1 ? std::string(1, letter) : fmt::format("{}{}", letter, number);
    }

private:
    std::map<char, int> _counts;
};

}  // namespace

std::string DrawLevel(const LevelData& level) {
    std::vector<std::string> cells(std::size_t(level.width) * level.height, level.emptyCells.empty() ? "." : "#");
    const auto at = [&](Cell cell) -> std::string& {
        return cells.at(std::size_t(cell.y) * level.width + cell.x);
    };
    for (const Cell cell : level.emptyCells) at(cell) = ".";
    for (const CatConfig& cat : level.cats) at(cat.position) = WriteBall(cat);

    std::string lines;
    Names names;
    std::map<int, std::string> namesById;
    for (const PieceConfig& piece : level.pieces) {
        const std::string name = names.Next(CapitalOf(piece.color));
        namesById[piece.id] = name;
        for (const Cell local : piece.footprint) at(piece.position + local) = name;
        lines += fmt::format("{} {}", name, WriteNeeds(piece));
        for (const auto& group : level.connectedPieces) {
            const auto& ids = group.connectedPiecesIds;
            if (std::ranges::find(ids, piece.id) != ids.end() && ids.front() != piece.id)
                lines += " joined=" + namesById[ids.front()];
        }
        lines += '\n';
    }
    for (const CrateConfig& crate : level.crates) {
        const std::string name = names.Next('X');
        for (const Cell cell : crate.structure) at(cell) = at(cell) == "." ? name : name + "/" + at(cell);
        lines += fmt::format("{} {}\n", name, crate.catsNeededToOpen);
    }
    for (std::size_t i = 0; i < level.dispensers.size(); ++i) {
        const DispenserConfig& dispenser = level.dispensers[i];
        const bool isTower = dispenser.dispenserType == DispenserType::Tower;
        at(dispenser.position) =
            fmt::format("{}{}", isTower ? TowerLetter : BoxLetters[std::size_t(dispenser.facing)], i + 1);
        lines += fmt::format("{}", i + 1);
        for (const CatConfig& cat : dispenser.cats) lines += " " + WriteBall(cat);
        lines += '\n';
    }
    for (const ColoredObstacleConfig& closed : level.coloredInGameObstacles) {
        std::string& cell = at(closed.position);
        cell = fmt::format("({}){}", LetterOf(closed.colorThatCanPassThrough), cell == "." ? "" : cell);
    }

    std::size_t widest = 0;
    for (const std::string& cell : cells) widest = std::max(widest, cell.size());
    std::string drawing;
    for (int y = level.height - 1; y >= 0; --y) {
        std::string row;
        for (int x = 0; x < level.width; ++x) row += fmt::format("{:<{}}", at({x, y}), widest + 1);
        drawing += row.substr(0, row.find_last_not_of(' ') + 1) + '\n';
    }
    return drawing + '\n' + lines;
}

LevelData ReadDrawing(std::string_view drawing) {
    std::istringstream stream{std::string(drawing)};
    std::vector<std::vector<std::string>> rows, notes;
    for (std::string line; std::getline(stream, line);) {
        auto words = WordsOf(line);
        if (!words.empty())
            (notes.empty() && (rows.empty() || words.size() == rows.front().size()) ? rows : notes)
                .push_back(std::move(words));
        else if (!rows.empty() && notes.empty())
            notes.emplace_back();  // the blank line between the board and what is said about it
    }
    if (rows.empty()) throw std::invalid_argument("The drawing is empty");

    LevelData level;
    level.width = static_cast<int>(rows.front().size());
    level.height = static_cast<int>(rows.size());
    std::map<std::string, std::vector<Cell>, std::less<>> placesByName;
    const auto placesOf = [&](const std::string& name) {
        const auto found = placesByName.find(name);
        if (found == placesByName.end()) throw std::invalid_argument(fmt::format("There is no {} on the board", name));
        return found->second;
    };
    for (int y = 0; y < level.height; ++y) {
        for (int x = 0; x < level.width; ++x) {
            std::string word = rows[level.height - 1 - y].at(x);
            const Cell cell(x, y);
            if (word == "#") continue;
            level.emptyCells.push_back(cell);
            if (word.starts_with('(')) {
                level.coloredInGameObstacles.push_back({ColorOf(word.at(1)), cell});
                word.erase(0, 3);
            }
            if (word.starts_with('X')) {
                const auto slash = std::min(word.find('/'), word.size());
                placesByName[word.substr(0, slash)].push_back(cell);
                word.erase(0, slash + 1);
            }
            if (word.empty() || word == ".") continue;
            if (std::islower(word.front()) && word.front() != 'v') {
                level.cats.push_back(ReadBall(word));
                level.cats.back().position = cell;
            } else {
                placesByName[word].push_back(cell);
            }
        }
    }

    std::map<std::string, std::size_t, std::less<>> groups;  // by the name of the first member
    std::map<std::string, int, std::less<>> idsByName;
    for (const auto& note : notes) {
        if (note.empty()) continue;
        const std::string& name = note.front();
        if (name.starts_with('X')) {
            level.crates.push_back({placesOf(name), ReadAmount(note.at(1)).first});
        } else if (std::isdigit(name.front())) {
            DispenserConfig dispenser;
            for (const char letter : std::string(BoxLetters) + TowerLetter) {
                const auto found = placesByName.find(letter + name);
                if (found == placesByName.end()) continue;
                dispenser.position = found->second.front();
                dispenser.dispenserType = letter == TowerLetter ? DispenserType::Tower : DispenserType::CardBox;
                if (letter != TowerLetter) dispenser.facing = DispenserDirection(BoxLetters.find(letter));
            }
            for (std::size_t i = 1; i < note.size(); ++i) dispenser.cats.push_back(ReadBall(note[i]));
            level.dispensers.push_back(dispenser);
        } else {
            PieceConfig piece;
            piece.id = idsByName[name] = static_cast<int>(level.pieces.size()) + 1;
            piece.color = ColorOf(static_cast<char>(std::tolower(name.front())));
            piece.catsRequired = ReadAmount(note.at(1)).first;
            piece.footprint = placesOf(name);
            piece.position = piece.footprint.front();
            for (const Cell cell : piece.footprint) piece.position = glm::min(piece.position, cell);
            for (Cell& cell : piece.footprint) cell -= piece.position;
            for (std::size_t i = 2; i < note.size(); ++i) {
                constexpr std::string_view Joined = "joined=";
                if (!note[i].starts_with(Joined)) {
                    ReadNeed(note[i], piece);
                    continue;
                }
                const std::string first = note[i].substr(Joined.size());
                const auto [group, isNew] = groups.try_emplace(first, level.connectedPieces.size());
                if (isNew) level.connectedPieces.push_back({{idsByName.at(first)}});
                level.connectedPieces[group->second].connectedPiecesIds.push_back(piece.id);
            }
            level.pieces.push_back(piece);
        }
    }
    return level;
}

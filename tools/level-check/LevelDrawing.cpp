/*
 * Writes a level as a text board with a line of notes for each piece, crate and dispenser, and
 * reads the same form back. DrawLevel lays the elements over a grid of words in a fixed order.
 * DrawingReader first collects the cells of each name from the board, then lets the notes turn
 * them into elements, so the board has to be read before the notes. Both directions share the
 * letter tables and the words of the notes: a change in what one writes needs the same change in
 * what the other reads.
 */
#include "tools/level-check/LevelDrawing.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <map>
#include <sstream>
#include <stdexcept>

namespace {

// The letter x has to stay free, because its capital names the crates.
constexpr std::string_view ColorLetters = "crypobkgnl";  // in the order of ElementColor
constexpr std::string_view BoxLetters = "^>v<";          // in the order of DispenserDirection
constexpr char TowerLetter = '+';
constexpr std::string_view Joined = "joined=";

char LetterOf(ElementColor color) {
    return ColorLetters.at(static_cast<std::size_t>(color));
}

char CapitalOf(ElementColor color) {
    return static_cast<char>(LetterOf(color) - 'a' + 'A');
}

// The marks follow the colour without spaces, as in "r*?b", since a space would start the next
// cell or ball.
std::string WriteBall(const BallConfig& ball) {
    std::string text(1, LetterOf(ball.color));
    if (ball.hasStar) text += '*';
    if (ball.hasHand) text += '^';
    if (ball.key.hasKey) text += {'?', LetterOf(ball.key.keyColor)};
    return text;
}

BallConfig ReadBall(std::string_view text) {
    BallConfig ball{.color = ColorOf(text.front())};
    // The colour after a '?' is visited as well, but no colour letter is a mark, so it changes
    // nothing.
    for (std::size_t i = 1; i < text.size(); ++i) {
        if (text[i] == '*') ball.hasStar = true;
        if (text[i] == '^') ball.hasHand = true;
        if (text[i] == '?') ball.key = {true, ColorOf(text.substr(i + 1).at(0))};
    }
    return ball;
}

// Reads a count and an optional colour, such as "3b".
std::pair<int, ElementColor> ReadAmount(std::string_view text) {
    int count = 0;
    // Parsing stops at the first character that is no digit: "12b" gives 12 and leaves "b" for the
    // colour. An empty text or a number too large for an int sets the error.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), count);
    if (error != std::errc()) throw std::invalid_argument(fmt::format("'{}' is not a number", text));
    const auto rest = text.substr(end - text.data());
    return {count, rest.empty() ? ElementColor::Cyan : ColorOf(rest.front())};
}

std::string WriteNeeds(const PieceConfig& piece) {
    // The count has no word of its own, so it must come first; ReadPiece expects it right after
    // the name. The other words may stand in any order.
    std::string text = fmt::format("{}", piece.ballsRequired);
    if (piece.hasStar) text += " star";
    if (piece.orientationConstraint == MovementConstraint::Horizontal) text += " horizontal";
    if (piece.orientationConstraint == MovementConstraint::Vertical) text += " vertical";
    if (piece.iceCount > 0) text += fmt::format(" ice={}", piece.iceCount);
    if (piece.mysteryCount > 0) text += fmt::format(" mystery={}", piece.mysteryCount);
    if (piece.isObstacle) text += " obstacle";
    if (const auto& inner = piece.innerLayerConfig; inner.doesPieceHaveInnerLayer)
        text += fmt::format(" first={}{}", inner.ballsRequiredForInnerLayer,
                            LetterOf(inner.colorOfInnerLayerPiece));
    if (const auto& lock = piece.lockConfig; lock.hasLock)
        text += fmt::format(" lock={}{}", lock.numberOfKeysRequired, LetterOf(lock.colorOfUnderLayerPiece));
    return text;
}

// The inner layer and the lock are filled by the order of their fields: flag, colour, count.
// Reordering those fields would break this.
void ReadNeed(std::string_view word, PieceConfig& piece) {
    // A word without '=' gives npos here, and substr then takes all of it as the name.
    const auto equals = word.find('=');
    const auto name = word.substr(0, equals);
    const auto amount =
        equals == word.npos ? std::pair(0, ElementColor::Cyan) : ReadAmount(word.substr(equals + 1));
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

// Numbers repeated letters: Y, Y2, Y3.
std::string NameOf(char letter, int number) {
    return number == 1 ? std::string(1, letter) : fmt::format("{}{}", letter, number);
}

}  // namespace

ElementColor ColorOf(char letter) {
    const auto place = ColorLetters.find(letter);
    if (place == ColorLetters.npos) throw std::invalid_argument(fmt::format("'{}' is not a colour", letter));
    // The place of the letter is the value of the enum: 'y' stands at 2, so it becomes the colour
    // with value 2.
    return ElementColor(place);
}

PieceNames NamePieces(const LevelData& level) {
    PieceNames names;
    std::map<char, int> counts;
    for (const PieceConfig& piece : level.pieces) {
        const char letter = CapitalOf(piece.color);
        // The map starts each count at 0, so the first yellow piece gets 1 and is called Y, the
        // next one Y2. Names therefore depend on the order of the pieces.
        names[piece.id] = NameOf(letter, ++counts[letter]);
    }
    return names;
}

std::string DrawLevel(const LevelData& level) {
    return DrawLevel(level, NamePieces(level));
}

std::string DrawLevel(const LevelData& level, const PieceNames& names) {
    // A level that lists no floor cells is drawn as floor all over. Otherwise the board starts as
    // wall and the listed cells are opened.
    std::vector<std::string> cells(std::size_t(level.width) * level.height,
                                   level.emptyCells.empty() ? "." : "#");
    const auto at = [&](Cell cell) -> std::string& {
        // Cells are stored row by row from the bottom: on a board 5 wide, (2, 1) is at 1 * 5 + 2 =
        // 7.
        return cells.at(std::size_t(cell.y) * level.width + cell.x);
    };
    for (const Cell cell : level.emptyCells) at(cell) = ".";
    for (const BallConfig& ball : level.balls) at(ball.position) = WriteBall(ball);

    std::string lines;
    for (const PieceConfig& piece : level.pieces) {
        const std::string& name = names.at(piece.id);
        for (const Cell local : piece.footprint) at(piece.position + local) = name;
        lines += fmt::format("{} {}", name, WriteNeeds(piece));
        for (const auto& group : level.connectedPieces) {
            const auto& ids = group.connectedPiecesIds;
            // Only the later members get the note, and it names the first one, which leads the
            // group.
            if (std::ranges::find(ids, piece.id) != ids.end() && ids.front() != piece.id)
                lines += fmt::format(" {}{}", Joined, names.at(ids.front()));
        }
        lines += '\n';
    }
    int crates = 0;
    for (const CrateConfig& crate : level.crates) {
        const std::string name = NameOf('X', ++crates);
        // Balls and pieces are already on the board, so a crate goes in front of them: over "r*"
        // it becomes "X/r*".
        for (const Cell cell : crate.structure) at(cell) = at(cell) == "." ? name : name + "/" + at(cell);
        lines += fmt::format("{} {}\n", name, crate.ballsNeededToOpen);
    }
    for (std::size_t i = 0; i < level.dispensers.size(); ++i) {
        const DispenserConfig& dispenser = level.dispensers[i];
        const bool isTower = dispenser.dispenserType == DispenserType::Tower;
        // The number ties the mark on the board to its line below. Boxes and towers share one
        // count, so a tower after one box is "+2".
        at(dispenser.position) =
            fmt::format("{}{}", isTower ? TowerLetter : BoxLetters[std::size_t(dispenser.facing)], i + 1);
        lines += fmt::format("{}", i + 1);
        for (const BallConfig& ball : dispenser.balls) lines += " " + WriteBall(ball);
        lines += '\n';
    }
    // Gates come last because their mark goes before all else in the cell, as in "(b)Y". ReadCell
    // takes the marks off in this order.
    for (const ColoredObstacleConfig& closed : level.coloredInGameObstacles) {
        std::string& cell = at(closed.position);
        cell = fmt::format("({}){}", LetterOf(closed.colorThatCanPassThrough), cell == "." ? "" : cell);
    }

    std::size_t widest = 0;
    for (const std::string& cell : cells) widest = std::max(widest, cell.size());
    std::string drawing;
    // The highest y is the top row of the text, so rows are written from there down.
    for (int y = level.height - 1; y >= 0; --y) {
        std::string row;
        // Padding to one more than the widest word lines up the columns and keeps a space between
        // neighbours.
        for (int x = 0; x < level.width; ++x) row += fmt::format("{:<{}}", at({x, y}), widest + 1);
        drawing += row.substr(0, row.find_last_not_of(' ') + 1) + '\n';
    }
    // The empty line tells the reader where the board ends.
    return drawing + '\n' + lines;
}

namespace {

// Serves a single drawing: its maps fill up while reading, and Read moves the level out at the
// end.
class DrawingReader {
public:
    LevelData Read(std::string_view drawing) {
        std::istringstream stream{std::string(drawing)};
        std::vector<std::vector<std::string>> rows, notes;
        bool isBelowBoard = false;
        for (std::string line; std::getline(stream, line);) {
            auto words = WordsOf(line);
            // Empty lines above the board are skipped, the first one after a row ends it, and
            // those between notes change nothing.
            if (words.empty())
                isBelowBoard = !rows.empty();
            else
                (isBelowBoard ? notes : rows).push_back(std::move(words));
        }
        ReadBoard(rows);
        for (const auto& note : notes) {
            // The first character tells the kind of note: X for a crate, a digit for a dispenser,
            // anything else for a piece.
            if (note.front().starts_with('X'))
                _level.crates.push_back({PlacesOf(note.front()), ReadAmount(note.at(1)).first});
            else if (std::isdigit(note.front().front()))
                ReadDispenser(note);
            else
                ReadPiece(note);
        }
        return std::move(_level);
    }

private:
    void ReadBoard(const std::vector<std::vector<std::string>>& rows) {
        if (rows.empty()) throw std::invalid_argument("The drawing is empty");
        _level.width = static_cast<int>(rows.front().size());
        _level.height = static_cast<int>(rows.size());
        for (int y = 0; y < _level.height; ++y) {
            // The text starts with the top row while y counts from the bottom: of 6 rows, y = 0
            // reads rows[5], which the message below calls row 6.
            const auto& row = rows[_level.height - 1 - y];
            if (row.size() != rows.front().size())
                throw std::invalid_argument(
                    fmt::format("Row {} differs in length from the first", _level.height - y));
            for (int x = 0; x < _level.width; ++x)
                if (row[x] != "#") ReadCell(row[x], {x, y});
        }
    }

    // A gate is written before the element that stands on it, a crate before the one that lies under it.
    void ReadCell(std::string word, Cell cell) {
        // Whatever stands on a cell, there is floor under it; only "#" is wall.
        _level.emptyCells.push_back(cell);
        if (word.starts_with('(')) {
            _level.coloredInGameObstacles.push_back({ColorOf(word.at(1)), cell});
            word.erase(0, 3);
        }
        if (word.starts_with('X')) {
            // Cuts the crate's name off what it covers: "X2/r*" leaves "r*". Without a slash the
            // whole word is the name and nothing is left.
            const auto slash = std::min(word.find('/'), word.size());
            _places[word.substr(0, slash)].push_back(cell);
            word.erase(0, slash + 1);
        }
        if (word.empty() || word == ".") return;
        // A small colour letter makes a ball, which is complete here. Names such as "Y2" or ">1"
        // wait in _places for their notes.
        if (ColorLetters.find(word.front()) == ColorLetters.npos) {
            _places[word].push_back(cell);
            return;
        }
        _level.balls.push_back(ReadBall(word));
        _level.balls.back().position = cell;
    }

    void ReadDispenser(const std::vector<std::string>& note) {
        DispenserConfig dispenser;
        // The note has just the number, so "1" is looked up as ^1, >1, v1, <1 and +1. The mark
        // that is found gives the type and the direction.
        for (const char letter : std::string(BoxLetters) + TowerLetter) {
            const auto found = _places.find(letter + note.front());
            if (found == _places.end()) continue;
            const bool isTower = letter == TowerLetter;
            dispenser.position = found->second.front();
            dispenser.dispenserType = isTower ? DispenserType::Tower : DispenserType::CardBox;
            if (!isTower) dispenser.facing = DispenserDirection(BoxLetters.find(letter));
        }
        for (std::size_t i = 1; i < note.size(); ++i) dispenser.balls.push_back(ReadBall(note[i]));
        _level.dispensers.push_back(dispenser);
    }

    void ReadPiece(const std::vector<std::string>& note) {
        const std::string& name = note.front();
        PieceConfig piece;
        // Ids count from 1 in the order of the notes, so a level that is drawn and read again may
        // get new ids.
        piece.id = _pieceIds[name] = static_cast<int>(_level.pieces.size()) + 1;
        piece.color = ColorOf(static_cast<char>(std::tolower(name.front())));
        piece.ballsRequired = ReadAmount(note.at(1)).first;
        piece.footprint = PlacesOf(name);
        piece.position = piece.footprint.front();
        // The position becomes the lower left corner of the box around the piece, even if the
        // piece has no cell there. Cells (2, 3) and (1, 4) give the position (1, 3) and the
        // footprint (1, 0), (0, 1).
        for (const Cell cell : piece.footprint) piece.position = glm::min(piece.position, cell);
        for (Cell& cell : piece.footprint) cell -= piece.position;
        for (std::size_t i = 2; i < note.size(); ++i) {
            if (note[i].starts_with(Joined))
                Join(piece.id, note[i].substr(Joined.size()));
            else
                ReadNeed(note[i], piece);
        }
        _level.pieces.push_back(piece);
    }

    void Join(int id, const std::string& firstName) {
        // The line of the first member has to come before the lines that join it, because a piece
        // gets its id when its own line is read.
        const int first = _pieceIds.at(firstName);
        for (auto& group : _level.connectedPieces) {
            if (group.connectedPiecesIds.front() != first) continue;
            group.connectedPiecesIds.push_back(id);
            return;
        }
        // The first piece to join makes the group, with the leader in front. Later ones find it by
        // that leader and are added behind.
        _level.connectedPieces.push_back({{first, id}});
    }

    const std::vector<Cell>& PlacesOf(const std::string& name) const {
        const auto found = _places.find(name);
        // A name is entered together with its first cell, so a list that is found has at least
        // one.
        if (found == _places.end())
            throw std::invalid_argument(fmt::format("There is no {} on the board", name));
        return found->second;
    }

    LevelData _level;
    std::map<std::string, std::vector<Cell>> _places;  // of pieces, crates and dispensers, by their names
    std::map<std::string, int> _pieceIds;
};

}  // namespace

LevelData ReadDrawing(std::string_view drawing) {
    return DrawingReader().Read(drawing);
}

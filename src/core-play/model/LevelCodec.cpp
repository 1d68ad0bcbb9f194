/*
 * Converts levels to and from a compact text of fields separated by semicolons, each made of a
 * key, '=' and items separated by '|'. Encode appends a field for each list that has content.
 * DecodeInto splits the text, reads the size, then the floor, then the items, and finally the
 * connected pieces, which refer to pieces by their place. The readers share Item, a cursor that
 * takes a text apart from the left. Errors are raised through Fail; the exception leaves Decode,
 * but TryDecode turns it into an empty result.
 */
#include "core-play/model/LevelCodec.h"

#include "engine/core/Log.h"
#include "engine/core/Strings.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <iterator>
#include <stdexcept>

namespace {

// The semicolon makes the version a part of its own, which DecodeInto skips because it has no '='.
// Only TryDecode demands it.
constexpr std::string_view Version = "v1;";
constexpr int MaskSide = 8;  // shapes are 64-bit masks: eight rows of eight cells

// Limits for untrusted input; real levels are far smaller.
constexpr int LargestCoordinate = 10'000;
constexpr int LongestSide = 100;

// In the order of ElementColor.
constexpr std::array<std::string_view, 10> ColorCodes = {"CY", "RE", "YE", "PU", "OR",
                                                         "BL", "PI", "DG", "RB", "LG"};

template <class... Args>
[[noreturn]] void Fail(fmt::format_string<Args...> format, Args&&... args) {
    throw std::invalid_argument(fmt::format(format, std::forward<Args>(args)...));
}

std::string WithoutWhitespace(std::string_view text) {
    // Spreadsheets and chats also insert whitespace beyond ASCII.
    constexpr std::array<std::string_view, 25> Blanks = {
        " ",      "\t",     "\n",     "\v",     "\f",     "\r",     "\u0085", "\u00A0", "\u1680",
        "\u2000", "\u2001", "\u2002", "\u2003", "\u2004", "\u2005", "\u2006", "\u2007", "\u2008",
        "\u2009", "\u200A", "\u2028", "\u2029", "\u202F", "\u205F", "\u3000"};
    std::string kept;
    kept.reserve(text.size());
    while (!text.empty()) {
        // Blanks are compared as whole UTF-8 sequences. Other text is copied byte by byte, which
        // can't cause a match inside a character, because no blank begins with a continuation
        // byte. For example, "g=8, 8" becomes "g=8,8".
        const auto blank = std::ranges::find_if(Blanks, [&](auto each) { return text.starts_with(each); });
        if (blank == Blanks.end()) kept += text.front();
        text.remove_prefix(blank == Blanks.end() ? 1 : blank->size());
    }
    return kept;
}

std::optional<int> TryParseNumber(std::string_view text) {
    // One leading plus is accepted, so "+5" is 5. In "+-5" it stays in place, so that the text
    // isn't taken for -5.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    return TryParse<int>(text);
}

int ParseNumber(std::string_view text) {
    const auto number = TryParseNumber(text);
    if (!number) Fail("'{}' is not a number", text);
    return *number;
}

Cell ParseCell(std::string_view text) {
    const auto parts = Split(text, ',');
    if (parts.size() < 2) Fail("'{}' is not a cell", text);
    const Cell cell{ParseNumber(parts[0]), ParseNumber(parts[1])};
    // The bound keeps later additions, such as a crate's cells plus its position, far from the
    // limits of int.
    const auto isFar = [](int value) { return value < -LargestCoordinate || value > LargestCoordinate; };
    if (isFar(cell.x) || isFar(cell.y)) Fail("'{}' is too far out", text);
    return cell;
}

std::vector<Cell> ParseMask(std::string_view text) {
    const auto mask = TryParse<std::uint64_t>(text, 16);
    if (!mask) Fail("'{}' is not a shape", text);
    std::vector<Cell> cells;
    // Bits run along a row first: 103 in hex sets the bits 0, 1 and 8, which are the cells (0,0),
    // (1,0) and (0,1). A mask of 0 gives an empty shape.
    for (int bit = 0; bit < MaskSide * MaskSide; ++bit)
        if (*mask >> bit & 1) cells.emplace_back(bit % MaskSide, bit / MaskSide);
    return cells;
}

// Parses one item of a field from left to right.
class Item {
public:
    // Both views point into the caller's text, which has to outlive the item. _whole stays
    // complete for error messages while _rest shrinks.
    explicit Item(std::string_view text) : _whole(text), _rest(text) {}

    bool AtEnd() const { return _rest.empty(); }
    std::string_view Rest() const { return _rest; }

    char Next() {
        if (AtEnd()) Fail("'{}' ends too early", _whole);
        const char next = _rest.front();
        _rest.remove_prefix(1);
        return next;
    }
    bool Skip(char expected) {
        if (!_rest.starts_with(expected)) return false;
        _rest.remove_prefix(1);
        return true;
    }
    // Returns the text before the mark and drops the mark itself: for "3:RE5", Until(':') gives
    // "3" and leaves "RE5".
    std::string_view Until(char end) {
        const auto length = _rest.find(end);
        if (length == _rest.npos) Fail("'{}' lacks a '{}'", _whole, end);
        const auto text = _rest.substr(0, length);
        _rest.remove_prefix(length + 1);
        return text;
    }
    ElementColor Color() {
        // Near the end fewer than two characters may be left; they match no code and fail below.
        // The place of a code in the table is the value of its colour: "YE" is at 2, like Yellow.
        const auto code = std::ranges::find(ColorCodes, Take(std::min<std::size_t>(2, _rest.size())));
        if (code == ColorCodes.end()) Fail("'{}' has an unknown colour", _whole);
        return ElementColor(code - ColorCodes.begin());
    }
    int Count() { return ParseNumber(TakeWhile("0123456789")); }
    Cell Position() { return ParseCell(TakeWhile("0123456789,-")); }

private:
    std::string_view Take(std::size_t length) {
        const auto text = _rest.substr(0, length);
        _rest.remove_prefix(length);
        return text;
    }
    std::string_view TakeWhile(std::string_view allowed) {
        // The search gives npos when all the remaining text is allowed; the minimum turns that
        // into the remaining length.
        return Take(std::min(_rest.find_first_not_of(allowed), _rest.size()));
    }

    std::string_view _whole;
    std::string_view _rest;
};

// For example, "3:RE5@2,4*i2" is a red piece on two neighbouring cells that needs 5 balls, stands
// at (2,4), and has a star and an ice count of 2. The marks after the position may come in any
// order. Unknown characters are skipped, and a repeated mark overwrites the earlier one.
PieceConfig ReadPiece(std::string_view text) {
    Item item(text);
    PieceConfig piece;
    piece.footprint = ParseMask(item.Until(':'));
    piece.color = item.Color();
    piece.ballsRequired = ParseNumber(item.Until('@'));
    piece.position = item.Position();
    while (!item.AtEnd()) {
        switch (item.Next()) {
            case '*':
                piece.hasStar = true;
                break;
            case 'o':
                piece.isObstacle = true;
                break;
            case 'i':
                piece.iceCount = item.Count();
                break;
            case 'm':
                piece.mysteryCount = item.Count();
                break;
            case '&':
                piece.crateHandsCount = item.Count();
                break;
            case '#': {
                const auto color = item.Color();
                piece.innerLayerConfig = {true, color, item.Count()};
                break;
            }
            case '$': {
                const auto color = item.Color();
                piece.lockConfig = {true, color, item.Count()};
                break;
            }
            case '=': {
                const char axis = item.AtEnd() ? '\0' : item.Next();
                if (axis == 'H') piece.orientationConstraint = MovementConstraint::Horizontal;
                if (axis == 'V') piece.orientationConstraint = MovementConstraint::Vertical;
                break;
            }
        }
    }
    return piece;
}

// Floor balls carry a position, as in "CY@3,4*"; balls in a queue don't, as in "CY*", and keep the
// default one.
BallConfig ReadBall(std::string_view text, bool isOnFloor) {
    Item item(text);
    BallConfig ball;
    ball.color = item.Color();
    if (isOnFloor) {
        item.Skip('@');
        ball.position = item.Position();
    }
    while (!item.AtEnd()) {
        switch (item.Next()) {
            case '*':
                ball.hasStar = true;
                break;
            case '^':
                ball.hasHand = true;
                break;
            case '?':
                ball.key = {true, item.Color()};
                break;
        }
    }
    return ball;
}

BallConfig ReadFloorBall(std::string_view text) {
    return ReadBall(text, true);
}

// For example, "BR@0,3(RE+BL*)" is a card box at (0,3) that faces right and holds a red ball, then
// a blue one with a star. Any first letter but B means a tower, and a direction other than R, D or
// L keeps the default.
DispenserConfig ReadDispenser(std::string_view text) {
    Item item(text);
    DispenserConfig dispenser;
    dispenser.dispenserType = item.Next() == 'B' ? DispenserType::CardBox : DispenserType::Tower;
    switch (item.Next()) {
        case 'R':
            dispenser.facing = DispenserDirection::Right;
            break;
        case 'D':
            dispenser.facing = DispenserDirection::Down;
            break;
        case 'L':
            dispenser.facing = DispenserDirection::Left;
            break;
    }
    item.Next();
    dispenser.position = ParseCell(item.Until('('));
    const auto end = item.Rest().rfind(')');
    if (end == std::string_view::npos) Fail("'{}' lacks a ')'", text);
    // An empty queue is skipped, since a ball without any text would fail for lack of a colour.
    if (const auto queue = item.Rest().substr(0, end); !queue.empty())
        for (const auto ball : Split(queue, '+')) dispenser.balls.push_back(ReadBall(ball, false));
    return dispenser;
}

CrateConfig ReadCrate(std::string_view text) {
    Item item(text);
    CrateConfig crate;
    crate.structure = ParseMask(item.Until(':'));
    crate.ballsNeededToOpen = ParseNumber(item.Until('@'));
    const Cell position = ParseCell(item.Rest());
    // Masks start at (0,0), while the structure of a crate is kept in board cells: "3:4@2,5"
    // covers (2,5) and (3,5) and needs 4 balls to open.
    for (Cell& cell : crate.structure) cell += position;
    return crate;
}

ColoredObstacleConfig ReadColoredObstacle(std::string_view text) {
    Item item(text);
    const auto color = item.Color();
    item.Until('@');
    return {color, ParseCell(item.Rest())};
}

// The last digit holds the first four cells, the lowest bit of a digit the first of them.
std::vector<Cell> ReadPlayableCells(std::string_view bitmap, const LevelData& level) {
    constexpr std::string_view HexDigits = "0123456789ABCDEFabcdef";
    if (const auto bad = bitmap.find_first_not_of(HexDigits); bad != bitmap.npos) {
        auto end = bad + 1;
        while (end < bitmap.size() && (bitmap[end] & 0xC0) == 0x80) ++end;  // UTF-8 continuation bytes
        Fail("Invalid hex char: '{}'", bitmap.substr(bad, end - bad));
    }
    const int cellCount = level.width * level.height;
    std::vector<Cell> cells;
    std::int64_t number = 0;
    // With a width of 3 and a height of 2, "2B" gives the cells 0, 1 and 3 from B and the cell 5
    // from 2, which are (0,0), (1,0), (0,1) and (2,1). Digits beyond the last cell are ignored,
    // and missing ones mean no floor.
    for (auto digit = bitmap.rbegin(); digit != bitmap.rend() && number < cellCount; ++digit) {
        // Dereferenced without a test, as the search above has let only hex digits through.
        const int bits = *TryParse<int>({&*digit, 1}, 16);
        for (int bit = 0; bit < 4 && number < cellCount; ++bit, ++number)
            if (bits >> bit & 1) cells.emplace_back(number % level.width, number / level.width);
    }
    return cells;
}

// Surrounds the floor with walls, diagonals included, and cuts the ring off at the edge of the
// board. In a 3 × 3 level whose only floor is (0,0), walls stand at (1,0), (0,1) and (1,1); the
// other cells get none.
std::vector<ObstacleConfig> WallsAroundPlayableCells(const LevelData& level) {
    enum class Tile : char { Nothing, Floor, Wall };
    std::vector<Tile> tiles(std::size_t(level.width * level.height));
    const auto tileAt = [&](int x, int y) -> Tile& { return tiles[std::size_t(y) * level.width + x]; };

    // All floor is marked before the first wall, so a floor cell can't become the wall of its
    // neighbour.
    for (const Cell cell : level.emptyCells) tileAt(cell.x, cell.y) = Tile::Floor;
    for (const Cell cell : level.emptyCells)
        for (int y = std::max(cell.y - 1, 0); y <= std::min(cell.y + 1, level.height - 1); ++y)
            for (int x = std::max(cell.x - 1, 0); x <= std::min(cell.x + 1, level.width - 1); ++x)
                if (tileAt(x, y) == Tile::Nothing) tileAt(x, y) = Tile::Wall;

    std::vector<ObstacleConfig> walls;
    for (std::size_t i = 0; i < tiles.size(); ++i)
        if (tiles[i] == Tile::Wall) walls.push_back({Cell(i % level.width, i / level.width)});
    return walls;
}

// Members are places in the list of pieces, counted from 1: "1+3" connects the first and the third
// piece. Zero, unreadable numbers and places past the end are dropped, but their group remains.
// The ids of the pieces have to be assigned before this runs.
std::vector<StuckPiecesConfig> ReadConnectedPieces(std::string_view value, const LevelData& level) {
    std::vector<StuckPiecesConfig> groups;
    for (const auto group : Split(value, '|')) {
        auto& ids = groups.emplace_back().connectedPiecesIds;
        for (const auto member : Split(group, '+')) {
            const int place = TryParseNumber(member).value_or(0);
            if (place >= 1 && place <= static_cast<int>(level.pieces.size()))
                ids.push_back(level.pieces[place - 1].id);
        }
    }
    return groups;
}

template <class T>
void ReadItems(std::string_view value, std::vector<T>& into, T (*read)(std::string_view)) {
    for (const auto item : Split(value, '|')) into.push_back(read(item));
}

std::string_view CodeOf(ElementColor color) {
    const auto place = static_cast<std::size_t>(color);
    if (place >= ColorCodes.size()) Fail("No code for colour {}", static_cast<int>(color));
    return ColorCodes[place];
}

// Reverse of ParseMask, relative to the origin. Cells outside the 8 × 8 window have no bit and are
// left out, which also keeps the shift below 64.
std::string MaskOf(const std::vector<Cell>& cells, Cell origin) {
    std::uint64_t mask = 0;
    for (const Cell cell : cells) {
        const Cell local = cell - origin;
        if (local.x < 0 || local.x >= MaskSide || local.y < 0 || local.y >= MaskSide) continue;
        mask |= std::uint64_t(1) << (local.x + MaskSide * local.y);
    }
    return fmt::format("{:X}", mask);
}

std::string Write(Cell cell) {
    return fmt::format("{},{}", cell.x, cell.y);
}

std::string Write(const PieceConfig& piece) {
    std::string text = fmt::format("{}:{}{}@{}", MaskOf(piece.footprint, {0, 0}), CodeOf(piece.color),
                                   piece.ballsRequired, Write(piece.position));
    if (piece.hasStar) text += '*';
    if (piece.orientationConstraint == MovementConstraint::Horizontal) text += "=H";
    if (piece.orientationConstraint == MovementConstraint::Vertical) text += "=V";
    if (piece.iceCount > 0) text += fmt::format("i{}", piece.iceCount);
    if (piece.mysteryCount > 0) text += fmt::format("m{}", piece.mysteryCount);
    if (piece.isObstacle) text += 'o';
    if (piece.crateHandsCount > 0) text += fmt::format("&{}", piece.crateHandsCount);
    if (const auto& inner = piece.innerLayerConfig; inner.doesPieceHaveInnerLayer)
        text += fmt::format("#{}{}", CodeOf(inner.colorOfInnerLayerPiece), inner.ballsRequiredForInnerLayer);
    if (const auto& lock = piece.lockConfig; lock.hasLock)
        text += fmt::format("${}{}", CodeOf(lock.colorOfUnderLayerPiece), lock.numberOfKeysRequired);
    return text;
}

std::string WriteMarks(const BallConfig& ball) {
    std::string text;
    if (ball.hasStar) text += '*';
    if (ball.hasHand) text += '^';
    if (ball.key.hasKey) text += fmt::format("?{}", CodeOf(ball.key.keyColor));
    return text;
}

std::string Write(const BallConfig& ball) {
    return fmt::format("{}@{}{}", CodeOf(ball.color), Write(ball.position), WriteMarks(ball));
}

std::string Write(const DispenserConfig& dispenser, bool flipVertical) {
    constexpr std::string_view Facings = "URDL", Flipped = "DRUL";
    // Places in these strings follow DispenserDirection, and values above 3 are written like 3.
    // Flipping swaps the letters U and D and leaves the position as it is.
    const auto facing = std::min<std::size_t>(static_cast<std::size_t>(dispenser.facing), 3);
    std::string queue;
    for (const auto& ball : dispenser.balls)
        fmt::format_to(std::back_inserter(queue), "{}{}{}", queue.empty() ? "" : "+", CodeOf(ball.color),
                       WriteMarks(ball));
    return fmt::format("{}{}@{}({})", dispenser.dispenserType == DispenserType::CardBox ? 'B' : 'T',
                       (flipVertical ? Flipped : Facings)[facing], Write(dispenser.position), queue);
}

std::string Write(const CrateConfig& crate) {
    // The smallest x and the smallest y are taken separately, so the corner needn't belong to the
    // crate: the cells (1,0) and (0,1) have the corner (0,0). Relative to it no coordinate is
    // negative, and ReadCrate adds it back.
    Cell corner = crate.structure.empty() ? Cell(0, 0) : crate.structure.front();
    for (const Cell cell : crate.structure) corner = glm::min(corner, cell);
    return fmt::format("{}:{}@{}", MaskOf(crate.structure, corner), crate.ballsNeededToOpen, Write(corner));
}

std::string Write(const ColoredObstacleConfig& obstacle) {
    return fmt::format("{}@{}", CodeOf(obstacle.colorThatCanPassThrough), Write(obstacle.position));
}

std::string WritePlayableCells(const LevelData& level) {
    std::vector<int> digits(std::max(level.width * level.height + 3, 0) / 4);
    for (const Cell cell : level.emptyCells) {
        if (cell.x < 0 || cell.x >= level.width || cell.y < 0 || cell.y >= level.height) continue;
        const auto number = std::size_t(cell.y) * level.width + cell.x;
        // With a width of 3, the cell (2,1) is number 5 and sets the bit with the value 2 in the
        // second digit.
        digits[number / 4] |= 1 << number % 4;
    }
    while (!digits.empty() && digits.back() == 0) digits.pop_back();
    // The list starts with the lowest digit, so the zeros removed from its back would have been
    // leading ones. Without any floor in range, a single 0 is written.
    if (digits.empty()) return "0";
    std::string text;
    for (auto digit = digits.rbegin(); digit != digits.rend(); ++digit) text += "0123456789ABCDEF"[*digit];
    return text;
}

std::string WriteConnectedPieces(const LevelData& level) {
    std::string text;
    for (const auto& group : level.connectedPieces) {
        std::string members;
        for (const int id : group.connectedPiecesIds) {
            // An id without a piece is written as 0, which ReadConnectedPieces drops.
            const auto piece = std::ranges::find(level.pieces, id, &PieceConfig::id);
            const auto place = piece == level.pieces.end() ? 0 : piece - level.pieces.begin() + 1;
            fmt::format_to(std::back_inserter(members), "{}{}", members.empty() ? "" : "+", place);
        }
        if (!members.empty()) text += (text.empty() ? "" : "|") + members;
    }
    return text;
}

}  // namespace

// Writes a text such as "v1;g=3,2;e=2B;b=CY@0,1". Obstacles are left out, because DecodeInto
// derives the walls from the floor. The id, the difficulty and the duration aren't part of the
// text either.
std::string LevelCodec::Encode(const LevelData& level, bool flipVerticalDispenser) {
    std::string text = fmt::format("{}g={},{}", Version, level.width, level.height);
    const auto field = [&](char key, const auto& items, auto write) {
        for (std::size_t i = 0; i < items.size(); ++i)
            text += (i == 0 ? fmt::format(";{}=", key) : "|") + write(items[i]);
    };
    const auto plainly = [](const auto& item) { return Write(item); };

    if (!level.emptyCells.empty()) text += ";e=" + WritePlayableCells(level);
    field('p', level.pieces, plainly);
    field('b', level.balls, plainly);
    field('d', level.dispensers, [&](const auto& item) { return Write(item, flipVerticalDispenser); });
    field('k', level.crates, plainly);
    field('x', level.coloredInGameObstacles, plainly);
    if (const auto groups = WriteConnectedPieces(level); !groups.empty() && !level.pieces.empty())
        text += ";s=" + groups;
    return text;
}

LevelData LevelCodec::Decode(std::string_view encoded) {
    LevelData level;
    DecodeInto(encoded, level);
    return level;
}

// Keeps the id, difficulty and duration of the level, and also its size if the text has no "g"
// field; the rest is replaced. An exception after the reset leaves the level partly filled. The
// version isn't checked here.
void LevelCodec::DecodeInto(std::string_view encoded, LevelData& level) {
    const std::string text = WithoutWhitespace(encoded);
    // These views point into the local text, which has to live until the last field is read. Parts
    // without a key or without '=' are skipped.
    std::vector<std::pair<std::string_view, std::string_view>> fields;
    for (const auto part : Split(text, ';'))
        if (const auto equals = part.find('='); equals != part.npos && equals > 0)
            fields.emplace_back(part.substr(0, equals), part.substr(equals + 1));

    // The size is read first, wherever it is in the text: the floor and the walls depend on it.
    level = {.levelId = std::move(level.levelId),
             .difficulty = level.difficulty,
             .duration = level.duration,
             .width = level.width,
             .height = level.height};
    std::string_view playableCells, connectedPieces;
    // If one of these keys is repeated, the last one counts, whereas the lists read further down
    // grow with each repetition.
    for (const auto& [key, value] : fields) {
        if (key == "g") {
            const Cell size = ParseCell(value);
            level.width = size.x;
            level.height = size.y;
        }
        if (key == "e") playableCells = value;
        if (key == "s") connectedPieces = value;
    }
    // Has to come before the floor is read, which divides by the width and multiplies both sides.
    // At most 100 × 100 cells get through.
    if (std::min(level.width, level.height) < 1 || std::max(level.width, level.height) > LongestSide)
        Fail("A board of {} × {} can't be played", level.width, level.height);
    level.emptyCells = ReadPlayableCells(playableCells, level);
    level.obstacles = WallsAroundPlayableCells(level);

    for (const auto& [key, value] : fields) {
        if (value.empty()) continue;
        if (key == "p") ReadItems(value, level.pieces, ReadPiece);
        if (key == "b") ReadItems(value, level.balls, ReadFloorBall);
        if (key == "d") ReadItems(value, level.dispensers, ReadDispenser);
        if (key == "k") ReadItems(value, level.crates, ReadCrate);
        if (key == "x") ReadItems(value, level.coloredInGameObstacles, ReadColoredObstacle);
    }
    // Ids aren't in the text: each piece gets its place, counted from 1. Encoding a level whose
    // pieces have other ids and decoding it again therefore renumbers them.
    for (std::size_t i = 0; i < level.pieces.size(); ++i) level.pieces[i].id = static_cast<int>(i) + 1;
    if (!connectedPieces.empty()) level.connectedPieces = ReadConnectedPieces(connectedPieces, level);
}

std::optional<LevelData> LevelCodecLevelDataDecoder::TryDecode(std::string_view encoded) {
    // The version is looked for before whitespace is removed, so a text with a leading blank is
    // refused, without a warning.
    if (!encoded.starts_with(Version)) return std::nullopt;
    try {
        return LevelCodec::Decode(encoded);
    } catch (const std::exception& error) {
        Log::Warning("[LevelCodecLevelDataDecoder] Failed to decode LiveOps level: {}", error.what());
        return std::nullopt;
    }
}

/*
 * Serves levels by index, either from a ready list or from text. The text constructor only splits
 * lines and gathers header values for the level that follows; GetLevel decodes a line on request
 * and keeps the result. FormatCatalog writes headers in the form that ReadHeader understands.
 */
#include "shelf/levels/LevelCatalog.h"

#include "core-play/model/LevelCodec.h"
#include "engine/core/Log.h"
#include "engine/core/Strings.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <optional>

// Reads a leading number and removes it from `text`.
static std::optional<int> ReadNumber(std::string_view& text) {
    // from_chars accepts a minus but no plus, so a plus is skipped here. "+-5" keeps its plus and
    // therefore fails. On failure `text` stays unchanged.
    std::string_view digits = text;
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.remove_prefix(1);
    int number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (error != std::errc()) return std::nullopt;
    text = digits.substr(std::size_t(end - digits.data()));
    return number;
}

std::shared_ptr<const LevelData> LevelCatalog::GetLevel(int index) {
    return index >= 0 && index < Count() ? _levels[std::size_t(index)] : nullptr;
}

TextLevelCatalog::TextLevelCatalog(std::string_view levelsText) {
    LevelEntry next;
    // Counts blank lines and comments too, so that a logged error gives the real line of the text.
    for (int number = 1; !levelsText.empty(); ++number) {
        // Without a final newline, find returns npos; the two min calls then end the line, and the
        // remaining text, at the end of the input.
        const auto end = std::min(levelsText.find('\n'), levelsText.size());
        const std::string_view line = Trimmed(levelsText.substr(0, end));
        levelsText.remove_prefix(std::min(end + 1, levelsText.size()));
        if (line.starts_with('#')) {
            ReadHeader(Trimmed(line.substr(1)), next);
        } else if (!line.empty()) {
            next.line = line;
            next.lineNumber = number;
            // The exchange empties `next`, so a level without a header doesn't inherit the name or
            // numbers of the one before. Blank lines don't reset it.
            _entries.push_back(std::exchange(next, {}));
        }
    }
}

void TextLevelCatalog::ReadHeader(std::string_view header, LevelEntry& next) {
    const auto colon = header.find(':');
    if (colon == header.npos) return;
    std::string_view position = Trimmed(header.substr(0, colon));
    // ReadNumber removes the digits, so "12" leaves nothing and passes, while "12a" leaves "a" and
    // is ignored. The number itself is dropped: indexes follow the order of the level lines.
    if (!ReadNumber(position) || !position.empty()) return;  // an ordinary comment with a colon

    const std::string_view rest = header.substr(colon + 1);
    const auto read = [&](std::string_view key, int& value) {
        const auto at = rest.find(key);
        if (at == rest.npos) return;
        std::string_view text = rest.substr(at + key.size());
        // A missing or unreadable number keeps the value that was there, which is 0 unless an
        // earlier header for the same level set it.
        value = ReadNumber(text).value_or(value);
    };
    read("diff=", next.difficulty);
    read("dur=", next.duration);
    // The name ends at whichever key comes first. An absent key yields npos, which min passes
    // over, and with neither key the whole rest is the name.
    const auto name = Trimmed(rest.substr(0, std::min(rest.find("diff="), rest.find("dur="))));
    if (!name.empty()) next.name = name;
}

std::shared_ptr<const LevelData> TextLevelCatalog::GetLevel(int index) {
    if (index < 0 || index >= Count()) return nullptr;
    LevelEntry& entry = _entries[std::size_t(index)];
    if (entry.decoded) return entry.decoded;
    try {
        LevelData level = LevelCodec::Decode(entry.line);
        level.levelId = entry.name;
        level.difficulty = entry.difficulty;
        level.duration = entry.duration;
        // Only a success is kept. After a failure `decoded` stays null, so the next request
        // decodes and logs again.
        entry.decoded = std::make_shared<const LevelData>(std::move(level));
    } catch (const std::exception& error) {
        Log::Error("[TextLevelCatalog] Decode failed at line {}: {}\nLine: {}", entry.lineNumber,
                   error.what(), entry.line);
    }
    return entry.decoded;
}

std::string TextLevelCatalog::FormatCatalog(const std::vector<std::shared_ptr<const LevelData>>& levels,
                                            std::string_view sourceName) {
    std::string text = "# Brindlemoor - Level Catalog\n";
    if (!sourceName.empty()) text += fmt::format("# Source: {}\n", sourceName);
    text +=
        "# Format: v1 encoding, one level per line\n"
        "# Per-level header: '# <index>: <name> diff=<n> dur=<n>'\n"
        "# Lines starting with '#' and blank lines are ignored.\n\n";
    for (std::size_t i = 0; i < levels.size(); ++i)
        if (const auto& level = levels[i])
            text += fmt::format("# {}: {} diff={} dur={}\n{}\n\n", i + 1, level->levelId, level->difficulty,
                                level->duration, LevelCodec::Encode(*level, true));
    return text;
}

/*
 * Merges two sheets of texts into one library of languages. The first sheet found fixes the
 * languages and their order through its header, and rows from both sheets then go into those same
 * languages, matched by position. Mistakes are appended to the findings while reading goes on, so
 * one run can report many of them, and the returned texts may be incomplete if it added any.
 */
#include "SharedCode/Configs/Build/LocalizationsBuild.h"

#include "SharedCode/Configs/GameLocalizations.h"
#include "engine/core/Strings.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <span>

namespace {

// The order matters: the header of the first sheet is the reference for the second, and the
// message about differing columns names the front entry.
constexpr std::array<std::string_view, 2> SheetNames = {"Localizations", "LocalizationsNotifications"};

// One for each column but the first, still without texts.
std::vector<LocalizationLanguage> ReadLanguages(const Sheet& sheet, ConfigFindings& findings) {
    std::vector<LocalizationLanguage> languages;
    // The caller has checked that there is a first row, and a parsed row has at least one cell, so
    // subspan(1) stays in range.
    for (const std::string& name : std::span(sheet.rows.front()).subspan(1)) {
        const LanguageId language(name);
        if (std::ranges::find(languages, language, &LocalizationLanguage::languageId) != languages.end())
            findings.push_back(
                {.sheet = sheet.name, .row = 1, .column = name, .message = "the column appears twice"});
        // A repeated language is added as well, because AddTexts relies on languages[i] belonging
        // to column i + 1.
        languages.push_back({.languageId = language});
    }
    return languages;
}

void AddTexts(const Sheet& sheet, std::vector<LocalizationLanguage>& languages, ConfigFindings& findings) {
    const std::vector<std::string>& header = sheet.rows.front();
    for (std::size_t row = 1; row < sheet.rows.size(); ++row) {
        const std::vector<std::string>& cells = sheet.rows[row];
        if (std::ranges::all_of(cells, &std::string::empty)) continue;
        const std::string key(Trimmed(cells.front()));
        // Row indexes count from 0 and findings from 1, so rows[1], the first one below the
        // header, is reported as row 2.
        const auto report = [&](std::size_t column, std::string message) {
            findings.push_back({.sheet = sheet.name,
                                .key = key,
                                .row = static_cast<int>(row) + 1,
                                .column = column < header.size() ? header[column] : "",
                                .message = std::move(message)});
        };
        if (key.empty()) report(0, "the text has no key");
        if (cells.size() > header.size()) report(header.size(), "there are more texts than languages");
        for (std::size_t i = 0; i < languages.size(); ++i) {
            const std::size_t column = i + 1;
            // A row can have fewer cells than the header, so the size is checked before the cell
            // is read.
            if (column >= cells.size() || cells[column].empty())
                report(column, "the translation is missing");
            else if (!languages[i].translations->emplace(TranslationId(key), cells[column]).second && i == 0)
                report(0, "there is a text with this key already");
        }
    }
}

}  // namespace

bool IsLocalizationSheet(std::string_view name) {
    return std::ranges::find(SheetNames, name) != SheetNames.end();
}

GameLocalizations BuildLocalizations(const Sheets& sheets, ConfigFindings& findings) {
    std::vector<LocalizationLanguage> languages;
    // Points into `sheets`, which outlives the loop unchanged. Null means that no sheet has set
    // the languages yet.
    const std::vector<std::string>* header = nullptr;
    for (const std::string_view name : SheetNames) {
        const auto found = sheets.find(name);
        // A sheet without rows is treated like an absent one, since the code below needs its first
        // row.
        if (found == sheets.end() || found->second.rows.empty()) {
            findings.push_back({.sheet = std::string(name), .message = "this sheet is missing"});
            continue;
        }
        const Sheet& sheet = found->second;
        if (!header) {
            header = &sheet.rows.front();
            languages = ReadLanguages(sheet, findings);
        } else if (sheet.rows.front() != *header) {
            // Otherwise texts would end up in the wrong language.
            findings.push_back(
                {.sheet = sheet.name,
                 .row = 1,
                 .message = fmt::format("the columns differ from those of {}", SheetNames.front())});
            continue;
        }
        AddTexts(sheet, languages, findings);
    }

    // The languages are complete only after both sheets, so they are frozen into shared const
    // objects here.
    ConfigLibrary<LocalizationLanguage>::Items items;
    for (LocalizationLanguage& language : languages)
        items.push_back(std::make_shared<const LocalizationLanguage>(std::move(language)));
    return {.languages = ConfigLibrary<LocalizationLanguage>(std::move(items))};
}

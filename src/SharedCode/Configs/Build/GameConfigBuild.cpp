/*
 * Builds the shared and server configurations and the texts from sheets, checks them and stores
 * them in an archive. BuildGameConfig sets the order: read the entries, bake levels into the
 * progressions, build the texts, validate, and only then store. All steps append to the one list
 * of findings in the result, and the reader finally adds row numbers to them. Findings don't stop
 * the build, so the caller has to look at them before using the archive.
 */
#include "SharedCode/Configs/Build/GameConfigBuild.h"

#include "SharedCode/Configs/Build/ConfigParsers.h"
#include "SharedCode/Configs/Build/ConfigValidation.h"
#include "SharedCode/Configs/Build/LocalizationsBuild.h"
#include "SharedCode/Configs/Build/SheetReader.h"
#include "SharedCode/Configs/GameLocalizations.h"
#include "SharedCode/Configs/ServerGameConfig.h"
#include "SharedCode/Configs/SharedGameConfig.h"
#include "framework/records/TypeSerializer.h"

TAGGED_BINARY(std::shared_ptr<const GameConfigBuildParameters>)

namespace {

// The limit holds for each progression by itself.
constexpr std::size_t MaxBakedLevels = 50;
// Read by ReadBuildSources and not part of a configuration, so it is exempt from the report of
// unknown sheets.
constexpr std::string_view SourcesSheet = "BuildSources";

using Parameters = LiveOpsGameConfigBuildParameters;

// The entries that each parameter enables; all others are always built.
struct EntryGroup {
    // A pointer to a member lets one constant table serve any parameters object.
    bool Parameters::*isBuilt;
    // These have to equal the jsonName of the entries; a name that matches none would leave its
    // entry always built.
    std::vector<std::string_view> entries;
};
const EntryGroup EntryGroups[] = {
    {&Parameters::buildNotifications, {"NotificationRules", "NotificationTypes"}},
    {&Parameters::buildPlayerExperiments, {"PlayerExperiments"}},
    {&Parameters::buildLevels, {"Levels", "LevelsBanks", "LevelProgression"}},
    {&Parameters::buildJourney,
     {"JourneySettings", "JourneyMilestoneConfigs", "JourneyConfigs", "JourneyVisuals"}},
    {&Parameters::buildRewards, {"Currencies", "BundleConfig", "RewardsConfig", "PricesConfig"}},
    {&Parameters::buildAds, {"AdsConfig"}},
    {&Parameters::buildCoffeeBreak, {"CoffeeBreak"}},
    {&Parameters::buildBeginnerBonus, {"BeginnerBonus"}},
    {&Parameters::buildPackReward, {"PackReward"}},
};

// Reads the sheets into the entries of a configuration and records the rows of each item.
class EntriesReader {
public:
    EntriesReader(const Sheets& sheets, const Parameters& parameters, ConfigFindings& findings)
        : _sheets(sheets), _parameters(parameters), _findings(findings) {}

    // Entries that this build skips are copied from `previous`.
    template <class Config>
    Config Read(const Config& previous) {
        Config config;
        ForEachMember<Config>([&]<class Member>(const Member& entry) {
            // Noted before the decision below, so a sheet that a partial build skips isn't
            // reported as unknown.
            _known.insert(entry.jsonName);
            const auto sheet = _sheets.find(entry.jsonName);
            // A skipped entry is copied even if its sheet is present. An entry that is built but
            // has no sheet keeps its default, and this is reported only if it is marked InArchive.
            if (!_parameters.Builds(entry.jsonName))
                entry.Of(config) = entry.Of(previous);
            else if (sheet != _sheets.end())
                ReadEntry(sheet->second, entry.Of(config));
            else if (Member::template Has<InArchive>)
                _findings.push_back(
                    {.sheet = std::string(entry.jsonName), .message = "this sheet is missing"});
        });
        return config;
    }

    // Without this, an entry whose sheet name is misspelt would silently keep its defaults.
    void ReportUnknownSheets() {
        // Has to run after Read was called for both configurations, because the sheets of one not
        // yet read would be reported here.
        for (const auto& [name, sheet] : _sheets)
            if (!_known.contains(name) && name != SourcesSheet && !IsLocalizationSheet(name))
                _findings.push_back({.sheet = name, .message = "nothing is built from this sheet"});
    }

    void AddRowsToFindings() {
        for (ConfigFinding& finding : _findings) {
            const auto rows = _rows.find({finding.sheet, finding.key});
            // Rows are stored counting from 0 and reported from 1: with rows 4, 5 and 6, a finding
            // for element 1 gets row 6. A finding that already has a row keeps it, and one without
            // a matching item stays at 0.
            if (finding.row == 0 && rows != _rows.end() && finding.element < rows->second.size())
                finding.row = static_cast<int>(rows->second[finding.element]) + 1;
        }
    }

private:
    template <class Info>
    void ReadEntry(const Sheet& sheet, ConfigLibrary<Info>& library) {
        typename ConfigLibrary<Info>::Items items;
        for (auto& item : ReadItems<Info>(sheet, true)) items.push_back(std::move(item.item));
        library = ConfigLibrary<Info>(std::move(items));
    }

    // Segments are read in the form of their sheet and then converted, so they need this overload
    // in place of the general one.
    void ReadEntry(const Sheet& sheet, ConfigLibrary<PlayerSegmentInfo>& library) {
        ConfigLibrary<PlayerSegmentInfo>::Items segments;
        for (const auto& source : ReadItems<LiveOpsSegmentSourceItem>(sheet, true)) {
            // Caught for each segment, so an invalid one is left out and reported while the others
            // are still built.
            try {
                segments.push_back(
                    std::make_shared<const PlayerSegmentInfo>(source.item->CreateSegmentInfo()));
            } catch (const CellError& error) {
                _findings.push_back({.sheet = sheet.name, .key = source.key, .message = error.what()});
            }
        }
        library = ConfigLibrary<PlayerSegmentInfo>(std::move(segments));
    }

    template <Record T>
    void ReadEntry(const Sheet& sheet, T& record) {
        // Without an item the record keeps its default; with several, the last one wins.
        for (const auto& item : ReadItems<T>(sheet, false)) record = *item.item;
    }

    template <class T>
    std::vector<SheetItem<T>> ReadItems(const Sheet& sheet, bool keyed) {
        auto items = ReadSheet<T>(sheet, keyed, _findings);
        // If a key occurs twice, emplace keeps the rows of its first item.
        for (const auto& item : items) _rows.emplace(std::pair(sheet.name, item.key), item.rows);
        return items;
    }

    const Sheets& _sheets;
    const Parameters& _parameters;
    ConfigFindings& _findings;
    std::set<std::string_view> _known;
    // Maps sheet and key to the rows of the item, which findings look up by element.
    std::map<std::pair<std::string, std::string>, std::vector<std::size_t>> _rows;
};

// The levels that clients play without a connection.
std::optional<LevelInfos> BakeLevels(const LevelProgressionConfig& progression,
                                     const ServerGameConfig& server, ConfigFindings& findings) {
    // Returns the levels that the progression already had, so "return report(...)" records the
    // error and keeps them in one step.
    const auto report = [&](std::string message) {
        findings.push_back({.sheet = "LevelProgression",
                            .key = progression.id.ToString(),
                            .column = "BakedBank",
                            .message = std::move(message)});
        return progression.bakedLevels;
    };
    const std::string& id = progression.id.ToString();
    const std::string& bankId = progression.bakedBank.ToString();
    if (!progression.bakedBank)
        return report(
            fmt::format("LevelProgression '{}' has no BakedBank: a client with no connection would have "
                        "nothing to play",
                        id));
    const auto bank = server.levelsBanks.Find(progression.bakedBank);
    if (!bank || !bank->levels)
        return report(fmt::format(
            "LevelProgression '{}' names BakedBank '{}', which is not a bank in LevelsBanks", id, bankId));

    LevelInfos baked;
    for (const LevelId& levelId : *bank->levels) {
        // Counts the levels that were found, so ids missing from Levels don't use up the limit:
        // with 60 ids of which 5 are unknown, 50 levels are still baked.
        if (baked.size() == MaxBakedLevels) break;
        if (auto level = server.levels.Find(levelId)) baked.push_back(std::move(level));
    }
    // Here the result of report is ignored, and the progression gets an empty list.
    if (baked.empty())
        report(fmt::format("LevelProgression '{}' names BakedBank '{}', whose levels are not in Levels", id,
                           bankId));
    return baked;
}

void BakeLevels(SharedGameConfig& shared, const ServerGameConfig& server, ConfigFindings& findings) {
    // Banks and levels are both needed; without either of them the progressions stay as they were
    // read.
    if (!server.levelsBanks.IsSet() || !server.levels.IsSet()) return;
    ConfigLibrary<LevelProgressionConfig>::Items progressions;
    for (const auto& progression : shared.levelProgression) {
        // The items of a library are const, so each progression is copied, and the library is
        // replaced after the loop over it has ended.
        auto baked = std::make_shared<LevelProgressionConfig>(*progression);
        baked->bakedLevels = BakeLevels(*progression, server, findings);
        progressions.push_back(std::move(baked));
    }
    shared.levelProgression = ConfigLibrary<LevelProgressionConfig>(std::move(progressions));
}

// Looks in one direction only: texts in a language that isn't listed are not reported here.
void ReportSilentLanguages(const SharedGameConfig& shared, const GameLocalizations& localizations,
                           ConfigFindings& findings) {
    for (const auto& language : shared.languages)
        if (!localizations.languages.Contains(language->languageId))
            findings.push_back({.sheet = "Languages",
                                .key = language->languageId.ToString(),
                                .message = "there are no texts in this language"});
}

// A library counts its items, while a single record counts as one even if it holds only defaults.
template <class Info>
std::size_t CountItems(const ConfigLibrary<Info>& library) {
    return library.Size();
}
std::size_t CountItems(const Record auto&) {
    return 1;
}

template <class Config>
void AddEntries(const Config& config, GameConfigBuildResult& result) {
    result.archive.Store(config);
    ForEachMember<Config>([&](const auto& entry) {
        result.entries.emplace_back(entry.jsonName, CountItems(entry.Of(config)));
    });
}

}  // namespace

bool LiveOpsGameConfigBuildParameters::IsIncremental() const {
    return std::ranges::any_of(EntryGroups, [&](const EntryGroup& group) { return !(this->*group.isBuilt); });
}

bool LiveOpsGameConfigBuildParameters::Builds(std::string_view entry) const {
    // An entry that is in no group passes every test and is always built. "Levels" is built only
    // while buildLevels is set.
    return std::ranges::all_of(EntryGroups, [&](const EntryGroup& group) {
        return this->*group.isBuilt || std::ranges::find(group.entries, entry) == group.entries.end();
    });
}

std::vector<std::shared_ptr<const BuildSource>> ReadBuildSources(const Sheets& sheets,
                                                                 ConfigFindings& findings) {
    std::vector<std::shared_ptr<const BuildSource>> sources;
    const auto sheet = sheets.find(SourcesSheet);
    // The sheet is optional, so its absence gives an empty list and no finding.
    if (sheet == sheets.end()) return sources;
    for (auto& source : ReadSheet<BuildSource>(sheet->second, true, findings))
        sources.push_back(std::move(source.item));
    return sources;
}

GameConfigBuildResult BuildGameConfig(const Sheets& sheets,
                                      const LiveOpsGameConfigBuildParameters& parameters,
                                      const GameConfigArchive* previous, GameConfigCheck check) {
    const bool needsPrevious = parameters.IsIncremental();
    if (needsPrevious && !previous) throw std::invalid_argument("A partial build needs the previous archive");

    GameConfigBuildResult result;
    // The reader keeps a reference to these findings, so AddRowsToFindings also reaches those that
    // other steps append.
    EntriesReader reader(sheets, parameters, result.findings);
    // The previous archive is loaded only for a partial build. In a full build the defaults passed
    // here are never copied, because Builds is true for every entry.
    SharedGameConfig shared =
        reader.Read(needsPrevious ? *previous->LoadShared(BinaryForm::Persisted) : SharedGameConfig());
    const ServerGameConfig server = reader.Read(needsPrevious ? *previous->LoadServer() : ServerGameConfig());
    reader.ReportUnknownSheets();
    // When levels are skipped, LevelProgression was copied from the previous archive together with
    // its baked levels, so there is nothing to bake.
    if (parameters.buildLevels) BakeLevels(shared, server, result.findings);
    const GameLocalizations localizations = BuildLocalizations(sheets, result.findings);
    ReportSilentLanguages(shared, localizations, result.findings);
    BuildTimeValidate(shared, server, result.findings);
    // The check is optional. It runs before the rows are added, so its findings get them too.
    if (check) check(shared, server, localizations, result.findings);
    reader.AddRowsToFindings();

    // Stored last, because baking has changed the shared configuration since it was read.
    AddEntries(shared, result);
    AddEntries(server, result);
    AddEntries(localizations, result);
    return result;
}

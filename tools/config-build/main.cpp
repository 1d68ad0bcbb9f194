// Builds the game configuration from the designers' sheets:
//     config-build SHEETS-FOLDER ARCHIVE [--source Development] [--without Ads]...
// Groups that are left out are taken from the existing archive.
#include "SharedCode/Configs/Build/GameConfigBuild.h"
#include "SharedCode/Configs/GameLocalizations.h"
#include "SharedCode/Configs/ServerGameConfig.h"
#include "SharedCode/Configs/SharedGameConfig.h"
#include "core-play/model/LevelCodec.h"
#include "engine/device/DataFile.h"
#include "liveops/notifications/NotificationConditions.h"

#include <fmt/format.h>

#include <span>

namespace {

// Conditions of notifications that features register, which this tool doesn't link.
constexpr std::initializer_list<std::string_view> FeatureConditions = {};

// What the command line asks for. The parameters start with their defaults, and LeaveOut switches
// single groups off in them.
struct Options {
    std::filesystem::path sheets, archive;
    std::string source;  // defaults to the first one of the sheet
    LiveOpsGameConfigBuildParameters parameters;
};

// "Ads" switches off buildAds.
void LeaveOut(std::string_view group, LiveOpsGameConfigBuildParameters& parameters) {
    // Collects the names of all groups on the way, so that the error message can list the valid
    // ones.
    std::string groups;
    bool found = false;
    ForEachMember<LiveOpsGameConfigBuildParameters>([&]<class Member>(const Member& member) {
        if constexpr (std::same_as<typename Member::ValueType, bool>) {
            // Cuts off the first five letters, so "buildAds" is compared as "Ads". Every bool
            // member of the parameters is taken for a group and needs a name that begins with
            // "build".
            const std::string_view name = member.name.substr(std::string_view("build").size());
            groups += fmt::format(" {}", name);
            // Leaves only the function for this member. The loop goes on, so the list of names
            // becomes complete.
            if (name != group) return;
            member.Of(parameters) = false;
            found = true;
        }
    });
    if (!found)
        throw std::invalid_argument(fmt::format("There is no '{}' to leave out, only{}", group, groups));
}

Options ReadOptions(std::span<char*> arguments) {
    // The program's own name counts too: two paths make 3, and each option adds a name and a
    // value, so a valid count is odd. This guarantees that arguments[i + 1] exists in the loop
    // below.
    if (arguments.size() < 3 || arguments.size() % 2 == 0)
        throw std::invalid_argument(
            "Usage: config-build SHEETS-FOLDER ARCHIVE [--source NAME] [--without GROUP]...");
    Options options{.sheets = arguments[1], .archive = arguments[2]};
    // A repeated --source replaces the earlier one, while each --without switches off one more
    // group.
    for (std::size_t i = 3; i < arguments.size(); i += 2) {
        const std::string_view option = arguments[i];
        if (option == "--source")
            options.source = arguments[i + 1];
        else if (option == "--without")
            LeaveOut(arguments[i + 1], options.parameters);
        else
            throw std::invalid_argument(fmt::format("There is no option '{}'", option));
    }
    return options;
}

// Without a wanted name the first source of the sheet is taken. If there is none at all the result
// is null, but a name that isn't found is an error that ends the program.
std::shared_ptr<const BuildSource> ChooseSource(const Sheets& sheets, const std::string& wanted,
                                                ConfigFindings& findings) {
    for (const auto& source : ReadBuildSources(sheets, findings))
        if (wanted.empty() || source->name == wanted) {
            fmt::print("Sheets of {} ({})\n", source->name.value_or(""), source->spreadsheetId.value_or(""));
            return source;
        }
    if (!wanted.empty()) throw std::invalid_argument(fmt::format("There is no source '{}'", wanted));
    return nullptr;
}

void CheckLevels(const ServerGameConfig& server, ConfigFindings& findings) {
    for (const auto& info : server.levels) {
        const auto report = [&](std::string message) {
            findings.push_back({.sheet = "Levels",
                                .key = info->id.ToString(),
                                .column = "Layout",
                                .message = std::move(message)});
        };
        // Inside the loop, so that one broken layout becomes a finding and the levels after it are
        // still checked.
        try {
            const LevelData level = LevelCodec::Decode(info->layout.value_or(""));
            for (const PieceConfig& piece : level.pieces)
                if (piece.footprint.empty()) report(fmt::format("piece {} has no cells", piece.id));
        } catch (const std::exception& error) {
            report(error.what());
        }
    }
}

// An event's colour has to be one that the game code can find, which the sheets alone can't tell.
void CheckColors(const SharedGameConfig& shared, ConfigFindings& findings) {
    for (const auto& event : shared.collectEvents)
        if (const std::string color = event->collectibleId.value_or(""); !FindColor(color))
            findings.push_back({.sheet = "CollectEvents",
                                .key = event->id.ToString(),
                                .column = "CollectibleId",
                                .message = fmt::format("there is no colour '{}'", color)});
}

void CheckNotifications(const SharedGameConfig& shared, const GameLocalizations& texts,
                        ConfigFindings& findings) {
    // The place is a copy that already names the sheet and the row or element. Only the column and
    // the message are filled in here, which lets types and rules share the check.
    const auto checkCondition = [&](ConfigFinding place, const std::optional<std::string>& condition) {
        const std::string name = condition.value_or("");
        if (FindConditionCheck(name) || std::ranges::count(FeatureConditions, name)) return;
        place.column = "ConditionType";
        place.message = fmt::format("there is no condition '{}'", name);
        findings.push_back(std::move(place));
    };
    for (const auto& type : shared.notificationTypes) {
        const ConfigFinding place{.sheet = "NotificationTypes", .key = type->id.ToString()};
        checkCondition(place, type->conditionType);
        // For the message group "daily" this is "notif.daily.0.title".
        const TranslationId title(fmt::format("notif.{}.0.title", type->messageGroup.value_or("")));
        // One language that has the text is enough. Without any languages every group is reported.
        if (std::ranges::none_of(texts.languages,
                                 [&](const auto& language) { return language->Find(title); }))
            findings.push_back({.sheet = place.sheet,
                                .key = place.key,
                                .column = "MessageGroup",
                                .message = fmt::format("there is no text '{}'", title.ToString())});
    }
    // The condition list is optional, and without it there is nothing to check. Its entries have
    // no key, so findings give their index, counted from 0.
    if (const auto& rules = shared.notificationRules.conditionConfig)
        for (std::size_t i = 0; i < rules->size(); ++i)
            checkCondition({.sheet = "NotificationRules", .element = i}, (*rules)[i].conditionType);
}

// BuildGameConfig gets this as a callback and hands it the built configurations. Problems are
// added to the findings, which keeps the archive from being written.
void CheckWithGameCode(const SharedGameConfig& shared, const ServerGameConfig& server,
                       const GameLocalizations& texts, ConfigFindings& findings) {
    CheckLevels(server, findings);
    CheckColors(shared, findings);
    CheckNotifications(shared, texts, findings);
}

int Run(Options options) {
    const Sheets sheets = LoadSheets(options.sheets);
    ConfigFindings findings;
    // Comes before the build, which needs the source in its parameters. Problems found here are
    // kept and reported together with those of the build.
    options.parameters.defaultSource = ChooseSource(sheets, options.source, findings);

    std::optional<GameConfigArchive> previous;
    // Only an incremental build reads the old archive, to take over the groups left out. A full
    // build also works when there is none yet.
    if (options.parameters.IsIncremental()) previous = GameConfigArchive::Load(options.archive);
    const GameConfigBuildResult result =
        BuildGameConfig(sheets, options.parameters, previous ? &*previous : nullptr, &CheckWithGameCode);
    findings.insert(findings.end(), result.findings.begin(), result.findings.end());
    // A single finding is enough to stop. The archive on disk stays as it was, and the exit code
    // tells scripts about the failure.
    if (!findings.empty()) {
        for (const ConfigFinding& finding : findings) fmt::print(stderr, "{}\n", finding.ToString());
        return 1;
    }
    for (const auto& [entry, items] : result.entries) fmt::print("{:6} {}\n", items, entry);
    DataFile(options.archive).Write(result.archive.ToBytes());
    // Whether the archive has really been written is known only after the writes are finished, so
    // the exit code depends on that.
    return DataFile::FinishWrites() ? 0 : 1;
}

}  // namespace

// The try block covers the whole function, including the reading of options. A wrong argument, a
// missing source or a failed load all end with a message on stderr and exit code 1.
int main(int count, char** arguments) try {
    return Run(ReadOptions({arguments, static_cast<std::size_t>(count)}));
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}

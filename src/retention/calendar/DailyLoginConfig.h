#pragma once

#include "framework/config/IConfigProvider.h"
#include "framework/json/Json.h"
#include "framework/records/EnumNames.h"
#include "framework/records/Record.h"

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class RemoteConfigProviderFactory;

// The set of cards of a cycle. A new player's first cycle can have richer ones.
enum class DailyLoginMode { Ftue, Regular7d };
ENUM_NAMES(DailyLoginMode, Ftue, Regular7d)

// When the calendar opens automatically.
enum class DailyLoginAutoOpenMode { Disabled, Always, AfterFirstClaim };
ENUM_NAMES(DailyLoginAutoOpenMode, Disabled, Always, AfterFirstClaim)

struct DailyLoginConfig {
    std::string experiment;
    bool ftueEnabled = false;  // new players begin with DailyLoginMode::Ftue
    bool claim2xEnabled = false;
    bool recoveryEnabled = false;  // a missed day locks the next card until the player saves the streak
    DailyLoginAutoOpenMode autoOpenMode = DailyLoginAutoOpenMode::Disabled;

    RECORD(DailyLoginConfig, (experiment), (ftueEnabled, "ftue_enabled"),
           (claim2xEnabled, "claim_2x_enabled"), (recoveryEnabled, "recovery_enabled"),
           (autoOpenMode, "auto_open_mode", Json::DeclaredNames{}))
};

// Each cycle draws one of `rewardIds`.
struct CardRewardEntry {
    int card = 0;  // position in the cycle
    std::vector<std::string> rewardIds;

    RECORD(CardRewardEntry, (card), (rewardIds, "reward_ids"))
};
struct MilestoneEntry {
    int threshold = 0;  // number of collected cards
    std::vector<std::string> rewardIds;

    RECORD(MilestoneEntry, (threshold), (rewardIds, "reward_ids"))
};

struct DailyLoginModeConfig {
    std::string experiment;
    std::vector<CardRewardEntry> cards;
    std::vector<MilestoneEntry> milestones;

    RECORD(DailyLoginModeConfig, (experiment), (cards), (milestones))
};

// Seven cards with the rewards "PREFIX_day_1", …, and milestones with "PREFIX_milestone_1", …
DailyLoginModeConfig DailyLoginWeek(std::string_view prefix, const std::vector<int>& thresholds);

// Replace missing remote values. Those that aren't set are a plain week without extras.
struct DailyLoginFallbackConfigs {
    DailyLoginConfig global;
    DailyLoginModeConfig ftue = DailyLoginWeek("dl", {3, 5, 7});
    DailyLoginModeConfig regular7d = DailyLoginWeek("dl", {3, 5, 7});
};
// The fallbacks of this game.
DailyLoginFallbackConfigs GameDailyLogin();

// The calendar's remote configuration. Query it at every use, as values can change.
class DailyLoginConfigSource final {
public:
    DailyLoginConfigSource(DailyLoginFallbackConfigs fallbacks, const RemoteConfigProviderFactory& remote);

    bool IsEnabled() const { return _isEnabled->GetConfig(); }
    DailyLoginConfig Global() const;
    // Cards and milestones are sorted.
    const DailyLoginModeConfig& Of(DailyLoginMode mode);

private:
    struct Mode {
        std::unique_ptr<IConfigProvider<DailyLoginModeConfig>> provider;
        ConfigOf<DailyLoginModeConfig> sortedFrom;
        DailyLoginModeConfig sorted;
    };

    std::unique_ptr<IConfigProvider<bool>> _isEnabled;
    std::unique_ptr<IConfigProvider<DailyLoginConfig>> _global;
    std::array<Mode, 2> _modes;
};

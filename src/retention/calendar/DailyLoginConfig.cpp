/*
 * Supplies the calendar's settings, its cards and its milestones from remote config, with built-in
 * weeks as fallbacks. Each mode has its own provider and a sorted copy, which is renewed when the
 * provider returns another config object.
 */
#include "retention/calendar/DailyLoginConfig.h"

#include "framework/config/RemoteConfigProvider.h"

#include <algorithm>

constexpr int Days = 7;

// Milestones are numbered by their place in the list and not by threshold: with "dl" and {2, 4, 6,
// 7}, threshold 6 gets "dl_milestone_3".
DailyLoginModeConfig DailyLoginWeek(std::string_view prefix, const std::vector<int>& thresholds) {
    DailyLoginModeConfig week;
    for (int day = 1; day <= Days; ++day)
        week.cards.push_back({.card = day, .rewardIds = {fmt::format("{}_day_{}", prefix, day)}});
    for (const int threshold : thresholds)
        week.milestones.push_back(
            {.threshold = threshold,
             .rewardIds = {fmt::format("{}_milestone_{}", prefix, week.milestones.size() + 1)}});
    return week;
}

DailyLoginFallbackConfigs GameDailyLogin() {
    return {.global = {.ftueEnabled = true, .claim2xEnabled = true, .recoveryEnabled = true},
            .ftue = DailyLoginWeek("dl_ftue", {2, 4, 6, 7}),
            .regular7d = DailyLoginWeek("dl", {2, 4, 6, 7})};
}

DailyLoginConfigSource::DailyLoginConfigSource(DailyLoginFallbackConfigs fallbacks,
                                               const RemoteConfigProviderFactory& remote)
    : _isEnabled(remote.Create<bool>("daily_login_enabled", true)),
      _global(remote.Create<DailyLoginConfig>(
          "daily_login_global", std::make_shared<const DailyLoginConfig>(std::move(fallbacks.global)))) {
    const auto create = [&](DailyLoginMode mode, std::string key, DailyLoginModeConfig fallback) {
        _modes[std::size_t(mode)].provider = remote.Create<DailyLoginModeConfig>(
            std::move(key), std::make_shared<const DailyLoginModeConfig>(std::move(fallback)));
    };
    create(DailyLoginMode::Ftue, "daily_login_ftue", std::move(fallbacks.ftue));
    create(DailyLoginMode::Regular7d, "daily_login_regular_7d", std::move(fallbacks.regular7d));
}

DailyLoginConfig DailyLoginConfigSource::Global() const {
    const auto config = _global->GetConfig();
    // Without a config the defaults apply, which switch all extras off.
    return config ? *config : DailyLoginConfig();
}

// The reference points to the cached copy, whose content a later call for the same mode can
// replace. Don't keep it.
const DailyLoginModeConfig& DailyLoginConfigSource::Of(DailyLoginMode mode) {
    Mode& held = _modes.at(std::size_t(mode));
    const auto config = held.provider->GetConfig();
    // Compares pointers, so sorting is repeated only for a new object. If there is no config, the
    // last sorted copy stays in use.
    if (config && config != held.sortedFrom) {
        held.sortedFrom = config;
        held.sorted = *config;
        // A stable sort keeps entries with equal numbers in the order of the config.
        std::ranges::stable_sort(held.sorted.cards, {}, &CardRewardEntry::card);
        std::ranges::stable_sort(held.sorted.milestones, {}, &MilestoneEntry::threshold);
    }
    return held.sorted;
}

#include "retention/calendar/DailyLoginConfig.h"

#include "framework/config/RemoteConfigProvider.h"

#include <algorithm>

constexpr int Days = 7;
constexpr int Thresholds[] = {2, 4, 6, 7};

static ConfigOf<DailyLoginModeConfig> Week(std::string_view prefix) {
    DailyLoginModeConfig week;
    for (int day = 1; day <= Days; ++day)
        week.cards.push_back({.card = day, .rewardIds = {fmt::format("{}_day_{}", prefix, day)}});
    for (const int threshold : Thresholds)
        week.milestones.push_back(
            {.threshold = threshold,
             .rewardIds = {fmt::format("{}_milestone_{}", prefix, week.milestones.size() + 1)}});
    return std::make_shared<const DailyLoginModeConfig>(std::move(week));
}

DailyLoginConfigSource::DailyLoginConfigSource(const RemoteConfigProviderFactory& remote)
    : _isEnabled(remote.Create<bool>("daily_login_enabled", true)),
      _global(remote.Create<DailyLoginConfig>(
          "daily_login_global",
          std::make_shared<const DailyLoginConfig>(DailyLoginConfig{
              .hasFirstTimeCycle = true, .offersDouble = true, .locksAfterMissedDay = true}))) {
    _modes[std::size_t(DailyLoginMode::Ftue)].provider =
        remote.Create<DailyLoginModeConfig>("daily_login_ftue", Week("dl_ftue"));
    _modes[std::size_t(DailyLoginMode::Regular7d)].provider =
        remote.Create<DailyLoginModeConfig>("daily_login_regular_7d", Week("dl"));
}

DailyLoginConfig DailyLoginConfigSource::Global() const {
    const auto config = _global->GetConfig();
    return config ? *config : DailyLoginConfig();
}

const DailyLoginModeConfig& DailyLoginConfigSource::Of(DailyLoginMode mode) {
    Mode& held = _modes.at(std::size_t(mode));
    const auto config = held.provider->GetConfig();
    if (config && config != held.sortedFrom) {
        held.sortedFrom = config;
        held.sorted = *config;
        std::ranges::stable_sort(held.sorted.cards, {}, &DailyLoginCard::card);
        std::ranges::stable_sort(held.sorted.milestones, {}, &DailyLoginMilestone::threshold);
    }
    return held.sorted;
}

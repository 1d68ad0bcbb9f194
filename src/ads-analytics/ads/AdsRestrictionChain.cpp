/*
 * Decides whether an ad of one format may be shown, by asking a sorted list of rules until one
 * refuses. The constructor joins the registered rules of that format with built-in ones that read
 * remote values, install age, a pause timer and debug switches. CanShow returns the first refusal
 * unchanged, so the order decides which reason the caller sees. Results of shows go back through
 * ProcessAdShowResult, which is how the pause timer gets started.
 */
#include "ads-analytics/ads/AdsRestrictionChain.h"

#include "engine/core/Clock.h"
#include "engine/device/Preferences.h"
#include "framework/app/StatsService.h"
#include "framework/config/RemoteConfigProvider.h"

#include <algorithm>

namespace {

// Below the default order of 0, so that a refusal by another rule of default order is reported
// before a disabled format.
constexpr int AskedLast = -100;

// As used in the keys of remote values and preferences.
constexpr const char* Names[] = {"interstitial", "rewarded", "banner", "mrec"};
// The names are part of stored and remote keys, so changing one would lose the values kept under
// the old key. Their order must follow AdFormat.
constexpr const char* NameOf(AdFormat format) {
    return Names[std::size_t(format)];
}

class AdTypeEnabledRestriction final : public BaseAdsRestriction {
public:
    // The key for rewarded ads is "ads_rewarded_enable"; without a remote value the format is
    // allowed.
    AdTypeEnabledRestriction(AdFormat format, const RemoteConfigProviderFactory& remote)
        : BaseAdsRestriction(format),
          _isOn(remote.Create<bool>(fmt::format("ads_{}_enable", NameOf(format)), true)) {}

private:
    bool Allows(const std::string&) override { return _isOn->GetConfig(); }

    std::unique_ptr<IConfigProvider<bool>> _isOn;
};

class DaysSinceInstallRestriction final : public BaseAdsRestriction {
public:
    DaysSinceInstallRestriction(AdFormat format, const RemoteConfigProviderFactory& remote,
                                const StatsService& stats)
        : BaseAdsRestriction(format),
          _firstDay(remote.Create<int>(fmt::format("ads_{}_enable_from_day_x", NameOf(format)), 0)),
          _stats(stats) {}

private:
    // With a value of 3, days 0 to 2 are refused and day 3 is the first allowed. The default of 0
    // permits ads from the day of installation.
    bool Allows(const std::string&) override { return _stats.DaysSinceInstall() >= _firstDay->GetConfig(); }

    std::unique_ptr<IConfigProvider<int>> _firstDay;
    const StatsService& _stats;
};

// A pause after each ad that was shown. It isn't kept across launches.
class AdCoolOffRestriction final : public BaseAdsRestriction {
public:
    AdCoolOffRestriction(AdFormat format, const RemoteConfigProviderFactory& remote)
        : BaseAdsRestriction(format),
          _seconds(remote.Create<int>(fmt::format("ads_{}_cooloff", NameOf(format)), 0)) {}

    void ProcessAdShowResult(const AdShowResult& result) override {
        // A failed show leaves the pause as it was, and so does a rewarded ad that was closed
        // early. With 30 seconds and a result at 100, ads are refused until 130 and allowed from
        // 130 on. The length is read now, so a later remote change doesn't move a running pause.
        if (result) _end = Clock::Get().RealTime() + _seconds->GetConfig();
    }

private:
    bool Allows(const std::string&) override { return Clock::Get().RealTime() >= _end; }

    std::unique_ptr<IConfigProvider<int>> _seconds;
    double _end = 0;
};

class DebugCheatRestriction final : public BaseAdsRestriction {
public:
    using BaseAdsRestriction::BaseAdsRestriction;

private:
    bool Allows(const std::string&) override {
        // Both the common switch and the one of this format must be on.
        return AdsDebugTogglePrefs::IsOn(AdsDebugTogglePrefs::All) &&
               AdsDebugTogglePrefs::IsOn(AdsDebugTogglePrefs::KeyFor(Format()));
    }
};

class AdFormatEnabledRestriction final : public IAdsRestriction {
public:
    AdFormatEnabledRestriction(AdFormat format, bool isOn) : _format(format), _isOn(isOn) {}

    AdFormat Format() const override { return _format; }
    int Order() const override { return AskedLast; }
    CanShowResult CanShow(const std::string& placement) override {
        if (_isOn) return CanShowResult::Success();
        // A code of its own, so that analytics doesn't drop it as it drops RestrictedByRule.
        return CanShowResult::Failure({placement, ShowFailure::TypeDisabled});
    }

private:
    AdFormat _format;
    bool _isOn;
};

}  // namespace

AdsRestrictionChain::AdsRestrictionChain(AdFormat format, bool isFormatOn,
                                         const std::vector<IAdsRestriction*>& registered,
                                         const RemoteConfigProviderFactory& remote,
                                         const StatsService& stats) {
    // The registered rules are borrowed and must outlive the chain.
    std::ranges::copy_if(registered, std::back_inserter(_all),
                         [format](const IAdsRestriction* rule) { return rule->Format() == format; });
    _own.push_back(std::make_unique<AdTypeEnabledRestriction>(format, remote));
    _own.push_back(std::make_unique<DaysSinceInstallRestriction>(format, remote, stats));
    // Banners and MRecs get no pause.
    if (format == AdFormat::Interstitial || format == AdFormat::Rewarded)
        _own.push_back(std::make_unique<AdCoolOffRestriction>(format, remote));
    _own.push_back(std::make_unique<DebugCheatRestriction>(format));
    _own.push_back(std::make_unique<AdFormatEnabledRestriction>(format, isFormatOn));
    // The pointers stay valid when the chain is moved, as the rules themselves live on the heap.
    for (const auto& rule : _own) _all.push_back(rule.get());
    // Stability keeps registered rules ahead of built-in ones of equal order. Orders 0, 5 and -100
    // are asked as 5, 0, -100.
    std::ranges::stable_sort(_all, std::greater(), &IAdsRestriction::Order);
}

CanShowResult AdsRestrictionChain::CanShow(const std::string& placement) const {
    // The search is case-sensitive and matches anywhere in the name; even a format that is off
    // passes here.
    if (placement.find("debug") != placement.npos) return CanShowResult::Success();
    for (IAdsRestriction* rule : _all)
        if (auto answer = rule->CanShow(placement); !answer) return answer;
    return CanShowResult::Success();
}

void AdsRestrictionChain::ProcessAdShowResult(const AdShowResult& result) const {
    // Every rule hears the result, whatever it answered before.
    for (IAdsRestriction* rule : _all) rule->ProcessAdShowResult(result);
}

std::string AdsDebugTogglePrefs::KeyFor(AdFormat format) {
    return fmt::format("tarrowick.ads.debug.{}_enabled", NameOf(format));
}

bool AdsDebugTogglePrefs::IsOn(std::string_view key) {
    // A switch that was never stored counts as on.
    return Preferences::Get().GetInt(key, 1) == 1;
}

void AdsDebugTogglePrefs::Set(std::string_view key, bool isOn) {
    Preferences::Get().SetInt(key, isOn);
}

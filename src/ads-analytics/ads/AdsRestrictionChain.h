#pragma once

#include "ads-analytics/ads/BaseAdsRestriction.h"

#include <memory>
#include <vector>

class RemoteConfigProviderFactory;
class StatsService;

// All rules of one format: the registered ones, the built-in ones, and last whether the format is on at all.
// A placement with "debug" in its name skips them.
class AdsRestrictionChain {
public:
    AdsRestrictionChain(AdFormat format, bool isFormatOn, const std::vector<IAdsRestriction*>& registered,
                        const RemoteConfigProviderFactory& remote, const StatsService& stats);

    CanShowResult CanShow(const std::string& placement) const;
    void ProcessAdShowResult(const AdShowResult& result) const;

private:
    std::vector<std::unique_ptr<IAdsRestriction>> _own;
    std::vector<IAdsRestriction*> _all;
};

// Debug switches that are stored on the device. Every stored value but 1 means off.
namespace AdsDebugTogglePrefs {

constexpr std::string_view All = "tarrowick.ads.debug.all_enabled";
std::string KeyFor(AdFormat format);
bool IsOn(std::string_view key);
void Set(std::string_view key, bool isOn);

}  // namespace AdsDebugTogglePrefs

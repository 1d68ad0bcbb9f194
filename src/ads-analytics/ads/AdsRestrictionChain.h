#pragma once

#include "ads-analytics/ads/AdsRestriction.h"

#include <memory>
#include <vector>

class RemoteConfigProviderFactory;
class StatsService;

// All rules of one format: those that are registered, then those that every format has, then whether the
// format is on at all. A placement with "debug" in its name passes them all.
class AdsRestrictionChain {
public:
    AdsRestrictionChain(AdFormat format, bool isFormatOn, const std::vector<IAdsRestriction*>& registered,
                        const RemoteConfigProviderFactory& remote, const StatsService& stats);

    CanShowResult CanShow(const std::string& placement) const;
    void ProcessShowResult(const AdShowResult& result) const;

private:
    std::vector<std::unique_ptr<IAdsRestriction>> _own;
    std::vector<IAdsRestriction*> _all;
};

// Switches on a developer's device: what is stored there as anything but 1 is off.
namespace AdsDebugToggles {

constexpr std::string_view All = "tarrowick.ads.debug.all_enabled";
std::string KeyFor(AdFormat format);
bool IsOn(std::string_view key);
void Set(std::string_view key, bool isOn);

}  // namespace AdsDebugToggles

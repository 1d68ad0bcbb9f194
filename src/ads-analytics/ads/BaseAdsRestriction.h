#pragma once

#include "ads-analytics/ads/AdShowResult.h"
#include "outside/ads/TestAdNetwork.h"

// A rule that may forbid ads of one format, and is notified of the result of each show. Rules only have to be
// registered as IAdsRestriction; the first refusal is returned.
class IAdsRestriction {
public:
    virtual ~IAdsRestriction() = default;

    virtual AdFormat Format() const = 0;
    // Higher values are checked first.
    virtual int Order() const { return 0; }
    virtual CanShowResult CanShow(const std::string& placement) = 0;
    virtual void ProcessAdShowResult(const AdShowResult&) {}
};

// A rule with a plain yes or no.
class BaseAdsRestriction : public IAdsRestriction {
public:
    explicit BaseAdsRestriction(AdFormat format) : _format(format) {}

    AdFormat Format() const final { return _format; }
    CanShowResult CanShow(const std::string& placement) final {
        if (Allows(placement)) return CanShowResult::Success();
        return CanShowResult::Failure({placement, ShowFailure::RestrictedByRule});
    }

protected:
    virtual bool Allows(const std::string& placement) = 0;

private:
    AdFormat _format;
};

#pragma once

#include "ads-analytics/ads/AdShowResult.h"
#include "outside/ads/TestAdNetwork.h"

// A rule that may forbid ads of one format, and hears how each show of that format ended. Registering one as
// IAdsRestriction is enough; the first that refuses gives the answer.
class IAdsRestriction {
public:
    virtual ~IAdsRestriction() = default;

    virtual AdFormat Format() const = 0;
    // Higher ones are asked first.
    virtual int Order() const { return 0; }
    virtual CanShowResult CanShow(const std::string& placement) = 0;
    virtual void ProcessShowResult(const AdShowResult&) {}
};

// One that only says yes or no.
class AdsRestriction : public IAdsRestriction {
public:
    explicit AdsRestriction(AdFormat format) : _format(format) {}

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

/*
 * Bundles the coffee break service with the objects it is built from and keeps the bundle in one
 * slot for the whole process. Create fills the slot and hands out the service inside it, which
 * Instance then finds. A restriction made for ads keeps a reference to a service and asks it anew
 * at each check, so it follows breaks as they begin and end.
 */
#include "shelf/config/CoffeeBreakSystemFactory.h"

#include "engine/container/Resolver.h"
#include "engine/core/ProcessWide.h"
#include "framework/time/ITimeProvider.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "shelf/config/RemoteCoffeeBreakSettings.h"

namespace {

class UtcTimeProvider final : public ITimeProvider {
public:
    DateTime Now() const override { return DateTime::UtcNow(); }
};

struct CoffeeBreakSystem {
    CoffeeBreakSystem(Resolver& services, CoffeeBreakSettings defaults, ITimeProvider* time,
                      RewardService* rewards)
        : settings(services.Get<RemoteConfigProviderFactory>(), std::move(defaults)),
          service(services.Get<StorageFactory>(), settings, services.Get<IAnalytics>(),
                  time ? *time : utcTime, rewards) {}

    // Members are constructed in this order, and the service is built from the two above it, so it
    // must stay last.
    UtcTimeProvider utcTime;
    RemoteCoffeeBreakSettings settings;
    CoffeeBreakService service;
};
ProcessWide<std::unique_ptr<CoffeeBreakSystem>> instance;

class SuppressedInterstitials final : public BaseAdsRestriction {
public:
    explicit SuppressedInterstitials(CoffeeBreakService& coffee)
        : BaseAdsRestriction(AdFormat::Interstitial), _coffee(coffee) {}

private:
    bool Allows(const std::string&) override { return !_coffee.IsInterstitialSuppressed(); }

    // Not owned: the service must outlive the restriction.
    CoffeeBreakService& _coffee;
};

}  // namespace

// The new system is built before the assignment destroys the previous one, so both exist for a
// moment. References and restrictions from an earlier call must not be used afterwards. A given
// clock is not owned here.
CoffeeBreakService& CoffeeBreakSystemFactory::Create(Resolver& services, CoffeeBreakSettings defaults,
                                                     ITimeProvider* time, RewardService* rewards) {
    *instance = std::make_unique<CoffeeBreakSystem>(services, std::move(defaults), time, rewards);
    return (*instance)->service;
}

CoffeeBreakService* CoffeeBreakSystemFactory::Instance() {
    return *instance ? &(*instance)->service : nullptr;
}

std::unique_ptr<IAdsRestriction> CoffeeBreakSystemFactory::InterstitialRestriction(
    CoffeeBreakService& coffee) {
    return std::make_unique<SuppressedInterstitials>(coffee);
}

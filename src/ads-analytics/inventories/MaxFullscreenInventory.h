#pragma once

#include "ads-analytics/inventories/MaxAdsConfig.h"
#include "engine/core/Cancellation.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

// An inventory's access to the network's ad units of its format.
class IMaxAdUnitLoader {
public:
    virtual ~IMaxAdUnitLoader() = default;

    virtual bool IsReady(const std::string& unit) const = 0;
    virtual void Load(const std::string& unit) = 0;
    virtual void SetExtraParameter(const std::string& unit, const std::string& key,
                                   const std::string& value) = 0;
};

// Returns the current configuration of one format.
using MaxWaterfallConfigSource = std::function<std::shared_ptr<const MaxWaterfallConfig>()>;

// Keeps full-screen ads loaded: decides which unit to load next, and with which floor. Prices are the revenue
// that the network expects from an ad.
//
// The postbid unit is loaded once another unit has an ad; its floor is derived from the best price of those.
class MaxFullscreenInventory : public Kept {
public:
    MaxFullscreenInventory(const MaxWaterfallConfig& config, std::string floorKey,
                           std::unique_ptr<IMaxAdUnitLoader> loader);
    virtual ~MaxFullscreenInventory() = default;
    // Cancels all waits; nothing is loaded any more.
    void Dispose() { _life.Cancel(); }

    bool Contains(const std::string& unit) const;
    // The ready unit with the highest price; empty when none is ready.
    std::string PickBestReadyAdUnit() const;
    bool HasReadyAd() const { return !PickBestReadyAdUnit().empty(); }
    // Starts loading missing ads, and keeps retrying by itself.
    virtual void EnsureFilled() = 0;

    // Notifications from the network.
    virtual void OnLoaded(const std::string& unit, double price) = 0;
    virtual void OnLoadFailed(const std::string& unit) = 0;
    virtual void OnAdClosed(const std::string& unit) = 0;
    virtual void OnDisplayFailed(const std::string& unit) = 0;
    void OnShown(const std::string& unit);
    void OnExpiredReloaded(const std::string& unit, double price);

protected:
    bool IsLoaded(const std::string& unit) const { return _prices.contains(unit); }
    bool IsLoading(const std::string& unit) const { return _loading.contains(unit); }
    bool IsShown(const std::string& unit) const { return _shown.contains(unit); }
    bool HasOrAwaitsAd(const std::string& unit) const {
        return IsLoaded(unit) || IsLoading(unit) || IsShown(unit);
    }
    double PriceOf(const std::string& unit) const;

    void MarkLoaded(const std::string& unit, double price);
    // Whether the unit was loading.
    bool EndLoading(const std::string& unit) { return _loading.erase(unit) > 0; }
    void Forget(const std::string& unit);
    void RememberShownPrice(const std::string& unit);
    // The price of the last closed ad that had one; 0 until then.
    double LastPrice() const { return _lastPrice; }

    // Sends the unit its floor first: 0 clears it, an empty one keeps the last. Returns false if the network
    // throws. The unit then counts as loading until EndLoading.
    bool RequestLoad(const std::string& unit, std::optional<double> floor);
    // To be awaited before each load.
    UnscaledSeconds PauseBetweenLoads() const;
    void BeginCountingLoads() { _loadCount = 0; }

    const std::vector<MaxAdUnitConfig>& Units() const { return _units; }
    const std::string& PostbidUnit() const { return _postbidUnit; }
    bool IsPostbid(const std::string& unit) const { return !unit.empty() && unit == _postbidUnit; }
    bool CanLoadPostbid() const;
    bool LoadPostbid();
    void DropWorthlessPostbid();
    void ForgetPostbidFailures() { _postbidFailures = 0; }
    // Returns whether another attempt with a lower floor makes sense.
    bool CountPostbidFailure();

    // Calls EnsureFilled after an exponentially growing delay.
    void RetryLater();
    void ForgetRetries() { _retries = 0; }

    // Runs a step in the background and logs its failure.
    void Run(Task<> step) { LogFailureOf(std::move(step)).Forget(); }
    CancellationToken Token() const { return _life.Token(); }

private:
    double PostbidMultiplier() const;
    void SendFloor(const std::string& unit, double floor);
    Task<> LogFailureOf(Task<> step);
    Task<> RetryAfterDelay();

    const char* _kind;                    // for the log
    std::vector<MaxAdUnitConfig> _units;  // without the postbid unit
    std::string _postbidUnit;
    double _postbidMultiplier, _postbidStep;
    double _loadDelay;
    MaxRetryConfig _retry;
    std::string _floorKey;
    std::unique_ptr<IMaxAdUnitLoader> _loader;

    std::map<std::string, double> _prices;  // of the loaded ads
    std::set<std::string> _loading, _shown;
    double _lastPrice = 0;
    int _loadCount = 0;
    int _postbidFailures = 0;
    bool _isRetrying = false;
    int _retries = 0;
    CancellationSource _life;
};

std::unique_ptr<MaxFullscreenInventory> MakeAdInventory(MaxWaterfallConfigSource source, std::string floorKey,
                                                        std::unique_ptr<IMaxAdUnitLoader> loader);

#pragma once

#include "ads-analytics/inventories/MaxFullscreenInventory.h"

// Loads one unit after the other. A cycle starts with the first step and ends when further loads aren't
// worthwhile. The next one starts once an ad has been used, or after a delay if there is none.
class MaxAdUnitWaterfall final : public MaxFullscreenInventory {
public:
    MaxAdUnitWaterfall(const MaxWaterfallConfig& config, std::string floorKey,
                       std::unique_ptr<IMaxAdUnitLoader> loader)
        : MaxFullscreenInventory(config, std::move(floorKey), std::move(loader)),
          _stopsAtFirstAd(config.StopOnLoaded()) {}

    void EnsureFilled() override;
    void OnLoaded(const std::string& unit, double price) override;
    void OnLoadFailed(const std::string& unit) override;
    void OnAdClosed(const std::string& unit) override;
    void OnDisplayFailed(const std::string& unit) override;

private:
    bool NeedsFilling() const;
    double FloorFor(const MaxAdUnitConfig& step) const;
    // Whether no remaining step could earn more than this ad.
    bool BeatsStepsLeft(double price) const;

    void GoOn();
    Task<> LoadNext();
    Task<> LoadPostbidAfterPause();
    void EndCycle();

    bool _stopsAtFirstAd;
    bool _isRunning = false, _isAskedAgain = false;
    std::size_t _step = 0;
};

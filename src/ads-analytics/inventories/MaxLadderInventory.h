#pragma once

#include "ads-analytics/inventories/MaxFullscreenInventory.h"

#include <map>
#include <set>

// Loads several units in parallel. Each tries a ladder of floors, then no floor, and rests while it has an
// ad. When all units without an ad have failed, they start again after a delay.
class MaxLadderInventory : public MaxFullscreenInventory {
public:
    MaxLadderInventory(MaxWaterfallConfigSource source, std::string floorKey,
                       std::unique_ptr<IMaxAdUnitLoader> loader);

    void EnsureFilled() override;
    void OnLoaded(const std::string& unit, double price) override;
    void OnLoadFailed(const std::string& unit) override;
    void OnAdClosed(const std::string& unit) override;
    void OnDisplayFailed(const std::string& unit) override;

protected:
    // The step that a unit tries next; empty when it has tried them all.
    virtual std::optional<int> ClaimStep(const std::string& unit) { return _climbs[unit].step; }
    virtual void OnClaimAbandoned(const std::string& /*unit*/, int /*step*/) {}
    virtual void OnUnitReleased(const std::string& /*unit*/) {}
    virtual void OnLadderExhausted() {}

    void SetStep(const std::string& unit, int step) { _climbs[unit].step = step; }
    // The current floors: fixed ones until a price is known, then multiples of that price.
    std::vector<double> Floors() const;

private:
    struct Climb {
        int step = 0;
        bool isExhausted = false;
        bool isWaiting = false;   // for the pause before its load
        bool beginsAnew = false;  // after the current load has failed
    };

    bool CanLoad(const std::string& unit) const { return _climbs.contains(unit) && !HasOrAwaitsAd(unit); }
    bool NeedsLoad(const std::string& unit) const { return CanLoad(unit) && !_climbs.at(unit).isWaiting; }
    bool CanLoadPostbidNow() const { return !_isPostbidWaiting && CanLoadPostbid(); }

    void StartIdleUnits();
    // Decides how to continue when no unit is loading.
    void Settle();
    Task<> Load(std::string unit);
    Task<> LoadPostbidAfterPause();
    Task<> FailNextFrame(std::string unit);
    void Release(const std::string& unit);
    void RestartForNewPrice();

    MaxWaterfallConfigSource _source;
    std::map<std::string, Climb> _climbs;
    bool _isPostbidWaiting = false;
};

// While no price is known, the units share one ladder, and each attempt takes its next floor.
class MaxGeneralPoolInventory final : public MaxLadderInventory {
public:
    using MaxLadderInventory::MaxLadderInventory;

private:
    std::optional<int> ClaimStep(const std::string& unit) override;
    void OnClaimAbandoned(const std::string& unit, int step) override;
    void OnUnitReleased(const std::string& unit) override { _triedWithoutFloor.erase(unit); }
    void OnLadderExhausted() override;

    int _next = 0;  // of the shared floors
    std::set<std::string> _triedWithoutFloor;
};

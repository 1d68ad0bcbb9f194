#pragma once

#include "ads-analytics/inventories/AdInventory.h"

#include <map>
#include <set>

// Loads several units side by side. Each climbs down a ladder of floors, the last step being without one; a
// step fails, the next is tried. A unit with an ad rests until that is used, then it begins at the top. When
// all others have tried everything, they begin anew after a while.
class AdLadder : public AdInventory {
public:
    AdLadder(AdLoadSource source, std::string floorKey, std::unique_ptr<IAdLoader> loader);

    void EnsureFilled() override;
    void OnLoaded(const std::string& unit, double price) override;
    void OnLoadFailed(const std::string& unit) override;
    void OnAdClosed(const std::string& unit) override;
    void OnDisplayFailed(const std::string& unit) override;

protected:
    // The step that a unit tries now; none when it has tried them all.
    virtual std::optional<int> ClaimStep(const std::string& unit) { return _climbs[unit].step; }
    virtual void OnClaimAbandoned(const std::string& /*unit*/, int /*step*/) {}
    virtual void OnUnitReleased(const std::string& /*unit*/) {}
    virtual void OnAllExhausted() {}

    void SetStep(const std::string& unit, int step) { _climbs[unit].step = step; }
    // Those of the configuration as it is now: fixed ones until a price is known, then parts of that.
    std::vector<double> Floors() const;

private:
    struct Climb {
        int step = 0;
        bool isExhausted = false;
        bool isWaiting = false;   // for its turn to load
        bool beginsAnew = false;  // once the load under way has failed
    };

    bool CanLoad(const std::string& unit) const { return _climbs.contains(unit) && !HasOrAwaitsAd(unit); }
    bool NeedsLoad(const std::string& unit) const { return CanLoad(unit) && !_climbs.at(unit).isWaiting; }
    bool CanLoadPostbidNow() const { return !_isPostbidWaiting && CanLoadPostbid(); }

    void StartIdleUnits();
    // Decides what happens when no unit is under way.
    void Settle();
    Task<> Load(std::string unit);
    Task<> LoadPostbidAfterPause();
    void Release(const std::string& unit);
    void RestartForNewPrice();

    AdLoadSource _source;
    std::map<std::string, Climb> _climbs;
    bool _isPostbidWaiting = false;
};

// As long as no price is known, the units share one way down the floors: each takes the next one.
class AdPool final : public AdLadder {
public:
    using AdLadder::AdLadder;

private:
    std::optional<int> ClaimStep(const std::string& unit) override;
    void OnClaimAbandoned(const std::string& unit, int step) override;
    void OnUnitReleased(const std::string& unit) override { _triedWithoutFloor.erase(unit); }
    void OnAllExhausted() override;

    int _next = 0;  // of the shared floors
    std::set<std::string> _triedWithoutFloor;
};

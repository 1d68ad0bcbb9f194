#pragma once

#include "framework/json/Json.h"
#include "framework/records/Record.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

// The remote value "ads_max_config": the ad units and how to load them. A floor is an ad's minimum revenue.

// A list that skips null items when it is read.
template <class T>
struct RemoteList : std::vector<T> {
    using std::vector<T>::vector;
};
template <class T>
struct JsonForm<RemoteList<T>> {
    static JsonValue Write(const RemoteList<T>& list) { return Json::Write<std::vector<T>>(list); }
    static RemoteList<T> Read(const JsonValue& json) {
        if (!json.is_array()) Json::ThrowMismatch(json, "a list");
        RemoteList<T> list;
        for (const JsonValue& item : json)
            if (!item.is_null()) list.push_back(Json::Read<T>(item));
        return list;
    }
};

struct MaxAdUnitConfig {
    std::string name;
    std::string idAndroid;  // units without one are ignored
    std::string idIos;
    bool isDefault = false;                // never gets a floor
    bool isPostbid = false;                // loaded last, to beat the best of the others
    std::optional<double> tierMultiplier;  // its floor, as a multiple of the last ad's price
    std::optional<double> bidFloor;        // its floor while no price is known

    RECORD(MaxAdUnitConfig, (name), (idAndroid, "id_android"), (idIos, "id_ios"), (isDefault, "is_default"),
           (isPostbid, "is_postbid"), (tierMultiplier, "tier_multiplier"), (bidFloor, "bid_floor"))
};

// Refers to a unit by its name and may override its floors.
struct MaxWaterfallStepConfig {
    std::string unit;
    std::optional<double> tierMultiplier, bidFloor;

    RECORD(MaxWaterfallStepConfig, (unit), (tierMultiplier, "tier_multiplier"), (bidFloor, "bid_floor"))
};

struct MaxRetryConfig {
    double baseDelaySeconds = 2;
    double maxDelaySeconds = 64;

    RECORD(MaxRetryConfig, (baseDelaySeconds, "base_delay_seconds"), (maxDelaySeconds, "max_delay_seconds"))
};

enum class LoadMode { Sequentially, Parallel, GeneralPool };

// How interstitials or rewarded ads are loaded.
struct MaxWaterfallConfig {
    RemoteList<MaxAdUnitConfig> adUnits;
    std::string mode;  // "parallel", "general_pool"; anything else: sequential
    std::optional<int> parallelCount;
    RemoteList<double> bidFloors, tierFloors;      // in the parallel modes
    RemoteList<std::string> loadOrder;             // names of units
    RemoteList<MaxWaterfallStepConfig> waterfall;  // overrides loadOrder
    std::optional<double> loadDelaySeconds;
    std::string onLoadedBehavior = "continue";
    double postbidMultiplier = 1000;
    double postbidStep = 0;
    MaxRetryConfig retry;

    RECORD(MaxWaterfallConfig, (adUnits, "ad_units"), (mode), (parallelCount, "parallel_count"),
           (bidFloors, "bid_floors"), (tierFloors, "tier_floors"), (loadOrder, "load_order"), (waterfall),
           (loadDelaySeconds, "load_delay_seconds"), (onLoadedBehavior, "on_loaded_behavior"),
           (postbidMultiplier, "postbid_multiplier"), (postbidStep, "postbid_step"), (retry))

    LoadMode Mode() const;
    bool HasAdUnits() const;
    double EffectiveLoadDelaySeconds() const;
    bool StopOnLoaded() const { return onLoadedBehavior == "stop"; }

    // The units of the sequential mode, in loading order.
    std::vector<MaxAdUnitConfig> Steps() const;
    // The units that the parallel modes load side by side.
    std::vector<MaxAdUnitConfig> ResolveLadderProbeUnits() const;
    std::optional<MaxAdUnitConfig> PostbidUnit() const;
};

struct MaxAdViewConfig {
    MaxAdUnitConfig adUnit;

    RECORD(MaxAdViewConfig, (adUnit, "ad_unit"))
};

struct MaxAdsConfig {
    struct MaxAdsInitConfig {
        std::string disableB2bAdUnitIds;
        bool useLegacySafeArea = false;

        RECORD(MaxAdsInitConfig, (disableB2bAdUnitIds, "disable_b2b_ad_unit_ids"),
               (useLegacySafeArea, "use_legacy_safe_area"))
    };
    struct MaxAdsPostInitConfig {
        RemoteList<std::string> disableAutoRetriesAdUnitIds;

        RECORD(MaxAdsPostInitConfig, (disableAutoRetriesAdUnitIds, "disable_auto_retries_ad_unit_ids"))
    };

    std::string experiment = "default";
    MaxAdsInitConfig init;
    MaxAdsPostInitConfig postInit;
    std::string extraParameterKey;  // sends a unit its floor; if empty, floors aren't sent
    std::shared_ptr<const MaxWaterfallConfig> interstitial, rewarded;
    MaxAdViewConfig banner, mrec;
    std::string disableB2bAdUnitIds;                      // when `init` has none
    RemoteList<std::string> disableAutoRetriesAdUnitIds;  // when `postInit` has none

    RECORD(MaxAdsConfig, (experiment), (init), (postInit, "post_init"),
           (extraParameterKey, "extra_parameter_key"), (interstitial), (rewarded), (banner), (mrec),
           (disableB2bAdUnitIds, "disable_b2b_ad_unit_ids"),
           (disableAutoRetriesAdUnitIds, "disable_auto_retries_ad_unit_ids"))

    bool HasAdUnits() const;
};

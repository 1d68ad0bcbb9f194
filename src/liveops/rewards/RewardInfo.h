#pragma once

#include "SharedCode/Ids.h"
#include "framework/records/Record.h"

#include <string>
#include <variant>
#include <vector>

struct CurrencyRewardInfo {
    CurrencyId currencyId;
    std::string assetId;  // how the currency looks
    int amount = 0;

    bool operator==(const CurrencyRewardInfo&) const = default;

    RECORD(CurrencyRewardInfo, (currencyId), (assetId), (amount))
};

struct BundleRewardInfo;

// One reward as it is granted and shown, with all that this needs.
using RewardInfo = std::variant<CurrencyRewardInfo, BundleRewardInfo>;
using Rewards = std::vector<RewardInfo>;

struct BundleRewardInfo {
    BundleId bundleId;
    std::string assetId;
    int amount = 0;
    Rewards contents;  // of one such bundle

    bool operator==(const BundleRewardInfo&) const = default;
};

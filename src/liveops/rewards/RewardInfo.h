#pragma once

#include "SharedCode/Ids.h"
#include "framework/records/Record.h"

#include <string>
#include <variant>
#include <vector>

struct CurrencyRewardInfo {
    CurrencyId currencyId;
    std::string assetId;  // appearance of the currency
    int amount = 0;

    bool operator==(const CurrencyRewardInfo&) const = default;

    RECORD(CurrencyRewardInfo, (currencyId), (assetId), (amount))
};

struct BundleRewardInfo;

// A reward with all data needed to grant and show it.
using RewardInfo = std::variant<CurrencyRewardInfo, BundleRewardInfo>;
using Rewards = std::vector<RewardInfo>;

struct BundleRewardInfo {
    BundleId bundleId;
    std::string assetId;
    int amount = 0;
    Rewards contents;  // of a single bundle

    bool operator==(const BundleRewardInfo&) const = default;
};

/*
 * Describes what players can receive and what things cost, as records that the configuration
 * archive can store. Rewards and prices are class hierarchies, held through shared pointers to
 * constant objects, and the TypeCodes lists pair each concrete type with a number. Rewards know
 * how to grant themselves through Consume, while prices only carry data. Records refer to each
 * other by id, so a link is resolved when it is used: a bundle reward finds its contents in the
 * configuration of the player who receives it.
 */
#pragma once

#include "SharedCode/Ids.h"
#include "framework/records/EnumNames.h"
#include "framework/records/Record.h"
#include "framework/records/TypeCodes.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A declaration is enough because Consume takes a reference. Code that uses the members must
// include SharedCode/PlayerModel.h.
struct PlayerModel;

struct CurrencyConfigInfo {
    CurrencyId id;
    std::optional<std::string> assetId;
    RewardId initialReward;  // given to new players

    // `id` must stay first: ConfigLibrary takes the first member of this list as the key for
    // lookups.
    RECORD(CurrencyConfigInfo, (id, 1), (assetId, 2), (initialReward, 3))
};

// A single reward. In sheets: "Currency coins 50", "Bundle small_chest" or "Bundle small_chest 2".
struct PlayerReward {
    virtual ~PlayerReward() = default;
    // Grants the reward to the player model; `source` says what it is for.
    virtual void Consume(PlayerModel& player, std::string_view source) const = 0;
};

struct RewardCurrency final : PlayerReward {
    CurrencyId id;
    int count = 0;

    // Declared because the constructor below suppresses the implicit one, and code that fills
    // members one by one needs an empty object to start with.
    RewardCurrency() = default;
    RewardCurrency(CurrencyId id, int count) : id(std::move(id)), count(count) {}

    // Balances are kept on the device and sent with PlayerSetActionInventory.
    void Consume(PlayerModel&, std::string_view) const override {}

    RECORD(RewardCurrency, (id, 1), (count, 2))
};

// Holds the id and not the rewards, so the contents come from the configuration that is current
// when the bundle is consumed.
struct RewardBundle final : PlayerReward {
    BundleId bundle;
    // With 1 the reward list is granted once. With 2 the whole list is run through twice, in
    // order.
    int count = 1;

    RewardBundle() = default;
    RewardBundle(BundleId bundle, int count) : bundle(std::move(bundle)), count(count) {}

    void Consume(PlayerModel& player, std::string_view source) const override;

    RECORD(RewardBundle, (bundle, 1), (count, 2))
};

template <>
struct TypeCodes<PlayerReward> : TypeCodeList<TypeCode<1, RewardCurrency>, TypeCode<2, RewardBundle>> {};

using PlayerRewards = std::vector<std::shared_ptr<const PlayerReward>>;

struct BundleConfigInfo {
    BundleId id;
    std::optional<std::string> assetId;
    // Unset and empty both grant nothing when the bundle is consumed.
    std::optional<PlayerRewards> rewards;

    RECORD(BundleConfigInfo, (id, 1), (assetId, 2), (rewards, 3))
};

struct RewardsConfigInfo {
    RewardId id;
    std::optional<PlayerRewards> rewards;

    RECORD(RewardsConfigInfo, (id, 1), (rewards, 2))
};

// A price. In sheets: "Currency coins 900", "Rewarded" (for watching an ad), "Free" or "InApp product".
struct PlayerPrice {
    virtual ~PlayerPrice() = default;
};

struct CurrencyPrice final : PlayerPrice {
    CurrencyId id;
    int amount = 0;

    CurrencyPrice() = default;
    CurrencyPrice(CurrencyId id, int amount) : id(std::move(id)), amount(amount) {}

    RECORD(CurrencyPrice, (id, 1), (amount, 2))
};

// Has no members: the type alone says how the player pays, so code must tell it from FreePrice by
// type.
struct RewardedAdPrice final : PlayerPrice {
    RECORD(RewardedAdPrice)
};

struct FreePrice final : PlayerPrice {
    RECORD(FreePrice)
};

struct InAppProductPrice final : PlayerPrice {
    InAppProductId productId;

    InAppProductPrice() = default;
    explicit InAppProductPrice(InAppProductId productId) : productId(std::move(productId)) {}

    RECORD(InAppProductPrice, (productId, 1))
};

// A new kind of price needs its own code here. Changing an existing code would change the meaning
// of data that was already stored.
template <>
struct TypeCodes<PlayerPrice> : TypeCodeList<TypeCode<1, CurrencyPrice>, TypeCode<2, RewardedAdPrice>,
                                             TypeCode<3, FreePrice>, TypeCode<4, InAppProductPrice>> {};

struct PriceConfigInfo {
    PriceId id;
    // Null until it is filled, so check it before use.
    std::shared_ptr<const PlayerPrice> price;
    RewardId rewardId;  // what it buys

    RECORD(PriceConfigInfo, (id, 1), (price, 2), (rewardId, 3))
};

enum class InAppProductType { Consumable, NonConsumable, Subscription };
ENUM_NAMES(InAppProductType, Consumable, NonConsumable, Subscription)

struct InAppProductInfo {
    // The key of the library, as the first member in RECORD.
    InAppProductId productId;
    InAppProductType type = InAppProductType::Consumable;
    std::optional<std::string> googleId;
    std::optional<std::string> appleId;
    std::optional<std::string> developmentId;

    RECORD(InAppProductInfo, (productId, 1), (type, 2), (googleId, 3), (appleId, 4), (developmentId, 5))
};

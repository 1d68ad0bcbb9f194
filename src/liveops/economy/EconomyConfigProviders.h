/*
 * Three independent lookups over the same source of configuration. They store nothing but a
 * reference to that source and ask it anew on each call, so they need no notice when the
 * configuration changes. Failures are returned as a Result with the error enum of the lookup
 * concerned.
 */
#pragma once

#include "SharedCode/Configs/EconomyConfig.h"
#include "framework/Result.h"
#include "framework/config/IConfigProvider.h"

// A declaration is enough here, as the classes only refer to IConfigProvider<SharedGameConfig>;
// the members are used in the .cpp file.
struct SharedGameConfig;

// Lookups of currencies, prices and products in the current game configuration.

enum class CurrencyInfoError { ConfigIsNotAvailable = 1, CurrencyNotFound };
// Repeats the enumerators by hand, so a new one has to be added here too. They start at 1, which
// leaves 0 without a meaning.
ENUM_NAMES(CurrencyInfoError, ConfigIsNotAvailable, CurrencyNotFound)

enum class PriceInfoError { ConfigIsNotAvailable = 1, PriceNotFound };
ENUM_NAMES(PriceInfoError, ConfigIsNotAvailable, PriceNotFound)

enum class InAppProductConfigError { ConfigIsNotAvailable = 1, ProductNotFound };
ENUM_NAMES(InAppProductConfigError, ConfigIsNotAvailable, ProductNotFound)

class CurrencyConfigProvider {
public:
    explicit CurrencyConfigProvider(IConfigProvider<SharedGameConfig>& gameConfig)
        : _gameConfig(gameConfig) {}

    Result<std::shared_ptr<const CurrencyConfigInfo>, CurrencyInfoError> GetCurrency(
        const CurrencyId& id) const;

private:
    // Not owned: the source must outlive this object.
    IConfigProvider<SharedGameConfig>& _gameConfig;
};

class PriceConfigProvider {
public:
    explicit PriceConfigProvider(IConfigProvider<SharedGameConfig>& gameConfig) : _gameConfig(gameConfig) {}

    Result<std::shared_ptr<const PriceConfigInfo>, PriceInfoError> GetPrice(const PriceId& id) const;

private:
    IConfigProvider<SharedGameConfig>& _gameConfig;
};

class InAppProductConfigProvider {
public:
    explicit InAppProductConfigProvider(IConfigProvider<SharedGameConfig>& gameConfig)
        : _gameConfig(gameConfig) {}

    using Products = std::vector<std::shared_ptr<const InAppProductInfo>>;
    // Fails only if there is no configuration.
    Result<Products, InAppProductConfigError> GetProducts() const;
    // The product is shared, so it stays valid for its holder even when another configuration
    // takes over.
    Result<std::shared_ptr<const InAppProductInfo>, InAppProductConfigError> GetProduct(
        const InAppProductId& id) const;

private:
    IConfigProvider<SharedGameConfig>& _gameConfig;
};

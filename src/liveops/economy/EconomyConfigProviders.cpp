/*
 * Answers each request from the configuration that is current at that moment. The lookups by id
 * share Find(), which reports a missing configuration and an unknown id as different errors, so
 * callers can tell "not loaded" from "doesn't exist".
 */
#include "liveops/economy/EconomyConfigProviders.h"

#include "SharedCode/Configs/SharedGameConfig.h"

// Info and Error are deduced from the library and from notFound. The error enum of each caller
// must have an enumerator named ConfigIsNotAvailable, because the template uses it by that name.
template <class Info, class Error>
static Result<std::shared_ptr<const Info>, Error> Find(IConfigProvider<SharedGameConfig>& gameConfig,
                                                       ConfigLibrary<Info> SharedGameConfig::*library,
                                                       const typename ConfigLibrary<Info>::Key& id,
                                                       Error notFound) {
    using Found = Result<std::shared_ptr<const Info>, Error>;
    // Held in a local variable so that the library stays valid during the search.
    const auto config = gameConfig.GetConfig();
    if (!config) return Found::Failure(Error::ConfigIsNotAvailable);
    auto info = ((*config).*library).Find(id);
    return info ? Found::Success(std::move(info)) : Found::Failure(notFound);
}

Result<std::shared_ptr<const CurrencyConfigInfo>, CurrencyInfoError> CurrencyConfigProvider::GetCurrency(
    const CurrencyId& id) const {
    return Find(_gameConfig, &SharedGameConfig::currencies, id, CurrencyInfoError::CurrencyNotFound);
}

Result<std::shared_ptr<const PriceConfigInfo>, PriceInfoError> PriceConfigProvider::GetPrice(
    const PriceId& id) const {
    return Find(_gameConfig, &SharedGameConfig::pricesConfig, id, PriceInfoError::PriceNotFound);
}

Result<InAppProductConfigProvider::Products, InAppProductConfigError>
InAppProductConfigProvider::GetProducts() const {
    using Found = Result<Products, InAppProductConfigError>;
    const auto config = _gameConfig.GetConfig();
    if (!config) return Found::Failure(InAppProductConfigError::ConfigIsNotAvailable);
    // Copies the pointers and not the products, so the list remains usable after the configuration
    // has changed. A configuration without products is a success with an empty list.
    return Found::Success(Products(config->inAppProducts.begin(), config->inAppProducts.end()));
}

Result<std::shared_ptr<const InAppProductInfo>, InAppProductConfigError>
InAppProductConfigProvider::GetProduct(const InAppProductId& id) const {
    return Find(_gameConfig, &SharedGameConfig::inAppProducts, id, InAppProductConfigError::ProductNotFound);
}

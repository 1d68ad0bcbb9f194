/*
 * Wraps config providers in other providers, so that the caller still sees a single
 * IConfigProvider of the type it wants. Nothing is read when the layers are put together: a
 * GetConfig call on the outermost one travels inwards to the sources. The nesting decides how
 * often a converter runs. Inside a fallback its result is cached once it isn't null, while outside
 * it runs on every call.
 */
#pragma once

#include "framework/config/ConfigProviders.h"
#include "framework/config/RemoteConfigProvider.h"

template <class From, class T>
using ConfigConverter = std::function<ConfigOf<T>(ConfigOf<From>)>;

// Uses the second provider while the first has no value. The first value found is cached.
template <Record T>
class ConfigProviderWithFallback final : public IConfigProvider<T> {
public:
    ConfigProviderWithFallback(std::shared_ptr<IConfigProvider<T>> first,
                               std::shared_ptr<IConfigProvider<T>> second)
        : _first(std::move(first)), _second(std::move(second)) {}

    ConfigOf<T> GetConfig() override {
        // While both return null, each call asks both again. Once a value is found, neither is
        // asked any more, so a value from the second stays even if the first gets one later.
        if (!_config) _config = _first->GetConfig();
        if (!_config) _config = _second->GetConfig();
        return _config;
    }

private:
    std::shared_ptr<IConfigProvider<T>> _first, _second;
    ConfigOf<T> _config;
};

// Converts another provider's value on every call, without caching.
template <class From, class T>
class ConfigProviderWithConverter final : public IConfigProvider<T> {
public:
    ConfigProviderWithConverter(std::shared_ptr<IConfigProvider<From>> provider,
                                ConfigConverter<From, T> convert)
        : _provider(std::move(provider)), _convert(std::move(convert)) {}

    // The source's value is passed on unchecked. If the source can return null, the converter must
    // handle it.
    ConfigOf<T> GetConfig() override { return _convert(_provider->GetConfig()); }

private:
    std::shared_ptr<IConfigProvider<From>> _provider;
    ConfigConverter<From, T> _convert;
};

// What a pointer to a provider provides.
template <class T>
std::type_identity<T> ProvidedBy(const IConfigProvider<T>&);
// Deduces T from the provider's base class without running anything, which is why ProvidedBy needs
// no body. It works for any pointer type that can be dereferenced: a
// std::unique_ptr<IConfigProvider<AdSettings>> gives AdSettings.
template <class Provider>
using ConfigIn = typename decltype(ProvidedBy(*std::declval<Provider>()))::type;

// Providers are passed as unique or shared pointers:
//     WithConverter<int>(configs.Create<AdSettings>("Ads"), [](auto settings) { return settings->pause; })
template <class T, class Provider>
std::shared_ptr<IConfigProvider<T>> WithConverter(Provider provider,
                                                  ConfigConverter<ConfigIn<Provider>, T> convert) {
    using Converting = ConfigProviderWithConverter<ConfigIn<Provider>, T>;
    return std::make_shared<Converting>(std::move(provider), std::move(convert));
}

// Returns the interface type rather than the concrete class, so the result can be passed on as the
// provider or the fallback of another call.
template <class Provider>
auto WithFallback(Provider provider, std::shared_ptr<IConfigProvider<ConfigIn<Provider>>> fallback) {
    using T = ConfigIn<Provider>;
    return std::shared_ptr<IConfigProvider<T>>(
        std::make_shared<ConfigProviderWithFallback<T>>(std::move(provider), std::move(fallback)));
}
// For a fallback of another type: it is converted to the first provider's type, and the conversion
// runs only when the first has no value.
template <class Provider, class Other>
auto WithFallback(Provider provider, Other fallback,
                  ConfigConverter<ConfigIn<Other>, ConfigIn<Provider>> convert) {
    return WithFallback(std::move(provider),
                        WithConverter<ConfigIn<Provider>>(std::move(fallback), std::move(convert)));
}

// The resource must exist.
template <class From, class T>
auto Create(const ConfigProviderFactory& configs, std::string name, ConfigConverter<From, T> convert) {
    return WithConverter<T>(configs.Create<From>(std::move(name)), std::move(convert));
}
// The default has the source's type, not the result's, so it suits the same converter as a remote
// value.
template <class From, class T>
auto Create(const RemoteConfigProviderFactory& configs, std::string key, ConfigOf<From> defaultConfig,
            ConfigConverter<From, T> convert) {
    return WithConverter<T>(configs.Create<From>(std::move(key), std::move(defaultConfig)),
                            std::move(convert));
}

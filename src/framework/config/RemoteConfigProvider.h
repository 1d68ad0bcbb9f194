#pragma once

#include "framework/analytics/IAnalytics.h"
#include "framework/config/IConfigProvider.h"
#include "framework/config/RemoteConfigService.h"
#include "framework/storage/StorageFactory.h"

#include <memory>
#include <optional>
#include <string>
#include <utility>

// The experiment variant that a remote value belongs to: a record's "experiment", which can be missing, else
// the value's own text.
template <class T>
std::optional<std::string> ExperimentName(const T& value) {
    return TextOf(value);
}
template <class T>
std::optional<std::string> ExperimentName(const std::shared_ptr<const T>& record) {
    if (!record || record->experiment.empty()) return std::nullopt;
    return record->experiment;
}

// The remote value of one key, or the default if it is missing or invalid. Don't cache it: it changes when
// new values are activated. Changes of the experiment variant, also between runs, are reported to analytics.
template <class T>
class RemoteConfigProvider final : public IConfigProvider<T> {
public:
    RemoteConfigProvider(std::string key, ConfigOf<T> defaultConfig, StorageFactory& storages,
                         const RemoteConfigService& service, IAnalytics& analytics)
        : _key(std::move(key)),
          _default(std::move(defaultConfig)),
          _lastValue(storages.Create<ConfigOf<T>>("RemoteConfig/remote_config_" + _key, _default)),
          _service(service),
          _analytics(analytics) {}

    ConfigOf<T> GetConfig() override {
        const DateTime fetchedAt = _service.GetLastFetchTime();
        if (_fetchedAt == fetchedAt) return _config;
        const auto previous = ExperimentName(_lastValue->Load());
        auto value = _service.GetConfigValue<T>(_key);
        if (!value && value.Error().code == Json::DeserializeFailure::InvalidJson)
            Log::Warning("[RemoteConfigProvider] {} cannot be read; using the default", _key);
        _config = value ? std::move(value).Value() : _default;
        _fetchedAt = fetchedAt;
        value ? _lastValue->Save(_config) : _lastValue->Clear();
        const auto current = ExperimentName(_config);
        if (previous != current)
            _analytics.LogEvent(AnalyticsEventNames::RemoteConfigChange,
                                {{"parameter_name", _key}, {"parameter_value", current.value_or("default")}});
        return _config;
    }

private:
    std::string _key;
    const ConfigOf<T> _default;
    std::unique_ptr<IStorage<ConfigOf<T>>> _lastValue;
    const RemoteConfigService& _service;
    IAnalytics& _analytics;
    ConfigOf<T> _config{};
    DateTime _fetchedAt;  // not set until the first use
};

class RemoteConfigProviderFactory {
public:
    RemoteConfigProviderFactory(RemoteConfigService& service, StorageFactory& storages, IAnalytics& analytics)
        : _service(service), _storages(storages), _analytics(analytics) {}

    // Create<bool>("haptics_enable", false); a record's default is what its constructor sets.
    template <class T>
    std::unique_ptr<IConfigProvider<T>> Create(std::string key,
                                               ConfigOf<T> defaultConfig = Fresh<T>()) const {
        return std::make_unique<RemoteConfigProvider<T>>(std::move(key), std::move(defaultConfig), _storages,
                                                         _service, _analytics);
    }

private:
    template <class T>
    static ConfigOf<T> Fresh() {
        if constexpr (std::same_as<ConfigOf<T>, T>)
            return {};
        else
            return std::make_shared<const T>();
    }

    RemoteConfigService& _service;
    StorageFactory& _storages;
    IAnalytics& _analytics;
};

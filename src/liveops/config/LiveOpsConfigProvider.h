#pragma once

#include "framework/config/IConfigProvider.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

struct GeneralConfig;

// Looks up named values in the general entry of the game configuration.
class LiveOpsConfigProvider {
public:
    explicit LiveOpsConfigProvider(IConfigProvider<GeneralConfig>& general) : _general(general) {}

    std::optional<bool> TryGetToggle(std::string_view name) const;
    std::optional<std::string> TryGetString(std::string_view name) const;
    std::optional<double> TryGetNumeric(std::string_view name) const;

    // The same by type. A number outside the range of an int is treated as missing.
    template <class T>
    std::optional<T> TryGet(std::string_view name) const;

private:
    IConfigProvider<GeneralConfig>& _general;
};

// One named value, or the default if the game configuration has none of this type.
template <class T>
class LiveOpsConfigValueProvider final : public IConfigProvider<T> {
public:
    LiveOpsConfigValueProvider(std::string key, T defaultConfig, const LiveOpsConfigProvider& values)
        : _key(std::move(key)), _default(std::move(defaultConfig)), _values(values) {}

    T GetConfig() override { return _values.TryGet<T>(_key).value_or(_default); }

private:
    std::string _key;
    T _default;
    const LiveOpsConfigProvider& _values;
};

class LiveOpsConfigProviderFactory {
public:
    explicit LiveOpsConfigProviderFactory(LiveOpsConfigProvider& values) : _values(values) {}

    // Create<std::string>("board_ball_view_theme", "vector_crystal")
    template <class T>
    std::unique_ptr<IConfigProvider<T>> Create(std::string key, T defaultConfig) const {
        return std::make_unique<LiveOpsConfigValueProvider<T>>(std::move(key), std::move(defaultConfig),
                                                               _values);
    }

private:
    LiveOpsConfigProvider& _values;
};

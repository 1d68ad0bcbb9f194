#pragma once

#include "framework/config/IConfigProvider.h"
#include "framework/json/Json.h"

#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

// Reads a text resource of the game by its name without extension; nullopt if it doesn't exist.
using ReadResource = std::function<std::optional<std::string>(std::string_view name)>;

// A record from a JSON resource, loaded lazily and cached.
template <Record T>
class ConfigProvider final : public IConfigProvider<T> {
public:
    ConfigProvider(ReadResource read, std::string name, bool mayBeMissing)
        : _read(std::move(read)), _name(std::move(name)), _mayBeMissing(mayBeMissing) {}

    ConfigOf<T> GetConfig() override {
        if (_config) return _config;
        if (const auto text = _read(_name)) {
            auto config = Json::Deserialize<ConfigOf<T>>(*text);
            if (config)
                _config = std::move(config).Value();
            else
                Log::Error("[ConfigProvider] {} cannot be read", _name);
        }
        if (!_config && !_mayBeMissing) throw std::runtime_error("File not found at Resources/" + _name);
        return _config;
    }

private:
    ReadResource _read;
    std::string _name;
    bool _mayBeMissing;
    ConfigOf<T> _config;
};

// Creates providers for the game's JSON resources.
class ConfigProviderFactory {
public:
    explicit ConfigProviderFactory(ReadResource read) : _read(std::move(read)) {}

    // GetConfig throws if the resource is missing or invalid, unless `mayBeMissing` is set.
    template <Record T>
    std::unique_ptr<IConfigProvider<T>> Create(std::string name, bool mayBeMissing = false) const {
        return std::make_unique<ConfigProvider<T>>(_read, std::move(name), mayBeMissing);
    }

    // The settings of one part of the game, such as "AdsSettings"; null and an error in the log without them.
    template <Record T>
    ConfigOf<T> LoadSettings(std::string_view name) const {
        const std::string path = PathForSetting(name);
        const auto settings = Create<T>(path, true)->GetConfig();
        if (!settings) Log::Error("[ConfigProvider] There are no settings in {}", path);
        return settings;
    }
    static std::string PathForSetting(std::string_view name) { return "Tarrowick/" + std::string(name); }

private:
    ReadResource _read;
};

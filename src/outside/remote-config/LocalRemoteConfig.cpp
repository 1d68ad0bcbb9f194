/*
 * Reads settings from a file in two stages. Fetch puts them aside in _fetched, and Activate makes
 * them the stored, active values. The getters see only the active ones, so a fetch alone changes
 * no text.
 */
#include "outside/remote-config/LocalRemoteConfig.h"

#include "engine/device/DataFile.h"

#include <stdexcept>

LocalRemoteConfig::LocalRemoteConfig(std::filesystem::path file, StorageFactory& storages)
    : _file(std::move(file)), _active(storages.Create("RemoteConfig/active_values", Active{})) {}

Task<bool> LocalRemoteConfig::FetchAndActivate() {
    co_await Fetch(TimeSpan::zero());
    co_return co_await Activate();
}

Task<> LocalRemoteConfig::Fetch(TimeSpan) {
    co_await NextFrame();  // asynchronous, like a real service
    // If reading throws, values fetched earlier still wait for Activate and the fetch time stays
    // as it was.
    _fetched = ReadFile();
    _active->Load().fetchedAt = DateTime::UtcNow();
}

Task<bool> LocalRemoteConfig::Activate() {
    if (!_fetched) co_return false;
    Active& active = _active->Load();
    // Compared before the next line moves the fetched values away and empties _fetched.
    const bool isNew = active.values != *_fetched;
    active.values = *std::exchange(_fetched, std::nullopt);
    _active->Save(active);
    co_return isNew;
}

std::string LocalRemoteConfig::GetText(std::string_view key) const {
    const Values& values = _active->Load().values;
    const auto found = values.find(key);
    return found == values.end() ? std::string() : found->second;
}

DateTime LocalRemoteConfig::GetLastFetchTime() const {
    return _active->Load().fetchedAt;
}

LocalRemoteConfig::Values LocalRemoteConfig::ReadFile() const {
    const std::string text = DataFile(_file).Read();
    if (text.empty()) return {};
    const auto json = Json::Parse(text);
    if (!json || !json.Value().is_object())
        throw std::runtime_error(_file.string() + " is not a JSON object");
    Values values;
    // Strings are kept without quotes; other values become JSON text, so a number can be read
    // through GetText too.
    for (const auto& [key, value] : json.Value().items())
        values[key] = value.is_string() ? value.get<std::string>() : Json::Print(value);
    return values;
}

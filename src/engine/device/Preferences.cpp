/*
 * Keeps integers and texts by key in memory and stores them as one JSON object. The file is read
 * once, on construction. After that, getters and setters use only the map, and changes reach the
 * file when Save is called.
 */
#include "engine/device/Preferences.h"

#include "engine/core/ClampedCount.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/ProcessWide.h"
#include "engine/device/Device.h"

#include <nlohmann/json.hpp>

#include <utility>

Preferences& Preferences::Get() {
    static ProcessWide<Preferences> preferences;
    return *preferences;
}

// The path is fixed at the first use, so the data folder must be set before that.
Preferences::Preferences() : _file(Device::Get().DataFolder() / "preferences.json") {
    // Remembered for Save, which then keeps the unread file beside the new one.
    if (!Guarded("Preferences", [this] { Read(); })) _isUnread = true;
}

void Preferences::Read() {
    const std::string contents = _file.Read();
    if (contents.empty()) return;
    // Without exceptions, a syntax error gives a discarded value. That is neither null nor an
    // object, so it ends in the warning below.
    const auto stored = nlohmann::json::parse(contents, nullptr, false);
    if (stored.is_null()) return;
    if (!stored.is_object()) {
        _isUnread = true;
        Log::Warning("[Preferences] {} cannot be read and is treated as empty", _file.Path().string());
        return;
    }
    for (const auto& [key, value] : stored.items()) {
        // Values of other types, such as 1.5 or true, are skipped.
        if (value.is_number_integer()) _values.emplace(key, value.get<std::int64_t>());
        if (value.is_string()) _values.emplace(key, value.get<std::string>());
    }
}

std::int64_t Preferences::GetInt(std::string_view key, std::int64_t otherwise) const {
    const auto found = _values.find(key);
    // A value of the other type counts as missing: the text "5" gives the fallback here.
    const auto* value = found == _values.end() ? nullptr : std::get_if<std::int64_t>(&found->second);
    return value ? *value : otherwise;
}

int Preferences::GetCount(std::string_view key) const {
    constexpr int Max = 1'000'000'000;
    return ClampedCount(GetInt(key), Max);
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) const {
    const auto found = _values.find(key);
    const auto* value = found == _values.end() ? nullptr : std::get_if<std::string>(&found->second);
    return value ? *value : std::string(otherwise);
}

void Preferences::Set(std::string_view key, Value value) {
    const auto found = _values.find(key);
    // Setting an equal value changes nothing, so Save has no work. The integer 5 and the text "5"
    // differ, and the new one replaces the old with its type.
    if (found == _values.end())
        _values.emplace(key, std::move(value));
    else if (found->second != value)
        found->second = std::move(value);
    else
        return;
    _isChanged = true;
}

void Preferences::Delete(std::string_view key) {
    const auto found = _values.find(key);
    if (found == _values.end()) return;
    _values.erase(found);
    _isChanged = true;
}

void Preferences::Save() {
    if (!std::exchange(_isChanged, false)) return;
    nlohmann::json stored = nlohmann::json::object();
    for (const auto& [key, value] : _values)
        std::visit([&stored, &key = key](const auto& each) { stored[key] = each; }, value);
    // Invalid UTF-8 in a text is written as replacement characters; by default, dump would throw.
    std::string contents = stored.dump(1, ' ', false, nlohmann::json::error_handler_t::replace);
    // Only the first save after a failed read sets the old file aside. Later ones write normally.
    std::exchange(_isUnread, false) ? _file.WriteAnew(std::move(contents)) : _file.Write(std::move(contents));
}

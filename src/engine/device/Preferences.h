#pragma once

#include "engine/device/DataFile.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

// Small persistent values: settings, counters, ends of cooldowns. Changes are saved at the end of the frame.
class Preferences {
public:
    static Preferences& Get();

    Preferences();
    Preferences(const Preferences&) = delete;
    Preferences& operator=(const Preferences&) = delete;
    ~Preferences() { Save(); }

    std::int64_t GetInt(std::string_view key, std::int64_t otherwise = 0) const;
    // For counters. Clamped, so that a damaged file can neither make them negative nor let them overflow.
    int GetCount(std::string_view key) const;
    std::string GetText(std::string_view key, std::string_view otherwise = {}) const;
    void SetInt(std::string_view key, std::int64_t value) { Set(key, value); }
    void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }
    bool Has(std::string_view key) const { return _values.contains(key); }
    void Delete(std::string_view key);

    // For the frame loop.
    void Save();

private:
    using Value = std::variant<std::int64_t, std::string>;

    void Read();
    void Set(std::string_view key, Value value);

    DataFile _file;
    std::map<std::string, Value, std::less<>> _values;
    bool _isChanged = false;
    bool _isUnread = false;  // the file exists, but couldn't be read
};

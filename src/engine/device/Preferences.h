#pragma once

#include "engine/device/DataFile.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

// Small values that the device keeps for the player: switches, counters, ends of cooldowns. What changes in a
// frame is on its way to the disk when the frame ends.
class Preferences {
public:
    static Preferences& Get();

    Preferences();
    Preferences(const Preferences&) = delete;
    Preferences& operator=(const Preferences&) = delete;
    ~Preferences() { Save(); }

    std::int64_t GetInt(std::string_view key, std::int64_t otherwise = 0) const;
    // For what is counted up: whatever the file says, there is room to go on counting.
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
    bool _isUnread = false;  // the file is there and could not be read
};

#pragma once

#include "engine/core/Event.h"

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

// Attribution data of an install, such as its "campaign". Keys without a value are absent.
using ConversionData = std::map<std::string, std::string, std::less<>>;

inline std::optional<std::string> TextIn(const ConversionData& data, std::string_view key) {
    const auto found = data.find(key);
    return found == data.end() ? std::nullopt : std::optional(found->second);
}

// Reports the attribution of this install, possibly never or in every run.
class IConversionDataEvents {
public:
    virtual ~IConversionDataEvents() = default;

    Event<const ConversionData&> OnConversionDataSuccess;
    Event<const std::string&> OnConversionDataFail;  // with the error

    // A campaign's link has opened the installed game, with the link's data as JSON.
    Event<const std::string&> OnAppOpenAttribution;
    Event<const std::string&> OnAppOpenAttributionFailure;  // with the error
};

#pragma once

#include "engine/core/Event.h"

#include <functional>
#include <map>
#include <string>

// What an attribution service knows about an install, such as its "campaign". What it leaves empty is absent.
using ConversionData = std::map<std::string, std::string, std::less<>>;

// Tells where this install came from: perhaps never, perhaps in every run.
class IConversionDataEvents {
public:
    virtual ~IConversionDataEvents() = default;

    Event<const ConversionData&> OnConversionDataSuccess;
    Event<const std::string&> OnConversionDataFail;  // with the error
};

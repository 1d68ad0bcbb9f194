#pragma once

#include "engine/core/Event.h"

#include <string>

// Stands in for the service that sends messages to devices. Each has a token by which it is reached; here
// none is given out.
class PushMessages {
public:
    Event<const std::string&> OnTokenReceived;

    const std::string& Token() const { return _token; }
    void Receive(std::string token) {
        _token = std::move(token);
        OnTokenReceived(_token);
    }

private:
    std::string _token;
};

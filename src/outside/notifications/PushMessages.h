#pragma once

#include "engine/core/Event.h"

#include <string>

// Stand-in for a push messaging service, which addresses each device by a token. This one never issues any.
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

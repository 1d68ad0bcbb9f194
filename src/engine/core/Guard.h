#pragma once

#include <string_view>
#include <utility>

// Logs the exception being handled, with `who` as its source. Cancelled isn't logged.
void LogCaught(std::string_view who);

// Wraps the engine's calls into game code: exceptions are logged and the frame goes on. Returns false if the
// call threw.
template <class Call>
bool Guarded(std::string_view who, Call&& call) {
    try {
        std::forward<Call>(call)();
        return true;
    } catch (...) {
        LogCaught(who);
        return false;
    }
}

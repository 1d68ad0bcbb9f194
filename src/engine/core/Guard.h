#pragma once

#include <string_view>
#include <utility>

// Logs the exception that is being handled, under the name of who threw it. A cancelled task is none.
void LogCaught(std::string_view who);

// The edge where the engine calls the game: what fails there is logged, and the frame goes on.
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

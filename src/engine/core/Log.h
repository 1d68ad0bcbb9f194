#pragma once

#include "engine/core/Event.h"

#include <fmt/core.h>

#include <string_view>

// The engine's log. Each line begins with its source in square brackets: "[GameController] …".
namespace Log {

enum class Level { Message, Warning, Error };

void Write(Level level, std::string_view text);

template <class... Args>
void Message(fmt::format_string<Args...> format, Args&&... args) {
    Write(Level::Message, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Warning(fmt::format_string<Args...> format, Args&&... args) {
    Write(Level::Warning, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void Error(fmt::format_string<Args...> format, Args&&... args) {
    Write(Level::Error, fmt::format(format, std::forward<Args>(args)...));
}

// Raised with every line: for tests and the on-screen log.
Event<Level, std::string_view>& OnLine();

}  // namespace Log

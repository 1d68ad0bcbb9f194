#include "engine/core/Log.h"

#include <spdlog/spdlog.h>

namespace Log {

static std::function<void(Level, std::string_view)>& Listener() {
    static std::function<void(Level, std::string_view)> listener;
    return listener;
}

void Write(Level level, std::string_view text) {
    switch (level) {
        case Level::Message:
            spdlog::info("{}", text);
            break;
        case Level::Warning:
            spdlog::warn("{}", text);
            break;
        case Level::Error:
            spdlog::error("{}", text);
            break;
    }
    if (Listener()) Listener()(level, text);
}

void Listen(std::function<void(Level, std::string_view)> listener) {
    Listener() = std::move(listener);
}

}  // namespace Log

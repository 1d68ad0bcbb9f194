/*
 * Writes each line to spdlog first and then raises it, on the same thread, to the listeners of one
 * shared event.
 */
#include "engine/core/Log.h"

#include <spdlog/spdlog.h>

namespace Log {

Event<Level, std::string_view>& OnLine() {
    static Event<Level, std::string_view> onLine;
    return onLine;
}

void Write(Level level, std::string_view text) {
    switch (level) {
        case Level::Message:
            // Passed as an argument, since braces in the text would otherwise be read as a format.
            spdlog::info("{}", text);
            break;
        case Level::Warning:
            spdlog::warn("{}", text);
            break;
        case Level::Error:
            spdlog::error("{}", text);
            break;
    }
    OnLine()(level, text);
}

}  // namespace Log

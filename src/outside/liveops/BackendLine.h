#pragma once

#include "framework/Result.h"

#include <optional>
#include <string>

struct GlobalOptions;

// Why a session ended, or didn't begin.
struct ConnectionLost {
    std::string reason;  // in English, for the log
    bool autoReconnectRecommended = false;
    int technicalErrorCode = 0;
};

// The way to the backend. It carries packets of bytes, whole and in order, and leaves their meaning to the
// two ends: VantricClient here, LocalBackend or a real backend there.
class IBackendLine {
public:
    virtual ~IBackendLine() = default;

    // Begins to connect, anew if need be. The other end speaks first.
    virtual void Open(const GlobalOptions& game) = 0;
    virtual void Close() = 0;
    // Whether the packet has left the device.
    virtual bool Send(std::string packet) = 0;
    // The next packet that has arrived, or none yet. Fails once the line is down.
    virtual Result<std::optional<std::string>, ConnectionLost> Receive() = 0;
};

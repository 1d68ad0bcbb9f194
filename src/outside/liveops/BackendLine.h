#pragma once

#include "framework/Result.h"

#include <optional>
#include <string>

struct BrindlemoorGlobalOptions;

// Why a session ended or couldn't start.
struct ConnectionLost {
    std::string reason;  // in English, for the log
    bool autoReconnectRecommended = false;
    int technicalErrorCode = 0;
};

// The connection to the backend. It transfers packets completely and in order, without interpreting them.
class IBackendLine {
public:
    virtual ~IBackendLine() = default;

    // Connects or reconnects asynchronously. The backend sends the first packet.
    virtual void Open(const BrindlemoorGlobalOptions& game) = 0;
    virtual void Close() = 0;
    // Returns whether the packet was sent.
    virtual bool Send(std::string packet) = 0;
    // Returns the next received packet, or none if there is none yet. Fails once the connection is lost.
    virtual Result<std::optional<std::string>, ConnectionLost> Receive() = 0;
};

#pragma once

// Services that take part in the backend session implement these; registering them is enough.

class ISessionStartListener {
public:
    virtual ~ISessionStartListener() = default;
    // The player model and its configuration are available.
    virtual void OnSessionStarted() = 0;
};

class ISessionStoppedListener {
public:
    virtual ~ISessionStoppedListener() = default;
    virtual void OnSessionStopped() = 0;
};

#pragma once

// Extension points through which the player model can notify the backend and the client. They have no events
// yet.
class IPlayerModelServerListener {
public:
    virtual ~IPlayerModelServerListener() = default;
};
class IPlayerModelClientListener {
public:
    virtual ~IPlayerModelClientListener() = default;
};

class EmptyPlayerModelServerListener final : public IPlayerModelServerListener {
public:
    static EmptyPlayerModelServerListener Instance;
};
class EmptyPlayerModelClientListener final : public IPlayerModelClientListener {
public:
    static EmptyPlayerModelClientListener Instance;
};
inline EmptyPlayerModelServerListener EmptyPlayerModelServerListener::Instance;
inline EmptyPlayerModelClientListener EmptyPlayerModelClientListener::Instance;

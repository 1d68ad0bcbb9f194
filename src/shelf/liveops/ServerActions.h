#pragma once

#include "SharedCode/PlayerActions.h"

// Bases of changes that the backend makes to the player model, either in the order of the client's actions or
// independently of it. There are none yet, so their binary form only knows a missing action.
class PlayerSynchronizedServerAction {
public:
    virtual ~PlayerSynchronizedServerAction() = default;
    virtual ActionResult Execute(PlayerModel& player, bool commit) const = 0;
};
class PlayerUnsynchronizedServerAction {
public:
    virtual ~PlayerUnsynchronizedServerAction() = default;
    virtual ActionResult Execute(PlayerModel& player, bool commit) const = 0;
};

template <>
struct TypeCodes<PlayerSynchronizedServerAction> : TypeCodeList<> {};
template <>
struct TypeCodes<PlayerUnsynchronizedServerAction> : TypeCodeList<> {};

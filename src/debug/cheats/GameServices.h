#pragma once

#include "engine/container/Resolver.h"
#include "engine/core/Log.h"
#include "engine/core/TypeName.h"
#include "engine/scene/Scene.h"

// A service of the running game. Logs a warning and returns nullptr while the game is still starting.
template <class T>
T* FindInGame(std::string_view cheat) {
    T* const found = Scenes::Get().Services().Find<T>();
    if (!found) Log::Warning("[{}] {} not found, load the game scene first", cheat, TypeName<T>());
    return found;
}

#pragma once

#include "engine/scene/SceneObject.h"

// Base of a component of which there is one: `class AudioManager : public SceneSingleton<AudioManager>`. A
// second one destroys its own object before it is created.
template <class T>
class SceneSingleton : public Component {
public:
    // Null before the component's creation and after its destruction.
    static T* Instance() { return instance.Get(); }

private:
    bool ClaimPlace() final {
        if (Instance() && Instance() != this) return false;
        instance = static_cast<T&>(*this);
        return true;
    }

    static inline Ref<T> instance;
};

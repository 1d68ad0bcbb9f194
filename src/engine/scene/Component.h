#pragma once

#include "engine/core/Cancellation.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Life.h"
#include "engine/core/TypeName.h"

#include <concepts>
#include <memory>
#include <string_view>

class Resolver;
class SceneObject;
struct ComponentKind;

// Gives a scene object behaviour. Life cycle: Inject; OnCreate once, when its object is first active;
// OnEnable; OnStart before its first frame; the frame's callbacks while it is active; OnDisable; OnDestroy.
//
// Templates configure a component by its `struct Settings`, which the constructor takes. Its event
// subscriptions end when it is destroyed.
class Component : public Kept, public EventListener {
public:
    // Components with a lower value start and update earlier; each class may redeclare it.
    static constexpr int UpdateOrder = 0;

    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;
    virtual ~Component();

    // The object that this component belongs to; valid in the constructor, too.
    SceneObject& Object() const { return *_object; }

    // A component that disables itself in OnCreate gets no OnEnable, but its methods still work.
    void SetEnabled(bool isEnabled);
    bool IsEnabled() const { return _isEnabled; }
    // Enabled, on an object that is active in the scene.
    bool IsActive() const { return _isActive; }

    // Expires when the component is destroyed, which also cancels Token().
    Life GetLife() const { return _life; }
    bool IsDestroyed() const { return !_life; }
    CancellationToken Token() const;

    // Called by the engine. Callbacks that a component doesn't override cost nothing per frame.
    virtual void Inject(Resolver&) {}
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnStart() {}
    virtual void OnUpdate() {}
    virtual void OnPhysicsStep(float /*seconds*/) {}
    virtual void OnLateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}

    // Adds components to `copy` that reproduce the current look of this one, without its behaviour.
    virtual void CopyLook(SceneObject& /*copy*/) const {}

protected:
    Component();

private:
    friend class SceneObject;
    friend class FrameCallbacks;

    void InjectIfMissing();
    void InjectFrom(Resolver& services);
    void CreateIfActive();
    void RefreshActive();
    void EndLife();

    SceneObject* _object;
    const ComponentKind* _kind;
    std::shared_ptr<const void> _life;
    mutable std::unique_ptr<CancellationSource> _cancellation;  // created lazily, with the first token
    bool _isEnabled = true;
    bool _isInjected = false;
    bool _isCreated = false;
    bool _isActive = false;
    bool _hasStarted = false;
};

// Whether a class doesn't override a callback. Also false for a private override, which isn't accessible
// here.
template <class T>
concept LacksInject = std::same_as<decltype(&T::Inject), void (Component::*)(Resolver&)>;
template <class T>
concept LacksStart = std::same_as<decltype(&T::OnStart), void (Component::*)()>;
template <class T>
concept LacksUpdate = std::same_as<decltype(&T::OnUpdate), void (Component::*)()>;
template <class T>
concept LacksPhysicsStep = std::same_as<decltype(&T::OnPhysicsStep), void (Component::*)(float)>;
template <class T>
concept LacksLateUpdate = std::same_as<decltype(&T::OnLateUpdate), void (Component::*)()>;

// Type information about a component class.
struct ComponentKind {
    std::string_view name;
    int updateOrder;
    bool hasInject, hasStart, hasUpdate, hasPhysicsStep, hasLateUpdate;
};

template <class T>
inline constexpr ComponentKind KindOf = {
    .name = TypeName<T>(),
    .updateOrder = T::UpdateOrder,
    .hasInject = !LacksInject<T>,
    .hasStart = !LacksStart<T>,
    .hasUpdate = !LacksUpdate<T>,
    .hasPhysicsStep = !LacksPhysicsStep<T>,
    .hasLateUpdate = !LacksLateUpdate<T>,
};

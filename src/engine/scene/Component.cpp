/*
 * Takes a component through injection, creation, activity and the end of its life, with flags that
 * keep repeated calls from repeating a finished step. SceneObject decides when each step is due;
 * RefreshActive then puts the component into the frame lists or takes it out. Once the life has
 * ended, the steps that would bring it up do nothing.
 */
#include "engine/scene/Component.h"

#include "engine/core/Guard.h"
#include "engine/scene/FrameCallbacks.h"
#include "engine/scene/Scene.h"

#include <stdexcept>

SceneObject::Making* SceneObject::Making::innermost = nullptr;

// Instances nest like a stack, so a component made within another's constructor finds its own
// object, and the outer one is current again afterwards.
SceneObject::Making::Making(SceneObject& object, const ComponentKind& kind)
    : _object(object),
      _kind(kind),
      _outer(std::exchange(innermost, this)),
      _memory(object.weak_from_this()) {}

SceneObject::Making::~Making() {
    innermost = _outer;
}

Component::Component() : _life(std::make_shared<char>()) {
    const SceneObject::Making* making = SceneObject::Making::innermost;
    if (!making) throw std::logic_error("Components are created by SceneObject::Add");
    _object = &making->_object;
    _kind = &making->_kind;
}

Component::~Component() = default;

Life LifeOf(const Component* component) {
    return component ? component->GetLife() : Life();
}

CancellationToken Component::Token() const {
    if (!_cancellation) {
        _cancellation = std::make_unique<CancellationSource>();
        // Destroy cancels only a source that exists by then, so one made later has to start out
        // cancelled.
        if (IsDestroyed()) _cancellation->Cancel();
    }
    return _cancellation->Token();
}

void Component::InjectIfMissing() {
    if (_isInjected || !_kind->hasInject || IsDestroyed()) return;
    InjectFrom(Scenes::Get().Services());
}

void Component::InjectFrom(Resolver& services) {
    if (_isInjected || IsDestroyed()) return;
    const Resolver::Asking asking{std::string(_kind->name)};
    Inject(services);
    _isInjected = true;
}

// If OnCreate throws, the component stays disabled instead of failing again in every frame.
void Component::CreateIfActive() {
    if (_isCreated || IsDestroyed() || !_object->IsActive()) return;
    // Set before the call, so that an OnCreate which reactivates its object isn't entered twice.
    _isCreated = true;
    if (!Guarded(_kind->name, [&] { OnCreate(); })) _isEnabled = false;
}

void Component::EndLife() {
    _life.reset();
    StopListening();
}

void Component::SetEnabled(bool isEnabled) {
    _isEnabled = isEnabled;
    RefreshActive();
}

void Component::RefreshActive() {
    const bool shallBeActive = _isEnabled && _isCreated && _object->IsActive() && !IsDestroyed();
    if (shallBeActive == _isActive) return;
    _isActive = shallBeActive;
    if (_isActive) {
        // Entering comes before OnEnable, so that a component which disables itself there is taken
        // out again by the nested call.
        FrameCallbacks::Get().Enter(*this);
        Guarded(_kind->name, [&] { OnEnable(); });
    } else {
        FrameCallbacks::Get().Leave(*this);
        Guarded(_kind->name, [&] { OnDisable(); });
    }
}

/*
 * Switches between scenes and ends them in an order that keeps services alive for as long as
 * objects may use them. Load only stores the request while a scene exists; ChangeIfAsked then
 * leaves the old scene and begins the new one. Lasting objects and the application's scope stay
 * until Quit.
 */
#include "engine/scene/Scene.h"

#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"
#include "engine/scene/FrameCallbacks.h"

#include <stdexcept>

Scenes& Scenes::Get() {
    static ProcessWide<Scenes> scenes;
    return *scenes;
}

Scenes::Scenes() : _lasting(SceneObject::MakeRoot("Lasting", true)) {}

Scenes::~Scenes() {
    Quit();
}

void Scenes::BuildApplication(std::string name, const Scope::Install& install) {
    if (_application) throw std::logic_error("The application's scope is built already");
    _application = Scope::Build(std::move(name), nullptr, install);
}

void Scenes::Load(Scene scene) {
    // A second request before the change replaces the first.
    _next = std::make_unique<Scene>(std::move(scene));
    if (!_root) ChangeIfAsked();
}

void Scenes::ChangeIfAsked() {
    if (!_next) return;
    // Moved out first, so that a Load during Begin is kept as the request for the next change.
    const auto next = std::move(_next);
    Leave();
    Begin(*next);
}

void Scenes::Begin(const Scene& scene) {
    _root = SceneObject::MakeRoot(scene.name, false);
    try {
        _scope = Scope::Build(scene.name, _application.get(), [&](ContainerBuilder& builder) {
            // Registered first, so that all other callbacks and entry points may use injected components.
            builder.OnBuilt([this](Resolver& services) {
                // Set here because `_scope` is assigned only after Build returns, while callbacks
                // may already ask for Services().
                _services = &services;
                _root->Inject(services);
            });
            scene.build(*_root, builder);
        });
        // Creates and enables the components. Those added since the injection above get theirs
        // now.
        _root->SetActive(true);
    } catch (...) {
        Leave();
        throw;
    }
}

// Objects go before the scope, since OnDisable, OnDestroy and the resumed tasks may still use its
// services. Without a scene this does nothing, so Begin can also call it after a failure.
void Scenes::Leave() {
    End(_root);
    _services = nullptr;
    _scope.reset();
}

// Resumes the tasks that this cancels, so that they finish while the services still exist.
void Scenes::End(std::shared_ptr<SceneObject>& root) {
    if (!root) return;
    root->Destroy();
    Scheduler::Get().ResumeWoken();
    root.reset();
}

// The scene's scope has the application's as its parent and must go first. Calling this again, as
// the destructor does, finds nothing left to end.
void Scenes::Quit() {
    _next.reset();
    Leave();
    End(_lasting);
    _application.reset();
    FrameCallbacks::Get().FreeDestroyed();
}

SceneObject& Scenes::Root() const {
    if (!_root) throw std::logic_error("No scene is running");
    return *_root;
}

Resolver& Scenes::Services() const {
    if (_services) return *_services;
    if (_application) return *_application;
    throw std::logic_error("There are no services: no scene is running");
}

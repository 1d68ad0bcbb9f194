#pragma once

#include "engine/container/Container.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <memory>
#include <string>

// A scene is a function that registers the services of its scope and builds its objects below `root`. The
// objects are still inactive there, so components can be registered as services.
//
// Order: the scope is built; every component is injected; all are created; the scope's start phase; first
// frames.
struct Scene {
    std::string name;
    std::function<void(SceneObject& root, ContainerBuilder& services)> build;
};

// The running scene and what outlives it.
class Scenes {
public:
    static Scenes& Get();

    Scenes();
    Scenes(const Scenes&) = delete;
    Scenes& operator=(const Scenes&) = delete;
    ~Scenes();

    // The scope above those of all scenes; it lives for the whole run.
    void BuildApplication(std::string name, const Scope::Install& install);

    // Leaves the running scene at the end of this frame and begins another; at once when none runs.
    void Load(Scene scene);
    // Ends the scene, what outlived scenes, and the application's scope.
    void Quit();

    // The top of the running scene, and its services.
    SceneObject& Root() const;
    Resolver& Services() const;

    // What lies here outlives scene changes.
    SceneObject& Lasting() const { return *_lasting; }

    template <class T>
    T* Find(bool inactiveToo = false) const {
        if (T* found = _root ? _root->FindBelow<T>(inactiveToo) : nullptr) return found;
        return _lasting->FindBelow<T>(inactiveToo);
    }
    template <class T>
    std::vector<T*> FindAll(bool inactiveToo = false) const {
        std::vector<T*> all = _lasting->FindAllBelow<T>(inactiveToo);
        if (_root)
            for (T* found : _root->FindAllBelow<T>(inactiveToo)) all.push_back(found);
        return all;
    }

    // For the frame loop.
    void ChangeIfAsked();

private:
    void Begin(const Scene& scene);
    void Leave();
    void End(std::shared_ptr<SceneObject>& root);

    Scope::Owner _application;
    Scope::Owner _scope;
    Resolver* _services = nullptr;  // of the scene that is being built, too
    std::shared_ptr<SceneObject> _root;
    std::shared_ptr<SceneObject> _lasting;
    std::unique_ptr<Scene> _next;
};

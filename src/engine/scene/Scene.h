#pragma once

#include "engine/container/Container.h"
#include "engine/scene/SceneObject.h"

#include <functional>
#include <memory>
#include <string>

// A scene is a function that registers the services of its scope and builds its objects below `root`. The
// objects are still inactive there, so components can be registered as services.
//
// Order: services are registered, components injected, entry points initialised and components created. The
// next frame starts the entry points, then the components.
struct Scene {
    std::string name;
    std::function<void(SceneObject& root, ContainerBuilder& services)> build;
};

// The running scene, and the objects that outlive it.
class Scenes {
public:
    static Scenes& Get();

    Scenes();
    Scenes(const Scenes&) = delete;
    Scenes& operator=(const Scenes&) = delete;
    ~Scenes();

    // Builds the parent scope of all scenes, which lives until Quit().
    void BuildApplication(std::string name, const Scope::Install& install);

    // Replaces the running scene at the end of this frame; without one, the new scene starts at once.
    void Load(Scene scene);
    // Ends the scene, the lasting objects and the application's scope.
    void Quit();

    // The root of the running scene, and its services or, without a scene, those of the application.
    SceneObject& Root() const;
    Resolver& Services() const;

    // The parent of objects that outlive scene changes.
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
    Resolver* _services = nullptr;  // set while the scene is still being built
    std::shared_ptr<SceneObject> _root;
    std::shared_ptr<SceneObject> _lasting;
    std::unique_ptr<Scene> _next;
};

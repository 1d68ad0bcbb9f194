#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Ref.h"

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include <glm/mat2x2.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

// The transform of an object in the scene; `axes` are its x and y axes, scale included.
struct WorldPose {
    glm::mat2 axes{1.0f};
    glm::vec3 position{0.0f};
};

// What stays the same when an object gets another parent.
enum class Keep { WorldPose, LocalPose };

// A node of the scene: a name, a transform, children and components. It is owned by its parent. Depth is z,
// smaller is nearer; rotation is in degrees, counter-clockwise.
class SceneObject final : public std::enable_shared_from_this<SceneObject> {
public:
    SceneObject(const SceneObject&) = delete;
    SceneObject& operator=(const SceneObject&) = delete;
    ~SceneObject();

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }

    Layer GetLayer() const { return _layer; }
    void SetLayer(Layer layer) { _layer = layer; }
    void SetLayerRecursive(Layer layer);

    // The object's own switch. Objects below an inactive one are inactive, too.
    void SetActive(bool isActive);
    bool IsSwitchedOn() const { return _isSwitchedOn; }
    bool IsActive() const { return _isActive; }

    // Removes this object and all below it at once: every Ref to them is empty and their event subscriptions
    // have ended when OnDisable and OnDestroy are called. Memory is freed at the end of the frame; children
    // that have to survive must be moved out before.
    void Destroy();
    void DestroyChildren();
    bool IsDestroyed() const { return !_life; }
    Life GetLife() const { return _life; }

    SceneObject& AddChild(std::string name);
    SceneObject* Parent() const { return _parent; }
    void SetParent(SceneObject& parent, Keep keep = Keep::WorldPose);
    int ChildCount() const { return int(_children.size()); }
    SceneObject& Child(int index) const { return *_children.at(std::size_t(index)); }
    // By name, or by a path of names: "Body/Badge". Null when there is none.
    SceneObject* FindChild(std::string_view path) const;
    // On a canvas, later siblings are drawn over earlier ones.
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void MoveToFirst() { SetSiblingIndex(0); }
    void MoveToLast();
    bool IsBelow(const SceneObject& ancestor) const;  // an object is below itself

    glm::vec3 Position() const { return _position; }
    float Rotation() const { return _rotation; }
    glm::vec2 Scale() const { return _scale; }
    void SetPosition(glm::vec3 position);
    void SetPosition(glm::vec2 position) { SetPosition(glm::vec3(position, _position.z)); }
    void SetRotation(float degrees);
    void SetScale(glm::vec2 scale);
    void SetScale(float scale) { SetScale(glm::vec2(scale)); }

    const WorldPose& GetWorldPose() const;
    // For caches derived from GetWorldPose(): incremented when the pose changes after it was read.
    unsigned PoseVersion() const { return _poseVersion; }
    glm::vec3 WorldPosition() const { return GetWorldPose().position; }
    float WorldRotation() const;
    glm::vec2 WorldScale() const;
    void SetWorldPosition(glm::vec3 position);
    void SetWorldPosition(glm::vec2 position) { SetWorldPosition(glm::vec3(position, WorldPosition().z)); }
    void SetWorldRotation(float degrees);
    void SetWorldScale(glm::vec2 scale);
    glm::vec3 ToWorld(glm::vec3 local) const;
    glm::vec3 ToLocal(glm::vec3 world) const;
    glm::vec2 ToWorld(glm::vec2 local) const { return glm::vec2(ToWorld(glm::vec3(local, 0))); }
    glm::vec2 ToLocal(glm::vec2 world) const { return glm::vec2(ToLocal(glm::vec3(world, 0))); }

    template <class T>
    T& Add() {
        if constexpr (requires { T(typename T::Settings{}); })
            return Make<T>(typename T::Settings{});
        else
            return Make<T>();
    }
    template <class T>
    T& Add(typename T::Settings settings) {
        return Make<T>(std::move(settings));
    }

    // T is a component class or an interface. Without `inactiveToo`, inactive objects are skipped.
    template <class T>
    T* Find() const;
    template <class T>
    std::vector<T*> FindAll() const;
    template <class T>
    T* FindBelow(bool inactiveToo = false) const;  // this object itself first
    template <class T>
    std::vector<T*> FindAllBelow(bool inactiveToo = false) const;
    template <class T>
    T* FindAbove() const;  // this object itself first

    // Injects all components in the tree that aren't injected yet. Any that remain get the services of the
    // running scene on activation.
    void Inject(Resolver& services);

    // Copies the look of this tree, without its behaviour.
    SceneObject& CopyLook(SceneObject& parent) const;

private:
    friend class Component;
    friend class Scenes;
    struct Key {};

    // Tells a component under construction which object it belongs to.
    class Making {
    public:
        Making(SceneObject& object, const ComponentKind& kind);
        ~Making();

    private:
        friend class Component;
        static Making* innermost;  // a stack, as constructors may add further components

        SceneObject& _object;
        const ComponentKind& _kind;
        Making* _outer;
        Kept::Memory _memory;
    };

public:
    SceneObject(Key, std::string name);

private:
    static std::shared_ptr<SceneObject> MakeRoot(std::string name, bool isActive);

    template <class T, class... Values>
    T& Make(Values&&... values) {
        std::unique_ptr<T> made;
        {
            const Making making(*this, KindOf<T>);
            made = std::make_unique<T>(std::forward<Values>(values)...);
        }
        T& component = *made;
        Enter(std::move(made));
        return component;
    }
    void Enter(std::unique_ptr<Component> component);

    template <class Visitor>
    void VisitTree(Visitor&& visit) const {
        visit(const_cast<SceneObject&>(*this));
        for (const auto& child : _children) child->VisitTree(visit);
    }
    void RefreshActive();
    void SetActiveInTree(bool isActive, std::vector<Component*>& changed);
    void Moved();
    std::shared_ptr<SceneObject> LeaveParent();
    void TakeLook(const SceneObject& from);

    std::string _name;
    std::shared_ptr<const void> _life;
    SceneObject* _parent = nullptr;
    std::vector<std::shared_ptr<SceneObject>> _children;
    std::vector<std::unique_ptr<Component>> _components;

    glm::vec3 _position{0.0f};
    float _rotation = 0;
    glm::vec2 _scale{1.0f};
    mutable WorldPose _world;
    mutable bool _isWorldKnown = false;
    unsigned _poseVersion = 0;

    Layer _layer = Layer::Default;
    bool _isSwitchedOn = true;
    bool _isActive = false;
};

template <class T>
T* SceneObject::Find() const {
    for (const auto& component : _components)
        if (auto* found = dynamic_cast<T*>(component.get()); found && !component->IsDestroyed()) return found;
    return nullptr;
}

template <class T>
std::vector<T*> SceneObject::FindAll() const {
    std::vector<T*> all;
    for (const auto& component : _components)
        if (auto* found = dynamic_cast<T*>(component.get()); found && !component->IsDestroyed())
            all.push_back(found);
    return all;
}

template <class T>
T* SceneObject::FindBelow(bool inactiveToo) const {
    if (!inactiveToo && !_isActive) return nullptr;
    if (T* found = Find<T>()) return found;
    for (const auto& child : _children)
        if (T* found = child->FindBelow<T>(inactiveToo)) return found;
    return nullptr;
}

template <class T>
std::vector<T*> SceneObject::FindAllBelow(bool inactiveToo) const {
    std::vector<T*> all;
    VisitTree([&](SceneObject& object) {
        if (!inactiveToo && !object._isActive) return;
        for (T* found : object.FindAll<T>()) all.push_back(found);
    });
    return all;
}

template <class T>
T* SceneObject::FindAbove() const {
    for (const SceneObject* object = this; object; object = object->_parent)
        if (T* found = object->Find<T>()) return found;
    return nullptr;
}

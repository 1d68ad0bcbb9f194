#pragma once

#include <memory>
#include <vector>

class Component;
class SceneObject;

// Calls the components' frame callbacks in update order. Components may enter and leave during a phase:
// leaving takes effect at once, entering with the next phase.
class FrameCallbacks {
public:
    static FrameCallbacks& Get();

    FrameCallbacks() = default;
    FrameCallbacks(const FrameCallbacks&) = delete;
    FrameCallbacks& operator=(const FrameCallbacks&) = delete;
    ~FrameCallbacks();

    void StartNew();
    void Update();
    void PhysicsStep(float seconds);
    void LateUpdate();

    void Enter(Component& component);
    void Leave(Component& component);

    // Holds the memory of a destroyed object until FreeDestroyed, at the end of the frame.
    void KeepUntilFrameEnds(std::shared_ptr<SceneObject> destroyed);
    void FreeDestroyed();

private:
    // Sorted by update order, then by order of entry.
    class List {
    public:
        void Add(Component& component) { _entering.push_back(&component); }
        void Remove(Component& component);
        template <class Call>
        void Run(Call&& call);
        // Updates the list first, so that components that have left don't count.
        bool IsEmpty() {
            TakeIn();
            return _components.empty();
        }

    private:
        void TakeIn();

        std::vector<Component*> _components;  // null where one has left
        std::vector<Component*> _entering;
        bool _hasGaps = false;
    };

    List _new, _updated, _stepped, _lateUpdated;
    std::vector<std::shared_ptr<SceneObject>> _destroyed;
};

#pragma once

#include <memory>
#include <vector>

class Component;
class SceneObject;

// Who is called in a frame, and in which order. Components enter and leave while the calls go on: who leaves
// is not called any more, who enters is called from the next phase on.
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
    // Components by their update order; those of one order as they entered.
    class List {
    public:
        void Add(Component& component) { _entering.push_back(&component); }
        void Remove(Component& component);
        template <class Call>
        void Run(Call&& call);
        // Tidies up first, so that what has left does not count.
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

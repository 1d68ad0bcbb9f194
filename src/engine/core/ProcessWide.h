#pragma once

#include <memory>

// Destroys all process-wide state, newest first, so that each test starts like a fresh process. Must not be
// called from within a task, a tween or an event.
void ResetProcessWide();

class ProcessWideBase {
protected:
    constexpr ProcessWideBase() = default;
    ~ProcessWideBase() = default;

    void Enlist();
    virtual void End() = 0;

private:
    friend void ResetProcessWide();

    ProcessWideBase* _madeBefore = nullptr;
};

// A lazily created singleton: `static ProcessWide<Router> router; router->Publish(…);` Static destruction
// leaves it alone, so destructors that run at exit may still use it.
template <class T>
class ProcessWide final : ProcessWideBase {
public:
    constexpr ProcessWide() {}
    ~ProcessWide() {}
    ProcessWide(const ProcessWide&) = delete;
    ProcessWide& operator=(const ProcessWide&) = delete;

    T& operator*() {
        if (!_isMade) {
            std::construct_at(&_value);
            _isMade = true;
            Enlist();
        }
        return _value;
    }
    T* operator->() { return &**this; }

private:
    void End() override {
        std::destroy_at(&_value);
        _isMade = false;
    }

    bool _isMade = false;
    union {
        T _value;
    };
};

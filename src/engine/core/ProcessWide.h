#pragma once

#include <memory>

// Ends all state of the run, last made first, so that a test begins as a fresh process does. Not to be called
// from within a task, a tween or an event.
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

// State of the whole run, made at its first use: `static ProcessWide<Router> router; router->Publish(…);`
// It outlives every static object, so destructors that run at exit may still use it.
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

#pragma once

#include <memory>
#include <optional>
#include <utility>

// Base of every class with member coroutines. A running coroutine holds its owner's memory, so `this` stays
// valid after each wait even if the owner was destroyed or disposed meanwhile. Whoever makes the object
// decides what that memory is: the scene object's, a container scope's, or the object's own (MakeKept).
class Kept {
public:
    std::shared_ptr<void> HoldMemory() const { return _memory.lock(); }

    // While one of these lives, all Kept objects that are constructed belong to its memory, members included.
    class Memory {
    public:
        explicit Memory(std::weak_ptr<void> memory) : _outer(std::exchange(Current(), std::move(memory))) {}
        ~Memory() { Current() = std::move(_outer); }
        Memory(const Memory&) = delete;
        Memory& operator=(const Memory&) = delete;

    private:
        friend class Kept;
        static std::weak_ptr<void>& Current();

        std::weak_ptr<void> _outer;
    };

protected:
    Kept() : _memory(Memory::Current()) {}
    Kept(const Kept&) : Kept() {}
    Kept& operator=(const Kept&) { return *this; }
    ~Kept() = default;

private:
    std::weak_ptr<void> _memory;
};

// Makes a shared object whose coroutines hold the object itself.
template <class T, class... Args>
std::shared_ptr<T> MakeKept(Args&&... args) {
    const auto home = std::make_shared<std::optional<T>>();
    const Kept::Memory memory(home);
    home->emplace(std::forward<Args>(args)...);
    return std::shared_ptr<T>(home, &**home);
}

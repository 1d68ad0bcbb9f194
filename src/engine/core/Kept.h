#pragma once

#include <memory>
#include <optional>
#include <utility>

// Base of every class with member coroutines. A running coroutine keeps its owner's memory alive, so `this`
// stays valid after each wait even if the owner was destroyed meanwhile.
//
// The memory is that of the scene object, of the container scope, or of the object itself (MakeKept).
class Kept {
public:
    std::shared_ptr<void> HoldMemory() const { return _memory.lock(); }

    // While it exists, all Kept objects that are constructed belong to this memory, members included.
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

// Like std::make_shared, for an object that is kept alive by its own coroutines.
template <class T, class... Args>
std::shared_ptr<T> MakeKept(Args&&... args) {
    const auto home = std::make_shared<std::optional<T>>();
    const Kept::Memory memory(home);
    home->emplace(std::forward<Args>(args)...);
    return std::shared_ptr<T>(home, &**home);
}

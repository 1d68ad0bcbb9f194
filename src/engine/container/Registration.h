#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/container/Resolver.h"

#include <cstddef>
#include <functional>
#include <memory>
#include <vector>

// One service of a scope: its types, and how it is created. Type-erased, because templates instantiated for
// hundreds of services would slow down the build.
class Registration {
public:
    using Cast = void* (*)(void* service);

    explicit Registration(TypeKey type) : type(type) {}
    Registration(const Registration&) = delete;
    Registration& operator=(const Registration&) = delete;

    void Answer(TypeKey kind, Cast cast) { _kinds.push_back({kind, cast}); }
    bool AnswersTo(TypeKey kind) const;
    // Entry points are created with their scope, not lazily.
    bool IsEntryPoint() const;
    template <class Visitor>
    void ForEachKind(Visitor visit) const {
        for (const Kind& kind : _kinds) visit(kind.key);
    }

    // The service cast to one of its types. Null if it isn't created yet or not registered as that type.
    void* As(TypeKey kind) const;
    template <class T>
    T* As() const {
        return static_cast<T*>(As(KeyOf<T>()));
    }

    bool IsMade() const { return _service != nullptr; }
    void Create(Resolver& from);
    void Dispose();
    void Free();

    const TypeKey type;
    // Creates the service and returns its address. `memory` has the size below, or is null if that is 0.
    std::function<void*(void* memory, Resolver& from)> make;
    std::size_t size = 0;
    void (*free)(void* memory) = nullptr;
    // Finds the IDisposable of a service whose static type doesn't derive from it.
    IDisposable* (*findDisposable)(void* service) = nullptr;
    // Not owned, so never disposed. The memory of a Kept object still lasts as long as the scope's.
    bool livesElsewhere = false;
    std::shared_ptr<void> keptMemory;

private:
    struct Kind {
        TypeKey key;
        Cast cast;
    };

    std::vector<Kind> _kinds;
    std::unique_ptr<std::max_align_t[]> _memory;
    void* _service = nullptr;
    bool _isBeingMade = false;
};

#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/container/Resolver.h"

#include <cstddef>
#include <functional>
#include <memory>
#include <vector>

// One service of a scope: what it answers to and how it is made. It knows types only by keys and plain
// functions: there are hundreds of services, and each type that a template gets to see costs the build.
class Registration {
public:
    using Cast = void* (*)(void* service);

    explicit Registration(TypeKey type) : type(type) {}
    Registration(const Registration&) = delete;
    Registration& operator=(const Registration&) = delete;

    void Answer(TypeKey kind, Cast cast) { _kinds.push_back({kind, cast}); }
    bool AnswersTo(TypeKey kind) const;
    // Made when the scope is built, not at its first use.
    bool IsEntryPoint() const;
    template <class Visitor>
    void ForEachKind(Visitor visit) const {
        for (const Kind& kind : _kinds) visit(kind.key);
    }

    // The service as one of its kinds; null when it is not made yet or not of that kind.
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
    // Makes the service, within memory of this size if it needs some, and tells where it is.
    std::function<void*(void* memory, Resolver& from)> make;
    std::size_t size = 0;
    void (*free)(void* memory) = nullptr;
    // For services behind an interface that says nothing of their end.
    IDisposable* (*findDisposable)(void* service) = nullptr;
    // An object that lives elsewhere is never disposed, but its memory stays as long as the scope's.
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

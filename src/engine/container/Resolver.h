#pragma once

#include "engine/core/TypeKey.h"

#include <memory>
#include <string>
#include <vector>

// Finds services, in the nearest scope that has any of the requested type. Lists never mix scopes.
class Resolver {
public:
    // Returns the service registered last, or throws if there is none.
    template <class T>
    T& Get() {
        return *static_cast<T*>(GetService(KeyOf<T>()));
    }
    template <class T>
    void Fill(T*& service) {
        service = &Get<T>();
    }
    // Returns null if there is none.
    template <class T>
    T* Find() {
        return static_cast<T*>(FindService(KeyOf<T>()));
    }
    // All services of a type, in the order of registration. May be empty.
    template <class T>
    const std::vector<T*>& All() {
        return *static_cast<const std::vector<T*>*>(FindList(KeyOf<T>(), &MakeList<T>, true));
    }
    // Like All(), but ignores the parent scopes.
    template <class T>
    const std::vector<T*>& Own() {
        return *static_cast<const std::vector<T*>*>(FindList(KeyOf<T>(), &MakeList<T>, false));
    }

    // While it exists, errors about missing services name `who` as the one that needs them.
    class Asking {
    public:
        explicit Asking(std::string who);
        ~Asking();
        Asking(const Asking&) = delete;
        Asking& operator=(const Asking&) = delete;

        static std::string Who();

    private:
        std::string _who;
        Asking* _outer;
    };

protected:
    using ListMaker = std::shared_ptr<const void> (*)(const std::vector<void*>& services);

    ~Resolver() = default;

    void* GetService(TypeKey kind);
    virtual void* FindService(TypeKey kind) = 0;
    virtual const void* FindList(TypeKey kind, ListMaker make, bool alsoInParents) = 0;
    virtual std::string Name() const = 0;

private:
    template <class T>
    static std::shared_ptr<const void> MakeList(const std::vector<void*>& services) {
        auto list = std::make_shared<std::vector<T*>>(services.size());
        for (std::size_t i = 0; i < services.size(); ++i) (*list)[i] = static_cast<T*>(services[i]);
        return list;
    }
};

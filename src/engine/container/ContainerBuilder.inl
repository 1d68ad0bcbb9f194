// The template members of ContainerBuilder. Included by Container.h.

#include "engine/container/ServiceArgument.h"

#include <tuple>

template <class T>
Registration& ContainerBuilder::Enter() {
    Registration& entered = EnterType(KeyOf<T>());
    Registered<T> registered(entered);
    registered.template As<T>();
    if constexpr (std::is_convertible_v<T*, IInitializable*>) registered.template As<IInitializable>();
    if constexpr (std::is_convertible_v<T*, IPostInitializable*>)
        registered.template As<IPostInitializable>();
    if constexpr (std::is_convertible_v<T*, IRouteHandler*>) registered.template As<IRouteHandler>();
    if constexpr (std::is_convertible_v<T*, IStartable*>) registered.template As<IStartable>();
    if constexpr (std::is_convertible_v<T*, IAsyncStartable*>) registered.template As<IAsyncStartable>();
    if constexpr (std::is_convertible_v<T*, ITickable*>) registered.template As<ITickable>();
    if constexpr (std::is_convertible_v<T*, IDisposable*>) registered.template As<IDisposable>();
    return entered;
}

template <class T, class... Values>
Registered<T> ContainerBuilder::Add(Values&&... values) {
    static_assert(alignof(T) <= alignof(std::max_align_t));
    Registration& entered = Enter<T>();
    entered.size = sizeof(T);
    entered.free = [](void* memory) { std::destroy_at(static_cast<T*>(memory)); };
    if constexpr (sizeof...(Values) == 0) {
        entered.make =
            +[](void* memory, Resolver& from) -> void* { return ServiceConstructor<T>::Call(memory, from); };
    } else {
        // Shared, because std::function requires a copyable callable.
        const auto held =
            std::make_shared<std::tuple<std::decay_t<Values>...>>(std::forward<Values>(values)...);
        entered.make = [held](void* memory, Resolver& from) -> void* {
            return std::apply(
                [&](auto&... value) {
                    return ServiceConstructor<T, std::decay_t<Values>...>::Call(memory, from,
                                                                                std::move(value)...);
                },
                *held);
        };
    }
    return Registered<T>(entered);
}

template <class Function>
auto ContainerBuilder::AddMade(Function function) {
    using Made = std::invoke_result_t<Function&, Resolver&>;
    if constexpr (std::is_reference_v<Made>) {
        using T = std::remove_reference_t<Made>;
        Registration& entered = Enter<T>();
        entered.livesElsewhere = true;
        entered.make = [function = std::move(function)](void*, Resolver& from) mutable -> void* {
            return &function(from);
        };
        return Registered<T>(entered);
    } else {
        using T = typename Made::element_type;
        Registration& entered = Enter<T>();
        entered.size = sizeof(Made);
        entered.free = [](void* memory) { std::destroy_at(static_cast<Made*>(memory)); };
        entered.make = [function = std::move(function)](void* memory, Resolver& from) mutable -> void* {
            return std::construct_at(static_cast<Made*>(memory), function(from))->get();
        };
        if constexpr (std::is_polymorphic_v<T>)
            entered.findDisposable = [](void* service) {
                return dynamic_cast<IDisposable*>(static_cast<T*>(service));
            };
        return Registered<T>(entered);
    }
}

template <class T>
Registered<T> ContainerBuilder::AddExisting(T& object) {
    Registration& entered = Enter<T>();
    entered.livesElsewhere = true;
    entered.make = [service = &object](void*, Resolver&) -> void* { return service; };
    const Kept* kept = nullptr;
    if constexpr (std::is_convertible_v<T*, const Kept*>)
        kept = &object;
    else if constexpr (std::is_polymorphic_v<T>)
        kept = dynamic_cast<const Kept*>(&object);
    if (kept) entered.keptMemory = kept->HoldMemory();
    return Registered<T>(entered);
}

#pragma once

#include "SharedCode/Configs/ConfigLibrary.h"
#include "framework/records/TypeSerializer.h"

#include <fmt/format.h>

// A member of a record that refers to an item of the game configuration. Only the id is stored, so after
// reading, ResolveRefs has to find the items.
template <class Info>
struct ConfigRef {
    using Key = typename ConfigLibrary<Info>::Key;

    Key id;
    std::shared_ptr<const Info> item{};

    // Throws for a reference that isn't resolved.
    const Info& operator*() const {
        if (!item)
            throw std::logic_error(
                fmt::format("The reference to {} '{}' is not resolved", TypeName<Info>(), id.ToString()));
        return *item;
    }
    const Info* operator->() const { return &**this; }
};

template <class Info>
struct TypeSerializer::Wire<ConfigRef<Info>> {
    using Key = typename ConfigRef<Info>::Key;
    static constexpr WireKind kind = Wire<Key>::kind;
    static void Write(TaggedBinaryWriter& writer, const ConfigRef<Info>& ref) {
        Wire<Key>::Write(writer, ref.id);
    }
    static ConfigRef<Info> Read(TaggedBinaryReader& reader) { return {.id = Wire<Key>::Read(reader)}; }
};

// Calls visit(reference) for every reference in a record and its lists.
template <class Info>
void TraverseMetaRefs(ConfigRef<Info>& ref, const auto& visit) {
    if (ref.id) visit(ref);
}
template <class T>
void TraverseMetaRefs(std::optional<std::vector<T>>& list, const auto& visit) {
    if (list)
        for (T& element : *list) TraverseMetaRefs(element, visit);
}
template <class T>
void TraverseMetaRefs(T& value, const auto& visit) {
    if constexpr (Record<T>)
        ForEachMember<T>([&](const auto& member) { TraverseMetaRefs(member.Of(value), visit); });
}

// Sets the items of all references. Those that the configuration lacks become null.
template <class T, Record Config>
void ResolveRefs(T& value, const Config& config) {
    TraverseMetaRefs(value, [&]<class Info>(ConfigRef<Info>& ref) {
        ForEachMember<Config>([&](const auto& entry) {
            if constexpr (std::same_as<std::remove_cvref_t<decltype(entry.Of(config))>, ConfigLibrary<Info>>)
                ref.item = entry.Of(config).Find(ref.id);
        });
    });
}

#pragma once

#include "SharedCode/Configs/ConfigLibrary.h"
#include "engine/core/TypeKey.h"
#include "framework/records/TypeSerializer.h"

#include <fmt/format.h>

#include <functional>

// Finds items of a game configuration by their keys. While it exists, references are resolved as they are
// read.
class ConfigResolver {
public:
    template <Record Config>
    explicit ConfigResolver(const Config& config)
        : _find([&config](TypeKey library, const std::string& key) {
              std::shared_ptr<const void> found;
              ForEachMember<Config>([&]<class Member>(const Member& entry) {
                  using Library = typename Member::ValueType;
                  if constexpr (requires { typename Library::Key; })
                      if (KeyOf<Library>() == library)
                          found = entry.Of(config).Find(typename Library::Key(key));
              });
              return found;
          }),
          _outer(std::exchange(_current, this)) {}
    ~ConfigResolver() { _current = _outer; }
    ConfigResolver(const ConfigResolver&) = delete;
    ConfigResolver& operator=(const ConfigResolver&) = delete;

    static const ConfigResolver* Current() { return _current; }

    // Null if the configuration has no such item.
    template <class Info>
    std::shared_ptr<const Info> Find(const typename ConfigLibrary<Info>::Key& key) const {
        return std::static_pointer_cast<const Info>(_find(KeyOf<ConfigLibrary<Info>>(), key.ToString()));
    }

private:
    static inline const ConfigResolver* _current = nullptr;

    std::function<std::shared_ptr<const void>(TypeKey library, const std::string& key)> _find;
    const ConfigResolver* _outer;
};

// A member of a record that refers to an item of the game configuration. Only the id is stored. Read without
// a resolver, the reference stays unresolved until ResolveRefs.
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
    static ConfigRef<Info> Read(TaggedBinaryReader& reader) {
        Key id = Wire<Key>::Read(reader);
        const auto* const resolver = ConfigResolver::Current();
        auto item = resolver && id ? resolver->Find<Info>(id) : nullptr;
        return {std::move(id), std::move(item)};
    }
};

// A member that is itself an item of the game configuration. Only its key is stored, so reading it needs a
// resolver.
template <class Info>
struct ConfigItem {
    std::shared_ptr<const Info> item;
};

template <class Info>
struct TypeSerializer::Wire<ConfigItem<Info>> {
    using Ref = ConfigRef<Info>;
    static constexpr WireKind kind = Wire<Ref>::kind;
    static void Write(TaggedBinaryWriter& writer, const ConfigItem<Info>& member) {
        Wire<Ref>::Write(writer, member.item ? Ref{ConfigLibrary<Info>::KeyOf(*member.item)} : Ref());
    }
    static ConfigItem<Info> Read(TaggedBinaryReader& reader) {
        Ref ref = Wire<Ref>::Read(reader);
        if (ref.id && !ConfigResolver::Current())
            reader.Fail(
                fmt::format("Trying to deserialize a config data reference to '{}' (type {}), but "
                            "reference resolver is null. Use a ConfigRef to read it while the "
                            "configuration loads.",
                            ref.id.ToString(), TypeName<Info>()));
        return {std::move(ref.item)};
    }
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
    const ConfigResolver resolver(config);
    TraverseMetaRefs(value,
                     [&]<class Info>(ConfigRef<Info>& ref) { ref.item = resolver.Find<Info>(ref.id); });
}

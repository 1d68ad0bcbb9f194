/*
 * Encodes values as binary and reads them back, driven by their static types. ToTaggedBinary
 * writes a kind byte and passes the value to the Wire specialisation for its type;
 * FromTaggedBinary checks that kind before reading. Records go through a MemberTable that is built
 * once per type, and the functions in its entries lead back to Wire for nested values. One writer
 * or reader travels through the whole recursion and carries the form and the nesting depth. Write
 * and Read of a Wire must change together, because they have to agree on the order of the bytes.
 */
#pragma once

#include "engine/core/TypeName.h"
#include "framework/records/Record.h"
#include "framework/records/StringId.h"
#include "framework/records/TaggedBinary.h"
#include "framework/records/TypeCodes.h"
#include "framework/time/DateTime.h"

#include <concepts>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

// Implementation of TaggedBinary.h. Include it only where it is instantiated for a module's records.

// The byte that precedes a value and defines its layout.
enum class WireKind : std::uint8_t {
    // These numbers are written into the data as they are, so changing one makes existing data
    // unreadable.
    VarInt = 2,
    Float64 = 11,
    String = 12,
    AbstractStruct = 14,
    NullableStruct = 15,
    Struct = 16,
    EndStruct = 17,
    ValueCollection = 18,
    KeyValueCollection = 19,
};

class TaggedBinaryWriter {
public:
    explicit TaggedBinaryWriter(BinaryForm form) : _form(form) {}

    void Byte(std::uint8_t byte) { _bytes.push_back(static_cast<char>(byte)); }
    void Kind(WireKind kind) { Byte(static_cast<std::uint8_t>(kind)); }
    void Unsigned(std::uint64_t value);
    void Signed(std::int64_t value);
    void Double(double value);
    void Text(std::string_view text);
    void NoText() { Signed(-1); }
    // Throws for a count that the reader would reject.
    void Count(std::size_t count);

    // Treats the form and the mask as bits and omits the member if they overlap. A form of 2 with
    // a mask of 6 gives 2, so the member is left out; with a mask of 4 it gives 0, so the member
    // is written.
    bool Writes(int leftOutOf) const { return (static_cast<int>(_form) & leftOutOf) == 0; }
    // Moves the buffer out, so this is the last call on a writer.
    std::string Take() { return std::move(_bytes); }

    int depth = 0;

private:
    BinaryForm _form;
    std::string _bytes;
};

class TaggedBinaryReader {
public:
    struct MemberHeader {
        WireKind kind;
        std::int64_t tag;
        std::size_t offset;
    };

    // Keeps only a view, so the owner of the bytes must outlive the reader.
    TaggedBinaryReader(std::string_view bytes, BinaryForm form) : _bytes(bytes), _form(form) {}

    std::uint8_t Byte();
    // The cast accepts a byte that matches no enumerator. The Wire types therefore pass the result
    // to Expect before they read elements.
    WireKind Kind() { return static_cast<WireKind>(Byte()); }
    std::uint64_t Unsigned();
    std::int64_t Signed();
    double Double();
    std::optional<std::string_view> Text();
    // None for a null collection. A count that exceeds the remaining bytes fails before memory is allocated.
    std::optional<std::size_t> Count();

    // None at the end of the member list.
    std::optional<MemberHeader> Member();
    void Skip(WireKind kind, std::size_t kindOffset);
    void ExpectEnd() const;

    bool Reads(int leftOutOf) const { return (static_cast<int>(_form) & leftOutOf) == 0; }
    void Expect(WireKind expected, WireKind found, std::string_view typeName) const;
    // Adds the record and member being read to the message.
    [[noreturn]] void Fail(std::string_view message) const;

    std::size_t Offset() const { return _offset; }

    int depth = 0;
    std::string_view record, member;  // being read, for Fail's message

private:
    std::string_view Take(std::size_t size);
    void SkipMembers();

    std::string_view _bytes;
    BinaryForm _form;
    std::size_t _offset = 0;
};

// Limits the nesting of member lists and skipped values, so that malicious data can't overflow the stack.
class NestingLevel {
public:
    explicit NestingLevel(int& depth);
    // Also runs when an exception unwinds the scope, so a failure in a nested value leaves the
    // count balanced.
    ~NestingLevel() { --_depth; }
    // A copy would lower the depth a second time for the same level.
    NestingLevel(const NestingLevel&) = delete;
    NestingLevel& operator=(const NestingLevel&) = delete;

private:
    int& _depth;
};

namespace TypeSerializer {

// The forms that omit a member with this attribute.
template <class Attribute>
constexpr int LeftOutBy() {
    // An attribute that declares no mask adds no bits, so it has no influence on the forms.
    if constexpr (requires { Attribute::leftOutOf; })
        return Attribute::leftOutOf;
    else
        return 0;
}
// Masks of 1 and 4 combine to 5. The leading 0 makes the fold valid for a member without
// attributes, which no form omits.
template <class... Attributes>
constexpr int LeftOutOf = (0 | ... | LeftOutBy<Attributes>());

// Since `last` starts at 0, the first tag must be at least 1. Gaps are allowed: 1, 3, 4 passes,
// while 1, 3, 3 fails at the repeated tag.
template <Record T>
constexpr bool TagsRise() {
    int last = 0;
    bool rise = true;
    ForEachMember<T>([&](const auto& member) {
        rise = rise && member.tag > last;
        last = member.tag;
    });
    return rise;
}

// Binary encoding of a type: its kind, and functions to write and read a value.
template <class T>
struct Wire;

// Records are written and read through a table of their members, because separate code for every record would
// add minutes of compile time.
struct MemberEntry {
    std::string_view name;
    std::string_view typeName;
    int tag;
    int leftOutOf;
    // Distance from the start of the record. It is the same for each instance, which lets one
    // table serve them all.
    std::size_t offset;
    WireKind kind;
    // Both functions take an untyped pointer, which must point to a member of exactly the type
    // that the entry was made for.
    void (*write)(TaggedBinaryWriter& writer, const void* value);
    void (*read)(TaggedBinaryReader& reader, void* value);
};
struct MemberTable {
    std::string_view recordName;
    std::vector<MemberEntry> members;
};
// `record` must be an object of the type that the table describes, since nothing here can check
// it. The typed overloads below guarantee the match.
void SerializeMembers(TaggedBinaryWriter& writer, const MemberTable& table, const void* record);
void DeserializeMembers(TaggedBinaryReader& reader, const MemberTable& table, void* record);

// Gives all member types the same signature, so that a MemberEntry can hold a plain function
// pointer. The type is lost in `value` and restored by the cast, which checks nothing.
template <class T>
void WriteValue(TaggedBinaryWriter& writer, const void* value) {
    Wire<T>::Write(writer, *static_cast<const T*>(value));
}
template <class T>
void ReadValue(TaggedBinaryReader& reader, void* value) {
    *static_cast<T*>(value) = Wire<T>::Read(reader);
}

template <class T, class Type, class... Attributes>
MemberEntry EntryOf(const T& record, const RecordMember<T, Type, Attributes...>& member) {
    return {.name = member.name,
            .typeName = TypeName<Type>(),
            .tag = member.tag,
            .leftOutOf = LeftOutOf<Attributes...>,
            .offset = OffsetIn(record, member),
            .kind = Wire<Type>::kind,
            .write = &WriteValue<Type>,
            .read = &ReadValue<Type>};
}

template <class T>
MemberTable MakeTable() {
    // Needed only to measure offsets. The entries keep no pointer to it, so it may end with this
    // function, but T must be default-constructible.
    const T record{};
    const auto makeTable = [&](const auto&... members) {
        return MemberTable{TypeName<T>(), {EntryOf(record, members)...}};
    };
    // Unpacks the tuple of members into one argument list, so the entries keep its order, which
    // TagsRise has checked to be ascending by tag.
    return std::apply(makeTable, MembersOf<T>);
}

template <Record T>
const MemberTable& TableOf() {
    static_assert(TagsRise<T>(), "each member needs a tag above that of the member before it");
    // Built on first use and then shared; the language makes this initialisation thread-safe.
    // Tables of nested records aren't built along with it, because the entries hold only addresses
    // of functions, which call TableOf when they run.
    static const MemberTable table = MakeTable<T>();
    return table;
}

template <Record T>
void SerializeMembers(TaggedBinaryWriter& writer, const T& record) {
    SerializeMembers(writer, TableOf<T>(), &record);
}
template <Record T>
void DeserializeMembers(TaggedBinaryReader& reader, T& record) {
    DeserializeMembers(reader, TableOf<T>(), &record);
}

// bool also satisfies std::integral, but this full specialisation takes precedence. It writes one
// byte, 0 or 1, and reads each non-zero byte as true.
template <>
struct Wire<bool> {
    static constexpr WireKind kind = WireKind::VarInt;
    static void Write(TaggedBinaryWriter& writer, bool value) { writer.Byte(value); }
    static bool Read(TaggedBinaryReader& reader) { return reader.Byte() != 0; }
};

template <std::integral T>
struct Wire<T> {
    static constexpr WireKind kind = WireKind::VarInt;
    static void Write(TaggedBinaryWriter& writer, T value) {
        // Signed and unsigned types share the kind VarInt, so the kind check doesn't notice when a
        // member changes from one to the other.
        if constexpr (std::signed_integral<T>)
            writer.Signed(value);
        else
            writer.Unsigned(value);
    }
    static T Read(TaggedBinaryReader& reader) {
        const auto value = [&] {
            if constexpr (std::signed_integral<T>)
                return reader.Signed();
            else
                return reader.Unsigned();
        }();
        // Must precede the cast, which would silently drop the high bits: 300 read into a
        // std::uint8_t fails here instead of becoming 44.
        if (!std::in_range<T>(value)) reader.Fail(fmt::format("{} is too large for its member", value));
        return static_cast<T>(value);
    }
};

// Values without an enumerator in this build are preserved.
template <class T>
requires std::is_enum_v<T>
struct Wire<T> : Wire<std::int32_t> {
    // Values travel as std::int32_t. The equal underlying type means that the casts in both
    // directions lose nothing.
    static_assert(std::is_same_v<std::underlying_type_t<T>, std::int32_t>);
    static void Write(TaggedBinaryWriter& writer, T value) {
        writer.Signed(static_cast<std::int32_t>(value));
    }
    static T Read(TaggedBinaryReader& reader) { return static_cast<T>(Wire<std::int32_t>::Read(reader)); }
};

template <>
struct Wire<double> {
    static constexpr WireKind kind = WireKind::Float64;
    static void Write(TaggedBinaryWriter& writer, double value) { writer.Double(value); }
    static double Read(TaggedBinaryReader& reader) { return reader.Double(); }
};

// Keeps an unset text apart from an empty one: the first is written by NoText and read back as
// nullopt.
template <>
struct Wire<std::optional<std::string>> {
    static constexpr WireKind kind = WireKind::String;
    static void Write(TaggedBinaryWriter& writer, const std::optional<std::string>& text) {
        if (text)
            writer.Text(*text);
        else
            writer.NoText();
    }
    static std::optional<std::string> Read(TaggedBinaryReader& reader) {
        const auto text = reader.Text();
        if (!text) return std::nullopt;
        // Copies the characters, because the view doesn't own them and the result may outlive the
        // bytes.
        return std::string(*text);
    }
};

template <StringIdType T>
struct Wire<T> {
    static constexpr WireKind kind = WireKind::String;
    static constexpr std::size_t longest = 1024;

    static void Write(TaggedBinaryWriter& writer, const T& id) {
        // Applies the same limit as Read, so that no id is written that can't be read again: 1024
        // bytes pass, 1025 throw.
        if (id.ToString().size() > longest) throw TaggedBinaryError(TooLong(id.ToString().size()));
        if (id)
            writer.Text(id.ToString());
        else
            writer.NoText();
    }
    static T Read(TaggedBinaryReader& reader) {
        const auto text = reader.Text();
        if (text && text->size() > longest) reader.Fail(TooLong(text->size()));
        // A null text and an empty one give the same id here, unlike in an optional string.
        return T(text.value_or(std::string_view()));
    }

private:
    static std::string TooLong(std::size_t size) { return fmt::format("invalid stringid size {}", size); }
};

// TimeSpan and DateTime are encoded as a record with one member, the milliseconds. A DateTime that isn't set
// becomes the Unix epoch.
struct WireMilliseconds {
    std::int64_t milliseconds = 0;
    RECORD(WireMilliseconds, (milliseconds, 1))

    static std::int64_t ReadWithin(TaggedBinaryReader& reader, std::int64_t lowest, std::int64_t highest);
};

template <>
struct Wire<TimeSpan> {
    static constexpr WireKind kind = WireKind::Struct;
    static void Write(TaggedBinaryWriter& writer, TimeSpan span);
    static TimeSpan Read(TaggedBinaryReader& reader);
};

template <>
struct Wire<DateTime> {
    static constexpr WireKind kind = WireKind::Struct;
    static void Write(TaggedBinaryWriter& writer, const DateTime& moment);
    static DateTime Read(TaggedBinaryReader& reader);
};

template <Record T>
struct Wire<T> {
    static constexpr WireKind kind = WireKind::Struct;
    static void Write(TaggedBinaryWriter& writer, const T& record) { SerializeMembers(writer, record); }
    static T Read(TaggedBinaryReader& reader) {
        // Value-initialised, so a member that DeserializeMembers doesn't set has its default
        // value.
        T record{};
        DeserializeMembers(reader, record);
        return record;
    }
};

template <class T>
struct Wire<std::shared_ptr<const T>> {
    static constexpr WireKind kind = WireKind::NullableStruct;
    static void Write(TaggedBinaryWriter& writer, const std::shared_ptr<const T>& record) {
        // A marker byte precedes the members: 0 for null, with nothing after it, or 2 for a
        // record. Read accepts each non-zero value as a record.
        writer.Byte(record ? 2 : 0);
        if (record) SerializeMembers(writer, *record);
    }
    static std::shared_ptr<const T> Read(TaggedBinaryReader& reader) {
        if (reader.Byte() == 0) return nullptr;
        // Filled while it is still mutable; the return converts it to a pointer to const.
        auto record = std::make_shared<T>();
        DeserializeMembers(reader, *record);
        return record;
    }
};

template <AbstractRecord Base>
struct Wire<std::shared_ptr<const Base>> {
    static constexpr WireKind kind = WireKind::AbstractStruct;
    static void Write(TaggedBinaryWriter& writer, const std::shared_ptr<const Base>& value) {
        // Code 0 is reserved for null. A type with that code in TypeCodes would be read back as
        // nullptr.
        if (!value) return writer.Signed(0);
        bool known = false;
        TypeCodes<Base>::ForEach([&]<class Code>(Code) {
            // The cast also matches classes derived from the listed type, and `known` lets only
            // the first match write. If one listed type derives from another, the derived one must
            // come first, or else it is written as its base, without its own members.
            const auto* record = known ? nullptr : dynamic_cast<const typename Code::Type*>(value.get());
            if (!record) return;
            known = true;
            writer.Signed(Code::code);
            SerializeMembers(writer, *record);
        });
        if (!known)
            throw TaggedBinaryError(
                fmt::format("Unknown derived type of {0}: {1}. Its code belongs in TypeCodes<{0}>.",
                            TypeName<Base>(), ClassName(*value)));
    }
    static std::shared_ptr<const Base> Read(TaggedBinaryReader& reader) {
        const std::int64_t code = reader.Signed();
        if (code == 0) return nullptr;
        std::shared_ptr<const Base> value;
        // Turns the code, known only at run time, into a static type by comparing it with each
        // entry. Only the matching entry creates a record and consumes bytes.
        TypeCodes<Base>::ForEach([&]<class Code>(Code) {
            if (code != Code::code) return;
            auto record = std::make_shared<typename Code::Type>();
            DeserializeMembers(reader, *record);
            value = std::move(record);
        });
        // make_shared never returns null, so a null value here means that no entry had the code.
        if (!value) reader.Fail(fmt::format("Unknown derived type of {}: {}", TypeName<Base>(), code));
        return value;
    }
};

template <class T>
struct Wire<std::optional<std::vector<T>>> {
    static constexpr WireKind kind = WireKind::ValueCollection;
    static void Write(TaggedBinaryWriter& writer, const std::optional<std::vector<T>>& list) {
        // The -1 takes the place of the count and nothing follows it, whereas an empty list writes
        // a count of 0 and the element kind.
        if (!list) return writer.Signed(-1);
        writer.Count(list->size());
        // The kind is written once for all elements. Three doubles become the count, one Float64
        // byte and three values.
        writer.Kind(Wire<T>::kind);
        for (const T& element : *list) Wire<T>::Write(writer, element);
    }
    static std::optional<std::vector<T>> Read(TaggedBinaryReader& reader) {
        const auto count = reader.Count();
        if (!count) return std::nullopt;
        reader.Expect(Wire<T>::kind, reader.Kind(), TypeName<T>());
        std::vector<T> list;
        list.reserve(*count);
        for (std::size_t i = 0; i < *count; ++i) list.push_back(Wire<T>::Read(reader));
        return list;
    }
};

template <class Key, class T>
struct Wire<std::optional<std::map<Key, T>>> {
    static constexpr WireKind kind = WireKind::KeyValueCollection;
    static void Write(TaggedBinaryWriter& writer, const std::optional<std::map<Key, T>>& map) {
        if (!map) return writer.Signed(-1);
        writer.Count(map->size());
        writer.Kind(Wire<Key>::kind);
        writer.Kind(Wire<T>::kind);
        // std::map iterates in key order, so the bytes don't depend on the order of insertion.
        for (const auto& [key, value] : *map) {
            Wire<Key>::Write(writer, key);
            Wire<T>::Write(writer, value);
        }
    }
    static std::optional<std::map<Key, T>> Read(TaggedBinaryReader& reader) {
        const auto count = reader.Count();
        if (!count) return std::nullopt;
        reader.Expect(Wire<Key>::kind, reader.Kind(), TypeName<Key>());
        reader.Expect(Wire<T>::kind, reader.Kind(), TypeName<T>());
        std::map<Key, T> map;
        for (std::size_t i = 0; i < *count; ++i) {
            // Read in a statement of its own, because the order in which function arguments are
            // evaluated is unspecified, and the key comes first in the data.
            Key key = Wire<Key>::Read(reader);
            // If the data repeats a key, the last value wins, and the map ends up smaller than the
            // count.
            map.insert_or_assign(std::move(key), Wire<T>::Read(reader));
        }
        return map;
    }
};

}  // namespace TypeSerializer

template <class T>
std::string ToTaggedBinary(const T& value, BinaryForm form) {
    TaggedBinaryWriter writer(form);
    // A member's kind stands in its header and an element's in its collection; the outermost value
    // has neither, so its kind is written here.
    writer.Kind(TypeSerializer::Wire<T>::kind);
    TypeSerializer::Wire<T>::Write(writer, value);
    return writer.Take();
}

template <class T>
T FromTaggedBinary(std::string_view bytes, BinaryForm form) {
    TaggedBinaryReader reader(bytes, form);
    reader.Expect(TypeSerializer::Wire<T>::kind, reader.Kind(), TypeName<T>());
    T value = TypeSerializer::Wire<T>::Read(reader);
    reader.ExpectEnd();
    return value;
}

// Instantiates both functions for a type; belongs in one .cpp of the module that declares it.
#define TAGGED_BINARY(T)                                          \
    template std::string ToTaggedBinary<T>(const T&, BinaryForm); \
    template T FromTaggedBinary<T>(std::string_view, BinaryForm);

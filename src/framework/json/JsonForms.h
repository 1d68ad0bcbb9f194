/*
 * Converts C++ values to JSON and back through JsonForm specialisations chosen at compile time.
 * Serialize and Deserialize are the entry points; Write and Read pass from records, lists and maps
 * to their elements until they reach plain values. A form that meets unsuitable JSON throws
 * through all levels, and Deserialize turns that into a failure, so its caller gets a complete
 * value or none.
 */
#pragma once

// JSON conversions of the types that the game stores. Included by Json.h.

#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "framework/json/Json.h"
#include "framework/records/EnumNames.h"
#include "framework/records/Record.h"
#include "framework/records/StringId.h"
#include "framework/time/DateTime.h"

#include <algorithm>
#include <concepts>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

namespace Json {

// Compares an enumerator's name with a text, as declared or in snake_case, ignoring case.
bool MeansName(std::string_view declaredName, std::string_view text);
// Makes 0.3f appear as 0.3 in the file.
double ShortestDouble(float value);
[[noreturn]] void ThrowMismatch(const JsonValue& json, std::string_view wanted);

template <class T>
JsonValue Write(const T& value) {
    return JsonForm<T>::Write(value);
}
template <class T>
T Read(const JsonValue& json) {
    return JsonForm<T>::Read(json);
}

// Judges numbers, enumerators and dates by value, pointers and optionals by whether they hold
// something, and other types by their written JSON. An optional that holds 0 is therefore not
// zero, but a nested record written as {} is. Strings need their own test, because empty() of a
// JSON string is false even for "".
template <class T>
bool IsZero(const T& value, const JsonValue& written) {
    if constexpr (std::is_enum_v<T> || std::is_arithmetic_v<T> || std::same_as<T, DateTime>)
        return value == T{};
    else if constexpr (
        requires { value == nullptr; } || requires { value == std::nullopt; })
        return !value;
    else
        return written.empty() ||
               (written.is_string() && written.template get_ref<const std::string&>().empty());
}

}  // namespace Json

template <>
struct JsonForm<bool> {
    static JsonValue Write(bool value) { return value; }
    static bool Read(const JsonValue& json) {
        if (!json.is_boolean()) Json::ThrowMismatch(json, "true or false");
        return json.get<bool>();
    }
};

// Also matches bool, but the full specialisation above takes precedence.
template <std::integral T>
struct JsonForm<T> {
    static JsonValue Write(T value) { return value; }
    static T Read(const JsonValue& json) {
        // The parser stores non-negative numbers as unsigned and negative ones as signed, so each
        // is checked in its own type before the cast. For an 8-bit unsigned type 255 fits, while
        // 256 and -1 don't. 2.0 is refused too, since it is stored as a floating-point number.
        const bool fits = json.is_number_unsigned()
                              ? std::in_range<T>(json.get<std::uint64_t>())
                              : json.is_number_integer() && std::in_range<T>(json.get<std::int64_t>());
        if (!fits) Json::ThrowMismatch(json, "a whole number in range");
        return json.get<T>();
    }
};

template <std::floating_point T>
struct JsonForm<T> {
    static JsonValue Write(T value) {
        if constexpr (std::same_as<T, float>)
            return Json::ShortestDouble(value);
        else
            return value;
    }
    // Whole numbers are accepted as well, so 3 reads as 3.0.
    static T Read(const JsonValue& json) {
        if (!json.is_number()) Json::ThrowMismatch(json, "a number");
        return json.get<T>();
    }
};

// Accepts numbers and booleans too: a remote text can be "12", which arrives unquoted.
template <>
struct JsonForm<std::string> {
    static JsonValue Write(const std::string& value) { return value; }
    static std::string Read(const JsonValue& json) {
        if (json.is_string()) return json.get<std::string>();
        if (json.is_number() || json.is_boolean()) return json.dump();
        Json::ThrowMismatch(json, "a text");
    }
};

// Reading goes through the text form, so an unquoted 12 becomes the id "12".
template <StringIdType T>
struct JsonForm<T> {
    static JsonValue Write(const T& id) { return id.ToString(); }
    static T Read(const JsonValue& json) { return T(Json::Read<std::string>(json)); }
};

template <>
struct JsonForm<DateTime> {
    static JsonValue Write(const DateTime& value) { return value.ToString(); }
    static DateTime Read(const JsonValue& json) {
        // JSON that isn't a string takes the same path as an unreadable date: no moment, then a
        // mismatch.
        const auto moment = json.is_string() ? DateTime::Parse(json.get<std::string>()) : std::nullopt;
        if (!moment) Json::ThrowMismatch(json, "a date");
        return *moment;
    }
};

// Reads names in either form, comma-separated names for combined flags, and integers.
template <NamedEnum T>
struct JsonForm<T> {
    using Number = std::underlying_type_t<T>;

    // Combined flags usually have no name of their own. They are written as their number, which
    // Read accepts.
    static JsonValue Write(T value) {
        const std::string_view name = EnumName(value);
        return name.empty() ? JsonValue(static_cast<Number>(value)) : JsonValue(SnakeCase(name));
    }
    static JsonValue WriteDeclared(T value) {
        const std::string_view name = EnumName(value);
        return name.empty() ? JsonValue(static_cast<Number>(value)) : JsonValue(name);
    }
    // A number only has to fit the underlying type; it needn't belong to a named value. A text is
    // split at its commas and the parts are joined by bitwise or, so names with the values 1 and 4
    // give 5.
    static T Read(const JsonValue& json) {
        if (!json.is_string()) return static_cast<T>(JsonForm<Number>::Read(json));
        const std::string text = json.get<std::string>();
        Number combined = 0;
        // The <= gives an empty text, or the empty part after a final comma, one pass of its own,
        // so that ReadName can reject it.
        for (std::size_t begin = 0; begin <= text.size();) {
            const std::size_t end = std::min(text.find(',', begin), text.size());
            combined = static_cast<Number>(combined |
                                           ReadName(json, std::string_view(text).substr(begin, end - begin)));
            begin = end + 1;
        }
        return static_cast<T>(combined);
    }

private:
    // Names come first, then a number within the text, such as "4". A fraction like "1.5" passes
    // the is_number test but is refused by the integer form.
    static Number ReadName(const JsonValue& json, std::string_view text) {
        for (const auto& [value, name] : EnumNames<T>)
            if (Json::MeansName(name, text)) return static_cast<Number>(value);
        const auto number = Json::Parse(text);
        if (!number || !number.Value().is_number()) Json::ThrowMismatch(json, "a name of the enumeration");
        return JsonForm<Number>::Read(number.Value());
    }
};

template <class T>
struct JsonForm<std::optional<T>> {
    static JsonValue Write(const std::optional<T>& value) {
        return value ? Json::Write(*value) : JsonValue();
    }
    static std::optional<T> Read(const JsonValue& json) {
        return json.is_null() ? std::nullopt : std::optional<T>(Json::Read<T>(json));
    }
};

// The JSON keeps no identity: an object shared by two pointers is written twice and read as two
// objects. The const of the pointed-to type is removed to find its form.
template <class T>
struct JsonForm<std::shared_ptr<T>> {
    static JsonValue Write(const std::shared_ptr<T>& value) {
        return value ? Json::Write<std::remove_const_t<T>>(*value) : JsonValue();
    }
    static std::shared_ptr<T> Read(const JsonValue& json) {
        return json.is_null() ? nullptr : std::make_shared<T>(Json::Read<std::remove_const_t<T>>(json));
    }
};

template <class T>
concept JsonMap = requires {
    typename T::mapped_type;
};
// Inserting at the end suits vectors and sets alike, and a set drops duplicates on reading.
// std::string would qualify too, but its full specialisation is chosen instead.
template <class T>
concept JsonList = !JsonMap<T> && requires(T list, typename T::value_type item) {
    list.insert(list.end(), item);
};

template <JsonList T>
struct JsonForm<T> {
    using Item = typename T::value_type;

    static JsonValue Write(const T& list) {
        JsonValue json = JsonValue::array();
        for (const Item& item : list) json.push_back(Json::Write(item));
        return json;
    }
    static T Read(const JsonValue& json) {
        if (!json.is_array()) Json::ThrowMismatch(json, "a list");
        T list;
        for (const JsonValue& item : json) list.insert(list.end(), Json::Read<Item>(item));
        return list;
    }
};

// Keys are written as their JSON text, enumerators by their declared names.
template <JsonMap T>
struct JsonForm<T> {
    using Key = typename T::key_type;

    static JsonValue Write(const T& map) {
        JsonValue json = JsonValue::object();
        for (const auto& [key, value] : map) json[KeyText(key)] = Json::Write(value);
        return json;
    }
    static T Read(const JsonValue& json) {
        if (!json.is_object()) Json::ThrowMismatch(json, "an object");
        T map;
        // Different texts can mean the same key, such as "DarkGreen" and "dark_green"; the last
        // one wins.
        for (const auto& [key, value] : json.items())
            map.insert_or_assign(ReadKey(key), Json::Read<typename T::mapped_type>(value));
        return map;
    }

private:
    // JSON keys must be texts: the number 5 becomes "5", while ids and names are used without
    // extra quotes.
    static std::string KeyText(const Key& key) {
        const JsonValue written = [&] {
            if constexpr (NamedEnum<Key>)
                return JsonForm<Key>::WriteDeclared(key);
            else
                return Json::Write(key);
        }();
        return written.is_string() ? written.template get<std::string>() : written.dump();
    }
    // Undoes KeyText. Arithmetic keys are parsed from the text first, since their forms refuse a
    // JSON string; other keys take the string as it is.
    static Key ReadKey(const std::string& text) {
        if constexpr (std::is_arithmetic_v<Key>)
            return Json::Read<Key>(Json::Parse(text).Value());
        else
            return Json::Read<Key>(text);
    }
};

template <Record T>
struct JsonForm<T> {
    static JsonValue Write(const T& record) {
        // Supplies the defaults to compare with. A non-zero value is written even if it equals its
        // default, so it survives a later change of that default.
        const T fresh{};
        JsonValue json = JsonValue::object();
        ForEachMember<T>([&](const auto& member) {
            JsonValue written = WriteMember(member, record);
            // Zero is omitted only if the constructor's default is zero too, or it would be lost on reading.
            if (Json::IsZero(member.Of(record), written) &&
                Json::IsZero(member.Of(fresh), WriteMember(member, fresh)))
                return;
            json[std::string(member.jsonName)] = std::move(written);
        });
        return json;
    }
    // Starts from the constructor's values and looks up only the declared members, so unknown ones
    // in the JSON are ignored. One member that doesn't fit makes the whole record fail.
    static T Read(const JsonValue& json) {
        if (!json.is_object()) Json::ThrowMismatch(json, "an object");
        T record{};
        ForEachMember<T>([&](const auto& member) {
            const auto found = json.find(member.jsonName);
            if (found == json.end() || found->is_null()) return;
            using Member = typename std::decay_t<decltype(member)>::ValueType;
            member.Of(record) = Json::Read<Member>(*found);
        });
        return record;
    }

private:
    // The attribute affects writing only; Read needs no such branch, because MeansName accepts
    // both spellings.
    template <class Member>
    static JsonValue WriteMember(const Member& member, const T& record) {
        using Value = typename Member::ValueType;
        if constexpr (Member::template Has<Json::DeclaredNames>)
            return JsonForm<Value>::WriteDeclared(member.Of(record));
        else
            return Json::Write<Value>(member.Of(record));
    }
};

template <class T>
std::string Json::Serialize(const T& value) {
    return Print(Write(value));
}

template <class T>
Result<T, Json::DeserializeFailure> Json::Deserialize(std::string_view text) {
    using Answer = Result<T, DeserializeFailure>;
    const auto parsed = Parse(text);
    if (!parsed) return Answer::Failure(parsed.Error());
    // Refused before Read, which would otherwise accept null for an optional or a pointer and
    // report success.
    if (parsed.Value().is_null()) return Answer::Failure({DeserializeFailure::InvalidJson});
    try {
        // The catch takes std::exception, so errors of the JSON library and of constructors become
        // failures as well as FormError.
        return Answer::Success(Read<T>(parsed.Value()));
    } catch (const std::exception& error) {
        Log::Warning("[Json] {}", error.what());
        return Answer::Failure({DeserializeFailure::InvalidJson});
    }
}

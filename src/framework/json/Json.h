#pragma once

#include "framework/Result.h"

#include <nlohmann/json.hpp>

#include <stdexcept>
#include <string>
#include <string_view>

// A parsed JSON text; objects keep the order of their members.
using JsonValue = nlohmann::ordered_json;

// The JSON conventions of all files and remote values:
// - A record's members are named as in its RECORD list. Zero values (an empty string or list, enumerator 0)
//   are omitted; missing members keep the value that the record's constructor sets.
// - Dates are ISO 8601 in UTC, enumerators are written in snake_case.
// Specialise JsonForm to support another type.
namespace Json {

struct DeserializeFailure {
    static constexpr int StringIsEmpty = 1;
    static constexpr int InvalidJson = 2;

    int code = 0;
};

// Thrown by a JsonForm that can't read its value; Deserialize logs it and returns a failure.
struct FormError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// RECORD attribute: writes an enumeration by its declared names, such as "DarkGreen".
struct DeclaredNames {};

template <class T>
std::string Serialize(const T& value);

template <class T>
Result<T, DeserializeFailure> Deserialize(std::string_view text);

// For JSON that has no matching C++ type.
Result<JsonValue, DeserializeFailure> Parse(std::string_view text);
std::string Print(const JsonValue& json);

// Whether the whole text is valid JSON of any kind.
bool IsValid(std::string_view text);
// Whether the text is empty or only white space.
bool IsBlank(std::string_view text);

}  // namespace Json

// JSON conversion of a type. Read throws Json::FormError if the JSON doesn't fit the type.
template <class T>
struct JsonForm;

#include "framework/json/JsonForms.h"

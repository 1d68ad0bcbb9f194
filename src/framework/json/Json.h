#pragma once

#include "framework/Result.h"

#include <nlohmann/json.hpp>

#include <stdexcept>
#include <string>
#include <string_view>

// A parsed JSON text; objects keep the order of their members.
using JsonValue = nlohmann::ordered_json;

// JSON text as every file and remote value of the game has it:
// - A record's members go by the names of its RECORD list. One that holds zero (no text, an empty list, the
//   first value of an enumeration) is left out; an absent one reads as what the record's constructor sets.
// - Dates are ISO 8601 in universal time, values of enumerations are snake_case names.
// Other types take part by specialising JsonForm.
namespace Json {

struct DeserializeFailure {
    static constexpr int StringIsEmpty = 1;
    static constexpr int InvalidJson = 2;

    int code = 0;
};

// Thrown by a JsonForm that cannot read its value; Deserialize logs it and answers with a failure.
struct FormError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// On a member of a record: its enumeration is written by its declared names, "DarkGreen".
struct DeclaredNames {};

template <class T>
std::string Serialize(const T& value);

template <class T>
Result<T, DeserializeFailure> Deserialize(std::string_view text);

// For what no type of ours describes.
Result<JsonValue, DeserializeFailure> Parse(std::string_view text);
std::string Print(const JsonValue& json);

// Does the whole text parse as JSON of any kind?
bool IsValid(std::string_view text);
// Is there nothing to parse?
bool IsBlank(std::string_view text);

}  // namespace Json

// How values of a type stand in JSON. Read throws Json::FormError for what does not fit.
template <class T>
struct JsonForm;

#include "framework/json/JsonForms.h"

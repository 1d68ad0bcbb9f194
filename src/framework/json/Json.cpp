#include "framework/json/Json.h"

#include "engine/core/Strings.h"

namespace Json {

bool IsBlank(std::string_view text) {
    return Trimmed(text).empty();
}

bool IsValid(std::string_view text) {
    return JsonValue::accept(text);
}

Result<JsonValue, DeserializeFailure> Parse(std::string_view text) {
    using Answer = Result<JsonValue, DeserializeFailure>;
    if (IsBlank(text)) return Answer::Failure({DeserializeFailure::StringIsEmpty});
    JsonValue json = JsonValue::parse(text, nullptr, /*allow_exceptions=*/false);
    if (json.is_discarded()) return Answer::Failure({DeserializeFailure::InvalidJson});
    return Answer::Success(std::move(json));
}

// Invalid UTF-8, such as a name cut within a character, becomes the replacement character.
std::string Print(const JsonValue& json) {
    return json.dump(-1, ' ', false, JsonValue::error_handler_t::replace);
}

}  // namespace Json

/*
 * Supports the JSON conversions with short float output, one form of mismatch error and tolerant
 * name matching.
 */
#include "framework/json/JsonForms.h"

#include "engine/core/Strings.h"

#include <charconv>

namespace Json {

// Widening 0.1f directly would print 0.10000000149011612; going through its shortest text gives
// the double 0.1.
double ShortestDouble(float value) {
    const std::string text = fmt::format("{}", value);
    double shortest = value;
    std::from_chars(text.data(), text.data() + text.size(), shortest);
    return shortest;
}

// Objects and lists appear only by their type, which keeps the message short.
void ThrowMismatch(const JsonValue& json, std::string_view wanted) {
    throw FormError(
        fmt::format("{} instead of {}", json.is_structured() ? json.type_name() : Print(json), wanted));
}

bool MeansName(std::string_view declaredName, std::string_view text) {
    const std::string name = InLowerCase(Trimmed(text));
    return name == InLowerCase(declaredName) || name == SnakeCase(declaredName);
}

}  // namespace Json

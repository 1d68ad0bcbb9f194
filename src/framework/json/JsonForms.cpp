#include "framework/json/JsonForms.h"

#include "engine/core/Strings.h"

#include <cctype>
#include <charconv>

namespace Json {

double ShortestDouble(float value) {
    const std::string text = fmt::format("{}", value);
    double shortest = value;
    std::from_chars(text.data(), text.data() + text.size(), shortest);
    return shortest;
}

void Misfit(const JsonValue& json, std::string_view wanted) {
    throw FormError(
        fmt::format("{} instead of {}", json.is_structured() ? json.type_name() : Print(json), wanted));
}

static bool IsCapital(char letter) {
    return std::isupper(static_cast<unsigned char>(letter)) != 0;
}

std::string SnakeCase(std::string_view declaredName) {
    std::string snake;
    for (std::size_t i = 0; i < declaredName.size(); ++i) {
        const char letter = declaredName[i];
        if (IsCapital(letter) && i > 0 && declaredName[i - 1] != '_') {
            // In a run of capitals ("UIAnimBase") the last one begins the next word.
            const bool endsRun =
                i + 1 < declaredName.size() && !IsCapital(declaredName[i + 1]) && declaredName[i + 1] != '_';
            if (!IsCapital(declaredName[i - 1]) || endsRun) snake += '_';
        }
        snake += letter;
    }
    return InLowerCase(snake);
}

bool MeansName(std::string_view declaredName, std::string_view text) {
    const std::string name = InLowerCase(Trimmed(text));
    return name == InLowerCase(declaredName) || name == SnakeCase(declaredName);
}

}  // namespace Json

/*
 * Checks the text of a link and splits its query into named, decoded values. From() is the way in:
 * it rejects text that isn't a link before the private constructor parses it. Lookups then read
 * the finished map.
 */
#include "app/deep-links/DeepLinkCommand.h"

#include "engine/core/Strings.h"

#include <algorithm>
#include <charconv>

// std::isalpha() depends on the locale.
static bool IsLetter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

static bool IsLink(std::string_view text) {
    const std::size_t colon = text.find(':');
    // Empty text has no colon, so it is rejected before front() is called on it.
    if (colon == std::string_view::npos || colon + 1 == text.size() || !IsLetter(text.front())) return false;
    const auto fitsScheme = [](char c) {
        return IsLetter(c) || (c >= '0' && c <= '9') || c == '+' || c == '-' || c == '.';
    };
    // The cast keeps bytes above 0x7f, as in UTF-8 text, from counting as negative and so as
    // control characters.
    const auto isVisible = [](char c) { return static_cast<unsigned char>(c) > ' ' && c != '\x7f'; };
    return std::ranges::all_of(text.substr(0, colon), fitsScheme) && std::ranges::all_of(text, isVisible);
}

// Decodes "%3B" to ";" and "+" to a space. Invalid codes are kept as they are.
static std::string Decode(std::string_view text) {
    std::string decoded;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char* code = text.data() + i + 1;
        unsigned char byte = 0;
        // Needs two characters after the percent sign: "%3B" at the very end still decodes, "%3"
        // stays as it is.
        if (text[i] == '%' && i + 2 < text.size() &&
            std::from_chars(code, code + 2, byte, 16).ptr == code + 2) {
            decoded += char(byte);
            i += 2;
        } else {
            decoded += text[i] == '+' ? ' ' : text[i];
        }
    }
    return decoded;
}

std::optional<DeepLinkCommand> DeepLinkCommand::From(std::string link) {
    if (!IsLink(link)) return std::nullopt;
    return DeepLinkCommand(std::move(link));
}

DeepLinkCommand::DeepLinkCommand(std::string link) : _deeplink(std::move(link)) {
    // Views the member, since the parameter has been moved from. The fragment is cut off first, so
    // a question mark behind "#" starts no query.
    std::string_view rest = std::string_view(_deeplink).substr(0, _deeplink.find('#'));
    const std::size_t question = rest.find('?');
    rest.remove_prefix(question == std::string_view::npos ? rest.size() : question + 1);
    while (!rest.empty()) {
        const std::string_view pair = rest.substr(0, rest.find('&'));
        rest.remove_prefix(std::min(rest.size(), pair.size() + 1));
        const std::size_t equals = std::min(pair.find('='), pair.size());
        // Split before decoding, so that "%26" or "%3D" inside a value doesn't act as a separator.
        // A name without "=" gets an empty value.
        const std::string value = Decode(pair.substr(std::min(pair.size(), equals + 1)));
        const auto [entry, isNew] =
            _parameters.try_emplace(InLowerCase(Decode(pair.substr(0, equals))), value);
        // Repeated names are joined: "A=1&a=2" gives "1,2" for "a".
        if (!isNew) entry->second += "," + value;
    }
}

std::optional<std::string> DeepLinkCommand::TryGetParamValue(std::string_view name) const {
    const auto found = _parameters.find(InLowerCase(name));
    if (found == _parameters.end() || found->second.empty()) return std::nullopt;
    return found->second;
}

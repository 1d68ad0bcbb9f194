#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

// Published on the message router when a link opens the running game: "scheme://path?name=value&…". Anybody
// can send a player such a link, so nothing in it is to be trusted.
class DeepLinkCommand {
public:
    // Nothing when the text is no link.
    static std::optional<DeepLinkCommand> From(std::string link);

    const std::string& Deeplink() const { return _deeplink; }
    // Decoded; nothing when it is missing or empty. The case of the name doesn't matter.
    std::optional<std::string> TryGetParamValue(std::string_view name) const;

private:
    explicit DeepLinkCommand(std::string link);

    std::string _deeplink;
    std::map<std::string, std::string> _parameters;  // by name in lower case
};

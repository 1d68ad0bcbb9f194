#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

// Published on the message router when a link opens the running game: "scheme://path?name=value&…". Links are
// untrusted input: anyone can send one to a player.
class DeepLinkCommand {
public:
    // nullopt if the text isn't a link.
    static std::optional<DeepLinkCommand> From(std::string link);

    const std::string& Deeplink() const { return _deeplink; }
    // The decoded value; nullopt if it is missing or empty. Names are case-insensitive.
    std::optional<std::string> TryGetParamValue(std::string_view name) const;

private:
    explicit DeepLinkCommand(std::string link);

    std::string _deeplink;
    std::map<std::string, std::string> _parameters;  // keys are in lower case
};

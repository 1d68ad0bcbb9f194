#pragma once

#include <optional>
#include <string>
#include <string_view>

class VantricClient;

// The texts that come with the game configuration, in the player's language.
class VantricLocalizationProvider {
public:
    explicit VantricLocalizationProvider(VantricClient& client) : _client(client) {}

    std::optional<std::string> TryGetTranslation(std::string_view id) const;

private:
    VantricClient& _client;
};

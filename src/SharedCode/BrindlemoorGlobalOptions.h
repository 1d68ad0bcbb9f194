#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Startup options of the backend client. The project id selects the backend and depends on the deployment, so
// the caller has to set it.
struct BrindlemoorGlobalOptions {
    static constexpr std::string_view GameMagic = "TJKe";  // prefix of all data that only this game can read

    std::string projectId;
    std::string projectName = "Brindlemoor";
    int oldestLogicVersion = 1;
    int newestLogicVersion = 1;
    int clientLogicVersion = 1;
    int clientPatchVersion = 0;
    std::string defaultLanguage = "en";
    std::vector<std::string> sharedNamespaces = {"Game.Logic"};  // of the code that client and backend share
    std::uint8_t guildInviteCodeSalt = 0x5C;
    // Optional features of the backend.
    bool enablesLocalizations = true;
    bool enablesGuilds = false;
    bool enablesPlayerLeagues = false;
};

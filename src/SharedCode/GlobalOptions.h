#pragma once

#include <string>
#include <string_view>

// What a backend client is told about this game when it starts. The project id says which backend: it belongs
// to the deployment, so whoever starts the client brings it along.
struct GlobalOptions {
    static constexpr std::string_view GameMagic = "TJKe";  // begins everything that only this game may read

    std::string projectId;
    std::string projectName = "Brindlemoor";
    int oldestLogicVersion = 1;
    int newestLogicVersion = 1;
    int clientLogicVersion = 1;
    int clientPatchVersion = 0;
    std::string defaultLanguage = "en";
};

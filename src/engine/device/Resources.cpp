/*
 * Locates the assets folder and reads shipped text files from it. The two folder paths are each
 * worked out on the first call and kept in a local static, so the search and its error message
 * happen once per run. PathOf() and ReadText() build on that result.
 */
#include "engine/device/Resources.h"

#include "engine/core/Log.h"
#include "engine/device/DataFile.h"

#include <SDL2/SDL_filesystem.h>

#include <memory>

namespace Resources {

const std::filesystem::path& ProgramFolder() {
    static const std::filesystem::path folder = [] {
        // SDL allocates this string, so SDL_free has to release it. On failure it is null, and the
        // empty path makes "assets" relative to the working directory.
        const std::unique_ptr<char, decltype(&SDL_free)> path(SDL_GetBasePath(), &SDL_free);
        return std::filesystem::path(path ? path.get() : "");
    }();
    return folder;
}

static std::filesystem::path FindFolder() {
    const std::filesystem::path beside = ProgramFolder() / "assets";
    if (std::filesystem::exists(beside)) return beside;
    const std::filesystem::path source = std::filesystem::path(SOURCE_FOLDER) / "assets";
    if (!std::filesystem::exists(source))
        Log::Error("[Resources] The assets folder is missing beside the program");
    return source;
}

const std::filesystem::path& Folder() {
    static const std::filesystem::path folder = FindFolder();
    return folder;
}

std::filesystem::path PathOf(std::string_view name) {
    return Folder() / name;
}

std::optional<std::string> ReadText(std::string_view name) {
    // The bare name comes first, so names that already carry an extension, such as "art/x.svg",
    // work too. The extension is appended, never replaced.
    for (const char* extension : {"", ".json", ".txt", ".csv"}) {
        std::filesystem::path path = PathOf(name);
        path += extension;
        if (std::filesystem::is_regular_file(path)) return DataFile(path).Read();
    }
    return std::nullopt;
}

}  // namespace Resources

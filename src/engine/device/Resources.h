#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// The files shipped with the game, by their path below assets/.
namespace Resources {

// The folder of the executable.
const std::filesystem::path& ProgramFolder();

// The assets folder beside the executable, or else the one in the source tree.
const std::filesystem::path& Folder();

std::filesystem::path PathOf(std::string_view name);

// Reads a text file by its name without extension: "Tarrowick/DeepLink". Empty if there is none.
std::optional<std::string> ReadText(std::string_view name);

}  // namespace Resources

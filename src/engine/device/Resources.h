#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

// The files that ship with the game, by their name below assets/.
namespace Resources {

// Where the program lies.
const std::filesystem::path& ProgramFolder();

// Beside the program, else in the source tree.
const std::filesystem::path& Folder();

std::filesystem::path PathOf(std::string_view name);

// A text by its name without extension: "Tarrowick/DeepLink". Nothing when there is none.
std::optional<std::string> ReadText(std::string_view name);

}  // namespace Resources

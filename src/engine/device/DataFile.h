#pragma once

#include <filesystem>
#include <string>
#include <string_view>

// One file, read and written whole. A write that is cut short leaves the old contents. What the file system
// refuses throws.
class DataFile {
public:
    explicit DataFile(std::filesystem::path path) : _path(std::move(path)) {}

    const std::filesystem::path& Path() const { return _path; }

    // Empty when there is no file.
    std::string Read() const;
    // Makes the folders above it as well. What the file holds already is not written again.
    void Write(std::string_view contents) const;
    // The last write ends beside the game. Whoever can't be sure to live on, or looks at files by other
    // means, waits for it here.
    static void FinishWrites();

private:
    std::filesystem::path _path;
};

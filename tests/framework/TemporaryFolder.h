/*
 * Gives a test a folder of its own, with reads that go through DataFile and writes that go
 * straight to the disk.
 */
#pragma once

#include "engine/device/DataFile.h"

#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>

// A temporary data folder, which is deleted with this object.
class TemporaryFolder {
public:
    TemporaryFolder() {
        // mkdtemp replaces the six X in place, so path holds the real name afterwards.
        std::string path = (std::filesystem::temp_directory_path() / "brindlemoor-XXXXXX").string();
        if (!mkdtemp(path.data())) throw std::filesystem::filesystem_error("mkdtemp", path, {});
        _path = path;
    }
    ~TemporaryFolder() {
        // Finished first, or a pending write could reach for the folder after its removal.
        DataFile::FinishWrites();
        std::filesystem::remove_all(_path);
    }
    // A copy would delete the same folder a second time.
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& Path() const { return _path; }

    std::string Read(std::string_view name) const { return DataFile(_path / name).Read(); }
    void Write(std::string_view name, std::string_view contents) const {
        // Otherwise an older pending write could replace the contents written here.
        DataFile::FinishWrites();
        std::filesystem::create_directories((_path / name).parent_path());
        std::ofstream(_path / name, std::ios::binary) << contents;
    }

private:
    std::filesystem::path _path;
};

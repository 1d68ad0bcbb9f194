#pragma once

#include <filesystem>
#include <string>

// One file, read and written whole. A write that is cut short leaves the old contents. What is written in one
// frame takes its place together: a prize and the mark that it has been taken, say.
//
// Nobody waits for a disk that takes its time: one writer takes all writes in their order, and who reads gets
// what still waits there. What the disk refuses is logged, and written as soon as it can be.
class DataFile {
public:
    explicit DataFile(std::filesystem::path path) : _path(std::move(path)) {}

    const std::filesystem::path& Path() const { return _path; }

    // Empty when there is no file. Throws when there is one that can't be read.
    std::string Read() const;
    // Makes the folders above it as well. What the file holds already is not written again.
    void Write(std::string contents) const;
    // The same for a file that could not be read: what it holds is kept beside it.
    void WriteAnew(std::string contents) const;

    // For the folder of the game's data, before anything is read from it. If the game was ended while the files
    // of a frame took their places, the rest of them does so now.
    static void Recover(const std::filesystem::path& folder);
    // For the frame loop: the writer may begin.
    static void EndFrame();
    // Whoever can't be sure to live on, or looks at files by other means, waits for the writer here. Tells
    // whether the disk has taken everything.
    static bool FinishWrites();

private:
    std::filesystem::path _path;
};

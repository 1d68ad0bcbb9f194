#pragma once

#include <filesystem>
#include <string>

// A file that is read and written as a whole. Writing is asynchronous, and atomic for all files of a frame,
// such as a reward and the flag that it was claimed.
//
// Reads return pending writes. Failed writes are logged and retried.
class DataFile {
public:
    explicit DataFile(std::filesystem::path path) : _path(std::move(path)) {}

    const std::filesystem::path& Path() const { return _path; }

    // Empty if the file doesn't exist. Throws if it can't be read.
    std::string Read() const;
    // Creates missing folders. A no-op if the file already has these contents.
    void Write(std::string contents) const;
    // The same for a file that couldn't be read: the old file is kept beside it as *.unread.
    void WriteAnew(std::string contents) const;
    void Delete() const;

    // Must be called before anything is read from the data folder. Completes the writes of a frame that was
    // interrupted by the end of the process.
    static void Recover(const std::filesystem::path& folder);
    // For the frame loop: starts writing the files of this frame.
    static void EndFrame();
    // Blocks until all writes are done: before the system may end the process, or before files are read by
    // other means. Returns false if a write failed.
    static bool FinishWrites();

private:
    std::filesystem::path _path;
};

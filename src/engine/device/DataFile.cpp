#include "engine/device/DataFile.h"

#include "engine/core/Log.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>
#include <thread>
#include <utility>

namespace {

[[noreturn]] void Fail(const char* what, const std::filesystem::path& path) {
    throw std::filesystem::filesystem_error(what, path, std::error_code(errno, std::generic_category()));
}

class OpenFile {
public:
    OpenFile(const std::filesystem::path& path, int flags)
        : _path(path), _file(open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    OpenFile(OpenFile&& other) noexcept : _path(other._path), _file(std::exchange(other._file, -1)) {}
    ~OpenFile() {
        if (_file >= 0) close(_file);
    }

    bool IsOpen() const { return _file >= 0; }

    std::string ReadAll() const {
        std::string contents;
        char block[4096];
        while (const ssize_t length = read(_file, block, sizeof block)) {
            if (length > 0)
                contents.append(block, static_cast<std::size_t>(length));
            else if (errno != EINTR)
                Fail("Cannot read", _path);
        }
        return contents;
    }
    void WriteAll(std::string_view contents) const {
        while (!contents.empty()) {
            const ssize_t length = write(_file, contents.data(), contents.size());
            if (length >= 0)
                contents.remove_prefix(static_cast<std::size_t>(length));
            else if (errno != EINTR)
                Fail("Cannot write", _path);
        }
    }
    // Returns when the contents would outlast a power cut.
    void Flush() const {
        if (fsync(_file) != 0) Log::Warning("[DataFile] {} cannot be flushed", _path.string());
    }

private:
    std::filesystem::path _path;
    int _file;
};

}  // namespace

std::string DataFile::Read() const {
    const OpenFile file(_path, O_RDONLY);
    if (file.IsOpen()) return file.ReadAll();
    if (errno == ENOENT) return {};
    Fail("Cannot open", _path);
}

// The new contents take the place of the old as a whole. Flushing them can take longer than a frame lasts,
// and the game stores something whenever a piece is let go, so a thread of its own waits for that.
void DataFile::Write(std::string_view contents) const {
    if (std::filesystem::exists(_path) && Read() == contents) return;
    if (_path.has_parent_path()) std::filesystem::create_directories(_path.parent_path());
    std::filesystem::path beside = _path;
    beside += ".new";
    OpenFile file(beside, O_WRONLY | O_CREAT | O_TRUNC);
    if (!file.IsOpen()) Fail("Cannot create", beside);
    file.WriteAll(contents);
    std::filesystem::rename(beside, _path);
    std::thread([file = std::move(file)] { file.Flush(); }).detach();
}

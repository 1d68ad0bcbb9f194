#include "engine/device/DataFile.h"

#include "engine/core/Guard.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <future>
#include <system_error>
#include <utility>

namespace {

[[noreturn]] void Fail(const char* what, const std::filesystem::path& path) {
    throw std::filesystem::filesystem_error(what, path, std::error_code(errno, std::generic_category()));
}

class OpenFile {
public:
    OpenFile(const std::filesystem::path& path, int flags)
        : _path(path), _file(open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    ~OpenFile() {
        if (_file >= 0) close(_file);
    }
    OpenFile(OpenFile&& other) noexcept
        : _path(std::move(other._path)), _file(std::exchange(other._file, -1)) {}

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
    void Flush() const {
        if (fsync(_file) != 0) Fail("Cannot flush", _path);
    }

private:
    std::filesystem::path _path;
    int _file;
};

// At most one write is under way. The end of the program waits for it, too.
std::future<void> lastWrite;

}  // namespace

void DataFile::FinishWrites() {
    if (lastWrite.valid()) Guarded("DataFile", [] { lastWrite.get(); });
}

std::string DataFile::Read() const {
    FinishWrites();
    const OpenFile file(_path, O_RDONLY);
    if (file.IsOpen()) return file.ReadAll();
    if (errno == ENOENT) return {};
    Fail("Cannot open", _path);
}

// The new contents are safe on the disk before they take the place of the old. That can take longer than a
// frame lasts, and the game stores something whenever a piece is let go, so it doesn't wait for it.
void DataFile::Write(std::string_view contents) const {
    FinishWrites();
    if (std::filesystem::exists(_path) && Read() == contents) return;
    const std::filesystem::path parent = _path.has_parent_path() ? _path.parent_path() : ".";
    std::filesystem::create_directories(parent);
    std::filesystem::path beside = _path;
    beside += ".new";
    OpenFile file(beside, O_WRONLY | O_CREAT | O_TRUNC);
    if (!file.IsOpen()) Fail("Cannot create", beside);
    file.WriteAll(contents);
    lastWrite = std::async(std::launch::async, [file = std::move(file), beside, path = _path, parent] {
        file.Flush();
        std::filesystem::rename(beside, path);
        if (const OpenFile folder(parent, O_RDONLY | O_DIRECTORY); folder.IsOpen()) folder.Flush();
    });
}

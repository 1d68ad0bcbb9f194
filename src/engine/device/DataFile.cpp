#include "engine/device/DataFile.h"

#include "engine/core/Log.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <system_error>
#include <thread>
#include <utility>
#include <vector>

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

std::string ReadFrom(const std::filesystem::path& path) {
    const OpenFile file(path, O_RDONLY);
    if (file.IsOpen()) return file.ReadAll();
    if (errno == ENOENT) return {};
    Fail("Cannot open", path);
}

struct PendingWrite {
    std::filesystem::path path;
    std::string contents;
    bool keepsOld = false;

    void Run() const;
};

// The new contents are safe on the disk before they take the place of the old.
void PendingWrite::Run() const {
    const std::filesystem::path parent = path.has_parent_path() ? path.parent_path() : ".";
    if (std::filesystem::exists(path)) {
        if (keepsOld)
            std::filesystem::rename(path, std::filesystem::path(path) += ".unread");
        else if (ReadFrom(path) == contents)
            return;
    }
    std::filesystem::create_directories(parent);
    const std::filesystem::path beside = std::filesystem::path(path) += ".new";
    {
        const OpenFile file(beside, O_WRONLY | O_CREAT | O_TRUNC);
        if (!file.IsOpen()) Fail("Cannot create", beside);
        file.WriteAll(contents);
        file.Flush();
    }
    std::filesystem::rename(beside, path);
    if (const OpenFile folder(parent, O_RDONLY | O_DIRECTORY); folder.IsOpen()) folder.Flush();
}

// Works beside the game. The end of the program waits until everything is written.
class Writer {
public:
    ~Writer() {
        {
            const std::lock_guard lock(_mutex);
            _isEnding = true;
        }
        _changed.notify_all();
        if (_thread.joinable()) _thread.join();
    }

    void Take(PendingWrite write) {
        const std::lock_guard lock(_mutex);
        if (!_thread.joinable()) _thread = std::thread([this] { Work(); });
        _writes.push_back(std::move(write));
        _changed.notify_all();
        TellFailures();
    }

    // The latest contents that wait for this file.
    std::optional<std::string> Find(const std::filesystem::path& path) {
        const std::lock_guard lock(_mutex);
        const auto found = std::find_if(_writes.rbegin(), _writes.rend(),
                                        [&](const auto& write) { return write.path == path; });
        return found != _writes.rend() ? std::optional(found->contents) : std::nullopt;
    }

    bool Finish() {
        std::unique_lock lock(_mutex);
        _changed.wait(lock, [this] { return _writes.empty(); });
        TellFailures();
        return !std::exchange(_hasFailed, false);
    }

private:
    void Work() {
        std::unique_lock lock(_mutex);
        while (true) {
            _changed.wait(lock, [this] { return !_writes.empty() || _isEnding; });
            if (_writes.empty()) return;
            const PendingWrite& next = _writes.front();  // stays there, for those who read it
            lock.unlock();
            std::string failure;
            try {
                next.Run();
            } catch (const std::exception& error) {
                failure = error.what();
            }
            lock.lock();
            if (!failure.empty()) _failures.push_back(std::move(failure));
            _writes.pop_front();
            _changed.notify_all();
        }
    }

    // The log belongs to the game's own thread.
    void TellFailures() {
        _hasFailed |= !_failures.empty();
        for (const std::string& failure : std::exchange(_failures, {})) Log::Error("[DataFile] {}", failure);
    }

    std::mutex _mutex;
    std::condition_variable _changed;
    std::deque<PendingWrite> _writes;
    std::vector<std::string> _failures;
    bool _hasFailed = false, _isEnding = false;
    std::thread _thread;
};

Writer& TheWriter() {
    static Writer writer;
    return writer;
}

}  // namespace

std::string DataFile::Read() const {
    if (auto waiting = TheWriter().Find(_path)) return *std::move(waiting);
    return ReadFrom(_path);
}

void DataFile::Write(std::string contents) const {
    TheWriter().Take({_path, std::move(contents)});
}

void DataFile::WriteAnew(std::string contents) const {
    TheWriter().Take({_path, std::move(contents), true});
}

bool DataFile::FinishWrites() {
    return TheWriter().Finish();
}

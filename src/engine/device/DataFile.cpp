#include "engine/device/DataFile.h"

#include "engine/core/Log.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <fstream>
#include <iterator>
#include <mutex>
#include <optional>
#include <string_view>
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
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;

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
    bool keepsOld = false;   // as *.unread
    bool isDeleted = false;  // right after the file was emptied
    bool isRefused = false;  // has failed before

    std::filesystem::path Folder() const { return path.has_parent_path() ? path.parent_path() : "."; }
    std::filesystem::path With(const char* ending) const { return std::filesystem::path(path) += ending; }

    // Each step returns whether the next one is needed.
    bool WriteBeside();
    bool SetOldAside();
    bool TakePlace();
    bool FlushFolder();
};

bool PendingWrite::WriteBeside() {
    const bool exists = std::filesystem::exists(path);
    if (!keepsOld && (isDeleted ? !exists : exists && ReadFrom(path) == contents)) return false;
    std::filesystem::create_directories(Folder());
    const OpenFile file(With(".new"), O_WRONLY | O_CREAT | O_TRUNC);
    if (!file.IsOpen()) Fail("Cannot create", With(".new"));
    file.WriteAll(contents);
    file.Flush();
    return true;
}

bool PendingWrite::SetOldAside() {
    if (keepsOld && std::filesystem::exists(path)) std::filesystem::rename(path, With(".unread"));
    keepsOld = false;  // a retry would replace it with the new contents
    return true;
}

bool PendingWrite::TakePlace() {
    std::filesystem::rename(With(".new"), path);
    if (isDeleted) std::filesystem::remove(path);
    return true;
}

bool PendingWrite::FlushFolder() {
    if (const OpenFile folder(Folder(), O_RDONLY | O_DIRECTORY); folder.IsOpen()) folder.Flush();
    return false;
}

// At most one write per file.
using FrameWrites = std::vector<PendingWrite>;

// Replaces an earlier write to the same file.
void Add(FrameWrites& writes, PendingWrite write) {
    std::erase_if(writes, [&](const PendingWrite& last) {
        if (last.path != write.path) return false;
        write.keepsOld |= last.keepsOld;
        write.isRefused |= last.isRefused;
        return true;
    });
    writes.push_back(std::move(write));
}

bool ShareFile(const FrameWrites& some, const FrameWrites& others) {
    return std::ranges::any_of(some, [&](const PendingWrite& write) {
        return std::ranges::count(others, write.path, &PendingWrite::path) > 0;
    });
}

// A journal of the frame's files, which exists on disk while they are renamed one after the other. If
// Recover() finds it, the process was interrupted and all new files are complete. It needn't be flushed: the
// system keeps what an ended process has written.
class FrameUnderWay {
public:
    static std::filesystem::path ListIn(const std::filesystem::path& folder) {
        return folder / "frame-under-way";
    }

    FrameUnderWay(const std::vector<PendingWrite*>& writes, const std::filesystem::path& folder) {
        if (writes.size() < 2 || folder.empty()) return;
        _list = ListIn(folder);
        const std::filesystem::path beside = std::filesystem::path(_list) += ".new";
        std::ofstream file(beside);
        for (const PendingWrite* write : writes)
            file << write->path.lexically_relative(folder).string() << '\n';
        file.close();
        // Not worth a retry: the files themselves are already written.
        std::error_code ignored;
        if (file) std::filesystem::rename(beside, _list, ignored);
    }
    ~FrameUnderWay() {
        std::error_code ignored;
        if (!_list.empty()) std::filesystem::remove(_list, ignored);
    }
    FrameUnderWay(const FrameUnderWay&) = delete;
    FrameUnderWay& operator=(const FrameUnderWay&) = delete;

private:
    std::filesystem::path _list;
};

struct Outcome {
    FrameWrites refused;
    std::vector<std::string> failures;  // the first one of each write
};

// Writes all new files before replacing any old one, so that a full disk leaves all of them unchanged.
Outcome Run(FrameWrites& writes, const std::filesystem::path& folder) {
    Outcome outcome;
    std::vector<PendingWrite*> left;
    for (PendingWrite& write : writes) left.push_back(&write);
    const auto refuse = [&outcome](PendingWrite& write) {
        write.isRefused = true;
        outcome.refused.push_back(write);
    };
    const auto doAll = [&](bool (PendingWrite::*step)()) {
        bool isFull = false;
        std::erase_if(left, [&](PendingWrite* write) {
            try {
                return !(write->*step)();
            } catch (const std::system_error& error) {
                isFull |= error.code() == std::errc::no_space_on_device;
                if (!write->isRefused) outcome.failures.emplace_back(error.what());
                refuse(*write);
                return true;
            }
        });
        if (!isFull) return;
        for (PendingWrite* write : std::exchange(left, {})) refuse(*write);
    };
    doAll(&PendingWrite::WriteBeside);
    doAll(&PendingWrite::SetOldAside);
    {
        const FrameUnderWay list(left, folder);
        doAll(&PendingWrite::TakePlace);
    }
    // One flush does for all files of a folder.
    std::ranges::sort(left, {}, &PendingWrite::Folder);
    const auto others = std::ranges::unique(left, {}, &PendingWrite::Folder);
    left.erase(others.begin(), others.end());
    doAll(&PendingWrite::FlushFolder);
    return outcome;
}

// Writes on a background thread. The destructor completes pending writes and retries failed ones once.
class Writer {
public:
    ~Writer() {
        EndFrame();
        {
            const std::lock_guard lock(_mutex);
            if (!_refused.empty()) _waiting.emplace_back();
            _isEnding = true;
        }
        _changed.notify_all();
        if (_thread.joinable()) _thread.join();
    }

    void SetFolder(const std::filesystem::path& folder) {
        const std::lock_guard lock(_mutex);
        _folder = folder;
    }
    void Take(PendingWrite write) { Add(_frame, std::move(write)); }

    void EndFrame() {
        if (_frame.empty()) return;
        const std::lock_guard lock(_mutex);
        if (!_thread.joinable()) _thread = std::thread([this] { Work(); });
        _waiting.push_back(std::exchange(_frame, {}));
        _changed.notify_all();
        LogFailures();
    }

    // The latest pending contents of this file.
    std::optional<std::string> Find(const std::filesystem::path& path) {
        std::optional<std::string> latest;
        const auto look = [&](const FrameWrites& writes) {
            for (const PendingWrite& write : writes)
                if (write.path == path) latest = write.contents;
        };
        const std::lock_guard lock(_mutex);
        look(_refused);
        std::ranges::for_each(_waiting, look);
        look(_frame);
        return latest;
    }

    bool Finish() {
        EndFrame();
        std::unique_lock lock(_mutex);
        if (!_refused.empty()) _waiting.emplace_back();
        _changed.notify_all();
        _changed.wait(lock, [this] { return _waiting.empty(); });
        LogFailures();
        return _refused.empty();
    }

private:
    void Work() {
        using std::chrono::steady_clock;
        constexpr auto RetryDelay = std::chrono::seconds(5);
        steady_clock::time_point retryAt;
        const auto isCalled = [this] { return !_waiting.empty() || _isEnding; };
        std::unique_lock lock(_mutex);
        while (true) {
            if (_refused.empty())
                _changed.wait(lock, isCalled);
            else if (!_changed.wait_until(lock, retryAt, isCalled))
                _waiting.emplace_back();
            if (_waiting.empty()) return;
            FrameWrites& next = _waiting.front();  // stays in the queue, where Find() sees it
            // Failed writes are retried on their own, for which the queue holds an empty entry, or together
            // with new writes to the same files.
            if (next.empty() || ShareFile(next, _refused))
                for (PendingWrite& write : std::exchange(next, std::exchange(_refused, {})))
                    Add(next, std::move(write));
            const std::filesystem::path folder = _folder;
            lock.unlock();
            Outcome outcome = Run(next, folder);
            lock.lock();
            if (!outcome.refused.empty()) retryAt = steady_clock::now() + RetryDelay;
            for (PendingWrite& write : outcome.refused) Add(_refused, std::move(write));
            std::ranges::move(outcome.failures, std::back_inserter(_failures));
            _waiting.pop_front();
            _changed.notify_all();
        }
    }

    // Called on the main thread, because the log isn't thread-safe.
    void LogFailures() {
        for (const std::string& failure : std::exchange(_failures, {})) Log::Error("[DataFile] {}", failure);
    }

    FrameWrites _frame;  // main thread only, not guarded by the mutex

    std::mutex _mutex;
    std::condition_variable _changed;
    std::filesystem::path _folder;
    std::deque<FrameWrites> _waiting;
    FrameWrites _refused;
    std::vector<std::string> _failures;
    bool _isEnding = false;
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

void DataFile::Delete() const {
    TheWriter().Take({.path = _path, .isDeleted = true});
}

void DataFile::Recover(const std::filesystem::path& folder) {
    TheWriter().SetFolder(folder);
    std::ifstream list(FrameUnderWay::ListIn(folder));
    std::error_code ignored;  // some files were already renamed
    for (std::string line; std::getline(list, line);) {
        const std::filesystem::path name = line;
        // A damaged list must not lead out of the folder.
        if (name.is_absolute() || std::find(name.begin(), name.end(), "..") != name.end()) continue;
        std::filesystem::rename(folder / (line + ".new"), folder / name, ignored);
    }
    std::filesystem::remove(FrameUnderWay::ListIn(folder), ignored);
}

void DataFile::EndFrame() {
    TheWriter().EndFrame();
}

bool DataFile::FinishWrites() {
    return TheWriter().Finish();
}

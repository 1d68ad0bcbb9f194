#pragma once

#include <filesystem>
#include <optional>
#include <string>

// Lets only one game at a time use a data folder, as two would overwrite each other's progress. The system
// releases the lock when the process ends, even by a crash.
class DataFolderLock {
public:
    explicit DataFolderLock(const std::filesystem::path& folder);
    DataFolderLock(const DataFolderLock&) = delete;
    DataFolderLock& operator=(const DataFolderLock&) = delete;
    ~DataFolderLock();

    // False if another game uses the folder. That one then gets the link, which may be empty. Waits for a
    // game that is closing. Always true where the file system has no locks.
    bool Take(const std::string& link);

    // The link of a game that was refused since the last call; nullopt if there was none.
    std::optional<std::string> NextRefused();
    // From now on, other games wait until this one has ended.
    void BeginClosing();

private:
    void Listen();
    bool HandOver(const std::string& link) const;

    int _folder;
    int _socket = -1;
};

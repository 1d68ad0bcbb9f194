/*
 * Locks the data folder itself with flock, and listens on a datagram socket inside it. A process
 * that is refused the lock sends its link to that socket and gives up. If nobody receives it, the
 * holder counts as closing, and the process retries until the lock is free or the time is up. One
 * descriptor of the folder serves both the lock and the socket's address, so it stays open as long
 * as the object lives.
 */
#include "engine/device/DataFolderLock.h"

#include "engine/core/Log.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <system_error>
#include <thread>
#include <utility>

constexpr std::chrono::seconds ClosingLasts{10};  // at most, on slow disks
constexpr std::chrono::milliseconds RetryDelay{50};

constexpr const char* SocketName = "running-game";

static int OpenSocket() {
    return socket(AF_UNIX, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
}

// Leads through the open folder, because the path of a socket is limited to about a hundred characters.
static sockaddr_un AddressIn(int folder) {
    sockaddr_un address{};
    address.sun_family = AF_UNIX;
    fmt::format_to_n(address.sun_path, sizeof address.sun_path - 1, "/proc/self/fd/{}/{}", folder,
                     SocketName);
    return address;
}

DataFolderLock::DataFolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;  // a folder that can't be made is reported with the first file
    std::filesystem::create_directories(folder, ignored);
    _folder = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
}

DataFolderLock::~DataFolderLock() {
    BeginClosing();
    if (_folder >= 0) close(_folder);
}

bool DataFolderLock::Take(const std::string& link) {
    const auto giveUpAt = std::chrono::steady_clock::now() + ClosingLasts;
    // Only EWOULDBLOCK means that another process holds the lock. Any other error ends the loop as
    // success does.
    while (flock(_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        if (HandOver(link) || std::chrono::steady_clock::now() > giveUpAt) return false;
        std::this_thread::sleep_for(RetryDelay);
    }
    Listen();
    return true;
}

void DataFolderLock::Listen() {
    // bind fails if the name exists. Removing it is right only once the lock is taken, as the name
    // could otherwise belong to a running game.
    unlinkat(_folder, SocketName, 0);  // left by a crash
    _socket = OpenSocket();
    const sockaddr_un address = AddressIn(_folder);
    if (bind(_socket, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0)
        Log::Warning("[DataFolderLock] Links can't reach the running game: {}",
                     std::generic_category().message(errno));
}

bool DataFolderLock::HandOver(const std::string& link) const {
    const int socket = OpenSocket();
    const sockaddr_un address = AddressIn(_folder);
    // An empty link is sent as an empty datagram: the result is then 0, which still counts as
    // delivered.
    const ssize_t sent = sendto(socket, link.data(), link.size(), 0,
                                reinterpret_cast<const sockaddr*>(&address), sizeof address);
    close(socket);
    return sent >= 0;
}

std::optional<std::string> DataFolderLock::NextRefused() {
    // Peeking with MSG_TRUNC gives the full length and leaves the datagram queued for the second
    // recv. Zero is an empty link, a negative length means that none is waiting.
    const ssize_t length = recv(_socket, nullptr, 0, MSG_PEEK | MSG_TRUNC);
    if (length < 0) return std::nullopt;
    std::string link(static_cast<std::size_t>(length), '\0');
    recv(_socket, link.data(), link.size(), 0);
    return link;
}

void DataFolderLock::BeginClosing() {
    if (_socket < 0) return;
    // Without the name, sendto fails in other processes, so they keep waiting instead of handing
    // over a link that nobody would read. The lock itself is held until the destructor closes the
    // folder.
    unlinkat(_folder, SocketName, 0);
    close(std::exchange(_socket, -1));
}

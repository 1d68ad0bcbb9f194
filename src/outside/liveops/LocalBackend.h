#pragma once

#include "SharedCode/PlayerModel.h"
#include "outside/liveops/BackendLine.h"

#include <deque>
#include <filesystem>
#include <memory>

class BackendJourneys;
class BackendLevels;
struct Message;

// In-process stand-in for the live-ops backend, which is always available. It serves the game configuration,
// levels and journeys to a single player, whose data isn't stored.
class LocalBackend final : public IBackendLine {
public:
    explicit LocalBackend(std::filesystem::path gameConfig);
    ~LocalBackend() override;

    void Open(const BrindlemoorGlobalOptions& game) override;
    void Close() override;
    bool Send(std::string packet) override;
    Result<std::optional<std::string>, ConnectionLost> Receive() override;

    const PlayerModel& GetPlayer() const { return _player; }

private:
    void LoadGameConfig();
    std::shared_ptr<const Message> AnswerTo(const Message& message);

    std::filesystem::path _gameConfig;
    std::string _clientConfig;  // the clients' part of the game configuration
    std::unique_ptr<const BackendLevels> _levels;
    std::unique_ptr<const BackendJourneys> _journeys;

    PlayerModel _player;
    std::deque<std::string> _underWay;  // to the client
    bool _isOpen = false;
};

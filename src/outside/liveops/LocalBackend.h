#pragma once

#include "SharedCode/PlayerModel.h"
#include "outside/liveops/BackendLine.h"

#include <deque>
#include <filesystem>
#include <memory>

class BackendJourneys;
class BackendLevels;
struct Message;

// Stands in for the live-ops backend, within the game's own process and always within reach. It hands out the
// game configuration with its levels and journeys, and knows its one player for as long as the game runs.
class LocalBackend final : public IBackendLine {
public:
    explicit LocalBackend(std::filesystem::path gameConfig);
    ~LocalBackend() override;

    void Open(const GlobalOptions& game) override;
    void Close() override;
    bool Send(std::string packet) override;
    Result<std::optional<std::string>, ConnectionLost> Receive() override;

    const PlayerModel& GetPlayer() const { return _player; }

private:
    void LoadGameConfig();
    std::shared_ptr<const Message> AnswerTo(const Message& message);

    std::filesystem::path _gameConfig;
    std::string _clientConfig;  // what clients get of the game configuration
    std::unique_ptr<const BackendLevels> _levels;
    std::unique_ptr<const BackendJourneys> _journeys;

    PlayerModel _player;
    std::deque<std::string> _underWay;  // to the client
    bool _isOpen = false;
};

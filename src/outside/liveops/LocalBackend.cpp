/*
 * Plays the backend's side of a session within the process. Open queues the session packet, Send
 * applies actions to the backend's own player or answers messages, and Receive hands out the queue
 * from the front. Answers wait in _underWay, so the client never gets one within its own Send.
 * Packets travel as bytes in both directions, which keeps the two copies of the player separate.
 * Open has to come first, as it also creates the levels and journeys that answer messages.
 */
#include "outside/liveops/LocalBackend.h"

#include "SharedCode/Configs/GameConfigArchive.h"
#include "SharedCode/Configs/GameLocalizations.h"
#include "SharedCode/Configs/ServerGameConfig.h"
#include "engine/core/Clock.h"
#include "outside/liveops/BackendJourneys.h"
#include "outside/liveops/BackendLevels.h"
#include "outside/liveops/BackendPackets.h"

// Moves a response into the shared, constant form that a MessagePacket carries.
template <class T>
static std::shared_ptr<const Message> Share(T message) {
    return std::make_shared<const T>(std::move(message));
}

LocalBackend::LocalBackend(std::filesystem::path gameConfig)
    : _gameConfig(std::move(gameConfig)), _player(PlayerModel::NewPlayer({.value = 1, .kind = 1}, "Guest")) {
    _player.statistics.createdAt = DateTime::UtcNow();
}

// Defined here, where BackendLevels and BackendJourneys are complete types.
LocalBackend::~LocalBackend() = default;

void LocalBackend::LoadGameConfig() {
    const GameConfigArchive archive = GameConfigArchive::Load(_gameConfig);
    const auto shared = archive.LoadShared(BinaryForm::Persisted);
    const auto server = archive.LoadServer();
    _levels = std::make_unique<const BackendLevels>(*shared, *server);
    _journeys = std::make_unique<const BackendJourneys>(server);

    // Clients get the shared configuration, converted to its network form, and the texts. The
    // server's part isn't included.
    GameConfigArchive forClients;
    forClients.Store(*shared, BinaryForm::SendOverNetwork);
    forClients.Store(*archive.LoadLocalizations());
    // Set last, because Open takes a non-empty value as a sign that everything is loaded. If a
    // step above throws, the next Open tries again.
    _clientConfig = forClients.ToBytes();
}

void LocalBackend::Open(const BrindlemoorGlobalOptions&) {
    if (_clientConfig.empty()) LoadGameConfig();
    // Drops what an earlier session left behind, so that the session packet is the first one
    // received.
    _underWay.clear();
    _isOpen = true;

    // The player's time restarts with every session.
    _player.timeAtFirstTick = _player.statistics.lastLoginAt = DateTime::UtcNow();
    _player.utcOffset = Clock::Get().UtcOffset();
    SessionPacket session;
    // A snapshot: later actions reach the client's player only through the client itself.
    session.player = std::make_shared<const PlayerModel>(_player);
    session.gameConfig = _clientConfig;
    _underWay.push_back(ToBytes(std::make_shared<const SessionPacket>(std::move(session))));
}

void LocalBackend::Close() {
    _isOpen = false;
}

bool LocalBackend::Send(std::string bytes) {
    if (!_isOpen) return false;
    const auto packet = PacketFrom(bytes);
    if (const auto* carrier = dynamic_cast<const ActionPacket*>(packet.get())) {
        // Repeats what the client has already done to its own copy. The result isn't reported
        // back.
        if (carrier->action) carrier->action->Execute(_player, true);
    } else if (const auto* asked = dynamic_cast<const MessagePacket*>(packet.get())) {
        MessagePacket answer;
        if (asked->message) answer.message = AnswerTo(*asked->message);
        // Messages without an answer are dropped, but still count as sent.
        if (answer.message)
            _underWay.push_back(ToBytes(std::make_shared<const MessagePacket>(std::move(answer))));
    }
    return true;
}

std::shared_ptr<const Message> LocalBackend::AnswerTo(const Message& message) {
    if (const auto* request = dynamic_cast<const LevelProgressionLevelsRequest*>(&message))
        return Share(_levels->Answer(*request));
    if (const auto* request = dynamic_cast<const JourneyCanActivateRequest*>(&message))
        return Share(_journeys->Answer(*request, _player));
    if (const auto* request = dynamic_cast<const JourneyActivateRequest*>(&message))
        return Share(_journeys->Answer(*request, _player));
    return nullptr;
}

Result<std::optional<std::string>, ConnectionLost> LocalBackend::Receive() {
    using Received = Result<std::optional<std::string>, ConnectionLost>;
    // Checked before the queue, so packets that are still waiting can't be received after Close.
    if (!_isOpen) return Received::Failure({.reason = "The session is closed"});
    if (_underWay.empty()) return Received::Success(std::nullopt);
    std::string packet = std::move(_underWay.front());
    _underWay.pop_front();
    return Received::Success(std::move(packet));
}

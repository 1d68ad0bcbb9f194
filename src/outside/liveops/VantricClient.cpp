/*
 * Runs the client's side of a session, driven by Deliver. Connect only sets a time, at which
 * Deliver opens the line; the session packet then creates _player, whose presence marks an active
 * session. Actions change this player first and are then sent to the backend. A lost line and an
 * exception while handling packets both lead to EndSession, which sets the pause that the next
 * Connect adds. Configurations pass through UseConfig, whether they come from the shipped archive
 * or a session, so the texts are renewed with them.
 */
#include "outside/liveops/VantricClient.h"

#include "SharedCode/Configs/GameConfigArchive.h"
#include "SharedCode/Configs/GameLocalizations.h"
#include "engine/core/Clock.h"
#include "engine/core/Guard.h"
#include "outside/liveops/BackendLine.h"

namespace {

constexpr double ShortestPause = 1, LongestPause = 30;
constexpr int UnreadablePacket = 1;  // technical error code

}  // namespace

VantricClient::VantricClient(BrindlemoorGlobalOptions game, std::filesystem::path gameConfig,
                             IBackendLine& line)
    : _game(std::move(game)),
      _gameConfig(std::move(gameConfig)),
      _line(line),
      _languageId(_game.defaultLanguage) {}

void VantricClient::Initialize(ISessionDelegate& delegate) {
    _delegate = &delegate;
}

void VantricClient::Deinitialize() {
    if (std::exchange(_isLineOpen, false)) _line.Close();
    _delegate = nullptr;
    _connectAt.reset();
    // A new start shouldn't wait because of earlier failures.
    _pause = 0;
    _player.reset();
    _experiments.clear();
    _localizations.reset();
    _language.reset();
    _configRequests.clear();
}

void VantricClient::Connect() {
    _connectAt = Clock::Get().RealTime() + _pause;
}

void VantricClient::Deliver() {
    // Callers waiting for the configuration resume in this frame; a session may replace it in the next.
    if (!_configRequests.empty()) return AnswerConfigRequests();
    // Comes after the configuration requests, which therefore work without a delegate.
    if (!IsInitialized()) return;
    try {
        ExchangePackets();
    } catch (const std::exception& error) {
        EndSession({error.what(), true, UnreadablePacket});
    }
}

void VantricClient::ExchangePackets() {
    const double now = Clock::Get().RealTime();
    if (_connectAt && now >= *_connectAt) {
        _connectAt.reset();
        // Set before opening, so that EndSession closes the line even if Open throws.
        _isLineOpen = true;
        _line.Open(_game);
    }
    // Derived from the elapsed time instead of counting frames, so slow frames lose no ticks.
    // Packets handled below already see the new tick.
    if (_player)
        _player->currentTick = static_cast<int>((now - _sessionBeganAt) * PlayerModel::TicksPerSecond);
    // Checked again after each packet, because a callback may have called Deinitialize and closed
    // the line.
    while (_isLineOpen) {
        const auto received = _line.Receive();
        if (!received) return EndSession(received.Error());
        if (!received.Value()) return;
        Handle(*PacketFrom(*received.Value()));
    }
}

void VantricClient::Handle(const BackendPacket& packet) {
    if (const auto* session = dynamic_cast<const SessionPacket*>(&packet)) {
        BeginSession(*session);
    } else if (const auto* carrier = dynamic_cast<const MessagePacket*>(&packet)) {
        // Messages that arrive before the session has begun are ignored.
        if (carrier->message && _player) Guarded("VantricClient", [&] { _onMessage(*carrier->message); });
    }
}

void VantricClient::BeginSession(const SessionPacket& session) {
    if (!session.player || !session.gameConfig)
        throw TaggedBinaryError("The session packet has no player or game configuration");
    // Comes before the player is set. If the archive can't be read, EndSession thus reports a
    // failed start and not a lost session. Listeners of OnLanguageChanged also run before the new
    // player exists.
    const auto config = UseConfig(GameConfigArchive::FromBytes(*session.gameConfig));
    _player = *session.player;
    _player->gameConfig = config;
    _sessionBeganAt = Clock::Get().RealTime();
    _experiments = session.experiments.value_or(std::vector<ExperimentMembership>());
    // A successful start ends the series of growing pauses.
    _pause = 0;
    Guarded("VantricClient", [&] { _delegate->OnSessionStarted(); });
}

void VantricClient::EndSession(const ConnectionLost& event) {
    if (std::exchange(_isLineOpen, false)) _line.Close();
    // Repeated failures give pauses of 1, 2, 4, 8, 16 and then 30 seconds, as 32 exceeds the
    // limit. The lower bound is what gets the series away from 0.
    _pause = std::clamp(_pause * 2, ShortestPause, LongestPause);
    // Remembered because the player is reset before the callbacks. They find no session, and a
    // Connect from within them already uses the new pause.
    const bool hadBegun = _player.has_value();
    _player.reset();
    _experiments.clear();
    if (hadBegun) Guarded("VantricClient", [&] { OnDisconnected(); });
    Guarded("VantricClient",
            [&] { hadBegun ? _delegate->OnSessionLost(event) : _delegate->OnFailedToStartSession(event); });
}

ActionResult VantricClient::ExecuteAction(std::shared_ptr<const PlayerAction> action) {
    if (!_player) throw std::logic_error("Player actions need an active session");
    const ActionResult result = action->Execute(*_player, true);
    // Only successful actions are sent, so the backend doesn't repeat one that the client
    // rejected.
    if (result != ActionResult::Success) return result;
    ActionPacket packet;
    packet.action = std::move(action);
    // A failed send can be ignored: the session is lost, and the next one sends the player again.
    _line.Send(ToBytes(std::make_shared<const ActionPacket>(std::move(packet))));
    return result;
}

bool VantricClient::Send(std::shared_ptr<const Message> message) {
    if (!_player) return false;
    MessagePacket packet;
    packet.message = std::move(message);
    return _line.Send(ToBytes(std::make_shared<const MessagePacket>(std::move(packet))));
}

Task<std::shared_ptr<const SharedGameConfig>> VantricClient::LoadLatestConfig() {
    // Only queues the request. The next Deliver answers all waiting requests with a single load.
    return _configRequests.emplace_back();
}

void VantricClient::AnswerConfigRequests() {
    // Takes the list first, so that a resumed caller can request again without changing the list
    // being iterated.
    const std::vector<ConfigRequest> requests = std::exchange(_configRequests, {});
    try {
        const auto config = UseConfig(GameConfigArchive::Load(_gameConfig));
        for (const ConfigRequest& request : requests) request.Complete(config);
    } catch (const std::exception&) {
        for (const ConfigRequest& request : requests) request.Fail(std::current_exception());
    }
}

std::shared_ptr<const SharedGameConfig> VantricClient::UseConfig(const GameConfigArchive& archive) {
    auto config = archive.LoadShared();
    // Replaced only after the shared part has loaded, so an archive that fails to load leaves the
    // earlier texts in use.
    _localizations = archive.LoadLocalizations();
    FindLanguage();
    return config;
}

void VantricClient::SetActiveLanguage(LanguageId id) {
    _languageId = std::move(id);
    // Before the first configuration only the id is kept, and UseConfig looks it up later.
    if (_localizations) FindLanguage();
}

void VantricClient::FindLanguage() {
    const auto& languages = _localizations->languages;
    _language = languages.Find(_languageId);
    // _languageId isn't changed by the fallback, so a later configuration that has the wanted
    // language brings it back.
    if (!_language) _language = languages.Find(LanguageId(_game.defaultLanguage));
    Guarded("VantricClient", [this] { OnLanguageChanged(); });
}

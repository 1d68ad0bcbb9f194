#pragma once

#include "SharedCode/BrindlemoorGlobalOptions.h"
#include "SharedCode/Ids.h"
#include "SharedCode/PlayerModel.h"
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "outside/liveops/BackendPackets.h"

#include <concepts>
#include <filesystem>
#include <memory>
#include <optional>
#include <vector>

class GameConfigArchive;
class IBackendLine;
struct ConnectionLost;
struct GameLocalizations;
struct LocalizationLanguage;

// Callbacks for the owner of the session.
class ISessionDelegate {
public:
    virtual ~ISessionDelegate() = default;

    virtual void OnSessionStarted() = 0;
    virtual void OnSessionLost(const ConnectionLost& event) = 0;
    virtual void OnFailedToStartSession(const ConnectionLost& event) = 0;
};

// Client of the live-ops backend. It holds a copy of the player, changes it through actions that the backend
// repeats, and exchanges messages. Received data is handled only in Deliver(), never within another call.
class VantricClient {
public:
    // `gameConfig` is the archive that ships with the game; sessions provide newer configurations.
    VantricClient(BrindlemoorGlobalOptions game, std::filesystem::path gameConfig, IBackendLine& line);

    void Initialize(ISessionDelegate& delegate);
    // Ends the session without notifying the delegate.
    void Deinitialize();
    bool IsInitialized() const { return _delegate != nullptr; }

    // Connects asynchronously. After failures it waits for 1 to 30 seconds, so callers can retry at once.
    void Connect();
    // Called once per frame to handle everything that was received.
    void Deliver();

    // Null without a session. Includes the configuration that the backend selected for this player.
    const PlayerModel* GetPlayerModel() const { return _player ? &*_player : nullptr; }
    // Changes the player on the client and the backend. Throws without a session.
    ActionResult ExecuteAction(std::shared_ptr<const PlayerAction> action);
    const std::vector<ExperimentMembership>& GetExperiments() const { return _experiments; }

    // Returns whether the message was sent, which requires a session.
    template <std::derived_from<Message> T>
    bool SendMessage(T message) {
        return Send(std::make_shared<const T>(std::move(message)));
    }
    template <std::derived_from<Message> T, class Owner>
    [[nodiscard]] Subscription Listen(Owner* owner, void (Owner::*listener)(const T&)) {
        return _onMessage.Subscribe([owner, listener](const Message& message) {
            if (const T* wanted = dynamic_cast<const T*>(&message)) (owner->*listener)(*wanted);
        });
    }
    // Raised when a session is lost. Pending responses won't arrive any more.
    Event<> OnDisconnected;

    // Loads the configuration that ships with the game, for use before a session. Fails if it can't be read.
    Task<std::shared_ptr<const SharedGameConfig>> LoadLatestConfig();
    // The texts in the active language; null until a configuration is loaded.
    const LocalizationLanguage* GetActiveLanguage() const { return _language.get(); }
    // Falls back to the game's default language if the configuration lacks this one.
    void SetActiveLanguage(LanguageId id);
    // Raised when the texts change: with the language or a newer configuration.
    Event<> OnLanguageChanged;

private:
    using ConfigRequest = Completion<std::shared_ptr<const SharedGameConfig>>;

    void AnswerConfigRequests();
    void ExchangePackets();
    void Handle(const BackendPacket& packet);
    void BeginSession(const SessionPacket& session);
    void EndSession(const ConnectionLost& event);
    bool Send(std::shared_ptr<const Message> message);
    std::shared_ptr<const SharedGameConfig> UseConfig(const GameConfigArchive& archive);
    void FindLanguage();

    BrindlemoorGlobalOptions _game;
    std::filesystem::path _gameConfig;
    IBackendLine& _line;
    ISessionDelegate* _delegate = nullptr;

    std::optional<double> _connectAt;  // in real time, like _sessionBeganAt
    double _pause = 0;                 // before the next attempt
    bool _isLineOpen = false;

    std::optional<PlayerModel> _player;
    double _sessionBeganAt = 0;
    std::vector<ExperimentMembership> _experiments;
    LanguageId _languageId;
    std::shared_ptr<const GameLocalizations> _localizations;
    std::shared_ptr<const LocalizationLanguage> _language;
    std::vector<ConfigRequest> _configRequests;
    Event<const Message&> _onMessage;
};

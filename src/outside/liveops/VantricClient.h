#pragma once

#include "SharedCode/GlobalOptions.h"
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

// What a session's owner hears of it.
class ISessionDelegate {
public:
    virtual ~ISessionDelegate() = default;

    virtual void OnSessionStarted() = 0;
    virtual void OnSessionLost(const ConnectionLost& event) = 0;
    virtual void OnFailedToStartSession(const ConnectionLost& event) = 0;
};

// The game's end of the session with the live-ops backend: keeps the client's copy of the player, changes it
// by actions that the backend repeats, and carries messages. Everything that arrives is told from Deliver(),
// never from inside a call.
class VantricClient {
public:
    // The game configuration is the file that ships with the game; sessions bring newer ones.
    VantricClient(GlobalOptions game, std::filesystem::path gameConfig, IBackendLine& line);

    void Initialize(ISessionDelegate& delegate);
    // Ends the session without a word to the delegate.
    void Deinitialize();
    bool IsInitialized() const { return _delegate != nullptr; }

    // Tries to begin a session. After a failure the try itself waits, a second at first and up to half a
    // minute, so ask again right away.
    void Connect();
    // The frame's turn for all that has arrived.
    void Deliver();

    // None without a session. It comes with the configuration that the backend chose for this player.
    const PlayerModel* GetPlayerModel() const { return _player ? &*_player : nullptr; }
    // Changes the player here and at the backend. Needs a session.
    ActionResult ExecuteAction(std::shared_ptr<const PlayerAction> action);
    const std::vector<ExperimentMembership>& GetExperiments() const { return _experiments; }

    // Whether the message has left the device. Without a session none does.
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
    // Answers that are still awaited will not come.
    Event<> OnDisconnected;

    // The newest configuration on the device, for the time before a session. Throws what keeps it from being
    // read.
    Task<std::shared_ptr<const SharedGameConfig>> LoadLatestConfig();
    // The texts in the player's language; none before any configuration is there.
    const LocalizationLanguage* GetActiveLanguage() const { return _language.get(); }
    // Where the configuration doesn't have it, the game's default language counts.
    void SetActiveLanguage(LanguageId id);
    // Other texts count from now on.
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

    GlobalOptions _game;
    std::filesystem::path _gameConfig;
    IBackendLine& _line;
    ISessionDelegate* _delegate = nullptr;

    std::optional<double> _connectAt;  // in real time, like all moments here
    double _pause = 0;                 // before the next try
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

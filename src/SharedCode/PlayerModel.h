#pragma once

#include "SharedCode/Journey.h"
#include "SharedCode/LevelProgression.h"
#include "SharedCode/PlayerModelListeners.h"
#include "framework/records/EnumNames.h"
#include "framework/records/TypeCodes.h"

#include <cstdint>
#include <map>

struct SharedGameConfig;

// Attribution of the install, as reported by the attribution service.
struct UaInfo {
    std::optional<std::string> campaign;
    std::optional<std::string> campaignId;
    std::optional<std::string> mediaSource;
    bool isOrganic = false;

    bool operator==(const UaInfo&) const = default;

    RECORD(UaInfo, (campaign, 1), (campaignId, 2), (mediaSource, 3), (isOrganic, 4))
};

struct InventoryData {
    std::optional<std::map<CurrencyId, std::int64_t>> currencies{std::in_place};

    // A currency with a balance of zero differs from a missing one.
    bool operator==(const InventoryData&) const = default;

    RECORD(InventoryData, (currencies, 1))
};

struct EntityId {
    std::uint64_t value = 0;
    std::uint16_t kind = 0;

    bool operator==(const EntityId&) const = default;

    RECORD(EntityId, (value, 1), (kind, 2))
};

enum class ClientPlatform { Unknown, Android, Ios, Desktop };
ENUM_NAMES(ClientPlatform, Unknown, Android, Ios, Desktop)

// The last client that connected, as stored by the backend.
struct PlayerSessionInfo {
    std::optional<std::string> lastClientVersion;
    ClientPlatform lastClientPlatform = ClientPlatform::Unknown;

    RECORD(PlayerSessionInfo, (lastClientVersion, 1), (lastClientPlatform, 2))
};

struct PlayerStatistics {
    DateTime createdAt;
    DateTime lastLoginAt;
    std::optional<std::string> initialClientVersion;

    RECORD(PlayerStatistics, (createdAt, 1), (lastLoginAt, 2), (initialClientVersion, 3))
};

// Extension point for game-specific data that only the backend sets.
struct GamePlayerDataBase {
    virtual ~GamePlayerDataBase() = default;
};
struct BrindlemoorPlayerData final : GamePlayerDataBase {
    RECORD(BrindlemoorPlayerData)
};
template <>
struct TypeCodes<GamePlayerDataBase> : TypeCodeList<TypeCode<1, BrindlemoorPlayerData>> {};

// The backend's data of one player. The client changes its copy only through the actions of PlayerActions.h,
// which keeps both sides in sync.
struct PlayerModel {
    static constexpr int TicksPerSecond = 10;

    // Not specific to this game.
    DateTime timeAtFirstTick;
    int currentTick = 0;
    PlayerStatistics statistics;
    std::optional<std::string> lastKnownCountry;  // ISO code
    TimeSpan utcOffset{};                         // of the player's local time

    EntityId playerId;
    std::optional<std::string> playerName;
    int playerLevel = 0;
    std::shared_ptr<const GamePlayerDataBase> gameData;
    std::shared_ptr<const JourneyState> journeyState;
    std::shared_ptr<const UaInfo> uaInfo;
    std::shared_ptr<const PlayerSessionInfo> sessionInfo = std::make_shared<const PlayerSessionInfo>();
    std::shared_ptr<const InventoryData> inventory = std::make_shared<const InventoryData>();
    std::shared_ptr<const LevelProgressionState> levelProgressionState;

    // The configuration that the backend selected for this player. It is sent separately.
    std::shared_ptr<const SharedGameConfig> gameConfig;

    // Neither stored nor sent.
    IPlayerModelServerListener* serverListener = &EmptyPlayerModelServerListener::Instance;
    IPlayerModelClientListener* clientListener = &EmptyPlayerModelClientListener::Instance;

    static PlayerModel NewPlayer(EntityId playerId, std::string name);
    DateTime CurrentTime() const;

    RECORD(PlayerModel, (timeAtFirstTick, 1), (currentTick, 2), (statistics, 3), (lastKnownCountry, 4),
           (utcOffset, 5), (playerId, 100), (playerName, 101, NotChecksummed{}), (playerLevel, 102),
           (gameData, 200), (journeyState, 210, ServerOnly{}), (uaInfo, 220), (sessionInfo, 230),
           (inventory, 240), (levelProgressionState, 250, ServerOnly{}))
};

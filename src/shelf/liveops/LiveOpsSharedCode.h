/*
 * Describes the shared code as compile-time tables: extension points, actions, messages and the
 * items that sheets refer to. Small constexpr helpers build the message and parser rows, so that
 * each row states only what differs. Names of actions, messages and key types come from TypeName
 * and follow the C++ types, while the integration names are written out by hand.
 */
#pragma once

#include "SharedCode/Configs/ServerGameConfig.h"
#include "SharedCode/Messages.h"
#include "SharedCode/PlayerActions.h"
#include "engine/core/TypeName.h"
#include "shelf/liveops/LevelInfoBase.h"

#include <array>

// Registers the code that client and backend share with a backend that runs elsewhere.
namespace LiveOpsSharedCode {

constexpr std::string_view AssemblyId = "LiveOpsSharedCode";

// The schemas of the player model that can be read. There are no migration steps.
constexpr int OldestPlayerModelSchema = 1, NewestPlayerModelSchema = 1;

// The game's type for each extension point of the backend.
struct Integration {
    // Neither field is unique. Two rows share "configuration parser provider", and PlayerModel
    // fills two extension points, so a search by extension point has to expect several results.
    std::string_view extensionPoint, type;
};
// These names are plain text that the compiler doesn't compare with the types, so renaming a type
// means changing its row as well.
inline constexpr std::array Integrations = {
    Integration{"game-config build", "LiveOpsGameConfigBuild"},
    Integration{"game-config build parameters", "LiveOpsGameConfigBuildParameters"},
    Integration{"server game configuration", "ServerGameConfig"},
    Integration{"shared game configuration", "SharedGameConfig"},
    Integration{"configuration parser provider", "EconomyConfigParsers"},
    Integration{"configuration parser provider", "SegmentsConfigParsers"},
    Integration{"player-segment sheet row", "LiveOpsSegmentSourceItem"},
    Integration{"core options provider", "BrindlemoorGlobalOptions"},
    Integration{"game-config build integration", "BrindlemoorGameConfigBuildIntegration"},
    Integration{"localizations build", "LocalizationsBuild"},
    Integration{"schema-migratable model", "PlayerModel"},
    Integration{"player model", "PlayerModel"},
};

// The client executes an action first, the backend repeats it in the same order.
enum class ExecuteMode { LeaderSynchronized };
// The defaults cover the usual action, so a row needs only its code and name. An action for
// development has to set its flag explicitly.
struct ActionInfo {
    int code;
    std::string_view name;
    ExecuteMode mode = ExecuteMode::LeaderSynchronized;
    bool isDevelopmentOnly = false;
};
inline constexpr std::array Actions = {
    ActionInfo{ActionCodes::PlayerSetInventory, TypeName<PlayerSetActionInventory>()},
    ActionInfo{ActionCodes::PlayerSetUaAttribution, TypeName<PlayerSetActionUaInfo>()},
};

enum class MessageDirection { ClientToServer, ServerToClient };
enum class MessageRouting { None, ToOwnPlayer };
// Has no defaults, so direction and routing have to be chosen for each message; Request and
// Response do that below.
struct MessageInfo {
    int code;
    std::string_view name;
    MessageDirection direction;
    MessageRouting routing;
};
// Fixes direction and routing for what the client sends. The code is passed separately from the
// type, and nothing here checks that the two belong together.
template <class Message>
constexpr MessageInfo Request(int code) {
    return {code, TypeName<Message>(), MessageDirection::ClientToServer, MessageRouting::ToOwnPlayer};
}
// The counterpart for answers, which travel to the client and need no routing to a player.
template <class Message>
constexpr MessageInfo Response(int code) {
    return {code, TypeName<Message>(), MessageDirection::ServerToClient, MessageRouting::None};
}
// Rows come in pairs of a request and its response, each with its own code. A new exchange needs
// both rows.
inline constexpr std::array Messages = {
    Request<JourneyActivateRequest>(MessageCodes::JourneyActivateRequest),
    Response<JourneyActivateResponse>(MessageCodes::JourneyActivateResponse),
    Request<JourneyCanActivateRequest>(MessageCodes::JourneyCanActivateRequest),
    Response<JourneyCanActivateResponse>(MessageCodes::JourneyCanActivateResponse),
    Request<LevelProgressionLevelsRequest>(MessageCodes::ProgressionLevelsRequest),
    Response<LevelProgressionLevelsResponse>(MessageCodes::ProgressionLevelsResponse),
};

// The items to which a sheet can refer, with the types of their keys.
struct ReferenceParser {
    std::string_view item, key;
};
// The item name defaults to that of the type. Passing another name makes a second row with the
// same key type, as for "InAppProductInfoBase", which is read with the key of InAppProductInfo.
template <class Info>
constexpr ReferenceParser ParserOf(std::string_view item = TypeName<Info>()) {
    return {item, TypeName<typename ConfigLibrary<Info>::Key>()};
}
// Each type listed needs a ConfigLibrary with a Key, or its row doesn't compile. LevelInfoBase is
// a type of its own and so needs no name passed as text, unlike the other two bases.
inline constexpr std::array ReferenceParsers = {
    ParserOf<CurrencyConfigInfo>(),
    ParserOf<BundleConfigInfo>(),
    ParserOf<RewardsConfigInfo>(),
    ParserOf<PriceConfigInfo>(),
    ParserOf<InAppProductInfo>(),
    ParserOf<InAppProductInfo>("InAppProductInfoBase"),
    ParserOf<PushNotificationTypeInfo>(),
    ParserOf<LanguageInfo>(),
    ParserOf<PlayerSegmentInfo>(),
    ParserOf<PlayerSegmentInfo>("PlayerSegmentInfoBase"),
    ParserOf<FeatureConfigInfo>(),
    ParserOf<LevelProgressionConfig>(),
    ParserOf<SagaMapRewardInfo>(),
    ParserOf<CollectEventConfigInfo>(),
    ParserOf<PlayerExperimentInfo>(),
    ParserOf<LevelsBankInfo>(),
    ParserOf<LevelInfo>(),
    ParserOf<LevelInfoBase>(),
    ParserOf<JourneyMilestoneConfigInfo>(),
    ParserOf<JourneyConfigInfo>(),
    ParserOf<JourneyVisualInfo>(),
};

// These are parsed like their base.
inline constexpr std::array ParsedAsPlayerReward = {TypeName<RewardBundle>(), TypeName<RewardCurrency>()};

}  // namespace LiveOpsSharedCode

#pragma once

#include "SharedCode/Messages.h"
#include "SharedCode/PlayerActions.h"
#include "SharedCode/PlayerModel.h"

// Base of all packets between VantricClient and a backend. ToBytes and PacketFrom convert them.
struct BackendPacket {
    virtual ~BackendPacket() = default;
};

struct ExperimentMembership {
    PlayerExperimentId experimentId;
    std::optional<std::string> variantId;

    RECORD(ExperimentMembership, (experimentId, 1), (variantId, 2))
};

// The backend's first packet, which starts the session.
struct SessionPacket final : BackendPacket {
    std::shared_ptr<const PlayerModel> player;
    std::optional<std::string> gameConfig;  // a GameConfigArchive with the client's part
    std::optional<std::vector<ExperimentMembership>> experiments;

    RECORD(SessionPacket, (player, 1), (gameConfig, 2), (experiments, 3))
};

// An action that the client has executed and the backend has to repeat.
struct ActionPacket final : BackendPacket {
    std::shared_ptr<const PlayerAction> action;

    RECORD(ActionPacket, (action, 1))
};

struct MessagePacket final : BackendPacket {
    std::shared_ptr<const Message> message;

    RECORD(MessagePacket, (message, 1))
};

template <>
struct TypeCodes<BackendPacket>
    : TypeCodeList<TypeCode<1, SessionPacket>, TypeCode<2, ActionPacket>, TypeCode<3, MessagePacket>> {};

std::string ToBytes(std::shared_ptr<const BackendPacket> packet);
// Throws a TaggedBinaryError for invalid bytes. Never returns null.
std::shared_ptr<const BackendPacket> PacketFrom(std::string_view bytes);

#pragma once

#include "SharedCode/Messages.h"
#include "SharedCode/PlayerActions.h"
#include "SharedCode/PlayerModel.h"

// What travels between VantricClient and a backend: ToTaggedBinary(std::shared_ptr<const BackendPacket>(…)).
struct BackendPacket {
    virtual ~BackendPacket() = default;
};

struct ExperimentMembership {
    PlayerExperimentId experimentId;
    std::optional<std::string> variantId;

    RECORD(ExperimentMembership, (experimentId, 1), (variantId, 2))
};

// The backend's first packet: the session has begun.
struct SessionPacket final : BackendPacket {
    std::shared_ptr<const PlayerModel> player;
    std::optional<std::string> gameConfig;  // the bytes of a GameConfigArchive with the client's part
    std::optional<std::vector<ExperimentMembership>> experiments;

    RECORD(SessionPacket, (player, 1), (gameConfig, 2), (experiments, 3))
};

// The client has done this to its player; the backend does the same.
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
// Throws TaggedBinaryError for anything else; never gives an empty one.
std::shared_ptr<const BackendPacket> PacketFrom(std::string_view bytes);

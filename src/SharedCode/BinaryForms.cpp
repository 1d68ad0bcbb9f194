// Instantiates the binary format of the player model, the stored records and the messages.
#include "SharedCode/Messages.h"
#include "SharedCode/PlayerActions.h"
#include "SharedCode/PlayerModel.h"
#include "framework/records/TypeSerializer.h"

TAGGED_BINARY(std::shared_ptr<const UaInfo>)
TAGGED_BINARY(std::shared_ptr<const InventoryData>)
TAGGED_BINARY(std::shared_ptr<const LevelProgressionState>)
TAGGED_BINARY(std::shared_ptr<const LevelProgressionLevelsData>)
TAGGED_BINARY(std::shared_ptr<const JourneyData>)
TAGGED_BINARY(std::shared_ptr<const PlayerModel>)
TAGGED_BINARY(std::shared_ptr<const PlayerAction>)
TAGGED_BINARY(std::shared_ptr<const Message>)

/*
 * Carries out the two actions that replace a whole record in the player model, and lets the
 * bindings read that record and wrap a new one in the matching action.
 */
#include "SharedCode/PlayerActions.h"

#include "SharedCode/PlayerModel.h"

ActionResult PlayerSetActionUaInfo::Execute(PlayerModel& player, bool commit) const {
    // Replaces the pointer instead of merging fields, so null data clears the attribution. Nothing
    // here can fail, which is why a check without commit also reports success.
    if (commit) player.uaInfo = _data;
    return ActionResult::Success;
}

ActionResult PlayerSetActionInventory::Execute(PlayerModel& player, bool commit) const {
    if (commit) player.inventory = _data;
    return ActionResult::Success;
}

std::shared_ptr<const UaInfo> UaInfoPlayerModelBinding::GetData(const PlayerModel& player) const {
    return player.uaInfo;
}

std::shared_ptr<const PlayerAction> UaInfoPlayerModelBinding::CreateAction(
    std::shared_ptr<const UaInfo> data) const {
    return std::make_shared<PlayerSetActionUaInfo>(std::move(data));
}

std::shared_ptr<const InventoryData> InventoryPlayerModelBinding::GetData(const PlayerModel& player) const {
    return player.inventory;
}

std::shared_ptr<const PlayerAction> InventoryPlayerModelBinding::CreateAction(
    std::shared_ptr<const InventoryData> data) const {
    return std::make_shared<PlayerSetActionInventory>(std::move(data));
}

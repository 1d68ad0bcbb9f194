/*
 * Expresses changes of the player model as records with a type code, and pairs two of the model's
 * records with the actions that replace them. A binding reads the model's current record with
 * GetData and wraps a replacement with CreateAction. The model itself changes only once that
 * action is executed with commit set.
 */
#pragma once

#include "framework/records/EnumNames.h"
#include "framework/records/Record.h"
#include "framework/records/TypeCodes.h"

#include <memory>

// Declarations are enough here, because these types appear only behind pointers and references.
struct InventoryData;
struct PlayerModel;
struct UaInfo;

enum class ActionResult { Success, UnknownError };
ENUM_NAMES(ActionResult, Success, UnknownError)

// A change of the player model that client and backend execute identically.
class PlayerAction {
public:
    virtual ~PlayerAction() = default;
    // Without `commit`, only checks whether the action would succeed.
    virtual ActionResult Execute(PlayerModel& player, bool commit) const = 0;
};

namespace ActionCodes {
constexpr int PlayerClickButton = 5000;  // reserved
constexpr int PlayerSetUaAttribution = 5001;
constexpr int PlayerSetInventory = 5002;
}  // namespace ActionCodes

class PlayerSetActionUaInfo final : public PlayerAction {
public:
    // The null default also makes this the default constructor. An action left in that state
    // clears the model's attribution when committed.
    explicit PlayerSetActionUaInfo(std::shared_ptr<const UaInfo> data = nullptr) : _data(std::move(data)) {}
    ActionResult Execute(PlayerModel& player, bool commit) const override;

private:
    std::shared_ptr<const UaInfo> _data;

public:
    RECORD(PlayerSetActionUaInfo, (_data, 1))
};

class PlayerSetActionInventory final : public PlayerAction {
public:
    explicit PlayerSetActionInventory(std::shared_ptr<const InventoryData> data = nullptr)
        : _data(std::move(data)) {}
    ActionResult Execute(PlayerModel& player, bool commit) const override;

private:
    std::shared_ptr<const InventoryData> _data;

public:
    RECORD(PlayerSetActionInventory, (_data, 1))
};

// A new action needs an entry here with a code of its own. 5000 has no entry, so it identifies no
// action.
template <>
struct TypeCodes<PlayerAction>
    : TypeCodeList<TypeCode<ActionCodes::PlayerSetUaAttribution, PlayerSetActionUaInfo>,
                   TypeCode<ActionCodes::PlayerSetInventory, PlayerSetActionInventory>> {};

// Connects a record stored on the device with its copy in the player model.
template <class T>
class IPlayerModelBinding {
public:
    virtual ~IPlayerModelBinding() = default;
    virtual std::shared_ptr<const T> GetData(const PlayerModel& player) const = 0;
    virtual std::shared_ptr<const PlayerAction> CreateAction(std::shared_ptr<const T> data) const = 0;
};

class UaInfoPlayerModelBinding final : public IPlayerModelBinding<UaInfo> {
public:
    // Null until an attribution is set, because a new player model starts without one.
    std::shared_ptr<const UaInfo> GetData(const PlayerModel& player) const override;
    std::shared_ptr<const PlayerAction> CreateAction(std::shared_ptr<const UaInfo> data) const override;
};

class InventoryPlayerModelBinding final : public IPlayerModelBinding<InventoryData> {
public:
    // Unlike the attribution, the inventory of a new player model is an empty record, not null.
    std::shared_ptr<const InventoryData> GetData(const PlayerModel& player) const override;
    std::shared_ptr<const PlayerAction> CreateAction(
        std::shared_ptr<const InventoryData> data) const override;
};

/*
 * Reads and writes the amount held of each currency, in one record that is loaded and saved as a
 * whole. GetValue() and SetValue() both require a configuration that contains the currency, so
 * neither succeeds before a configuration is available.
 */
#include "liveops/economy/InventoryService.h"

#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/PlayerModel.h"

#include <algorithm>

constexpr std::int64_t MaxHeld = 1'000'000'000'000'000;  // per currency, in case the file is corrupt

std::string InventoryError::ToString() const {
    switch (errorCode) {
        case Code::CurrencyTypeInvalid:
            return currency.ToString() + " is not registered";
        case Code::ConfigIsNotAvailable:
            return "Config is not available, Cant validate " + currency.ToString();
    }
    // Reached only by a code that isn't handled above; its number is printed instead.
    return fmt::format("{}: {}", static_cast<int>(errorCode), currency.ToString());
}

Result<std::int64_t, InventoryError> InventoryService::GetValue(const CurrencyId& currency) const {
    using Amount = Result<std::int64_t, InventoryError>;
    const auto config = _gameConfig.GetConfig();
    if (!config) return Amount::Failure({InventoryError::Code::ConfigIsNotAvailable, currency});
    if (!config->currencies.Contains(currency))
        return Amount::Failure({InventoryError::Code::CurrencyTypeInvalid, currency});

    const auto inventory = _inventory.Load();
    // No record, or no entry for a known currency, means that the player holds none, which isn't
    // an error.
    if (!inventory || !inventory->currencies) return Amount::Success(0);
    const auto held = inventory->currencies->find(currency);
    if (held == inventory->currencies->end()) return Amount::Success(0);
    // The limits are applied on reading: a stored -5 is returned as 0, and the record stays as it
    // is.
    return Amount::Success(std::clamp<std::int64_t>(held->second, 0, MaxHeld));
}

Result<InventoryError> InventoryService::SetValue(const CurrencyId& currency, std::int64_t amount) {
    // Called for its checks alone; the current amount isn't used.
    if (const auto current = GetValue(currency); !current)
        return Result<InventoryError>::Failure(current.Error());
    // Changes a copy, because the player model may share the old record.
    const auto old = _inventory.Load();
    // Starts a new record if the old one has no currencies, because the next line dereferences
    // them.
    InventoryData changed = old && old->currencies ? *old : InventoryData();
    (*changed.currencies)[currency] = amount;
    // The saved record is const, so the next change has to make a copy again.
    _inventory.Save(std::make_shared<const InventoryData>(std::move(changed)));
    return Result<InventoryError>::Success();
}

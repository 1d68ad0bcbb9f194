#pragma once

#include "SharedCode/Ids.h"
#include "framework/Result.h"
#include "framework/config/IConfigProvider.h"
#include "framework/storage/IStorage.h"

struct InventoryData;
struct SharedGameConfig;

struct InventoryError {
    enum class Code { CurrencyTypeInvalid = 1, ConfigIsNotAvailable };

    Code errorCode{};
    CurrencyId currency;

    std::string ToString() const;
};

// The player's balance of each currency.
class IInventoryService {
public:
    virtual ~IInventoryService() = default;

    virtual Result<std::int64_t, InventoryError> GetValue(const CurrencyId& currency) const = 0;
    // Accepts any amount; callers have to validate it.
    virtual Result<InventoryError> SetValue(const CurrencyId& currency, std::int64_t amount) = 0;
};

// Stores the balances of the configured currencies on the device and mirrors them to the backend.
class InventoryService final : public IInventoryService {
public:
    InventoryService(IStorage<std::shared_ptr<const InventoryData>>& inventory,
                     IConfigProvider<SharedGameConfig>& gameConfig)
        : _inventory(inventory), _gameConfig(gameConfig) {}

    Result<std::int64_t, InventoryError> GetValue(const CurrencyId& currency) const override;
    Result<InventoryError> SetValue(const CurrencyId& currency, std::int64_t amount) override;

private:
    IStorage<std::shared_ptr<const InventoryData>>& _inventory;
    IConfigProvider<SharedGameConfig>& _gameConfig;
};

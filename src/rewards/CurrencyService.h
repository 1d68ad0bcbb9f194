#pragma once

#include "SharedCode/Ids.h"
#include "engine/core/Event.h"
#include "framework/Result.h"
#include "framework/records/Record.h"
#include "framework/storage/IStorage.h"

#include <cstdint>
#include <memory>
#include <set>
#include <string>

class IInventoryService;
class StorageFactory;

// The balances that an installation has brought along from where earlier versions of the game kept them.
struct InventoryTransferData {
    std::set<std::string> transferredCurrencies;

    RECORD(InventoryTransferData, (transferredCurrencies, "TransferredCurrencies"))
};

// The one place through which the game changes what the player holds of a currency. What it refuses changes
// nothing, and is logged.
class CurrencyService final {
public:
    CurrencyService(IInventoryService& inventory, StorageFactory& storages);

    // After the new balance is stored.
    Event<const CurrencyId&, std::int64_t> OnBalanceChanged;

    // Zero also when it can't be read.
    std::int64_t GetBalance(const CurrencyId& currency) const;
    Result<std::string> Add(const CurrencyId& currency, int amount);
    // Never below zero.
    Result<std::string> Remove(const CurrencyId& currency, int amount);

    // Adds a balance that an earlier version of the game has left elsewhere, once per installation.
    Result<std::string> Transfer(const CurrencyId& currency, int amount);

private:
    Result<std::string> Commit(const CurrencyId& currency, std::int64_t balance);

    IInventoryService& _inventory;
    std::unique_ptr<IStorage<InventoryTransferData>> _transfers;
};

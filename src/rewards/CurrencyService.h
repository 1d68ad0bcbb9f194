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

// The currencies whose balances were taken over from earlier versions of the game.
struct InventoryTransferData {
    std::set<std::string> transferredCurrencies;

    RECORD(InventoryTransferData, (transferredCurrencies, "TransferredCurrencies"))
};

// All changes of the player's balances go through this service. Rejected calls change nothing and are logged.
class CurrencyService final {
public:
    CurrencyService(IInventoryService& inventory, StorageFactory& storages);

    // Raised after the new balance is stored.
    Event<const CurrencyId&, std::int64_t> OnBalanceChanged;

    // 0 also when the balance can't be read.
    std::int64_t GetBalance(const CurrencyId& currency) const;
    Result<std::string> Add(const CurrencyId& currency, int amount);
    // Fails if the balance is too low.
    Result<std::string> Remove(const CurrencyId& currency, int amount);

    // Takes over a balance from an earlier version of the game, once per installation.
    Result<std::string> Transfer(const CurrencyId& currency, int amount);

private:
    Result<std::string> Commit(const CurrencyId& currency, std::int64_t balance);

    IInventoryService& _inventory;
    std::unique_ptr<IStorage<InventoryTransferData>> _transfers;
};

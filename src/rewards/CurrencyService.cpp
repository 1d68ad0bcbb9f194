/*
 * Checks, computes and stores changes to currency balances held by the inventory. Add, Remove and
 * Transfer each read the current balance, work out the new one in 64 bits and pass it to Commit,
 * which stores it before telling listeners. Failures go through Reject, so they are logged where
 * they arise and returned to the caller.
 */
#include "rewards/CurrencyService.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "framework/storage/StorageFactory.h"
#include "liveops/economy/InventoryService.h"

using Done = Result<std::string>;

static Done Reject(std::string reason) {
    Log::Error("[CurrencyService] {}", reason);
    return Done::Failure(std::move(reason));
}

// Empty if the arguments are valid.
static std::string FaultOf(const CurrencyId& currency, int amount) {
    if (!currency) return "Currency id is empty";
    if (amount < 1)
        return fmt::format("Non-positive amount {} for currency \"{}\"", amount, currency.ToString());
    return {};
}

CurrencyService::CurrencyService(IInventoryService& inventory, StorageFactory& storages)
    : _inventory(inventory), _transfers(storages.Create<InventoryTransferData>("inventory_transfer", {})) {}

std::int64_t CurrencyService::GetBalance(const CurrencyId& currency) const {
    const auto balance = _inventory.GetValue(currency);
    return balance ? balance.Value() : 0;
}

Done CurrencyService::Add(const CurrencyId& currency, int amount) {
    if (std::string fault = FaultOf(currency, amount); !fault.empty()) return Reject(std::move(fault));
    // GetBalance would not do here: it returns 0 for a failed read, and the sum would then
    // overwrite the real balance.
    const auto balance = _inventory.GetValue(currency);
    return balance ? Commit(currency, balance.Value() + amount) : Reject(balance.Error().ToString());
}

Done CurrencyService::Remove(const CurrencyId& currency, int amount) {
    if (std::string fault = FaultOf(currency, amount); !fault.empty()) return Reject(std::move(fault));
    const auto balance = _inventory.GetValue(currency);
    if (!balance) return Reject(balance.Error().ToString());
    if (balance.Value() < amount)
        return Reject(fmt::format("Insufficient \"{}\": have {}, need {}", currency.ToString(),
                                  balance.Value(), amount));
    return Commit(currency, balance.Value() - amount);
}

// Takes the new total, not the difference. Listeners are told only after the store has succeeded.
Done CurrencyService::Commit(const CurrencyId& currency, std::int64_t balance) {
    if (const auto stored = _inventory.SetValue(currency, balance); !stored)
        return Reject(stored.Error().ToString());
    // An exception in a listener must not interrupt other payments.
    Guarded("CurrencyService", [&] { OnBalanceChanged(currency, balance); });
    return Done::Success();
}

Done CurrencyService::Transfer(const CurrencyId& currency, int amount) {
    if (!currency) return Reject("Transfer key is empty");
    // Zero is allowed, unlike in Add, so that an empty old balance is marked as transferred too.
    if (amount < 0)
        return Reject(fmt::format("Negative value {} for transfer of \"{}\"", amount, currency.ToString()));
    InventoryTransferData transfers = _transfers->Load();
    // A repeated call succeeds without touching the balance, as callers may run this at every
    // launch.
    if (transfers.transferredCurrencies.contains(currency.ToString())) return Done::Success();

    const auto balance = _inventory.GetValue(currency);
    if (!balance) return Reject(balance.Error().ToString());
    // The old amount is added to what is there: 20 held and 50 taken over give 70.
    const Done done = Commit(currency, balance.Value() + amount);
    // A failed transfer stays unmarked, so the next call tries it again.
    if (done) {
        transfers.transferredCurrencies.insert(currency.ToString());
        _transfers->Save(std::move(transfers));
    }
    return done;
}

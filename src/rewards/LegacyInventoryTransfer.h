#pragma once

#include "boosters/BoosterType.h"
#include "engine/container/EntryPoints.h"
#include "engine/device/Preferences.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

// Takes over the coins and boosters that earlier versions of the game kept on the device, once per balance;
// the old values stay there. Runs before anything listens to balances, so that they don't count as earned.
class LegacyInventoryTransfer final : public IInitializable {
public:
    explicit LegacyInventoryTransfer(CurrencyService& currencies) : _currencies(currencies) {}

    void Initialize() override {
        Transfer("coins_count", CurrencyIds::Coins);
        for (const BoosterType type : AllBoosters)
            Transfer(fmt::format("booster_count_{}", int(type)), NamesOf(type).charges);
    }

private:
    void Transfer(const std::string& key, const CurrencyId& currency) {
        const Preferences& kept = Preferences::Get();
        if (kept.Has(key)) _currencies.Transfer(currency, kept.GetCount(key));
    }

    CurrencyService& _currencies;
};

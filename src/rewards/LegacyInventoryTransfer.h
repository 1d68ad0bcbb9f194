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
        const Preferences& kept = Preferences::Get();
        if (kept.Has("coins_count")) _currencies.Transfer(CurrencyIds::Coins, kept.GetCount("coins_count"));
        for (const BoosterType type : AllBoosters)
            if (BoosterSaveService::HasLegacyCount(type))
                _currencies.Transfer(NamesOf(type).charges, BoosterSaveService::LoadLegacyCount(type));
    }

private:
    CurrencyService& _currencies;
};

#pragma once

#include "boosters/BoosterType.h"
#include "engine/device/Preferences.h"
#include "framework/app/IInitializableService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

// Earlier versions of the game kept coins and boosters on the device. Each balance moves over once; the old
// values stay where they are.
class LegacyInventoryTransfer final : public IInitializableService {
public:
    explicit LegacyInventoryTransfer(CurrencyService& currencies) : _currencies(currencies) {}

    void Initialize() override {
        Transfer("coins_count", CurrencyIds::Coins);
        for (const BoosterType type : AllBoosters)
            Transfer(fmt::format("booster_count_{}", int(type)), CurrencyId(NamesOf(type).charges));
    }

private:
    void Transfer(const std::string& key, const CurrencyId& currency) {
        const Preferences& kept = Preferences::Get();
        if (kept.Has(key)) _currencies.Transfer(currency, int(kept.GetInt(key)));
    }

    CurrencyService& _currencies;
};

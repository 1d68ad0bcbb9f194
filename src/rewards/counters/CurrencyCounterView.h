/*
 * A currency counter that keeps the real balance apart from what it displays, so that rewards can
 * be credited before their icons land. IRewardCounter's calls change only the held-back amounts,
 * never the balance.
 */
#pragma once

#include "SharedCode/Ids.h"
#include "engine/core/Ease.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "rewards/counters/IRewardCounter.h"

#include <cstdint>

class CurrencyService;
class UIText;

// Shows the player's balance of a currency, without the rewards that are still flying to it.
class CurrencyCounterView final : public Component, public IRewardCounter {
public:
    struct Settings {
        CurrencyId currency;
        // May be empty; the values are then tracked without being shown.
        Ref<UIText> valueText;
        // In seconds; at zero or less the number jumps.
        float tickDuration = 0.2f;
        Ease tickEase = Ease::OutQuad;
    };
    explicit CurrencyCounterView(Settings settings) : _settings(std::move(settings)) {}

    void SetValue(std::int64_t value);
    void BeginCollect(int total) override;
    void AddChunk(int amount) override;
    void CompleteCollect() override;
    void Hide(int amount) override;

    void Inject(Resolver& from) override;
    void OnCreate() override;
    void OnDisable() override;

private:
    std::int64_t TargetValue() const;
    void Show(std::int64_t value);
    void CountUp();

    Settings _settings;
    CurrencyService* _currencies = nullptr;
    // _pending and _hidden are kept at zero or above. _displayed can lag behind the target while
    // _tick runs.
    std::int64_t _value = 0, _pending = 0, _hidden = 0, _displayed = 0;
    Tween _tick;
};

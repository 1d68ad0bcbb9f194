/*
 * Shows a balance minus the amounts still flying or deliberately hidden. Balance changes set the
 * text at once, while arriving chunks reduce the pending amount and let the number count up.
 */
#include "rewards/counters/CurrencyCounterView.h"

#include "engine/container/Resolver.h"
#include "engine/ui/UIText.h"
#include "rewards/CurrencyService.h"

#include <algorithm>
#include <cmath>

void CurrencyCounterView::Inject(Resolver& from) {
    from.Fill(_currencies);
}

void CurrencyCounterView::OnCreate() {
    SetValue(_currencies->GetBalance(_settings.currency));
    Listen(_currencies->OnBalanceChanged, [this](const CurrencyId& currency, std::int64_t balance) {
        if (currency == _settings.currency) SetValue(balance);
    });
}

// Drops everything held back and shows the full balance. Chunks that arrive later are ignored, as
// nothing is pending any more.
void CurrencyCounterView::OnDisable() {
    _pending = _hidden = 0;
    Show(_value);
}

std::int64_t CurrencyCounterView::TargetValue() const {
    // A balance of 500 with 80 pending and 20 hidden shows 400. It never goes below zero, even if
    // more is held back than the balance contains.
    return std::max<std::int64_t>(_value - _pending - _hidden, 0);
}

void CurrencyCounterView::SetValue(std::int64_t value) {
    _value = value;
    Show(TargetValue());
}

void CurrencyCounterView::BeginCollect(int total) {
    // Takes the maximum because a claim announces its total first and each flight its own part
    // again: 160, then 80, stays 160.
    _pending = std::max<std::int64_t>(_pending, total);
    Show(TargetValue());
}

void CurrencyCounterView::AddChunk(int amount) {
    if (_pending <= 0) return;
    _pending = std::max<std::int64_t>(_pending - amount, 0);
    CountUp();
}

void CurrencyCounterView::CompleteCollect() {
    if (std::exchange(_pending, 0) > 0) CountUp();
}

void CurrencyCounterView::Hide(int amount) {
    _hidden = std::max<std::int64_t>(_hidden + amount, 0);
    Show(TargetValue());
}

void CurrencyCounterView::Show(std::int64_t value) {
    _tick.Kill();
    _displayed = value;
    if (_settings.valueText) _settings.valueText->SetText(std::to_string(value));
}

void CurrencyCounterView::CountUp() {
    // Starts from the number on display, so a chunk that arrives during a count continues it
    // without a jump.
    const std::int64_t from = _displayed, to = TargetValue();
    if (_settings.tickDuration <= 0) return Show(to);
    _tick.Kill();
    const auto show = [this, from, to](float part) {
        // Halfway from 100 to 180 this shows 140. Keeping _displayed current is what lets the next
        // count start here.
        _displayed = from + std::int64_t(std::trunc(double(to - from) * double(part)));
        if (_settings.valueText) _settings.valueText->SetText(std::to_string(_displayed));
    };
    _tick = Tween::Between(0, 1, _settings.tickDuration, show)
                .SetEase(_settings.tickEase)
                .Unscaled()
                .LinkTo(*this);
}

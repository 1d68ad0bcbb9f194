/*
 * Times the pauses of dispensers against a clock that only Tick sets. A granted ball or HoldBack
 * records when the pause ends; Tick removes the pauses that are over and announces them, so
 * without regular ticks a dispenser stays blocked.
 */
#include "core-play/model/DispenseGate.h"

#include <algorithm>

bool VisualDispenseGate::IsCoolingDown(const DispenserModel& dispenser) const {
    const auto pause = std::ranges::find(_pauses, &dispenser, &Pause::dispenser);
    return pause != _pauses.end() && _now < pause->end;
}

bool VisualDispenseGate::TryBeginNormalDispense(const DispenserModel& dispenser) {
    if (IsCoolingDown(dispenser)) return false;
    ForceBeginPowerUpDispense(dispenser);  // drops a pause that has ended but wasn't announced yet
    _pauses.push_back({&dispenser, _now + _cooldownSeconds});
    return true;
}

void VisualDispenseGate::ForceBeginPowerUpDispense(const DispenserModel& dispenser) {
    std::erase_if(_pauses, [&](const Pause& pause) { return pause.dispenser == &dispenser; });
}

// Replaces a running pause instead of extending it: 2 seconds requested at 10 end at 12, even if
// the old pause would have lasted until 15.
void VisualDispenseGate::HoldBack(const DispenserModel& dispenser, float seconds) {
    ForceBeginPowerUpDispense(dispenser);
    _pauses.push_back({&dispenser, _now + seconds});
}

void VisualDispenseGate::Tick(double now) {
    _now = now;
    // All expired pauses are removed before the first event, as listeners may start new ones.
    std::vector<Pause> over;
    std::ranges::copy_if(_pauses, std::back_inserter(over),
                         [&](const Pause& pause) { return pause.end <= now; });
    std::erase_if(_pauses, [&](const Pause& pause) { return pause.end <= now; });
    for (const Pause& pause : over) OnCooldownCompleted(*pause.dispenser);
}

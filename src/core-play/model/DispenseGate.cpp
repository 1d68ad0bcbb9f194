#include "core-play/model/DispenseGate.h"

#include <algorithm>

constexpr double PauseSeconds = 0.3;

bool DispenseGate::TryBeginDispense(const DispenserModel& dispenser) {
    if (std::ranges::find(_pauses, &dispenser, &Pause::dispenser) != _pauses.end()) return false;
    _pauses.push_back({&dispenser, _now + PauseSeconds});
    return true;
}

void DispenseGate::EndPause(const DispenserModel& dispenser) {
    std::erase_if(_pauses, [&](const Pause& pause) { return pause.dispenser == &dispenser; });
}

std::vector<const DispenserModel*> DispenseGate::Tick(double now) {
    _now = now;
    std::vector<const DispenserModel*> ready;
    for (; !_pauses.empty() && _pauses.front().end <= now; _pauses.pop_front())
        ready.push_back(_pauses.front().dispenser);
    return ready;
}

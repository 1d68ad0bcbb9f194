#pragma once

#include <deque>
#include <vector>

class DispenserModel;

// Paces how often a dispenser may hand out a ball: one ball, then a pause.
class DispenseGate {
public:
    // True grants one ball and starts the pause after it.
    bool TryBeginDispense(const DispenserModel& dispenser);
    void EndPause(const DispenserModel& dispenser);
    // Tells whose pauses are over now, in the order in which they began.
    std::vector<const DispenserModel*> Tick(double now);

private:
    struct Pause {
        const DispenserModel* dispenser;
        double end;
    };

    double _now = 0;
    std::deque<Pause> _pauses;  // at most one for each dispenser; the first to begin is the first to end
};

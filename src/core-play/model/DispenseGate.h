#pragma once

#include "engine/core/Event.h"

#include <vector>

class DispenserModel;

// Limits how often a dispenser may hand out a ball.
class IDispenseGate {
public:
    virtual ~IDispenseGate() = default;

    // The dispenser may hand out a ball again, to a piece that still stands there.
    Event<const DispenserModel&> OnCooldownCompleted;

    virtual bool IsCoolingDown(const DispenserModel& dispenser) const = 0;
    // Returns true to grant one ball, and starts the pause after it.
    virtual bool TryBeginNormalDispense(const DispenserModel& dispenser) = 0;
    // Drops the pause, because the ball was not taken.
    virtual void ForceBeginPowerUpDispense(const DispenserModel& dispenser) = 0;
    // Starts a pause of this length, for boosters whose ball still lies in front of the next one.
    virtual void HoldBack(const DispenserModel& dispenser, float seconds) = 0;
    virtual void ResetAll() = 0;
    virtual void Tick(double now) = 0;
};

// One ball, then a pause.
class VisualDispenseGate final : public IDispenseGate {
public:
    explicit VisualDispenseGate(float cooldownSeconds = 0.3f) : _cooldownSeconds(cooldownSeconds) {}

    bool IsCoolingDown(const DispenserModel& dispenser) const override;
    bool TryBeginNormalDispense(const DispenserModel& dispenser) override;
    void ForceBeginPowerUpDispense(const DispenserModel& dispenser) override;
    void HoldBack(const DispenserModel& dispenser, float seconds) override;
    void ResetAll() override { _pauses.clear(); }
    void Tick(double now) override;

private:
    struct Pause {
        const DispenserModel* dispenser;
        double end;
    };

    double _now = 0;
    float _cooldownSeconds;
    std::vector<Pause> _pauses;  // one per dispenser, oldest first
};

// No pauses: a piece gets one ball for every move.
class AutoCompleteDispenseGate final : public IDispenseGate {
public:
    bool IsCoolingDown(const DispenserModel&) const override { return false; }
    bool TryBeginNormalDispense(const DispenserModel&) override { return true; }
    void ForceBeginPowerUpDispense(const DispenserModel&) override {}
    void HoldBack(const DispenserModel&, float) override {}
    void ResetAll() override {}
    void Tick(double) override {}
};

#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "liveops/rewards/RewardInfo.h"

#include <vector>

class AudioManager;
class Image;

// The wheel's motion as a function of time, so it stops at the same angle at any frame rate. Angles are in
// degrees, counter-clockwise.
class WheelTurn {
public:
    WheelTurn(float from, int sector);

    float Seconds() const { return _cruising + _braking; }
    float AngleAt(float seconds) const;
    float SpeedAt(float seconds) const;

private:
    float _from;
    float _cruising, _braking;  // seconds
};

// A ring of lamps: two of them chase each other, or all flash.
class RouletteLamps final : public Component {
public:
    enum class Pattern { Clockwise, CounterClockwise, Flash };
    struct Settings {
        std::vector<Ref<Image>> lights;  // clockwise
        Pattern pattern = Pattern::Clockwise;
    };
    explicit RouletteLamps(Settings settings) : _settings(std::move(settings)) {}

    void Play(Pattern pattern);

    void OnUpdate() override;

private:
    Settings _settings;
    int _step = 0;
    double _nextAt = 0;
};

// The wheel with eight sectors, its pointer and its lamps.
class WheelView final : public Component {
public:
    static constexpr int SectorCount = 8;

    struct Settings {
        Ref<SceneObject> disc, pointer;
        Ref<RouletteLamps> rim, hub;
    };
    explicit WheelView(Settings settings) : _settings(std::move(settings)) {}

    void AddPrize(int sector, const Rewards& prize);
    // Completes when the wheel has stopped at this sector.
    Task<> TurnTo(int sector, CancellationToken token);

    void Inject(Resolver& from) override;
    void OnCreate() override;

private:
    void ShowRest();

    Settings _settings;
    AudioManager* _audio = nullptr;
};

WheelView& AddWheel(SceneObject& parent, UIRect::Settings place);

#pragma once

#include "engine/core/Cancellation.h"
#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <vector>

class BallView;
class GameController;
class LevelSpawner;

// While a level is played, a glint occasionally runs over all balls from the upper left to the lower right.
class BallShineController final : public Component {
public:
    struct Settings {
        Ref<GameController> gameController;
        Ref<LevelSpawner> levelSpawner;
        float minDelaySeconds = 3;
        float maxDelaySeconds = 6;
        float delayBetweenBalls = 0.08f;
    };
    explicit BallShineController(Settings settings) : _settings(std::move(settings)) {}

    void OnCreate() override;
    void OnDestroy() override { _waves.Cancel(); }

private:
    Task<> PlayWaves(CancellationToken token);
    std::vector<Ref<BallView>> CollectBalls() const;

    Settings _settings;
    CancellationSource _waves;
};

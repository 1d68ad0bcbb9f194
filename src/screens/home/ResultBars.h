#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "screens/home/HomeEntry.h"

class AudioManager;
class LevelChestResultsButton;
class SeasonProgressResultsBanner;

// Level chest and season progress, side by side. After a win they appear and animate the gains.
class ResultBars final : public Component {
public:
    struct Settings {
        Ref<LevelChestResultsButton> chest;
        Ref<SeasonProgressResultsBanner> season;
    };
    explicit ResultBars(Settings settings) : _settings(std::move(settings)) {}

    void PrepareForHomeScreen();
    // Sets up the state from before the win, still invisible.
    void Prepare(LevelResults results);
    Task<> Appear(CancellationToken token);
    // Completes when the chest is opened and all season rewards are presented.
    Task<> CountUp(CancellationToken token);

    void Inject(Resolver& from) override;

private:
    Task<> Count(CancellationToken token);
    void CentreSingleBar();

    Settings _settings;
    AudioManager* _audio = nullptr;
    LevelResults _results;
    bool _hasChest = false, _hasSeason = false;
};

// Placed above the Play button.
ResultBars& AddResultBars(SceneObject& safe);

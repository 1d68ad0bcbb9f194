#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "screens/home/HomeEntry.h"

class AudioManager;
class LevelChestButton;
class SeasonBanner;

// The chest and the season, side by side. After a win they appear and count what it has brought.
class ResultBars final : public Component {
public:
    struct Settings {
        Ref<LevelChestButton> chest;
        Ref<SeasonBanner> season;
    };
    explicit ResultBars(Settings settings) : _settings(std::move(settings)) {}

    void ShowStored();
    void Prepare(LevelResults results);
    // Over when the chest has been opened and every reward of the season presented.
    Task<> CountUp(CancellationToken token);

    void Inject(Resolver& from) override;

private:
    Task<> Count(CancellationToken token);
    void CloseUp();

    Settings _settings;
    AudioManager* _audio = nullptr;
    LevelResults _results;
    bool _hasChest = false, _hasSeason = false;
};

// Above the button of the next level.
ResultBars& AddResultBars(SceneObject& safe);

#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "rewards/chests/LevelChestProgressService.h"

class IFeaturesModel;
class ILevelProgressionService;
class Navigation;
class OpenArcProgressRingGraphic;
class RewardFlights;
class UIText;

// The chest that fills up with won levels, in a progress ring.
class LevelChestResultsButton final : public Component {
public:
    struct Settings {
        Ref<OpenArcProgressRingGraphic> ring;
        Ref<UIText> count;
        Ref<UIRect> chest;
    };
    explicit LevelChestResultsButton(Settings settings) : _settings(std::move(settings)) {}

    // Shows the stored progress. Hidden if the chest isn't available.
    void PrepareForHomeScreen();
    // Sets up the progress from before the win, still invisible. Returns false if the win doesn't count.
    bool Prepare(const LevelChestScreenModel& model);
    // Animates the progress and opens the chest if the win has filled it.
    Task<> CountUp(LevelChestScreenModel model, CancellationToken token);

    void Inject(Resolver& from) override;

private:
    void Show(float collected, int required);
    Task<> Count(float from, float to, int required, float seconds, CancellationToken token);

    Settings _settings;
    LevelChestProgressService* _progress = nullptr;
    ILevelProgressionService* _levels = nullptr;
    IFeaturesModel* _features = nullptr;
    Navigation* _navigation = nullptr;
    RewardFlights* _flights = nullptr;
    int _shares = 1;  // how often the contents were granted
};

LevelChestResultsButton& AddLevelChestButton(SceneObject& parent, UIRect::Settings place);

#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "rewards/chests/LevelChestProgressService.h"

class IFeaturesModel;
class ILevelProgressionService;
class Navigation;
class ProgressRing;
class RewardFlights;
class UIText;

// The chest that fills with won levels, in a ring that shows how far it is.
class LevelChestButton final : public Component {
public:
    struct Settings {
        Ref<ProgressRing> ring;
        Ref<UIText> count;
        Ref<UIRect> chest;
    };
    explicit LevelChestButton(Settings settings) : _settings(std::move(settings)) {}

    // As it stands now. Hidden while there is no such chest.
    void ShowStored();
    // Hidden, as it stood before the win. False when the win doesn't count.
    bool Prepare(const LevelChestScreenModel& model);
    // Opens the chest when the win has filled it.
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
    int _shares = 1;  // of what is in the chest
};

LevelChestButton& AddLevelChestButton(SceneObject& parent, UIRect::Settings place);

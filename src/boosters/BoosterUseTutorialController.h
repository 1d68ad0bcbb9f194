#pragma once

#include "engine/core/Kept.h"
#include "screens/tutorials/LevelStartFlow.h"
#include "ui-framework/navigation/ViewEntry.h"

class BoosterManager;
class Navigation;

// Makes the player press a new booster once; nothing else reacts until then. Postponed to a later level while
// there is no charge.
class BoosterUseTutorialController final : public ILevelStartCard, public Kept {
public:
    BoosterUseTutorialController(BoosterManager& boosters, Navigation& navigation)
        : _boosters(boosters), _navigation(navigation) {}

    Task<> ShowAsync(CancellationToken token) override;

private:
    BoosterManager& _boosters;
    Navigation& _navigation;
};

inline constexpr const char* BoosterUseViewId = "booster_use";
ViewEntry BoosterUsePopup();

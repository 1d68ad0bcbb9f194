#pragma once

#include "engine/core/Kept.h"
#include "screens/tutorials/LevelStartFlow.h"
#include "ui-framework/navigation/ViewEntry.h"

class BoosterManager;
class Navigation;

// Lets the player press a new booster once: nothing else reacts until he does. Without a charge it waits for
// a later level.
class BoosterUseTutorial final : public ILevelStartCard, public Kept {
public:
    BoosterUseTutorial(BoosterManager& boosters, Navigation& navigation)
        : _boosters(boosters), _navigation(navigation) {}

    Task<> ShowAsync(CancellationToken token) override;

private:
    BoosterManager& _boosters;
    Navigation& _navigation;
};

inline constexpr const char* BoosterUseViewId = "booster_use";
ViewEntry BoosterUsePopup();

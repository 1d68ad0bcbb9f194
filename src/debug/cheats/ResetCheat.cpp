/*
 * Adds buttons that clear the saved state of single features. Some clear static save classes,
 * which works without a running game, and others go through the service that owns the data.
 */
#include "boosters/BoosterManager.h"
#include "debug/cheats/GameServices.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "engine/scene/Scene.h"
#include "events/missions/DailyMissionsService.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "retention/pack/DailyRewardService.h"
#include "retention/wheel/LuckyWheelService.h"
#include "screens/home/WisdomService.h"
#include "screens/tutorials/FeatureTutorials.h"

template <class Service>
static Service& Of() {
    return Scenes::Get().Services().Get<Service>();
}

// The saves are cleared first, so that the running manager works out its unlocks from the empty
// state. Without a manager the saves are still cleared.
static void ResetBoosters() {
    BoosterSaveService::ResetAll();
    if (auto* const boosters = FindInGame<BoosterManager>("ResetCheat")) boosters->ProcessUnlocks();
    Log::Message("[BoosterManager] All booster saves were reset.");
}
// Clears only the marks of the unlock cards, type by type, and leaves out the full reset that
// ResetBoosters does.
static void ForgetBoosterCards() {
    for (const BoosterType type : AllBoosters) BoosterSaveService::ClearUnlockPopupShown(type);
    Log::Message("[BoosterManager] Booster cards count as not shown; the next level shows them again.");
}

// Each button resets a feature to the state of a new device.
static const DebugPage page([](DebugToolBuilder& tools) {
    // The buttons close the tool, and each touches one feature, so several resets need several
    // presses.
    tools.Group("Reset", "More", 1)
        .AddClosingButton("Boosters", &ResetBoosters)
        .AddClosingButton("Coffee Break", [] { Of<CoffeeBreakService>().DebugResetData(); })
        .AddClosingButton("Daily Missions", [] { Of<DailyMissionsService>().CleanUp(); })
        .AddClosingButton("Daily Pack", [] { Of<DailyRewardService>().Taken().CleanUp(); })
        .AddClosingButton("Lucky Wheel", [] { Of<LuckyWheelService>().Spins().CleanUp(); })
        .AddClosingButton("Tutorials", &FeatureTutorialSaveService::ResetAll)
        .AddClosingButton("Unlock Cards", &ForgetBoosterCards)
        .AddClosingButton("Wisdom", [] { Of<WisdomService>().CleanUp(); });
});

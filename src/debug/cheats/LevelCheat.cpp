/*
 * Adds buttons that win the active level and give 150 coins.
 */
#include "core-play/level/GameController.h"
#include "debug/cheats/GameServices.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

// The controller is sought in the scene and not among the services, so without one this does
// nothing and logs no warning.
static void WinLevel() {
    if (auto* const game = Scenes::Get().Find<GameController>(true)) game->RaiseLevelCompletedForDebug();
}

static void AddCoins() {
    if (auto* const balances = FindInGame<CurrencyService>("LevelCheat"))
        balances->Add(CurrencyIds::Coins, 150);
}

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Active Level", "Game").AddClosingButton("Win Active Level", &WinLevel);
    tools.Group("Give Coins", "Game").AddClosingButton("Add 150 coins", &AddCoins);
});

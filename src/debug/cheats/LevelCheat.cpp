#include "core-play/level/GameController.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "engine/scene/Scene.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

static void WinLevel() {
    if (auto* const game = Scenes::Get().Find<GameController>(true)) game->RaiseLevelCompletedForDebug();
}

static void AddCoins() {
    Scenes::Get().Services().Get<CurrencyService>().Add(CurrencyIds::Coins, 150);
}

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Active Level", "Game").AddClosingButton("Win Active Level", &WinLevel);
    tools.Group("Give Coins", "Game").AddClosingButton("Add 150 coins", &AddCoins);
});

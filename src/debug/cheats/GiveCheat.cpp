/*
 * Adds buttons that give booster charges and drive the coffee break through its debug methods.
 */
#include "boosters/BoosterType.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "engine/scene/Scene.h"
#include "retention/coffee/CoffeeBreakService.h"
#include "rewards/CurrencyService.h"

// Charges are kept as currencies, one named by each booster type, so giving them is a plain
// addition to a balance.
static void AddCharges() {
    for (const BoosterType type : AllBoosters)
        Scenes::Get().Services().Get<CurrencyService>().Add(NamesOf(type).charges, 3);
}

// Looked up at each press, so the page holds no reference to the service.
static CoffeeBreakService& Coffee() {
    return Scenes::Get().Services().Get<CoffeeBreakService>();
}

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Give", "More", 1).AddClosingButton("3 of each booster", &AddCharges);
    tools.Group("Coffee", "Rewards")
        .AddClosingButton("A coffee", [] { Coffee().DebugAddCoffee(); })
        .AddClosingButton("A coffee break", [] { Coffee().DebugActivateBreak(); })
        .AddClosingButton("End the break", [] { Coffee().DebugForceExpire(); })
        .AddClosingButton("End the wait for the next ad", [] { Coffee().DebugResetCooldown(); });
});

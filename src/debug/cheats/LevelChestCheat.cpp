/*
 * Adds buttons that change the count of levels won towards the next chest. They share
 * ChangeProgress and differ only in the function that computes the new count.
 */
#include "debug/cheats/GameServices.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "rewards/chests/LevelChestProgressService.h"
#include "screens/home/LevelChestResultsButton.h"

#include <algorithm>

// Also refreshes the chest on the home screen.
static void ChangeProgress(int (*change)(int progress, int required)) {
    auto* const chest = FindInGame<LevelChestProgressService>("LevelChestCheat");
    if (!chest) return;
    // At least 1, so that filling never gives a negative count: with 5 required it sets 4, with 0
    // it sets 0.
    const int required = std::max(chest->Properties().requiredAmountToOpen, 1);
    chest->SetCurrentChestLevels(change(chest->CurrentChestLevels(), required));
    // The button may be absent; the new count is set all the same.
    if (auto* const button = Scenes::Get().Find<LevelChestResultsButton>()) button->PrepareForHomeScreen();
}

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Level Chest", "Game")
        .AddClosingButton("Add Chest Progress +1",
                          [] { ChangeProgress([](int now, int) { return now + 1; }); })
        .AddClosingButton("Fill Chest (Next Win Opens)",
                          [] { ChangeProgress([](int, int required) { return required - 1; }); })
        .AddClosingButton("Reset Chest Progress", [] { ChangeProgress([](int, int) { return 0; }); });
});

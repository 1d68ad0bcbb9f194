/*
 * Declares the level-start card that warns of hard levels, and the popup it opens; both use
 * HardLevelViewId, so the card finds the view by that id.
 */
#pragma once

#include "screens/tutorials/LevelStartFlow.h"
#include "ui-framework/navigation/ViewEntry.h"

class Navigation;

// Warning before a hard level. Closes automatically.
class HardLevelCard final : public ILevelStartCard, public Kept {
public:
    HardLevelCard(GameController& game, Navigation& navigation) : _game(game), _navigation(navigation) {}

    Task<> ShowAsync(CancellationToken token) override;

private:
    GameController& _game;
    Navigation& _navigation;
};

inline constexpr const char* HardLevelViewId = "hard_level";
ViewEntry HardLevelPopup();

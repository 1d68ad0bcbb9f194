#pragma once

#include "board-views/themes/BoardViewProviders.h"
#include "board-views/themes/ThemeBackground.h"

class GameController;

// The theme's background behind the board, replaced with each level.
class BoardBackground final : public ThemeBackground<BoardViewBackgroundProvider> {
public:
    void Inject(Resolver& services) override;
    void OnStart() override;

private:
    GameController* _game = nullptr;
};

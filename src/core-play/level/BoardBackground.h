#pragma once

#include "board-views/themes/BoardViewProviders.h"
#include "board-views/themes/ThemeBackground.h"

class GameController;

// What the theme shows behind the board, dressed anew for each level.
class BoardBackground final : public ThemeBackground<BoardViewBackgroundProvider> {
public:
    void Inject(Resolver& services) override;
    void OnStart() override;

private:
    GameController* _game = nullptr;
};

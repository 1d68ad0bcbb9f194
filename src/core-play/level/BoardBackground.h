#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class BoardViewBackgroundProvider;
class GameController;

// What the theme shows behind the board, dressed anew for each level.
class BoardBackground final : public Component {
public:
    // Shows the theme that is chosen now.
    void RespawnBackground();

    void Inject(Resolver& services) override;
    void OnStart() override;

private:
    BoardViewBackgroundProvider* _views = nullptr;
    GameController* _game = nullptr;
    Ref<SceneObject> _shown;
};

#include "screens/home/HomeScreen.h"

#include "core-play/board/BoardInput.h"
#include "core-play/level/GameController.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "screens/home/LobbyIcons.h"
#include "ui-framework/kit/Kit.h"

namespace {

struct Parts {
    Ref<Button> play;
};

Template MakeScreen() {
    return {"Home", [](SceneObject& root) {
                Kit::Fades(root, 0.3f);
                Kit::AddBackground(root, "home/background");
                SceneObject& safe = root.AddChild("SafeArea");
                safe.Add<SafeArea>();
                AddLobbyIcons(safe);
                root.Add<ViewOf<Parts>>(
                    {.play = Kit::AddButton(root, "home.play", Kit::Bottom(312, {620, 184}))});
            }};
}

class HomePresenter final : public Presenter<Parts> {
public:
    HomePresenter(ViewOf<Parts>& view, GameController& game, BoardInput& input)
        : Presenter(view), _game(game), _hold(input.HoldPieces()) {}

private:
    void OnOpened() override {
        Listen(View().play->OnClicked, [this] {
            _game.LoadNext();
            Close();
        });
    }
    void OnClosed() override { _hold.reset(); }

    GameController& _game;
    BoardInput::Hold _hold;
};

}  // namespace

ViewEntry HomeScreen() {
    return MakeView<Parts, HomePresenter>("home", ViewKind::Screen, MakeScreen());
}

#pragma once

#include "core-play/level/GameController.h"
#include "ui-framework/kit/ViewTransition.h"
#include "ui-framework/navigation/View.h"

#include <utility>

// Base of popups that ask about the current attempt. Closes with the attempt: once the level is won, lost,
// left or reloaded, later clicks are ignored.
template <class Parts>
class AttemptPresenter : public PresenterBase<Parts> {
public:
    AttemptPresenter(ViewOf<Parts>& view, GameController& game)
        : PresenterBase<Parts>(view),
          _transition(*view.Object().template Find<ViewTransition>()),
          _game(game) {}

protected:
    void OnInitialize() override {
        this->Listen(_game.OnLevelLoaded, [this](int) { Decide(); });
        this->Listen(_game.OnLevelCompleted, [this] { Decide(); });
        this->Listen(_game.OnLevelLeft, [this] { Decide(); });
        this->Listen(_game.OnLevelRevived, [this] { Decide(); });
        this->Listen(_game.OnLevelTimerExpired, [this] { Decide(); });
        if (!_game.HasLevel()) Decide();  // won after the tap that opened this
    }
    // Closes the popup. Returns true only once, for the answer that counts.
    bool Decide(AudioType sound = AudioType::PopupClose) {
        if (std::exchange(_isDecided, true)) return false;
        if (_transition) _transition->SetClosingSound(sound);
        this->Close();
        return true;
    }
    GameController& Game() const { return _game; }

private:
    Ref<ViewTransition> _transition;
    GameController& _game;
    bool _isDecided = false;
};

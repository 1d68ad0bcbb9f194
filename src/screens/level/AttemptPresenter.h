#pragma once

#include "core-play/level/GameController.h"
#include "ui-framework/navigation/View.h"

#include <utility>

// Of a popup that asks about the level being played. It ends with its attempt: once the level is won, lost,
// left or loaded anew, nothing that was pressed here counts any more.
template <class Parts>
class AttemptPresenter : public Presenter<Parts> {
public:
    AttemptPresenter(ViewOf<Parts>& view, GameController& game) : Presenter<Parts>(view), _game(game) {}

protected:
    void OnOpened() override {
        this->Listen(_game.OnLevelLoaded, [this](int) { Decide(); });
        this->Listen(_game.OnLevelCompleted, [this] { Decide(); });
        this->Listen(_game.OnLevelLeft, [this] { Decide(); });
        this->Listen(_game.OnLevelRevived, [this] { Decide(); });
        this->Listen(_game.OnLevelTimerExpired, [this] { Decide(); });
    }
    // True once: for the answer that counts. The popup closes.
    bool Decide() {
        if (std::exchange(_isDecided, true)) return false;
        this->Close();
        return true;
    }
    GameController& Game() const { return _game; }

private:
    GameController& _game;
    bool _isDecided = false;
};

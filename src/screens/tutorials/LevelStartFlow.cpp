/*
 * Runs the cards one at a time, a frame after each load, and cancels the run when a level begins
 * or is left.
 */
#include "screens/tutorials/LevelStartFlow.h"

#include "core-play/level/GameController.h"

void LevelStartFlow::Initialize() {
    Listen(_game.OnLevelBeginning, [this](LevelData&) { _running.Cancel(); });
    Listen(_game.OnLevelLoaded, [this](int) {
        // A new source is needed because the old one was cancelled when the level began.
        _running = {};
        Run(_running.Token()).Forget();
    });
    Listen(_game.OnLevelLeft, [this] { _running.Cancel(); });
}

Task<> LevelStartFlow::Run(CancellationToken token) {
    co_await NextFrame(token);
    for (ILevelStartCard* card : _cards) co_await card->ShowAsync(token);
}

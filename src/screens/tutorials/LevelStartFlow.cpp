#include "screens/tutorials/LevelStartFlow.h"

#include "core-play/level/GameController.h"

void LevelStartFlow::Initialize() {
    _loading = _game.OnLevelLoaded.Subscribe([this](int) {
        _running.Cancel();
        _running = {};
        Run(_running.Token()).Forget();
    });
    _leaving = _game.OnLevelLeft.Subscribe([this] { _running.Cancel(); });
}

Task<> LevelStartFlow::Run(CancellationToken token) {
    co_await NextFrame(token);
    for (ILevelStartCard* card : _cards) co_await card->ShowAsync(token);
}

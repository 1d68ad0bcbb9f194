/*
 * Runs an endless loop that waits a random time, then lets the balls of the field and the
 * dispensers shine one after another. Each loaded level starts a fresh loop; completing the level
 * or destroying the component cancels it through the shared cancellation source.
 */
#include "core-play/level/BallShineController.h"

#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "core-play/level/GameController.h"
#include "core-play/level/LevelSpawner.h"
#include "engine/core/Random.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <tuple>

void BallShineController::OnCreate() {
    Listen(_settings.gameController->OnLevelLoaded, [this](int) {
        // The old loop is cancelled before its source is replaced. Otherwise nothing could stop it
        // any more and two loops would run side by side.
        _waves.Cancel();
        _waves = CancellationSource();
        PlayWaves(_waves.Token()).Forget();
    });
    Listen(_settings.gameController->OnLevelCompleted, [this] { _waves.Cancel(); });
}

Task<> BallShineController::PlayWaves(CancellationToken token) {
    while (true) {
        co_await Seconds(Random::Get().Float(_settings.minDelaySeconds, _settings.maxDelaySeconds), token);
        for (const auto& ball : CollectBalls()) {
            // The list was collected before the waits between balls, so a ball may have gone or
            // changed by its turn.
            if (!ball || !ball->IsActive() || ball->IsCoveredByCrate()) continue;
            ball->PlayShineEffect();
            co_await Seconds(_settings.delayBetweenBalls, token);
        }
    }
}

std::vector<Ref<BallView>> BallShineController::CollectBalls() const {
    std::vector<Ref<BallView>> balls;
    for (const auto* list :
         {&BallLayerController::Get().GetFieldBalls(), &BallLayerController::Get().GetDispenserBalls()})
        balls.insert(balls.end(), list->begin(), list->end());
    const BoardContext& board = _settings.levelSpawner->GetBoardContext();
    const auto place = [&](const Ref<BallView>& ball) {
        // Sorts by diagonals: cell (0, 2) gives -2 and comes before (0, 0) and (1, 1), which both
        // give 0 and are ordered by x.
        const Cell cell = board.WorldToCell(glm::vec2(ball->Object().WorldPosition()));
        return std::tuple(cell.x - cell.y, cell.x);
    };
    std::ranges::stable_sort(balls, {}, place);
    return balls;
}

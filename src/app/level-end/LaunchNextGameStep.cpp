/*
 * Covers the finished board with a copy of the background, loads the next level behind it and
 * uncovers the new board. This applies to level progression while the lobby is closed; otherwise
 * the step leaves the sequence to the following ones.
 */
#include "app/level-end/LaunchNextGameStep.h"

#include "board-views/themes/BoardViewProviders.h"
#include "core-play/level/GameController.h"
#include "core-play/level/GameEndCommand.h"
#include "engine/core/Tween.h"
#include "engine/draw/Renderer.h"
#include "liveops/features/FeaturesModel.h"

constexpr float FadeSeconds = 0.3f;

// A copy of the background in front of the board, which hides the board as it fades in.
static SceneObject& HangCurtain(const Template& background, SceneObject& parent) {
    SceneObject& curtain = parent.AddChild("Curtain");
    if (background) Instantiate(background, curtain);
    // Runs after the background is instantiated, as it reaches just the renderers that exist by
    // then.
    for (Renderer* layer : curtain.FindAllBelow<Renderer>()) layer->SetSortingLayer(SortingLayer::Front);
    return curtain;
}

static Tween Fade(SceneObject& curtain, float from, float to) {
    const auto show = [&curtain](float opacity) {
        for (Renderer* layer : curtain.FindAllBelow<Renderer>()) layer->SetOpacity(opacity);
    };
    return Tween::Between(from, to, FadeSeconds, show).LinkTo(curtain);
}

Task<GameEndFlowStepResult> LaunchNextGameStep::ExecuteAsync(GameEndCommand command) {
    if (command.mode != GameMode::LevelProgression || IsLobbyOpen(_features))
        co_return GameEndFlowStepResult();
    _gameController.Token().ThrowIfCancelled();
    SceneObject& curtain = HangCurtain(_backgrounds.TryGetBackgroundPrefab(), _gameController.Object());
    // Awaited, so that the board is replaced only once the curtain is opaque.
    co_await Fade(curtain, 0, 1).Wait(_gameController.Token());
    // Not awaited: the curtain fades while the sequence ends. The lambda refers to the scene
    // object itself, not to this coroutine's frame, so it can run after the return.
    Fade(curtain, 1, 0).OnComplete([&curtain] { curtain.Destroy(); });
    _gameController.LoadNext();
    co_return GameEndFlowStepResult{.abortSequence = true};
}

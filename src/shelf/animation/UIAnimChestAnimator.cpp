/*
 * Runs the rocking, the opening of the chest and a closing pause as one sequence. Brace starts
 * that sequence and waits for its first part; Open starts nothing and only waits for the
 * remainder, so it has to follow Brace. `chest` must be set, as it is used without a check.
 */
#include "shelf/animation/UIAnimChestAnimator.h"

#include "engine/scene/SceneObject.h"

constexpr float RockDegrees = 7;
constexpr int RocksASecond = 8;

void UIAnimChestAnimator::Show() {
    UIAnimBase::Show();
    ChestView& chest = *_settings.chest;
    chest.ShowClosed();
    const auto rock = Tween::Shake([&chest] { return chest.Object().Rotation(); },
                                   [&chest](float degrees) { chest.Object().SetRotation(degrees); },
                                   RockDegrees, _settings.revealSeconds, RocksASecond, 0, false);
    // The chest opens in a task of its own, which the sequence doesn't await. The pause stands in
    // for it: 1.92 - 1.05 = 0.87 seconds by default, so that the total is `openSeconds`.
    BeginShow()
        .Append(rock.LinkTo(chest))
        .AppendCall([&chest] { chest.Open(chest.Token()).Forget(); })
        .AppendPause(_settings.openSeconds - _settings.revealSeconds);
}

Task<> UIAnimChestAnimator::Brace(CancellationToken token) {
    Show();
    co_await UnscaledSeconds(OpenRevealTime(), std::move(token));
}

Task<> UIAnimChestAnimator::Open(CancellationToken token) {
    co_await UnscaledSeconds(ShowDuration() - OpenRevealTime(), std::move(token));
}

// There is no exit to play, so completion is reported at once.
void UIAnimChestAnimator::Hide() {
    SetHiddenState();
    InvokeHideComplete();
}

void UIAnimChestAnimator::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    _settings.chest->ShowClosed();
}

void UIAnimChestAnimator::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    _settings.chest->ShowFull();
}

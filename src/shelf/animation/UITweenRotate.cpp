#include "shelf/animation/UITweenRotate.h"

#include "engine/scene/SceneObject.h"

void UITweenRotate::Show() {
    Put(false);
    BeginShow().Append(Move(true)).SetLoops(_settings.loops ? Tween::Endless : 1);
}

Tween UITweenRotate::Move(bool isShown) const {
    // Turns back the shorter way, even after more than half a turn.
    if (!isShown) Part().SetTurn(std::remainder(Object().Rotation() - Part().rotation, 360.0f));
    return Part().TurnTo(isShown ? _settings.angle : 0, _settings.seconds).SetEase(_settings.ease);
}

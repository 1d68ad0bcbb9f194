/*
 * Moves a tooltip along one straight way in two parts, the first on show and the rest on hide.
 * Show resets to the start and then plays PutShown, which the immediate states call with 0 and 1.
 */
#include "shelf/animation/UIAnimTooltipFloat.h"

#include "engine/scene/SceneObject.h"

void UIAnimTooltipFloat::OnCreate() {
    _part = AnimatedPart(Object());
    _part.scale = glm::vec2(1);
}

// With the default distance of 80, a share of 0.5 lies 40 along the way and a share of 1 lies 80.
void UIAnimTooltipFloat::PutOnWay(float share) const {
    _part.SetOffset(WayOf(_settings.direction) * _settings.distance * share);
}

void UIAnimTooltipFloat::PutShown(float time) const {
    PutOnWay(_settings.distanceSplit * _settings.showMove.At(time));
    _part.SetOpacity(time);
    if (_settings.useScale)
        _part.SetScale(glm::mix(_settings.scaleFrom, _settings.scaleTo, _settings.scaleCurve.At(time)));
}

void UIAnimTooltipFloat::Show() {
    SetHiddenState();
    UIAnimBase::Show();
    BeginShow().Append(Progress(_settings.showSeconds, [this](float time) { PutShown(time); }));
}

void UIAnimTooltipFloat::Hide() {
    UIAnimBase::Hide();
    BeginHide().Append(Progress(_settings.hideSeconds, [this](float time) {
        // Continues from the split, where the show ended.
        PutOnWay(glm::mix(_settings.distanceSplit, 1.0f, _settings.hideMove.At(time)));
        _part.SetOpacity(1 - time);
    }));
}

void UIAnimTooltipFloat::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    PutShown(0);
}

void UIAnimTooltipFloat::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    PutShown(1);
}

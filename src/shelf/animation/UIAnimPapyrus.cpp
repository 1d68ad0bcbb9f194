/*
 * Plays a scroll's entrance and exit as sequences with computed start times. Show() runs growing,
 * unrolling and the children's fades, overlapping the last two; Hide() waits for the children to
 * fade before it rolls up, and shrinks the scroll after that. Unroll() and Grow() serve both
 * directions, because the direction lies in the curve they are given.
 */
#include "shelf/animation/UIAnimPapyrus.h"

#include "engine/core/Log.h"
#include "engine/ui/UIRect.h"

#include <algorithm>

void UIAnimPapyrus::OnCreate() {
    _papyrus = AnimatedPart(_settings.papyrus);
    for (const Ref<SceneObject>& child : _settings.children) _children.emplace_back(child);
    if (!_papyrus) Log::Error("[UIAnimPapyrus] papyrus reference missing.");
    if (!CanFade(_papyrus)) SetEnabled(false);
}

// Maps 0 to the closed and 1 to the open width and keeps the height. The share isn't clamped, so a
// curve can overshoot: 1.05 gives 60 + 1.05 * 926 = 1032.3 with the default widths.
void UIAnimPapyrus::SetOpen(float share) const {
    if (!_papyrus.rect) return;
    const float width = _settings.closedWidth + share * (_settings.openWidth - _settings.closedWidth);
    _papyrus.rect->SetSize({width, _papyrus.rect->GetSettings().size.y});
}

// The tween keeps a reference to the curve, not a copy, so the curve must outlive it. Pass one
// from _settings, never a temporary; the same holds for Grow().
Tween UIAnimPapyrus::Unroll(const AnimationCurve& curve, float seconds) const {
    return Progress(seconds, [this, &curve](float time) { SetOpen(curve.At(time)); });
}

Tween UIAnimPapyrus::Grow(const AnimationCurve& curve, float seconds) const {
    return Progress(seconds, [this, &curve](float time) { _papyrus.SetScale(curve.At(time)); });
}

void UIAnimPapyrus::FadeChildren(const Sequence& tweens, float at, float opacity, float seconds) const {
    for (std::size_t i = 0; i < _children.size(); ++i)
        tweens.Insert(at + float(i) * _settings.childDelay, _children[i].FadeTo(opacity, seconds));
}

void UIAnimPapyrus::Bounce() const {
    if (_settings.bounceEffect) _settings.bounceEffect->Play();
}

void UIAnimPapyrus::Show() {
    SetHiddenState();
    UIAnimBase::Show();
    const Sequence tweens = BeginShow();
    tweens.InsertCall(0, [this] { Bounce(); });
    tweens.Insert(0, _papyrus.FadeTo(1, _settings.openFadeSeconds));
    tweens.Insert(0, Grow(_settings.growCurve, _settings.growSeconds));
    tweens.Insert(_settings.growSeconds, Unroll(_settings.openCurve, _settings.openSeconds));
    // The first child finishes fading as the scroll finishes opening: with the defaults it starts
    // at 0.25 + 0.45 - 0.18 = 0.52 seconds and ends at 0.7. If the fade is longer than the
    // unrolling, it starts with the unrolling.
    FadeChildren(tweens,
                 _settings.growSeconds + std::max(_settings.openSeconds - _settings.childInSeconds, 0.0f), 1,
                 _settings.childInSeconds);
}

// The end of the last child's fade: 0.12 + 2 * 0.05 = 0.22 seconds for three children. Without
// children, the check also keeps the unsigned `count - 1` from wrapping around.
float UIAnimPapyrus::ChildrenGoneAfter() const {
    const std::size_t count = _settings.children.size();
    return count > 0 ? _settings.childOutSeconds + _settings.childDelay * float(count - 1) : 0;
}

void UIAnimPapyrus::Hide() {
    UIAnimBase::Hide();
    const Sequence tweens = BeginHide();
    FadeChildren(tweens, 0, 0, _settings.childOutSeconds);
    tweens.Insert(ChildrenGoneAfter(), Unroll(_settings.closeCurve, _settings.closeSeconds));
    // With three children and the defaults, the scroll is closed at 0.22 + 0.32 = 0.54 seconds.
    // The fade and the shrinking then run together, so the hide ends at 0.74.
    const float closed = ChildrenGoneAfter() + _settings.closeSeconds;
    tweens.InsertCall(closed, [this] { Bounce(); });
    tweens.Insert(closed, _papyrus.FadeTo(0, _settings.closeFadeSeconds));
    tweens.Insert(closed, Grow(_settings.shrinkCurve, _settings.shrinkSeconds));
}

void UIAnimPapyrus::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    SetOpen(0);
    _papyrus.SetScale(0);
    _papyrus.SetOpacity(0);
    for (const AnimatedPart& child : _children) child.SetOpacity(0);
}

void UIAnimPapyrus::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    SetOpen(1);
    _papyrus.SetScale(1);
    _papyrus.SetOpacity(1);
    for (const AnimatedPart& child : _children) child.SetOpacity(1);
}

float UIAnimPapyrus::ShowDuration() const {
    return InitialDelay() + _settings.growSeconds + _settings.openSeconds;
}

float UIAnimPapyrus::HideDuration() const {
    return ChildrenGoneAfter() + _settings.closeSeconds +
           std::max(_settings.closeFadeSeconds, _settings.shrinkSeconds);
}

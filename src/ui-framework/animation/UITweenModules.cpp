/*
 * Carries out the show and hide steps shared by the fade, scale and slide tweens, and the separate
 * punch. For the first three, Show() jumps to the start with Put(false) and plays Move(true),
 * while Hide() plays Move(false) from wherever the object is. The punch returns to its starting
 * state by itself, and _isAway records whether one was cut short.
 */
#include "ui-framework/animation/UITweenModules.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRect.h"

void UITweenModule::Show() {
    // Move() starts from the current value, so without this jump showing a visible object would
    // animate nothing.
    Put(false);
    BeginShow().Append(Move(true));
}

void UITweenModule::Hide() {
    BeginHide(InitialDelay()).Append(Move(false));
}

void UITweenModule::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    Put(false);
}

void UITweenModule::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    Put(true);
}

Tween UITweenFade::Move(bool isShown) const {
    // Fades in to the stored initial opacity rather than to 1, so a half-transparent object stays
    // so.
    const Tween fade = isShown ? Part().FadeTo(Part().opacity, _settings.showSeconds)
                               : Part().FadeTo(0, _settings.hideSeconds);
    return fade.SetEase(_settings.ease);
}

Tween UITweenScale::Move(bool isShown) const {
    return isShown ? Part().ScaleTo(1, _settings.showSeconds).SetEase(_settings.showEase)
                   : Part().ScaleTo(_settings.hideTo, _settings.hideSeconds).SetEase(_settings.hideEase);
}

static glm::vec2 EndOf(const UITweenSlide::Way& way) {
    return WayOf(way.direction) * way.offset;
}

void UITweenSlide::Put(bool isShown) const {
    // Hidden means the place where the show begins, even if the hide animation leaves in another
    // direction.
    Part().SetOffset(isShown ? glm::vec2(0) : EndOf(_settings.show));
}

Tween UITweenSlide::Move(bool isShown) const {
    return isShown
               ? Part().OffsetTo({0, 0}, _settings.showSeconds).SetEase(_settings.show.ease)
               : Part().OffsetTo(EndOf(_settings.hide), _settings.hideSeconds).SetEase(_settings.hide.ease);
}

void UITweenPunch::Show() {
    // Undoes an interrupted punch, or its displaced state would become the initial one.
    if (_isAway)
        SpringBack();
    else
        _part = AnimatedPart(Object());
    // Only the call at the end of the sequence clears this. A punch killed on its way leaves it
    // set, and the next Show() then springs back instead of storing a displaced state.
    _isAway = true;
    BeginShow().Append(Push()).AppendCall([this] { _isAway = false; });
}

Tween UITweenPunch::Push() const {
    // A strength of 0.15 gives 1.5 units on both axes or 15 degrees. Scale uses the strength as it
    // is.
    constexpr float PushedUnits = 10, TurnedDegrees = 100;  // for a strength of 1
    // Names the fields of Settings in their declared order, so adding or moving a field there
    // needs the same change here.
    const auto [anim, kind, seconds, strength, vibrato, randomness, fadesOut] = _settings;
    SceneObject& object = Object();
    if (kind == Kind::Scale)
        return Tween::Punch([&object] { return object.Scale(); },
                            [&object](glm::vec2 scale) { object.SetScale(scale); }, glm::vec2(strength),
                            seconds)
            .SetEase(Ease::OutBack);
    if (kind == Kind::Rotation)
        return Tween::Punch([&object] { return object.Rotation(); },
                            [&object](float degrees) { object.SetRotation(degrees); },
                            TurnedDegrees * strength, seconds)
            .SetEase(Ease::OutBack);
    // Only Position and Shake get this far, and they need an object with a UIRect.
    const auto place = [rect = _part.rect] { return rect->Position(); };
    const auto move = [rect = _part.rect](glm::vec2 to) { rect->SetPosition(to); };
    const glm::vec2 way(PushedUnits * strength);
    if (kind == Kind::Position) return Tween::Punch(place, move, way, seconds).SetEase(Ease::OutBack);
    return Tween::Shake(place, move, way, seconds, vibrato, randomness, fadesOut);
}

void UITweenPunch::SpringBack() const {
    // Touches just the property that this kind animates and leaves the others as they are.
    switch (_settings.kind) {
        case Kind::Scale:
            return _part.SetScale(1);
        case Kind::Rotation:
            return _part.SetTurn(0);
        case Kind::Position:
        case Kind::Shake:
            return _part.SetOffset({0, 0});
    }
}

void UITweenPunch::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    SpringBack();
}

void UITweenPunch::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    SpringBack();
}

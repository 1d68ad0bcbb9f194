/*
 * Builds staggered timelines that scale and fade a list of elements. StartOf(), PaceOf() and
 * SpanOf() work out the times, Insert() turns them into tweens for one direction, and the three
 * Play methods combine these with the state changes of the base class. CompleteIn() and
 * CompleteOut() end a phase: they switch touches and then raise the event.
 */
#include "ui-framework/animation/UIAnimSequence.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"

#include <algorithm>

UIAnimSequence::UIAnimSequence(Settings settings)
    : UIAnimBase(settings.anim), _settings(std::move(settings)) {
    // OnEnable() chooses what to play by playOnEnable, so the base class must not start a show as
    // well.
    SetAutoShowOnEnable(false);
}

void UIAnimSequence::OnCreate() {
    SetElements(_settings.elements);
}

void UIAnimSequence::SetElements(std::vector<Element> elements) {
    _settings.elements = std::move(elements);
    _parts.clear();
    bool canAllFade = true;
    for (const Element& element : _settings.elements) {
        // An element without a target still gets an entry, because _parts and the elements are
        // matched by index.
        AnimatedPart& part = _parts.emplace_back(element.target);
        part.scale = glm::vec2(1);
        // An empty target is tolerated, but a single one that can't fade turns off the whole
        // component.
        canAllFade &= !part || CanFade(part);
    }
    if (!canAllFade) SetEnabled(false);
}

void UIAnimSequence::OnEnable() {
    switch (_settings.playOnEnable) {
        case AutoPlayMode::None:
            return;
        case AutoPlayMode::In:
            return PlayIn();
        case AutoPlayMode::Out:
            return PlayOut();
        case AutoPlayMode::InAndOut:
            return PlayInAndOut();
    }
}

float UIAnimSequence::StartOf(std::size_t element, Phase phase) const {
    const std::size_t rank = phase == Phase::In ? element : _settings.elements.size() - 1 - element;
    return float(rank) * _settings.delayBetweenItems + _settings.elements[element].extraDelay;
}

float UIAnimSequence::PaceOf(Phase phase) const {
    // Shortens the tweens only, not the delays between elements. The lower limit keeps durations
    // above zero.
    return phase == Phase::In ? 1 : std::max(_settings.outDurationFactor, 0.01f);
}

// Looks at each element, since an extraDelay can make any of them the last to end. Three elements
// with the default times need 0.2 + 0.5 = 0.7 seconds to come in and 0.2 + 0.25 = 0.45 to go out.
float UIAnimSequence::SpanOf(Phase phase) const {
    const float seconds = std::max(_settings.scaleSeconds, _settings.fadeSeconds) * PaceOf(phase);
    float span = 0;
    for (std::size_t i = 0; i < _settings.elements.size(); ++i)
        span = std::max(span, StartOf(i, phase) + seconds);
    return span;
}

void UIAnimSequence::Insert(const Sequence& tweens, float at, Phase phase) const {
    const float end = phase == Phase::In ? 1 : 0, size = phase == Phase::In ? 1 : _settings.hiddenScale;
    const Ease& ease = phase == Phase::In ? _settings.inEase : _settings.outEase;
    for (std::size_t i = 0; i < _parts.size(); ++i) {
        if (!_parts[i].group) continue;
        const float start = at + StartOf(i, phase);
        tweens.Insert(start, _parts[i].ScaleTo(size, _settings.scaleSeconds * PaceOf(phase)).SetEase(ease));
        tweens.Insert(start, _parts[i].FadeTo(end, _settings.fadeSeconds * PaceOf(phase)));
    }
}

void UIAnimSequence::PlayIn() {
    SetHiddenState();
    UIAnimBase::Show();
    const Sequence tweens = BeginTweens(InitialDelay());
    Insert(tweens, 0, Phase::In);
    tweens.OnComplete([this] { CompleteIn(); });
}

void UIAnimSequence::PlayOut() {
    // Nothing is reset here, so playing out during PlayIn() continues from the sizes and opacities
    // reached so far.
    KillAllTweens();
    UIAnimBase::Hide();
    const Sequence tweens = BeginTweens(InitialDelay());
    Insert(tweens, 0, Phase::Out);
    tweens.OnComplete([this] { CompleteOut(); });
}

void UIAnimSequence::PlayInAndOut() {
    if (!_settings.enableOut) return PlayIn();
    SetHiddenState();
    UIAnimBase::Show();
    const Sequence tweens = BeginTweens(InitialDelay());
    // With three elements and the default times, the elements are in at 0.7 seconds and begin to
    // leave at 1.2.
    const float shown = SpanOf(Phase::In), leaves = shown + _settings.holdSeconds;
    Insert(tweens, 0, Phase::In);
    // The completion of this timeline belongs to the way out, so the end of the way in needs a
    // call at its own time.
    tweens.InsertCall(shown, [this] { CompleteIn(); });
    tweens.InsertCall(leaves, [this] { UIAnimBase::Hide(); });
    Insert(tweens, leaves, Phase::Out);
    tweens.OnComplete([this] { CompleteOut(); });
}

void UIAnimSequence::CompleteIn() {
    SetTouchable(true);
    InvokeShowComplete();
}

void UIAnimSequence::CompleteOut() {
    SetTouchable(false);
    InvokeHideComplete();
    // Comes last, so that listeners are called before the object is switched off here.
    if (_settings.disableOnComplete) Object().SetActive(false);
}

void UIAnimSequence::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    Put(false);
}

void UIAnimSequence::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    Put(true);
}

void UIAnimSequence::Put(bool isShown) {
    for (const AnimatedPart& part : _parts) {
        part.SetScale(isShown ? 1 : _settings.hiddenScale);
        part.SetOpacity(isShown ? 1 : 0);
    }
    SetTouchable(isShown);
}

void UIAnimSequence::SetTouchable(bool isOn) const {
    // Without this option the groups keep the touch flags that other code gave them.
    if (!_settings.controlTouches) return;
    for (const AnimatedPart& part : _parts) {
        if (!part.group) continue;
        part.group->SetInteractable(isOn);
        part.group->SetBlocksTouches(isOn);
    }
}

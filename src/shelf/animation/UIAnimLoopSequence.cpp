/*
 * Scales a row of parts from a single looping tween: its time is turned into each part's own
 * position in the round, and ScaleAt() turns that position into a scale. Show() runs a second
 * sequence beside it that holds just a pause of one round, which lets the show complete while the
 * loop goes on. Hide() shrinks the parts from wherever the wave left them.
 */
#include "shelf/animation/UIAnimLoopSequence.h"

#include <algorithm>

void UIAnimLoopSequence::OnCreate() {
    // One part per element in the same order, since Show() reads both lists with the same index. A
    // rest scale of 0 or less counts as 1.
    for (const Element& element : _settings.elements)
        _parts.emplace_back(element.target).scale = glm::vec2(element.restScale > 0 ? element.restScale : 1);
}

float UIAnimLoopSequence::StartOf(std::size_t element) const {
    return _settings.growSeconds * _settings.nextStartsAt * float(element);
}

// A round must hold at least one whole pulse. With the defaults that is 0.75 seconds, which covers
// two elements (0.375); five elements need 5 * 0.1875 = 0.9375.
float UIAnimLoopSequence::RoundSeconds() const {
    return _settings.pause +
           std::max(StartOf(_settings.elements.size()), _settings.growSeconds + _settings.shrinkSeconds);
}

// The strict comparisons skip a phase of 0 seconds, so there is no division by zero.
float UIAnimLoopSequence::ScaleAt(float sinceStart) const {
    const float grow = _settings.growSeconds, shrink = _settings.shrinkSeconds, peak = _settings.peakScale;
    if (sinceStart < grow) return glm::mix(1.0f, peak, _settings.growEase(sinceStart / grow));
    sinceStart -= grow;
    return sinceStart < shrink ? glm::mix(peak, 1.0f, _settings.shrinkEase(sinceStart / shrink)) : 1;
}

void UIAnimLoopSequence::Show() {
    Rest();
    UIAnimBase::Show();
    const float round = RoundSeconds();
    BeginShow().AppendPause(round);
    // An empty round can't be looped, and std::fmod() by 0 gives no number.
    if (round <= 0) return;
    // Starts in mid-wave: elements that are late in the round first finish their previous pulse.
    BeginTweens()
        .Append(Progress(round,
                         [this, round](float time) {
                             for (std::size_t i = 0; i < _parts.size(); ++i) {
                                 const float start =
                                     InitialDelay() + StartOf(i) + _settings.elements[i].extraDelay;
                                 // std::fmod() keeps the sign of its first argument, so a part
                                 // whose start is still ahead gets a negative time. In a round of
                                 // 0.9375 seconds, a start at 0.375 gives -0.375 at first, which
                                 // becomes 0.5625: well into shrinking.
                                 const float since = std::fmod(time * round - start, round);
                                 _parts[i].SetScale(ScaleAt(since < 0 ? since + round : since));
                             }
                         }))
        .SetLoops(Tween::Endless);
}

void UIAnimLoopSequence::Hide() {
    UIAnimBase::Hide();
    const Sequence tweens = BeginHide();
    for (const AnimatedPart& part : _parts)
        tweens.Insert(0, part.ScaleTo(1, _settings.shrinkSeconds).SetEase(_settings.shrinkEase));
}

void UIAnimLoopSequence::Rest() const {
    for (const AnimatedPart& part : _parts) part.SetScale(1);
}

void UIAnimLoopSequence::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    Rest();
}

void UIAnimLoopSequence::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    Rest();
}

void UIAnimLoopSequence::OnDisable() {
    UIAnimBase::OnDisable();
    SetHiddenState();
}

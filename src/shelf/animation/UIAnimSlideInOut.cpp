/*
 * Shifts a list of parts between their rest positions and a common offset to one side, with
 * staggered starts. Show() places the parts outside and slides them to offset 0; if set so, its
 * completion schedules Hide() after the hold time. SetTargets() rebuilds the parts and can be
 * called again later with other objects.
 */
#include "shelf/animation/UIAnimSlideInOut.h"

void UIAnimSlideInOut::SetTargets(const std::vector<Ref<SceneObject>>& targets) {
    // Resets the offsets first, as a moving object would record the wrong rest position.
    Put({0, 0});
    // OnCreate() passes this very list, which assigning a vector to itself leaves intact.
    _settings.targets = targets;
    _parts.clear();
    for (const Ref<SceneObject>& target : targets) _parts.emplace_back(target);
}

void UIAnimSlideInOut::Put(glm::vec2 offset) const {
    for (const AnimatedPart& part : _parts) part.SetOffset(offset);
}

// Item i starts i * `delayBetweenItems` later: the third one at 0.16 seconds with the default
// delay.
void UIAnimSlideInOut::Slide(const Sequence& tweens, glm::vec2 offset, const Phase& phase) const {
    for (std::size_t i = 0; i < _parts.size(); ++i)
        tweens.Insert(float(i) * _settings.delayBetweenItems,
                      _parts[i].OffsetTo(offset, phase.seconds).SetEase(phase.ease));
}

float UIAnimSlideInOut::Span(const Phase& phase) const {
    return float(_settings.targets.size()) * _settings.delayBetweenItems + phase.seconds;
}

void UIAnimSlideInOut::Show() {
    // Needed on a replay too, as the last exit may have left the parts on the opposite side.
    Put(Away());
    const Sequence tweens = BeginShow();
    Slide(tweens, {0, 0}, _settings.in);
    tweens.OnComplete([this] {
        // Scheduled before the event, so that a listener that calls Hide() cancels this.
        if (_settings.autoPlayOut)
            Tween::Call(_settings.holdSeconds, [this] { Hide(); }).Unscaled().LinkTo(*this);
        InvokeShowComplete();
    });
}

void UIAnimSlideInOut::Hide() {
    // A factor of -1 mirrors the offset, so the parts carry on across their place and leave on the
    // far side.
    Slide(BeginHide(), Away() * (_settings.exitSameSide ? 1.0f : -1.0f), _settings.out);
}

void UIAnimSlideInOut::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    Put(Away());
}

void UIAnimSlideInOut::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    Put({0, 0});
}

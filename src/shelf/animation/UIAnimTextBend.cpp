/*
 * Poses the letters of a text anew in each late update from three values: the bend amount, the
 * wave phase and whether a wave is running. The animations change just these values and don't
 * touch the text. Modes switch through StandAt() or BendTo(), which stop the running tweens first,
 * so that two animations don't write the same value.
 */
#include "shelf/animation/UIAnimTextBend.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIText.h"

#include <algorithm>
#include <numbers>

// The amount is read from the member, as the parameter has been moved from by then. This relies on
// _settings being declared before _amount.
UIAnimTextBend::UIAnimTextBend(Settings settings)
    : UIAnimBase(settings.anim), _settings(std::move(settings)), _amount(_settings.amount) {}

void UIAnimTextBend::OnCreate() {
    if (!_settings.text) _settings.text = Object().Find<UIText>();
}

void UIAnimTextBend::StandAt(float amount) {
    KillAllTweens();
    _isWaving = false;
    _phase = 0;
    _amount = amount;
}

void UIAnimTextBend::SetTextBendAmount(float amount) {
    // Stored as the rest amount as well, so ApplyRest() and the next TextBend() use it.
    _amount = _settings.amount = std::clamp(amount, 0.0f, 1.0f);
}

void UIAnimTextBend::ShowStatic() {
    ApplyRest();
    InvokeShowComplete();
}

// Starts from the current amount, so relaxing in the middle of a bend doesn't jump.
Tween UIAnimTextBend::BendTo(float amount) {
    KillAllTweens();
    return BeginTweens().Append(Progress(_settings.bendSeconds, [this, from = _amount, amount](float time) {
        _amount = glm::mix(from, amount, std::clamp(_settings.bendEase(time), 0.0f, 1.0f));
    }));
}

void UIAnimTextBend::TextBend() {
    Flatten();
    BendTo(_settings.amount).OnComplete([this] { InvokeShowComplete(); });
}

void UIAnimTextBend::TextRelax() {
    BendTo(0).OnComplete([this] { InvokeHideComplete(); });
}

void UIAnimTextBend::TextWaveStart() {
    // Must come before the flag is set, because StandAt() clears it.
    ApplyRest();
    _isWaving = true;
    BeginTweens()
        .Append(Progress(_settings.waveSeconds, [this](float time) { _phase = time; }))
        .SetLoops(Tween::Endless);
}

void UIAnimTextBend::TextBreatheStart() {
    // Starts at the lower end of the swing, so the loop begins without a jump.
    StandAt(_settings.breatheMin);
    BeginTweens()
        .Append(Tween::Between(_settings.breatheMin, _settings.breatheMax, _settings.breatheSeconds,
                               [this](float amount) { _amount = amount; })
                    .SetEase(Ease::InOutSine))
        .SetLoops(Tween::Endless, Tween::Loop::Swing);
}

void UIAnimTextBend::Show() {
    UIAnimBase::Show();
    switch (_settings.mode) {
        case Mode::OneShot:
            return TextBend();
        case Mode::Static:
            return ShowStatic();
        case Mode::LoopWave:
            TextWaveStart();
            break;
        case Mode::LoopBreathe:
            TextBreatheStart();
            break;
    }
    // The loops have no end, so their show completes as soon as they start. The other two modes
    // have returned above and report completion themselves.
    InvokeShowComplete();
}

void UIAnimTextBend::Hide() {
    UIAnimBase::Hide();
    if (_settings.mode == Mode::OneShot) return TextRelax();
    Flatten();
    InvokeHideComplete();
}

void UIAnimTextBend::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    Flatten();
}

void UIAnimTextBend::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    ApplyRest();
}

void UIAnimTextBend::OnLateUpdate() {
    if (!_settings.text) return;
    UIText& text = *_settings.text;
    const std::vector<UIText::Letter> letters = text.Letters();
    if (letters.empty()) return;
    // Bounding box of all letters.
    const float size = text.FittedSize();
    // Starts from a point inside the first letter, not from 0, which would stretch the box to the
    // origin.
    glm::vec2 from = letters[0].middle, to = from;
    for (const UIText::Letter& letter : letters) {
        const glm::vec2 half = glm::vec2(letter.width, size) / 2.0f;
        from = glm::min(from, letter.middle - half);
        to = glm::max(to, letter.middle + half);
    }
    const Settings& by = _settings;
    const auto onCircle = [&](float angle) {
        return by.radius * glm::vec2(std::sin(angle), std::cos(angle));
    };
    // Puts the circle where its point at `arcCentre` meets the middle of the text. With the
    // defaults the centre lies 300 below it.
    const glm::vec2 centre = (from + to) / 2.0f - onCircle(glm::radians(by.arcCentre));

    float order = 0;
    for (const UIText::Letter& letter : letters) {
        // The position within the box, from 0 to 1. The lower limit avoids a division by zero if
        // the box has no extent.
        const glm::vec2 parts = glm::clamp((letter.middle - from) / glm::max(to - from, 1e-3f), 0.0f, 1.0f);
        const float place = by.shape == Shape::ArchHorizontal ? parts.y : parts.x;
        // The stagger is a share of a full wave: at 0.04, letters 25 places apart move in step.
        const float wave = std::sin(2 * std::numbers::pi_v<float> * (_phase + by.waveStagger * order++));
        const float lift = _amount * by.bendHeight * (_isWaving ? wave : by.arch.At(place));
        glm::vec2 offset{0, lift};
        float turn = 0;
        if (by.shape == Shape::ArchHorizontal) offset = {lift, 0};
        if (by.shape == Shape::Radial) {
            // With the default sweep of 120, the left edge gets -60 degrees, the middle 0 and the
            // right edge 60; counterclockwise swaps the signs.
            const float degrees =
                by.arcCentre + (place - 0.5f) * by.arcSweep * (by.isClockwise ? 1.0f : -1.0f);
            // The way from the letter's place to its point on the circle, scaled by the amount, so
            // 0.5 leaves it halfway.
            offset = _amount * (centre + onCircle(glm::radians(degrees)) - letter.middle);
            turn = -degrees * _amount;
        }
        // The offset is passed as a share of the font size: a lift of 40 at size 80 becomes 0.5.
        // Tilt and bulge don't depend on the amount, so they also show on flat text.
        text.SetLetterPose(letter.number, {.offset = offset / size,
                                           .rotation = turn + by.tilt.At(place) * by.tiltDegrees,
                                           .scale = 1 + by.bulge.At(place) * by.bulgeAmount});
    }
}

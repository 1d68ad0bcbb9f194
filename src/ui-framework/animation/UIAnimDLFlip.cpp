/*
 * Turns a card by narrowing it, swapping its face while it is almost invisible and widening it
 * again. FlipToAsync() stores the target and starts the show, whose single tween feeds its
 * progress to Turn(). Until the swap at half time _face and _target differ, and that difference is
 * what Show() takes as a flip to play. SetFace() and OnDisable() cut a flip short and make both
 * equal again.
 */
#include "ui-framework/animation/UIAnimDLFlip.h"

#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <cmath>
#include <numbers>

constexpr float OnEdge = 0.01f;  // its smallest width

void UIAnimDLFlip::OnCreate() {
    _card = AnimatedPart(Object());
    const auto isActive = [](const Ref<SceneObject>& face) { return face && face->IsSwitchedOn(); };
    const auto first = std::ranges::find_if(_settings.faces, isActive);
    // With no active face both keep the first enumerator.
    if (first != _settings.faces.end()) _face = _target = DLFace(first - _settings.faces.begin());
}

void UIAnimDLFlip::SetFace(DLFace face) {
    const bool wasTurning = IsPlaying();
    // Restores size and place first, so that the new face doesn't appear on a half-turned card.
    SetVisibleState();
    ShowFace(face);
    if (wasTurning) InvokeShowComplete();  // FlipToAsync() is still waiting
}

void UIAnimDLFlip::ShowFace(DLFace face) {
    _face = _target = face;
    for (std::size_t i = 0; i < _settings.faces.size(); ++i)
        if (const auto& each = _settings.faces[i]) each->SetActive(i == std::size_t(face));
}

Task<> UIAnimDLFlip::FlipToAsync(DLFace face, CancellationToken token) {
    if (face == _face || IsPlaying()) co_return;
    _target = face;
    co_await ShowAsync(std::move(token));
}

static void ForAnimations(const Ref<SceneObject>& face, void (UIAnimBase::*call)()) {
    if (!face) return;
    for (UIAnimBase* animation : face->FindAllBelow<UIAnimBase>(true)) (animation->*call)();
}

// There is nothing to show without a target.
void UIAnimDLFlip::Show() {
    if (_target == _face) {
        SetVisibleState();
        return InvokeShowComplete();
    }
    UIAnimBase::Show();
    BeginShow().Append(Progress(_settings.seconds, [this](float part) { Turn(part); })).AppendCall([this] {
        ForAnimations(_settings.faces[std::size_t(_face)], &UIAnimBase::Show);
        if (_settings.reveal) Tween::Call(_settings.revealDelay, _settings.reveal).Unscaled().LinkTo(*this);
    });
}

// The card gets narrower until it stands on edge, where it changes its face.
void UIAnimDLFlip::Turn(float part) {
    // The second half reads the curve from its start again and subtracts it from 1. With a curve
    // from 0 to 1, away() gives the same value at part 0.25 and at 0.75, if the curve is 0.5 at
    // its middle.
    const bool isBack = part >= 0.5f;
    // True once in a flip, as ShowFace() makes both equal. A long frame that jumps over 0.5 still
    // swaps the face.
    if (isBack && _face != _target) {
        ShowFace(_target);
        // The new face waits in its hidden state until the call at the end of the flip shows it.
        ForAnimations(_settings.faces[std::size_t(_face)], &UIAnimBase::SetHiddenState);
    }
    const auto away = [&](const AnimationCurve& curve) {
        return isBack ? 1 - curve.At(2 * part - 1) : curve.At(2 * part);
    };
    const float width = std::cos(away(_settings.turnCurve) * std::numbers::pi_v<float> / 2);
    _card.SetScale(_settings.popCurve.At(part) * glm::vec2(std::max(width, OnEdge), 1));
    _card.SetOffset({0, _settings.lift * away(_settings.liftCurve)});
}

void UIAnimDLFlip::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    _card.Reset();
    _target = _face;
}

void UIAnimDLFlip::OnDisable() {
    UIAnimBase::OnDisable();
    SetVisibleState();
}

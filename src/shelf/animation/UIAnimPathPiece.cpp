/*
 * Runs two arrow slides and a fade strictly one after another, from the state that
 * SetHiddenState() sets to the one that SetVisibleState() sets.
 */
#include "shelf/animation/UIAnimPathPiece.h"

void UIAnimPathPiece::OnCreate() {
    _white = AnimatedPart(_settings.arrowWhite);
    _path = AnimatedPart(_settings.path);
    _cyan = AnimatedPart(_settings.arrowCyan);
    if (!CanFade(_path)) SetEnabled(false);
}

void UIAnimPathPiece::Show() {
    // The slides have fixed end points, so a replay needs the arrows back at offset 0, or they
    // would already be there.
    SetHiddenState();
    UIAnimBase::Show();
    const auto slide = [](const AnimatedPart& arrow, const Slide& by) {
        return arrow.OffsetTo({by.offsetX, 0}, by.seconds).SetEase(by.ease);
    };
    BeginShow()
        .Append(slide(_white, _settings.whiteSlide))
        .AppendPause(_settings.stepDelay)
        .Append(_path.FadeTo(1, _settings.fadeSeconds))
        .AppendPause(_settings.stepDelay)
        .Append(slide(_cyan, _settings.cyanSlide));
}

void UIAnimPathPiece::SetHiddenState() {
    UIAnimBase::SetHiddenState();
    _white.SetOffset({0, 0});
    _cyan.SetOffset({0, 0});
    _path.SetOpacity(0);
}

// Must match the end of Show(): the arrows rest at their slide offsets, by default -50, not at 0.
void UIAnimPathPiece::SetVisibleState() {
    UIAnimBase::SetVisibleState();
    _white.SetOffset({_settings.whiteSlide.offsetX, 0});
    _cyan.SetOffset({_settings.cyanSlide.offsetX, 0});
    _path.SetOpacity(1);
}

// The steps follow each other, so their times add up: 0.3 + 0.2 + 0.3 + 2 * 0.05 = 0.9 seconds
// with the defaults, plus the initial delay.
float UIAnimPathPiece::ShowDuration() const {
    return InitialDelay() + _settings.whiteSlide.seconds + _settings.fadeSeconds +
           _settings.cyanSlide.seconds + 2 * _settings.stepDelay;
}

/*
 * Starts the animations on a view's object when it opens and closes, and builds a staggered
 * entrance for rows. Closing lasts as long as the slowest part.
 */
#include "ui-framework/kit/ViewTransition.h"

#include "engine/container/Resolver.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIRect.h"
#include "ui-framework/animation/UIAnimSequence.h"

#include <algorithm>

void ViewTransition::Inject(Resolver& from) {
    // May stay null, so each sound checks it first.
    _audio = from.Find<AudioManager>();
}

void ViewTransition::PlayIn() {
    if (_skipsIn) return;
    if (_settings.isHeard && _audio) _audio->PlaySound(AudioType::PopupOpen);
    for (UIAnimBase* part : Object().FindAll<UIAnimBase>()) part->Show();
}

Task<> ViewTransition::PlayOut() {
    if (!_settings.leaves) co_return;
    if (_settings.isHeard && _audio) _audio->PlaySound(_closingSound);
    // The parts hide at the same time, so the longest duration counts, not the sum. Without parts
    // it stays 0.
    float seconds = 0;
    for (UIAnimBase* part : Object().FindAll<UIAnimBase>()) {
        part->Hide();
        seconds = std::max(seconds, part->HideDuration());
    }
    co_await UnscaledSeconds(seconds, Token());
}

// Waits for the first layout: before that, the rows have no positions. The view is still transparent then.
Task<> RowsTransition::Arrive() {
    constexpr float GrowSeconds = 0.25f, FadeSeconds = 0.15f, NextRowSeconds = 0.04f, MaxSeconds = 0.5f;
    co_await NextFrame(Token());
    const UIRect& window = *Object().Parent()->Find<UIRect>();
    std::vector<UIAnimSequence::Element> rows;
    for (int i = 0; i < Object().ChildCount(); ++i) {
        SceneObject& row = Object().Child(i);
        const auto* rect = row.Find<UIRect>();
        // Skips rows that lie wholly below or above the window, so that they use up none of the
        // delay. Screen y grows upwards.
        if (!rect || rect->ScreenPoint({0, 1}).y < window.ScreenPoint({0, 0}).y ||
            rect->ScreenPoint({0, 0}).y > window.ScreenPoint({0, 1}).y)
            continue;
        if (!row.Find<OpacityGroup>()) row.Add<OpacityGroup>();
        rows.push_back({row});
    }
    // At least 1, which avoids a division by zero for a single row or none.
    const float others = std::max(float(rows.size()) - 1, 1.0f);
    // The last row should finish within MaxSeconds. For 5 rows, 0.25 / 4 is 0.0625, so the usual
    // 0.04 applies; for 11 rows, 0.25 / 10 shortens the delay to 0.025.
    Object().Add<UIAnimSequence>(
        {.anim{.useUnscaledTime = true},
         .elements = std::move(rows),
         .scaleSeconds = GrowSeconds,
         .fadeSeconds = FadeSeconds,
         .hiddenScale = 0.8f,
         .inEase = Ease::OutQuad,
         .delayBetweenItems = std::min(NextRowSeconds, (MaxSeconds - GrowSeconds) / others)});
}

/*
 * Animates views with unscaled tweens on their opacity and scale. Opening sets the start values
 * first and doesn't wait for the tweens, while closing completes only after the fade.
 */
#include "ui-framework/kit/ViewTransitions.h"

#include "engine/container/Resolver.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "sound/AudioManager.h"

constexpr float InSeconds = 0.16f, GrowSeconds = 0.26f, OutSeconds = 0.14f;
constexpr float SmallCard = 0.94f, GoingCard = 0.96f, CardOvershoot = 1.2f;
constexpr float TitleDelay = 0.06f, HighTitle = 1.14f;

// Popups move at their own pace, also while the game behind them stands still.
void FadeTransition::PlayIn() {
    if (_skipsIn) return;
    // Set before the tween starts, or the view would flash at its old opacity.
    _settings.group->SetOpacity(0);
    FadeTo(*_settings.group, 1, _settings.seconds).Unscaled();
}

Task<> FadeTransition::PlayOut() {
    co_await FadeTo(*_settings.group, 0, _settings.seconds).Unscaled().Wait(Token());
}

void CardTransition::Inject(Resolver& from) {
    _audio = from.Find<AudioManager>();
}

void CardTransition::PlayIn() {
    if (_audio) _audio->PlaySound(AudioType::PopupOpen);
    _settings.group->SetOpacity(0);
    FadeTo(*_settings.group, 1, InSeconds).Unscaled();
    _settings.card->SetScale(SmallCard);
    // OutBack grows the card slightly past full size before it settles at 1.
    ScaleTo(*_settings.card, glm::vec2(1), GrowSeconds)
        .SetEase(Ease(Ease::OutBack, CardOvershoot))
        .Unscaled();
    // The title is optional. With its delay it lands after 0.32 seconds, 0.06 after the card.
    if (!_settings.title) return;
    _settings.title->SetScale(HighTitle);
    ScaleTo(*_settings.title, glm::vec2(1), GrowSeconds)
        .SetDelay(TitleDelay)
        .SetEase(Ease::OutQuad)
        .Unscaled();
}

Task<> CardTransition::PlayOut() {
    if (_audio) _audio->PlaySound(AudioType::PopupClose);
    // Not awaited itself: it lasts as long as the fade below, so waiting for that one covers both.
    ScaleTo(*_settings.card, glm::vec2(GoingCard), OutSeconds).SetEase(Ease::InQuad).Unscaled();
    co_await FadeTo(*_settings.group, 0, OutSeconds).Unscaled().Wait(Token());
}

/*
 * Builds the level chest with its arc ring and its "collected/required" tag, and plays a win on
 * it. PrepareForHomeScreen() shows the stored count at once. After a win, Prepare() sets the count
 * from before it at scale zero, the owner scales the button up, and CountUp() moves the ring on,
 * opens the popup if the win has filled the chest and sends the rewards off. Both ways draw
 * through Show(), which takes a fractional count so that a tween can drive it.
 */
#include "screens/home/LevelChestResultsButton.h"

#include "engine/container/Resolver.h"
#include "engine/core/Tween.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/OpenArcProgressRingGraphic.h"
#include "liveops/features/FeatureIds.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "rewards/chests/ChestOverlay.h"
#include "rewards/flights/RewardFlights.h"
#include "rewards/views/ChestView.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"

#include <algorithm>
#include <cmath>

constexpr float CountSeconds = 0.3f, CountScale = 0.06f, OpenPause = 0.35f, PunchSeconds = 0.35f;
constexpr Color Track = Rgb(0xD3DAF1);

LevelChestResultsButton& AddLevelChestButton(SceneObject& parent, UIRect::Settings place) {
    SceneObject& button = parent.AddChild("LevelChest");
    button.Add<UIRect>(place);
    Kit::AddPanel(button, UIRect::Settings::Filling(), 94, 12);
    SceneObject& circle = button.AddChild("Ring");
    circle.Add<UIRect>(UIRect::Settings::Filling());
    auto& ring = circle.Add<OpenArcProgressRingGraphic>({.radius = 0.82f,
                                                         .thickness = 13,
                                                         .outlineWidth = 2,
                                                         .gap = 72,
                                                         .track = Track,
                                                         .fillBegin = Kit::Gold.base,
                                                         .fillEnd = Kit::Gold.base,
                                                         .catchesTouches = false});
    ChestView& chest = AddChestView(button, "level", Kit::Middle({117, 117}, {0, 4}));
    const auto count = Kit::AddTag(button, Kit::Bottom(-16, {118, 50}), 34);
    return button.Add<LevelChestResultsButton>(
        {.ring = ring, .count = count, .chest = *chest.Object().Find<UIRect>()});
}

void LevelChestResultsButton::Inject(Resolver& from) {
    from.Fill(_progress);
    from.Fill(_levels);
    from.Fill(_features);
    from.Fill(_navigation);
    from.Fill(_flights);
}

void LevelChestResultsButton::Show(float collected, int required) {
    // A requirement of 0 is divided as 1. Between whole numbers the ring moves while the tag stays
    // on the lower one: 3.5 of 5 fills 0.7 beside "3/5". The added 0.001 keeps a tweened 2.9999
    // from reading as 2.
    _settings.ring->SetProgress(collected / float(std::max(required, 1)));
    _settings.count->SetText(fmt::format("{}/{}", int(std::floor(collected + 0.001f)), required));
}

void LevelChestResultsButton::PrepareForHomeScreen() {
    const LevelChestProperties& chest = _progress->Properties();
    Object().SetActive(_features->IsOpen(FeatureIds::LevelChest) && chest.isEnabled &&
                       _levels->GetCurrentLevelNumber() >= chest.minimumLevelsCompleted);
    // The stored count is capped at the requirement, so 7 levels of 5 read as "5/5".
    const int required = std::max(chest.requiredAmountToOpen, 1);
    Show(float(std::min(_progress->CurrentChestLevels(), required)), required);
}

bool LevelChestResultsButton::Prepare(const LevelChestScreenModel& model) {
    Object().SetActive(model.showUi);
    // Scale zero hides the button, while its active state still tells ResultBars whether this bar
    // takes part.
    Object().SetScale(0);
    Show(float(model.progressBefore), model.required);
    RewardFlights::Hide(model.grantedRewards);
    return model.showUi;
}

Task<> LevelChestResultsButton::Count(float from, float to, int required, float seconds,
                                      CancellationToken token) {
    const auto show = [this, from, to, required](float part) { Show(from + (to - from) * part, required); };
    co_await Tween::Between(0, 1, seconds, show).SetEase(Ease::OutQuad).Unscaled().LinkTo(*this).Wait(token);
}

Task<> LevelChestResultsButton::CountUp(LevelChestScreenModel model, CancellationToken token) {
    const auto required = float(model.required);
    PunchBy(Object(), CountScale, CountSeconds, 8).Unscaled();
    // Stops at full, even if the win went beyond it. With 5 required, 4 before and 0 at the end,
    // this runs from 4 to 5 in 0.3 s, and the second count below from 5 back to 0 in 0.15 s.
    co_await Count(float(model.progressBefore), std::min(float(model.progressAfterOneWin), required),
                   model.required, CountSeconds, token);
    if (!model.openedThisWin) co_return;
    PunchBy(_settings.chest->Object(), 0.15f, PunchSeconds, 6, 0.5f).Unscaled();
    co_await UnscaledSeconds(OpenPause, token);
    co_await Count(required, float(model.progressFinal), model.required, CountSeconds / 2, token);
    if (model.grantedRewards.empty()) co_return;
    // May be called when this button is gone, so it holds a Ref to it and its own copies of the
    // service pointer and the model. The extra rewards are granted either way; only the share
    // count and the hiding need the button.
    const auto payAgain = [self = Ref(*this), progress = _progress, model] {
        if (self) {
            ++self->_shares;
            RewardFlights::Hide(model.grantedRewards);
        }
        progress->GrantExtraRewards(model.grantedRewardIds);
    };
    const glm::vec2 place = _settings.chest->ScreenPoint({0.5f, 0.5f});
    // Other popups finish first, and only then is the chest reported as shown.
    co_await _navigation->WaitForPopups(token);
    _progress->OnShown();
    co_await _navigation->OpenPopupAsync(
        ChestOverlayViewId,
        ChestOverlay{.rewards = model.grantedRewards, .from = place, .payAgain = payAgain}, token);
    // Reads _shares after the popup's await, so a payAgain call during it makes the rewards fly
    // with 2 shares.
    _flights->FlyHidden(model.grantedRewards, _shares, place);
}

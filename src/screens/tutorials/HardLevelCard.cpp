/*
 * Opens a popup for levels of difficulty 1 and up, which plays one animation and closes itself.
 * ShowAsync hands the difficulty and the load token to the popup; MakeCard builds the mark and the
 * plate of both variants, and the presenter switches one pair on. Play then grows, holds and
 * shrinks that pair and calls Close, while a cancelled load token closes the card from any point
 * of the animation.
 */
#include "screens/tutorials/HardLevelCard.h"

#include "core-play/level/GameController.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"

constexpr float FadeInSeconds = 0.3f, PanelPopSeconds = 0.45f, MarkPopSeconds = 0.4f, HoldSeconds = 0.4f;
constexpr float CloseSeconds = 0.35f, FadeOutSeconds = 0.25f;
constexpr float DimOpacity = 0.72f;

namespace {

struct HardLevel {
    int difficulty;
    CancellationToken load{};  // closes the card when cancelled
};

struct Parts {
    Ref<OpacityGroup> group;
    Ref<SceneObject> rays, plate, hardPlate, extremePlate, hard, extreme;
};

// The pivot lies 0.4 of the size below the middle of the picture, and the position is lowered by
// the same amount, so the middle is at height 186 for any size. A mark of 636 has its pivot at
// -68.4, one of 840 at -150.
SceneObject& AddMark(SceneObject& root, const char* sprite, float size) {
    // Pivot at the foot, so that it grows out of the plate.
    const auto mark =
        Kit::AddIcon(root, sprite, {.pivot{0.5f, 0.1f}, .position{0, 186 - size * 0.4f}, .size{size, size}});
    return mark->Object();
}

SceneObject& AddPlate(SceneObject& root, const char* term, const Tones& tones) {
    SceneObject& plate = root.AddChild("Plate");
    plate.Add<UIRect>(Kit::Middle({860, 210}, {0, -100}));
    Kit::AddTitlePlate(plate, term, {.size = 92, .tint = White}, tones, {56, 46, 56, 46});
    return plate;
}

Template MakeCard() {
    return {"HardLevel", [](SceneObject& root) {
                root.Add<UIRect>(UIRect::Settings::Filling());
                Parts parts{.group = root.Add<OpacityGroup>({.opacity = 0})};
                Kit::AddDim(root, DimOpacity);
                parts.rays = Kit::AddTurningRays(root, Kit::Middle({1080, 1080}, {0, 160}))->Object();
                parts.hard = AddMark(root, "home/mark_hard", 636);
                parts.extreme = AddMark(root, "home/mark_extreme", 840);
                parts.hardPlate = AddPlate(root, "hard_level", Kit::Hard);
                parts.extremePlate = AddPlate(root, "very_hard_level", Kit::Extreme);
                root.Add<ViewOf<Parts>>(parts);
            }};
}

class HardLevelPresenter final : public PresenterBase<Parts> {
public:
    // Difficulty 1 gives the hard variant, 2 and above the extreme one.
    HardLevelPresenter(ViewOf<Parts>& view, HardLevel& level)
        : PresenterBase(view), _isExtreme(level.difficulty > 1), _load(level.load) {}

private:
    void OnInitialize() override {
        View().hard->SetActive(!_isExtreme);
        View().hardPlate->SetActive(!_isExtreme);
        View().extreme->SetActive(_isExtreme);
        View().extremePlate->SetActive(_isExtreme);
        View().rays->Find<Image>()->SetTint(WithAlpha((_isExtreme ? Kit::Extreme : Kit::Hard).light, 0.6f));
        // The callback captures this, so the subscription is a member and ends with the presenter.
        _ending = _load.OnCancelled([this] { Close(); });
        Play().Forget();
    }
    Task<> Play() {
        SceneObject& plate = *(_isExtreme ? View().extremePlate : View().hardPlate);
        SceneObject& mark = *(_isExtreme ? View().extreme : View().hard);
        // Both start at zero because the sequence only scales them up when their turn comes; the
        // group is still transparent from the template.
        plate.SetScale(0);
        mark.SetScale(0);
        const auto grow = [](SceneObject& object, float seconds, float overshoot) {
            return ScaleTo(object, glm::vec2(1), seconds).SetEase(Ease(Ease::OutBack, overshoot));
        };
        // The plate grows from 0.3 to 0.75 s. The mark is inserted a quarter into that, at 0.4125
        // s, and ends at 0.8125 s, so the two movements overlap.
        co_await Sequence::Create()
            .Append(FadeTo(*View().group, 1, FadeInSeconds).SetEase(Ease::OutSine))
            .Append(grow(plate, PanelPopSeconds, 1.1f))
            .Insert(FadeInSeconds + PanelPopSeconds / 4, grow(mark, MarkPopSeconds, 1.2f))
            .AppendPause(HoldSeconds)
            .Unscaled()
            .Wait(Token());
        const auto shrink = [](SceneObject& object, float seconds) {
            return ScaleTo(object, glm::vec2(0), seconds).SetEase(Ease::InCubic);
        };
        // The steps overlap here, too: the mark shrinks until 0.245 s, the plate from 0.06 to 0.41
        // s, and the fade runs from 0.175 to 0.425 s, so it is the last to end.
        co_await Sequence::Create()
            .Append(shrink(mark, 0.7f * CloseSeconds))
            .Insert(0.06f, shrink(plate, CloseSeconds))
            .Insert(CloseSeconds / 2, FadeTo(*View().group, 0, FadeOutSeconds).SetEase(Ease::InSine))
            .Unscaled()
            .Wait(Token());
        Close();
    }

    bool _isExtreme;
    CancellationToken _load;
    Subscription _ending;
};

}  // namespace

Task<> HardLevelCard::ShowAsync(CancellationToken token) {
    const int difficulty = _game.CurrentLevelData().difficulty;
    // Completes at once for ordinary levels, so the flow goes straight on to its next card.
    if (difficulty < 1) co_return;
    co_await _navigation.OpenPopupAsync(HardLevelViewId, HardLevel{difficulty, token}, token);
}

ViewEntry HardLevelPopup() {
    return MakeView<Parts, HardLevelPresenter>(
        HardLevelViewId, ViewKind::Popup, MakeCard(),
        {.layer = ViewLayer::LevelStart, .install = Example(HardLevel{1})});
}

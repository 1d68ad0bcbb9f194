/*
 * Assembles popup cards: a full-size popup that fades, a dim layer, and over it a panel with an
 * optional title. AddCard adds the parts that react to showing and hiding, then leaves the panel
 * itself to AddPopupPanel, which can also be called alone for a panel without these animations.
 */
#include "ui-framework/kit/Kit.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/kit/StackedCard.h"
#include "ui-framework/kit/ViewTransition.h"

#include <algorithm>

// As wide as its text requires, within limits.
namespace {
class TitlePlate final : public UIRect {
public:
    explicit TitlePlate(Settings settings) : UIRect(settings) {}
    void LayOut(const Room& above) override {
        constexpr float Margin = 190, MinWidth = 460, MaxWidth = 650;
        // Text 200 wide gives 390, raised to 460; 400 gives 590; 500 gives 690, cut to 650. The
        // width must be set before the base class lays out from _settings.
        if (const auto* text = Object().FindBelow<UIText>())
            _settings.size.x = std::clamp(text->WantedSize().x + Margin, MinWidth, MaxWidth);
        UIRect::LayOut(above);
    }
};
}  // namespace

static void AddTitle(SceneObject& card, std::string title) {
    SceneObject& plate = card.AddChild("Title");
    // The width of 0 is replaced at layout; the height of 128 is what AddTitlePlate reads for its
    // proportions.
    plate.Add<TitlePlate>(Kit::Down(4, {0, 128}));
    Kit::AddTitlePlate(plate, std::move(title), Kit::Title.In(White));
    Kit::Follows(plate, 1.14f);
}

SceneObject& Kit::AddCard(SceneObject& popup, CardLook look) {
    constexpr float FadeInSeconds = 0.16f, GrowSeconds = 0.26f, OutSeconds = 0.14f;
    popup.Add<UIRect>(UIRect::Settings::Filling());
    popup.Add<OpacityGroup>();
    popup.Add<UITweenFade>(
        {.anim = WithView, .showSeconds = FadeInSeconds, .hideSeconds = OutSeconds, .ease = Ease::OutQuad});
    popup.Add<ViewTransition>({.isHeard = look.isHeard});
    const auto dim = AddDim(popup);
    dim->Object().Add<OpacityGroup>({.fadesAlone = true});
    popup.Add<StackedCard>({.dim = dim});
    // The look is moved away here, so isHeard is read before.
    SceneObject& card = AddPopupPanel(popup, std::move(look));
    card.Add<UITweenScale>({.anim = WithView,
                            .showSeconds = GrowSeconds,
                            .hideSeconds = OutSeconds,
                            .showFrom = 0.94f,
                            .hideTo = 0.96f,
                            .showEase = Ease(Ease::OutBack, 1.2f)});
    card.Add<ViewTransition>();
    return card;
}

SceneObject& Kit::AddPopupPanel(SceneObject& popup, CardLook look) {
    SceneObject& card = AddPanel(popup, Middle(look.size, {0, look.up}), 93, 16, look.ground);
    if (!look.title.empty()) AddTitle(card, std::move(look.title));
    return card;
}

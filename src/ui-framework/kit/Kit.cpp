/*
 * Builds the interface's standard pieces as trees of scene objects: texts, icons, panels, popups,
 * buttons, bars, toggles and lists. Callers can take a rectangle from the placement helpers and
 * pass it to a builder, which adds a child object, its rectangle and then its layers; later
 * siblings lie over earlier ones. Larger pieces call smaller ones, down to sliced images and icons
 * that ignore touches until a builder switches them on for one layer. Layout classes override
 * LayOut for sizes that depend on text or parent, and ViewTransition components accompany the
 * animations for showing and hiding.
 */
#include "ui-framework/kit/Kit.h"

#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIList.h"
#include "engine/ui/UIScroll.h"
#include "framework/texts/LocalText.h"
#include "ui-framework/animation/UIAnimButton.h"
#include "ui-framework/animation/UIAnimGlowBurst.h"
#include "ui-framework/animation/UIAnimLoop.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/effects/UIShaderFX.h"
#include "ui-framework/kit/StackedCard.h"
#include "ui-framework/kit/ToggleSwitchView.h"
#include "ui-framework/kit/ViewTransition.h"

#include <algorithm>

// Corner sizes of the sliced sprites, in units of art.
constexpr float FrameCorner = 60, ButtonCorner = 44, CapsuleCorner = 64;

constexpr Color PanelShadow = Rgb(0x1B1F55, 0.45f), DiscColor = Rgb(0xEDF1FD), RaysColor = Rgb(0xD5DDF9);

UIRect::Settings Kit::Middle(glm::vec2 size, glm::vec2 from) {
    return {.position = from, .size = size};
}
// The distance counts downwards from the parent's top edge while y grows upwards, hence the minus:
// Down(4, {0, 128}) gives a position of (0, -4).
UIRect::Settings Kit::Down(float toMiddle, glm::vec2 size, float aside) {
    return {.anchorMin{0.5f, 1}, .anchorMax{0.5f, 1}, .position{aside, -toMiddle}, .size = size};
}
UIRect::Settings Kit::At(glm::vec2 toMiddle, glm::vec2 size) {
    return {.anchorMin{0, 1}, .anchorMax{0, 1}, .position{toMiddle.x, -toMiddle.y}, .size = size};
}
// The pivot is on the lower edge, so `up` is the gap below the rectangle, whatever its height.
UIRect::Settings Kit::Bottom(float up, glm::vec2 size, float aside) {
    return {.anchorMin{0.5f, 0}, .anchorMax{0.5f, 0}, .pivot{0.5f, 0}, .position{aside, up}, .size = size};
}
UIRect::Settings Kit::Row(float height) {
    return {.anchorMin{0, 0.5f}, .anchorMax{1, 0.5f}, .size{0, height}};
}

Ref<UIText> Kit::AddText(SceneObject& parent, std::string term, TextLook look, UIRect::Settings place) {
    SceneObject& object = parent.AddChild("Text");
    object.Add<UIRect>(place);
    auto& text = object.Add<UIText>(
        {.size = look.size, .tint = look.tint, .align = look.align, .wraps = true, .outline = look.outline});
    text.SetCatchesTouches(false);
    // Without a term there is no LocalText: the caller sets the text itself, as AddBadge does, and
    // SetTerm can't be used on it.
    if (!term.empty()) object.Add<LocalText>({.term = std::move(term)});
    return text;
}

Ref<Image> Kit::AddIcon(SceneObject& parent, Sprite sprite, UIRect::Settings place, Color tint) {
    SceneObject& object = parent.AddChild(sprite ? sprite.Name() : "Icon");
    object.Add<UIRect>(place);
    return object.Add<Image>({.sprite = sprite, .tint = tint, .keepsAspect = true, .catchesTouches = false});
}

// Takes the text's own object, and one made with a term: the LocalText must already exist.
void Kit::SetTerm(SceneObject& text, std::string term) {
    text.Find<LocalText>()->SetTerm(std::move(term));
}

// The border scale is the wanted corner divided by the corner in the art, so one sprite serves
// pieces of many sizes; the middle stretches while the corners keep their shape.
static Ref<Image> AddSliced(SceneObject& parent, Sprite sprite, UIRect::Settings place, float borderScale,
                            Color tint) {
    SceneObject& object = parent.AddChild(sprite.Name());
    object.Add<UIRect>(place);
    return object.Add<Image>({.sprite = sprite,
                              .tint = tint,
                              .fill = SpriteFill::Sliced,
                              .borderScale = borderScale,
                              .catchesTouches = false});
}

// The same rectangle, moved down.
static UIRect::Settings Lower(UIRect::Settings place, float by) {
    place.position.y -= by;
    return place;
}

Ref<Image> Kit::AddPlate(SceneObject& parent, UIRect::Settings place, float corner, Color tint) {
    return AddSliced(parent, "hud/button_body", place, corner / ButtonCorner, tint);
}

static Ref<Image> AddCapsule(SceneObject& parent, UIRect::Settings place, float height, Color tint) {
    // Half the height as corner makes the ends round: a capsule 48 high gets 24 / 64 = 0.375.
    return AddSliced(parent, "hud/capsule", place, height / 2 / CapsuleCorner, tint);
}

SceneObject& Kit::AddPanel(SceneObject& parent, UIRect::Settings place, float corner, float side,
                           Color ground) {
    SceneObject& panel = parent.AddChild("Panel");
    panel.Add<UIRect>(place);
    const float scale = corner / FrameCorner;
    const auto filling = UIRect::Settings::Filling();
    // With a side of 16 the shadow is widened by 33.6 on each edge and lowered by 30.4, so it
    // reaches 3.2 above the panel and 64 below it.
    AddSliced(panel, "board/frame_shadow", Lower(UIRect::Settings::Filling(-2.1f * side), 1.9f * side), scale,
              PanelShadow);
    AddSliced(panel, "board/frame", Lower(filling, side), scale, PanelSide);
    // The ground alone catches touches, so the panel's shadow and side don't count as part of it.
    AddSliced(panel, "board/frame", filling, scale, ground)->SetCatchesTouches(true);
    return panel;
}

SceneObject& Kit::AddDisc(SceneObject& parent, UIRect::Settings place, bool hasRays) {
    SceneObject& disc = parent.AddChild("Disc");
    disc.Add<UIRect>(place);
    const auto part = [](float share) {
        // The anchors lie evenly around the middle: 0.66 gives 0.17 to 0.83 of the disc in both
        // directions.
        return UIRect::Settings{.anchorMin{0.5f - share / 2}, .anchorMax{0.5f + share / 2}};
    };
    if (hasRays) {
        AddTurningRays(disc, part(1), RaysColor);
        SceneObject& glow = AddIcon(disc, "home/glow", part(1.2f), Gold.base)->Object();
        glow.Add<OpacityGroup>({.opacity = 0});
        disc.Add<UIAnimGlowBurst>({.anim = WithView, .primary = glow, .primaryDelay = 0.2f, .fadeOut = 0.6f});
    }
    AddIcon(disc, "hud/capsule", part(hasRays ? 0.66f : 1), DiscColor);
    Follows(disc, 0.7f);
    return disc;
}

// Centres an icon and the text after it as one group.
namespace {
class LabelWithIcon final : public UIRect {
public:
    explicit LabelWithIcon(Settings settings) : UIRect(settings) {}
    void LayOut(const Room& above) override {
        // The base class comes first, because GetRoom below must return this layout's rectangle,
        // not the last one's.
        UIRect::LayOut(above);
        const Room own = GetRoom();
        // Relies on the order of children: the icon is child 0, and the text is child 1 or lies
        // below it.
        const auto& icon = *Object().Child(0).Find<UIRect>();
        const auto& text = *Object().Child(1).FindBelow<UIText>(true);
        // A switched-off icon takes no width, and the gap shrinks to 0 with it, so the text alone
        // is centred.
        const float iconWidth = icon.Object().IsSwitchedOn() ? icon.GetSettings().size.x : 0;
        const float gap = iconWidth * 0.16f;
        const float most = own.size.x - iconWidth - gap;
        // Long text is limited to what the icon and the gap leave, so that the group fits the
        // room.
        const float textWidth = std::min(text.WantedSize().x, most);
        const bool hasText = textWidth > 0;
        // In a room 300 wide, an icon of 60 and text of 100 need 169.6 with the gap, so the icon
        // begins at 65.2 and the text at 134.8. Without text the gap is dropped too, which centres
        // the icon alone.
        const float begin = own.begin.x + (own.size.x - iconWidth - (hasText ? gap + textWidth : 0)) / 2;
        _icon = {{begin, own.begin.y}, {iconWidth, own.size.y}};
        _text = {{begin + iconWidth + gap, own.begin.y}, {textWidth, own.size.y}};
    }
    // Gives the children the two rooms worked out in LayOut, so that they are placed within their
    // own part rather than the whole label.
    Room RoomFor(int child) const override { return child == 0 ? _icon : _text; }

private:
    Room _icon{}, _text{};
};
}  // namespace

Ref<UIText> Kit::AddClockText(SceneObject& parent, std::string term, TextLook look, UIRect::Settings place) {
    SceneObject& clock = parent.AddChild("Clock");
    clock.Add<LabelWithIcon>(place);
    AddIcon(clock, "hud/icon_clock", Middle(glm::vec2(look.size * 1.2f)), look.tint);
    return AddText(clock, std::move(term), look, UIRect::Settings::Filling());
}

Ref<UIText> Kit::AddTag(SceneObject& parent, UIRect::Settings place, float textSize, Color ground) {
    SceneObject& tag = parent.AddChild("Tag");
    tag.Add<UIRect>(place);
    AddCapsule(tag, UIRect::Settings::Filling(), place.size.y, ground);
    // No term is given, so the tag stays empty until the caller sets the text of the returned
    // UIText.
    return AddText(tag, {}, {.size = textSize, .tint = White}, UIRect::Settings::Filling(6));
}

SceneObject& Kit::AddBadge(SceneObject& parent, UIRect::Settings place, std::string text) {
    SceneObject& badge = parent.AddChild("Badge");
    badge.Add<UIRect>(place);
    AddIcon(badge, "ui/badge", UIRect::Settings::Filling());
    AddText(badge, {}, {.size = place.size.y * 0.6f, .tint = White}, UIRect::Settings::Filling())
        ->SetText(std::move(text));
    // Starts switched off, so the caller must activate the returned badge to show it.
    badge.SetActive(false);
    // Badges rest for most of the loop and move in sync, because a screen can have many of them.
    constexpr float Seconds = 3;
    // The keys are shares of the 3 seconds: the turn rests until 2.4 s, reaches 12 degrees at 2.58
    // and -12 at 2.82, then returns. The growth starts at 2.22 s and peaks at 1.15 at 2.61. Both
    // curves end on the value they began with, so the loop doesn't jump.
    badge.Add<UIAnimLoop>({.useUnscaledTime = true,
                           .rotation{.isOn = true,
                                     .seconds = Seconds,
                                     .angle = 12,
                                     .curve{{{0, 0}, {0.8f, 0}, {0.86f, 1}, {0.94f, -1}, {1, 0}}}},
                           .scalePulse{.isOn = true,
                                       .seconds = Seconds,
                                       .max = 1.15f,
                                       .curve{{{0, 0}, {0.74f, 0}, {0.87f, 1}, {1, 0}}}}});
    return badge;
}

Ref<Image> Kit::AddDim(SceneObject& popup, float opacity) {
    SceneObject& dim = popup.AddChild("Dim");
    dim.Add<UIRect>(UIRect::Settings::Filling());
    return dim.Add<Image>({.tint = WithAlpha(Dim, opacity)});
}

void Kit::Fades(SceneObject& view, float seconds) {
    // A view that already has a rectangle keeps it. The other components are added without such a
    // test, so call this once for a view.
    if (!view.Find<UIRect>()) view.Add<UIRect>(UIRect::Settings::Filling());
    view.Add<OpacityGroup>();
    view.Add<UITweenFade>(
        {.anim = WithView, .showSeconds = seconds, .hideSeconds = seconds, .ease = Ease::OutQuad});
    view.Add<ViewTransition>();
}

// A scale below 1 makes the part grow into place, as the disc does from 0.7; one above 1 makes it
// shrink, as the title does from 1.14.
void Kit::Follows(SceneObject& part, float fromScale, float delay) {
    part.Add<UITweenScale>(
        {.anim = AfterView(delay), .showFrom = fromScale, .showEase = Ease(Ease::OutBack, 1.2f)});
    part.Add<ViewTransition>({.leaves = false});
}

void Kit::Breathes(SceneObject& part, float most) {
    part.Add<UIAnimLoop>({.useUnscaledTime = true, .scalePulse{.isOn = true, .seconds = 1.2f, .max = most}});
}

void Kit::Hovers(SceneObject& part, float way, float seconds) {
    part.Add<UIAnimLoop>(
        {.useUnscaledTime = true,
         .position{.seconds = seconds, .y{.isOn = true, .offset = way, .curve = OutAndBack()}}});
}

Tween Kit::PopUp(SceneObject& part, float seconds, float fromScale) {
    // Set at once, so the part isn't seen at full size before the tween's first step. The tween
    // ends at 1, whatever scale the part had before.
    part.SetScale(fromScale);
    return ScaleTo(part, glm::vec2(1), seconds).SetEase(Ease::OutBack).Unscaled();
}

Ref<Image> Kit::AddTurningRays(SceneObject& parent, UIRect::Settings place, Color tint) {
    const auto rays = AddIcon(parent, "home/rays", place, tint);
    // A whole turn at constant speed ends where it began, so the repeat every 10 seconds has no
    // visible seam.
    rays->Object().Add<UIAnimLoop>(
        {.useUnscaledTime = true,
         .rotation{.isOn = true, .seconds = 10, .angle = -360, .curve = AnimationCurve::Linear()}});
    return rays;
}

namespace {

// Large enough to cover the whole parent, and as close to its given position as that allows.
class CoveringRect final : public UIRect {
public:
    // LayOut overwrites _settings, so the given values are kept in _wanted; otherwise each layout
    // would start from the last one's scaled size and clamped position.
    explicit CoveringRect(Settings settings) : UIRect(settings), _wanted(settings) {}
    void LayOut(const Room& above) override {
        // Neither side of the wanted size may be 0, because it is the divisor.
        const glm::vec2 fit = above.size / _wanted.size;
        const glm::vec2 size = _wanted.size * std::max(fit.x, fit.y);
        // Upper limit of the position: beyond it, the parent's left or lower edge would be uncovered.
        const glm::vec2 most = _wanted.pivot * size - _wanted.anchorMin * above.size;
        _settings.size = size;
        // With pivot and anchor at 0.5, a picture 1600 wide in a parent 1000 wide has an upper
        // limit of 800 - 500 = 300 and a lower one of 300 + 1000 - 1600 = -300. In the direction
        // that fits exactly both are 0, so the picture can't move there.
        _settings.position = glm::clamp(_wanted.position, most + above.size - size, most);
        UIRect::LayOut(above);
    }

private:
    Settings _wanted;
};

// As wide as its text requires, within limits.
class TitlePlate final : public UIRect {
public:
    explicit TitlePlate(Settings settings) : UIRect(settings) {}
    void LayOut(const Room& above) override {
        constexpr float Margin = 190, Least = 460, Most = 650;
        if (const auto* text = Object().FindBelow<UIText>())
            _settings.size.x = std::clamp(text->WantedSize().x + Margin, Least, Most);
        UIRect::LayOut(above);
    }
};

}  // namespace

// The layers of a button's body, from bottom to top.
struct ButtonBody {
    // Holds the layers from base to border, while deep stays outside it, so moving the face leaves
    // deep in place.
    SceneObject* face;
    Ref<Image> deep, base, upper, lower, border;
};
static ButtonBody AddBody(SceneObject& parent, float corner, float side) {
    const float scale = corner / ButtonCorner;
    const auto filling = UIRect::Settings::Filling();
    ButtonBody body{};
    body.deep = AddSliced(parent, "hud/button_body", Lower(filling, side), scale, White);
    body.face = &parent.AddChild("Face");
    body.face->Add<UIRect>(filling);
    body.base = AddSliced(*body.face, "hud/button_body", filling, scale, White);
    body.upper = AddSliced(*body.face, "hud/button_facet", filling, scale, White);
    body.lower = AddSliced(*body.face, "hud/button_facet", filling, scale, White);
    // The same facet sprite, mirrored top to bottom, serves as the lower facet.
    body.lower->Object().SetScale({1, -1});
    body.border = AddSliced(*body.face, "hud/button_border", filling, scale, White);
    return body;
}

Ref<Image> Kit::AddBackground(SceneObject& screen, Sprite picture, UIRect::Settings place) {
    SceneObject& background = screen.AddChild("Background");
    // Replaces whatever size was given, so that CoveringRect keeps the picture's proportions.
    place.size = picture.Size();
    background.Add<CoveringRect>(place);
    return background.Add<Image>({.sprite = picture});
}

// A button's body without Button or KitButton, so the white layers from AddBody get their tints
// here.
void Kit::AddGlassPlate(SceneObject& parent, const Tones& tones, float corner, float side) {
    const ButtonBody body = AddBody(parent, corner, side);
    body.deep->SetTint(tones.deep);
    body.base->SetTint(tones.base);
    body.upper->SetTint(Mix(tones.base, tones.light, 0.55f));
    body.lower->SetTint(Mix(tones.base, tones.deep, 0.35f));
    body.border->SetTint(Mix(tones.base, tones.light, 0.6f));
}

void Kit::AddTitlePlate(SceneObject& parent, std::string term, TextLook look, const Tones& tones,
                        glm::vec4 textMargin) {
    // Reads the stated size, not the laid-out one, so the parent needs a UIRect whose size.y holds
    // its height. At 128 the corner is 60.16 and the side 16.
    const float height = parent.Find<UIRect>()->GetSettings().size.y;
    AddGlassPlate(parent, tones, height * 0.47f, height * 0.125f);
    AddIcon(parent, "ui/plate_sheen",
            {.anchorMin{0, 0.5f},
             .anchorMax{0, 0.5f},
             .pivot{0, 0.5f},
             .position{height * 0.258f, 0},
             .size{2 * height, height}},
            WithAlpha(tones.light, 0.3f));
    // The margins are left, top, right and bottom. With a centred pivot, (40, 0, 10, 0) narrows
    // the text by 50 and shifts it by 15, which leaves 40 on the left and 10 on the right.
    AddText(parent, std::move(term), look,
            {.anchorMin{0},
             .anchorMax{1},
             .position = glm::vec2(textMargin.x - textMargin.z, textMargin.w - textMargin.y) / 2.0f,
             .size{-textMargin.x - textMargin.z, -textMargin.y - textMargin.w}});
}

static void AddTitle(SceneObject& card, std::string title) {
    SceneObject& plate = card.AddChild("Title");
    plate.Add<TitlePlate>(Kit::Down(4, {0, 128}));
    Kit::AddTitlePlate(plate, std::move(title), Kit::Title.In(White));
    Kit::Follows(plate, 1.14f);
}

void Kit::AddGlassDisc(SceneObject& parent, const Tones& tones) {
    const float size = parent.Find<UIRect>()->GetSettings().size.y;
    const auto filling = UIRect::Settings::Filling();
    AddIcon(parent, "hud/capsule", Lower(filling, size * 0.055f), tones.deep);
    AddIcon(parent, "hud/capsule", filling, tones.base);
    AddIcon(parent, "ui/round_light", filling, tones.light);
}

SceneObject& Kit::AddTip(SceneObject& parent, std::string term, UIRect::Settings place) {
    SceneObject& tip = parent.AddChild("Tip");
    tip.Add<UIRect>(place);
    // Added before the plate, so the plate covers the part of the arrow that reaches into it. The
    // mirrored scale turns the arrow over.
    AddIcon(tip, "ui/tip_arrow", {.anchorMin{0.5f, 1}, .anchorMax{0.5f, 1}, .position{0, 18}, .size{96, 44}})
        ->Object()
        .SetScale({1, -1});
    AddPlate(tip, UIRect::Settings::Filling(), place.size.y * 0.42f, PanelWhite);
    AddText(tip, std::move(term), Figures, UIRect::Settings::Filling(16));
    return tip;
}

SceneObject& Kit::AddPopupPanel(SceneObject& popup, CardLook look) {
    SceneObject& card = AddPanel(popup, Middle(look.size, {0, look.up}), 93, 16, look.ground);
    if (!look.title.empty()) AddTitle(card, std::move(look.title));
    return card;
}

SceneObject& Kit::AddCard(SceneObject& popup, CardLook look) {
    constexpr float FadeInSeconds = 0.16f, GrowSeconds = 0.26f, OutSeconds = 0.14f;
    popup.Add<UIRect>(UIRect::Settings::Filling());
    popup.Add<OpacityGroup>();
    // The fade sits on the popup and the scaling on the card, so the dim fades without shrinking
    // away from the screen's edges.
    popup.Add<UITweenFade>(
        {.anim = WithView, .showSeconds = FadeInSeconds, .hideSeconds = OutSeconds, .ease = Ease::OutQuad});
    popup.Add<ViewTransition>({.isHeard = true});
    // Dim before panel, so that it lies under the card and over what is behind the popup.
    const auto dim = AddDim(popup);
    dim->Object().Add<OpacityGroup>({.fadesAlone = true});
    popup.Add<StackedCard>({.dim = dim});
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

Ref<Button> Kit::AddButton(SceneObject& parent, std::string term, UIRect::Settings place, ButtonLook look) {
    const float height = place.size.y;
    const float side = height * 0.12f, corner = std::min(height * 0.46f, 82.0f);
    const float textSize = look.textSize > 0 ? look.textSize : height * (height >= 140 ? 0.54f : 0.44f);
    const bool isAd = look.icon == Sprite("hud/icon_ad");

    SceneObject& object = parent.AddChild("Button");
    object.Add<UIRect>(place);
    const auto shadow =
        AddSliced(object, "board/frame_shadow", Lower(UIRect::Settings::Filling(-side), 1.7f * side),
                  corner / FrameCorner, WithAlpha(PanelShadow, 0.25f));
    const ButtonBody body = AddBody(object, corner, side);
    SceneObject* content = body.face;
    Ref<Image> icon;
    const float margin = height * 0.18f;
    if (look.icon) {
        content = &body.face->AddChild("Label");
        content->Add<LabelWithIcon>(UIRect::Settings::Filling(margin));
        icon = AddIcon(*content, look.icon, Middle(glm::vec2(textSize * (isAd ? 1.15f : 1.5f))));
    }
    const auto label = AddText(*content, std::move(term), {.size = textSize},
                               UIRect::Settings::Filling(look.icon ? 0 : margin));
    std::vector<Ref<Component>> lures;
    // Added to the image's object because UIShaderFX searches its own object for the graphic.
    if (look.tones.base == Gold.base) lures.emplace_back(body.base->Object().Add<UIShineLauncher>());
    if (look.beckons)
        lures.emplace_back(object.Add<UIAnimButton>(
            {.usePulse = true, .pulse{.seconds = 1.2f, .curve{{{0, 1}, {0.5f, 1.05f}}}}}));
    object.Add<KitButton>({.tones = look.tones,
                           .side = side,
                           .face = *body.face->Find<UIRect>(),
                           .shadow = shadow,
                           .deep = body.deep,
                           .base = body.base,
                           .upperFacet = body.upper,
                           .lowerFacet = body.lower,
                           .border = body.border,
                           .icon = icon,
                           .label = label,
                           .lures = std::move(lures)});
    body.base->SetCatchesTouches(true);
    return object.Add<Button>({.fadesWhenOff = false});
}

Ref<Button> Kit::AddRoundButton(SceneObject& parent, Sprite icon, UIRect::Settings place,
                                const Tones& tones) {
    const float side = place.size.y * 0.086f;
    // HUD icons include a margin.
    const float margin = icon && icon.Name().starts_with("hud/") ? -0.05f : 0.16f;
    SceneObject& object = parent.AddChild("RoundButton");
    object.Add<UIRect>(place);
    const auto filling = UIRect::Settings::Filling();
    const auto deep = AddIcon(object, "hud/capsule", Lower(filling, side));
    SceneObject& face = object.AddChild("Face");
    auto& faceRect = face.Add<UIRect>(filling);
    const auto base = AddIcon(face, "hud/capsule", filling);
    // AddIcon switches touches off, so the base has to be switched on again.
    base->SetCatchesTouches(true);
    const auto light = AddIcon(face, "ui/round_light", filling);
    Ref<Image> picture;
    if (icon) picture = AddIcon(face, icon, UIRect::Settings::Filling(place.size.y * margin));
    object.Add<KitButton>({.tones = tones,
                           .side = side,
                           .face = faceRect,
                           .deep = deep,
                           .base = base,
                           .upperFacet = light,
                           .icon = picture});
    return object.Add<Button>({.fadesWhenOff = false});
}

// It may lie over what opens its popup: the second of two quick taps there doesn't close it again.
Ref<Button> Kit::AddCloseButton(SceneObject& card) {
    constexpr float Size = 104, Inside = 26, RestSeconds = 0.3f;
    const auto close = AddRoundButton(
        card, "hud/icon_close",
        {.anchorMin{1, 1}, .anchorMax{1, 1}, .position{-Inside, -Inside}, .size{Size, Size}}, IronBlue);
    close->SetRestSeconds(RestSeconds);
    return close;
}

Ref<Button> Kit::AddPressable(SceneObject& parent, UIRect::Settings place) {
    SceneObject& object = parent.AddChild("Pressable");
    object.Add<UIRect>(place);
    object.Add<Image>({.tint = WithAlpha(White, 0)});
    return object.Add<Button>({.fadesWhenOff = false});
}

Ref<Bar> Kit::AddBar(SceneObject& parent, UIRect::Settings place, const Tones& tones) {
    const float margin = place.size.y / 8, height = place.size.y - 2 * margin;
    SceneObject& object = parent.AddChild("Bar");
    object.Add<UIRect>(place);
    AddSliced(object, "ui/bar_track", UIRect::Settings::Filling(), place.size.y / 2 / CapsuleCorner, White);
    SceneObject& room = object.AddChild("Room");
    room.Add<UIRect>(UIRect::Settings::Filling(margin));
    SceneObject& filling = room.AddChild("Filling");
    // Both anchors start at x 0, so the width is 0 until Bar moves the right one; the pivot on the
    // left edge makes added width grow to the right.
    auto& rect = filling.Add<UIRect>({.anchorMin{0}, .anchorMax{0, 1}, .pivot{0, 0.5f}});
    const auto deep = AddCapsule(filling, UIRect::Settings::Filling(), height, tones.deep);
    // Raised by 8% at the bottom, so that a strip of the deep layer stays visible below.
    const auto base = AddCapsule(filling, {.anchorMin{0, 0.08f}, .anchorMax{1}}, height, tones.base);
    const auto light =
        AddSliced(filling, "ui/bar_light", UIRect::Settings::Filling(), height / 2 / CapsuleCorner, White);
    Bar& bar =
        object.Add<Bar>({.filling = rect, .deep = deep, .base = base, .light = light, .height = height});
    bar.SetTones(tones);
    return bar;
}

Ref<ToggleSwitchView> Kit::AddToggle(SceneObject& parent, UIRect::Settings place) {
    const auto button = AddPressable(parent, place);
    const auto background = AddIcon(button->Object(), "ui/toggle_off", UIRect::Settings::Filling());
    auto& change = background->Object().Add<UITweenPunch>({.anim = WithView, .strength = 0.08f});
    return button->Object().Add<ToggleSwitchView>(
        {.button = button, .background = background, .change = change});
}

SceneObject& Kit::AddRowPlate(SceneObject& parent, UIRect::Settings place) {
    SceneObject& row = parent.AddChild("Row");
    row.Add<UIRect>(place);
    AddPlate(row, UIRect::Settings::Filling(), 44, RowPlate);
    return row;
}

SceneObject& Kit::AddScrollingList(SceneObject& parent, UIRect::Settings place, float gap, float margin) {
    SceneObject& window = parent.AddChild("Window");
    window.Add<UIScroll>({.rect = place});
    window.Add<Image>({.tint = WithAlpha(White, 0)});
    SceneObject& list = window.AddChild("List");
    // Hung on the window's top edge at full width, so a longer list grows downwards. Rows belong
    // in the returned list, not in the window.
    list.Add<UIList>(
        {.rect{.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}}, .gap = gap, .margin = margin});
    list.Add<RowsTransition>();
    return list;
}

// A plain colour that is transparent at one end.
namespace {
class Shade final : public UIGraphic {
public:
    struct Settings {
        Color tint;
        bool isClearBelow;
    };
    explicit Shade(Settings settings)
        : UIGraphic(settings.tint, false), _isClearBelow(settings.isClearBelow) {}
    void Draw(DrawList& list, const UIRect& rect, const Paint& paint) const override {
        // Moved to the middle of the rectangle, because the corners below are given from -0.5 to
        // 0.5 around it.
        const Placement place = list.PlacementOf(Object()).Moved(rect.Middle());
        const TextureArea& white = ArtAtlas::Get().WhiteArea();
        list.SetPaint(paint);
        list.BeginShape(*white.texture);
        // Counter-clockwise from the lower left, which the two triangles rely on. With
        // _isClearBelow the lower corners get opacity 0 and the upper ones 1, otherwise the
        // reverse, and drawing blends between them.
        for (const glm::vec2 corner : {glm::vec2(-0.5f), {0.5f, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}})
            list.AddPoint({place.At(corner * rect.Size()), white.At(glm::vec2(0.5f)),
                           WithAlpha(White, (corner.y < 0) == _isClearBelow ? 0 : 1)});
        list.AddTriangle(0, 1, 2);
        list.AddTriangle(0, 2, 3);
    }

private:
    bool _isClearBelow;
};
}  // namespace

// Takes the rectangle of the list itself and must be called after it, so that the shades lie over
// the rows. Both must be children of the same parent to line up.
void Kit::AddListFade(SceneObject& parent, const UIRect::Settings& list, float above, float below,
                      Color ground) {
    SceneObject& fade = parent.AddChild("Fade");
    fade.Add<UIRect>(list);
    constexpr float Beyond = 3;  // the list ends with a whole pixel of the screen
    // An edge of 1 is the top and 0 the bottom; the same number serves as anchor and pivot, so the
    // shade grows inwards from its edge.
    const auto add = [&](float edge, float height) {
        // A height of 0 means no shade, not even the strip beyond the edge.
        if (height == 0) return;
        SceneObject& shade = fade.AddChild("Shade");
        // For a height of 40 at the top: 43 high and moved up by 3, it reaches from 3 above the
        // edge to 40 below it.
        shade.Add<UIRect>({.anchorMin{0, edge},
                           .anchorMax{1, edge},
                           .pivot{0.5f, edge},
                           .position{0, edge == 1 ? Beyond : -Beyond},
                           .size{0, height + Beyond}});
        // The clear end faces the list's middle: below for the upper shade, above for the lower.
        shade.Add<Shade>({.tint = ground, .isClearBelow = edge == 1});
    };
    add(1, above);
    add(0, below);
}

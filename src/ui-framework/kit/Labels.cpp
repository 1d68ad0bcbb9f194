/*
 * Assembles texts and icons from child objects, and combines them into clock texts, tags and
 * badges. AddText is the base of all texts here: with a term it is localized, without one it stays
 * plain for the caller to fill. None of the texts and icons catch touches, so they can lie on a
 * button.
 */
#include "ui-framework/kit/Kit.h"

#include "engine/scene/SceneObject.h"
#include "framework/texts/LocalText.h"
#include "ui-framework/animation/UIAnimLoop.h"
#include "ui-framework/kit/KitParts.h"

Ref<UIText> Kit::AddText(SceneObject& parent, std::string term, TextLook look, UIRect::Settings place) {
    SceneObject& object = parent.AddChild("Text");
    object.Add<UIRect>(place);
    auto& text = object.Add<UIText>(
        {.size = look.size, .tint = look.tint, .align = look.align, .wraps = true, .outline = look.outline});
    text.SetCatchesTouches(false);
    // SetTerm relies on this component, so it can't be used on a text that began without a term.
    if (!term.empty()) object.Add<LocalText>({.term = std::move(term)});
    return text;
}

void Kit::SetTerm(SceneObject& text, std::string term) {
    text.Find<LocalText>()->SetTerm(std::move(term));
}

Ref<Image> Kit::AddIcon(SceneObject& parent, Sprite sprite, UIRect::Settings place, Color tint) {
    // An icon may start without a sprite; the object then needs a name of its own.
    SceneObject& object = parent.AddChild(sprite ? sprite.Name() : "Icon");
    object.Add<UIRect>(place);
    return object.Add<Image>({.sprite = sprite, .tint = tint, .keepsAspect = true, .catchesTouches = false});
}

Ref<UIText> Kit::AddClockText(SceneObject& parent, std::string term, TextLook look, UIRect::Settings place) {
    SceneObject& clock = parent.AddChild("Clock");
    clock.Add<LabelWithIcon>(place);
    // The icon has to be added before the text, because LabelWithIcon finds the two by their
    // index. It also reads the icon's width from this size: 57.6 for a text of 48.
    AddIcon(clock, "hud/icon_clock", Middle(glm::vec2(look.size * 1.2f)), look.tint);
    return AddText(clock, std::move(term), look, UIRect::Settings::Filling());
}

Ref<UIText> Kit::AddTag(SceneObject& parent, UIRect::Settings place, float textSize, Color ground) {
    SceneObject& tag = parent.AddChild("Tag");
    tag.Add<UIRect>(place);
    // The ends are rounded by the height in `place`, so a tag needs an explicit height even if its
    // anchors stretch.
    AddCapsule(tag, UIRect::Settings::Filling(), place.size.y, ground);
    return AddText(tag, {}, {.size = textSize, .tint = White}, UIRect::Settings::Filling(6));
}

SceneObject& Kit::AddBadge(SceneObject& parent, UIRect::Settings place, std::string text) {
    SceneObject& badge = parent.AddChild("Badge");
    badge.Add<UIRect>(place);
    AddIcon(badge, "ui/badge", UIRect::Settings::Filling());
    // The text is set directly, since "!" or a count is no term. A badge 50 high gets letters of
    // 30.
    AddText(badge, {}, {.size = place.size.y * 0.6f, .tint = White}, UIRect::Settings::Filling())
        ->SetText(std::move(text));
    badge.SetActive(false);
    // Badges rest for most of the loop and move in sync, because a screen can have many of them.
    constexpr float Seconds = 3;
    // Both curves stay at 0 at first: the pulse starts after 0.74 * 3 = 2.22 seconds and the swing
    // after 2.4, so the badge moves for the last 0.78 seconds. Unscaled time keeps it going while
    // the game's time stands still.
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

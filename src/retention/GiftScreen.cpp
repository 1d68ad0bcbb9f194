/*
 * Builds the common frame of the gift screens and returns an empty content object for the caller
 * to fill. The background, glow and rays belong to the view itself, so they fade with it, while
 * the content also gets its own entrance and exit. The look decides the colours, the fade time and
 * which of the two movements is used.
 */
#include "retention/GiftScreen.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/kit/ViewTransition.h"

constexpr float Middle = 90;  // above the centre of the screen

SceneObject& AddGiftScreen(SceneObject& view, GiftScreenLook look) {
    Kit::Fades(view, look.seconds);
    SceneObject& ground = view.AddChild("Ground");
    ground.Add<UIRect>(UIRect::Settings::Filling());
    ground.Add<Image>({.tint = look.ground});
    // The glow and the rays share one centre, so Middle has to move both.
    Kit::AddIcon(view, "home/glow", Kit::Middle({1900, 1900}, {0, Middle}), look.rays);
    Kit::AddTurningRays(view, Kit::Middle({2800, 2800}, {0, Middle}), look.rays);
    SceneObject& content = view.AddChild("Content");
    content.Add<UIRect>(UIRect::Settings::Filling());
    // Growing content shrinks away in the same time as the view's fade. Sliding content ignores
    // look.seconds and takes 0.3 seconds each way.
    if (look.arrival == GiftScreenLook::Arrival::Grows)
        content.Add<UITweenScale>({.anim = WithView,
                                   .showSeconds = 0.7f,
                                   .hideSeconds = look.seconds,
                                   .showEase = Ease(Ease::OutBack, 1),
                                   .hideEase = Ease::InCirc});
    else
        content.Add<UITweenSlide>({.anim = WithView,
                                   .showSeconds = 0.3f,
                                   .hideSeconds = 0.3f,
                                   .show{.offset = 1300, .ease = Ease::OutSine},
                                   .hide{.offset = 1300, .ease = Ease::InSine}});
    content.Add<ViewTransition>({.isHeard = true});
    return content;
}

Ref<Button> AddCloseInCorner(SceneObject& safeArea) {
    // Both anchors are the same point, so the button keeps its size and its distance from the
    // corner on any screen.
    return Kit::AddRoundButton(safeArea, "hud/icon_close",
                               {.anchorMin{1}, .anchorMax{1}, .position{-92, -76}, .size{112, 112}},
                               Kit::IronBlue);
}

/*
 * Gives views and their parts their motion by adding components, except for PopUp, which starts a
 * tween at once. Fades and Follows depend on a ViewTransition on the same object, while Breathes
 * and Hovers loop by themselves in unscaled time.
 */
#include "ui-framework/kit/Kit.h"

#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"
#include "ui-framework/animation/UIAnimLoop.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/kit/ViewTransition.h"

void Kit::Fades(SceneObject& view, float seconds) {
    // A view that already has a rectangle keeps it.
    if (!view.Find<UIRect>()) view.Add<UIRect>(UIRect::Settings::Filling());
    view.Add<OpacityGroup>();
    view.Add<UITweenFade>(
        {.anim = WithView, .showSeconds = seconds, .hideSeconds = seconds, .ease = Ease::OutQuad});
    view.Add<ViewTransition>();
}

void Kit::Follows(SceneObject& part, float fromScale, float delay) {
    // OutBack overshoots, so the part grows slightly past its final size and then settles.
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
    // Set before the tween starts, so the part doesn't flash at full size.
    part.SetScale(fromScale);
    return ScaleTo(part, glm::vec2(1), seconds).SetEase(Ease::OutBack).Unscaled();
}

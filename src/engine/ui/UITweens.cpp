/*
 * Builds tweens of UI properties from a getter, a setter, a goal and a duration in seconds. The
 * lambdas hold their component by reference, so they must not run after it is destroyed; LinkTo()
 * ties the tween to the component for that reason, and a tween added here needs the same link.
 */
#include "engine/ui/UITweens.h"

#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIGraphic.h"
#include "engine/ui/UIRect.h"

Tween MoveTo(UIRect& rect, glm::vec2 position, float seconds) {
    return Tween::To([&rect] { return rect.Position(); }, [&rect](glm::vec2 now) { rect.SetPosition(now); },
                     position, seconds)
        .LinkTo(rect);
}

Tween SizeTo(UIRect& rect, glm::vec2 size, float seconds) {
    return Tween::To([&rect] { return rect.GetSettings().size; },
                     [&rect](glm::vec2 now) { rect.SetSize(now); }, size, seconds)
        .LinkTo(rect);
}

Tween FadeTo(OpacityGroup& group, float opacity, float seconds) {
    return Tween::To([&group] { return group.Opacity(); }, [&group](float now) { group.SetOpacity(now); },
                     opacity, seconds)
        .LinkTo(group);
}

Tween FadeTo(UIGraphic& graphic, float opacity, float seconds) {
    return Tween::To([&graphic] { return graphic.Opacity(); },
                     [&graphic](float now) { graphic.SetOpacity(now); }, opacity, seconds)
        .LinkTo(graphic);
}

Tween TintTo(UIGraphic& graphic, Color tint, float seconds) {
    return Tween::To([&graphic] { return graphic.Tint(); }, [&graphic](Color now) { graphic.SetTint(now); },
                     tint, seconds)
        .LinkTo(graphic);
}

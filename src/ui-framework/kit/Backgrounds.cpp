/*
 * Builds the pictures behind other content: a background that covers its parent, a dimming layer,
 * turning rays and a disc. The builders add a child object, give it a rectangle and then an image
 * or further children, so the order of calls sets which layer lies on top. The covering rectangle
 * works out its size and position anew at each layout.
 */
#include "ui-framework/kit/Kit.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"
#include "ui-framework/animation/UIAnimGlowBurst.h"
#include "ui-framework/animation/UIAnimLoop.h"
#include "ui-framework/kit/ViewTransition.h"

#include <algorithm>

constexpr Color DiscColor = Rgb(0xEDF1FD), RaysColor = Rgb(0xD5DDF9);

// Large enough to cover the whole parent, and as close to its given position as that allows.
namespace {
class CoveringRect final : public UIRect {
public:
    explicit CoveringRect(Settings settings) : UIRect(settings), _wanted(settings) {}
    void LayOut(const Room& above) override {
        // For a picture of 800 x 1000 in a parent of 1000 x 2000, fit is (1.25, 2); the larger
        // factor gives 1600 x 2000, so neither direction falls short.
        const glm::vec2 fit = above.size / _wanted.size;
        const glm::vec2 size = _wanted.size * std::max(fit.x, fit.y);
        // Upper limit of the position: beyond it, the parent's left or lower edge would be uncovered.
        const glm::vec2 most = _wanted.pivot * size - _wanted.anchorMin * above.size;
        _settings.size = size;
        // Apart from rounding, the size is at least the parent's, so the lower limit doesn't
        // exceed the upper one, as clamp requires.
        _settings.position = glm::clamp(_wanted.position, most + above.size - size, most);
        UIRect::LayOut(above);
    }

private:
    Settings _wanted;
};
}  // namespace

Ref<Image> Kit::AddBackground(SceneObject& screen, Sprite picture, UIRect::Settings place) {
    SceneObject& background = screen.AddChild("Background");
    place.size = picture.Size();
    background.Add<CoveringRect>(place);
    return background.Add<Image>({.sprite = picture});
}

Ref<Image> Kit::AddDim(SceneObject& popup, float opacity) {
    SceneObject& dim = popup.AddChild("Dim");
    dim.Add<UIRect>(UIRect::Settings::Filling());
    return dim.Add<Image>({.tint = WithAlpha(Dim, opacity)});
}

Ref<Image> Kit::AddTurningRays(SceneObject& parent, UIRect::Settings place, Color tint) {
    const auto rays = AddIcon(parent, "home/rays", place, tint);
    rays->Object().Add<UIAnimLoop>(
        {.useUnscaledTime = true,
         .rotation{.isOn = true, .seconds = 10, .angle = -360, .curve = AnimationCurve::Linear()}});
    return rays;
}

SceneObject& Kit::AddDisc(SceneObject& parent, UIRect::Settings place, bool hasRays) {
    SceneObject& disc = parent.AddChild("Disc");
    disc.Add<UIRect>(place);
    const auto part = [](float share) {
        // A share of 1.2 gives anchors from -0.1 to 1.1, a tenth beyond the disc on each side.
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

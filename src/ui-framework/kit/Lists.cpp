/*
 * Builds a scrolling window with a list inside, and the shades that hide its edges.
 * AddScrollingList returns the inner list, so rows added by callers are stacked and scrolled while
 * the window stays put. AddListFade takes the rectangle of the window and belongs after it under
 * the same parent, so that the shades lie on top.
 */
#include "ui-framework/kit/Kit.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIList.h"
#include "engine/ui/UIScroll.h"
#include "ui-framework/kit/ViewTransition.h"

SceneObject& Kit::AddScrollingList(SceneObject& parent, UIRect::Settings place, float gap,
                                   glm::vec2 margins) {
    SceneObject& window = parent.AddChild("Window");
    window.Add<UIScroll>({.rect = place});
    // Invisible, but unlike the kit's icons and plates it isn't told to ignore touches, so a drag
    // can also begin between two rows.
    window.Add<Image>({.tint = WithAlpha(White, 0)});
    SceneObject& list = window.AddChild("List");
    // Anchor and pivot are at the upper edge, so the list grows downwards as rows are added.
    list.Add<UIList>(
        {.rect{.anchorMin{0, 1}, .anchorMax{1, 1}, .pivot{0.5f, 1}}, .gap = gap, .margins = margins});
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
        const Placement place = list.PlacementOf(Object()).Moved(rect.Middle());
        const TextureArea& white = ArtAtlas::Get().WhiteArea();
        list.SetPaint(paint);
        list.BeginShape(*white.texture);
        // The corners run from the lower left by way of the lower right, so points 0 and 2 form
        // the diagonal that both triangles share. Two corners have no opacity and two have full
        // opacity, and the fade arises between them.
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

void Kit::AddListFade(SceneObject& parent, const UIRect::Settings& list, float above, float below,
                      Color ground) {
    SceneObject& fade = parent.AddChild("Fade");
    fade.Add<UIRect>(list);
    constexpr float Beyond = 3;  // the list ends with a whole pixel of the screen
    const auto add = [&](float edge, float height) {
        if (height == 0) return;
        SceneObject& shade = fade.AddChild("Shade");
        // With `above` = 60 the upper shade is 63 high and begins 3 above the edge, so it still
        // reaches 60 into the list.
        shade.Add<UIRect>({.anchorMin{0, edge},
                           .anchorMax{1, edge},
                           .pivot{0.5f, edge},
                           .position{0, edge == 1 ? Beyond : -Beyond},
                           .size{0, height + Beyond}});
        shade.Add<Shade>({.tint = ground, .isClearBelow = edge == 1});
    };
    add(1, above);
    add(0, below);
}

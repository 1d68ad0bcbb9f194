#pragma once

#include "engine/ui/UIGraphic.h"
#include "engine/ui/UIRect.h"
#include "framework/json/Json.h"

#include <functional>
#include <string>

class Button;
class SceneObject;
class UIText;

// A plain rectangle with round corners and a thin edge.
class DebugBox final : public UIGraphic {
public:
    struct Settings {
        Color fill{0};
        Color edge{0};
        float corner = 7;
    };
    explicit DebugBox(Settings settings)
        : UIGraphic(settings.fill, true), _edge(settings.edge), _corner(settings.corner) {}

    void Draw(DrawList& list, const UIRect& rect, const Paint& paint) const override;

private:
    Color _edge;
    float _corner;
};

// What the developers' tools are made of: small light words on dark boxes. Lengths are in thirds of a canvas
// unit; the tools lie below a root that is so much larger.
namespace DebugKit {

inline constexpr Color Ground = Rgb(0x171A22), Accent{0.3f, 0.55f, 1, 1}, Surface{1, 1, 1, 0.045f},
                       SurfaceStrong{1, 1, 1, 0.08f}, Line{1, 1, 1, 0.1f}, Muted{1, 1, 1, 0.55f};

// Of text in a tool as wide as the smallest screen.
inline constexpr float TextWidth = 316;

// As wide as the column that it stands in; without a height as high as what it shows.
constexpr UIRect::Settings Across(float height = 0, float margin = 0) {
    return {.anchorMin{0, 0.5f}, .anchorMax{1, 0.5f}, .size{-2 * margin, height}};
}

// Begins at the left. What is wider than `most` goes on in the next line.
UIText& AddText(SceneObject& parent, std::string text, float size, Color tint = White,
                UIRect::Settings place = Across(), float most = 0);
// What is added to it stands below the last.
SceneObject& AddColumn(SceneObject& parent, float gap = 0, float sideMargin = 0, float margin = 0);
// What is added to it stands to the right of the last.
SceneObject& AddRow(SceneObject& parent, float height, float gap = 0);
// A box around a column, which is given back.
SceneObject& AddCard(SceneObject& parent, DebugBox::Settings look, glm::vec2 margin, float gap = 0);
// A window on a column that can be higher, with a thin bar; gives back the column.
SceneObject& AddScroll(SceneObject& parent, UIRect::Settings place, float gap = 0, float margin = 0);

struct LabelLook {
    float textSize = 13;
    Color tint = White;
    glm::vec2 margin{12, 8};  // between text and edge
    DebugBox::Settings box{.fill = SurfaceStrong, .edge = Line};
    bool isWide = false;  // as wide as the column, not as the text
};
// A text in a box.
SceneObject& AddLabel(SceneObject& parent, std::string text, const LabelLook& look);
Button& AddButton(SceneObject& parent, std::string text, std::function<void()> onClick,
                  const LabelLook& look = {});

// Points down, or where so many degrees counter-clockwise turn it.
SceneObject& AddArrow(SceneObject& parent, UIRect::Settings place, float degrees);

// JSON on many lines.
std::string PrettyText(const JsonValue& json);

}  // namespace DebugKit

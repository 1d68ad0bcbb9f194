#pragma once

#include "engine/ui/UIGraphic.h"
#include "engine/ui/UIRect.h"
#include "framework/json/Json.h"

#include <functional>
#include <string>

class Button;
class SceneObject;
class UIText;

// A rectangle with rounded corners and a thin border.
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

// Controls of the debug tools: small light text on dark boxes. Lengths are in units of AddDebugRoot(), each
// three canvas units.
namespace DebugKit {

inline constexpr Color Ground = Rgb(0x171A22), Accent{0.3f, 0.55f, 1, 1}, Surface{1, 1, 1, 0.045f},
                       SurfaceStrong{1, 1, 1, 0.08f}, Line{1, 1, 1, 0.1f}, Muted{1, 1, 1, 0.55f};

// Width of text in a tool that fills the smallest screen.
inline constexpr float TextWidth = 316;

// Fills the width of the column. Without a height, it is as high as its contents.
constexpr UIRect::Settings Across(float height = 0, float margin = 0) {
    return {.anchorMin{0, 0.5f}, .anchorMax{1, 0.5f}, .size{-2 * margin, height}};
}

// Left-aligned. Lines wider than `most` are wrapped.
UIText& AddText(SceneObject& parent, std::string text, float size, Color tint = White,
                UIRect::Settings place = Across(), float most = 0);
// Children are stacked from top to bottom.
SceneObject& AddColumn(SceneObject& parent, float gap = 0, float sideMargin = 0, float margin = 0);
// Children are placed from left to right.
SceneObject& AddRow(SceneObject& parent, float height, float gap = 0);
// Adds a box and returns the column inside it.
SceneObject& AddCard(SceneObject& parent, DebugBox::Settings look, glm::vec2 margin, float gap = 0);
// Adds a scroll view with a thin scroll bar and returns its column.
SceneObject& AddScroll(SceneObject& parent, UIRect::Settings place, float gap = 0, float margin = 0);
// The same for a row, which scrolls sideways.
SceneObject& AddSidewaysScroll(SceneObject& parent, UIRect::Settings place, float gap = 0);

struct LabelLook {
    float textSize = 13;
    Color tint = White;
    glm::vec2 margin{12, 8};  // between text and edge
    DebugBox::Settings box{.fill = SurfaceStrong, .edge = Line};
    bool isWide = false;  // as wide as the column, not as the text
};
// A text in a box.
SceneObject& AddLabel(SceneObject& parent, std::string text, const LabelLook& look);
// Changes the text of a label or button, and its size to match.
void SetText(SceneObject& label, std::string text);
Button& AddButton(SceneObject& parent, std::string text, std::function<void()> onClick,
                  const LabelLook& look = {});

// Points down at 0 degrees, and turns counter-clockwise.
SceneObject& AddArrow(SceneObject& parent, UIRect::Settings place, float degrees);

// Multi-line JSON.
std::string PrettyPrintJson(const JsonValue& json);

}  // namespace DebugKit

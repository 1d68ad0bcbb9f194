#pragma once

#include "engine/draw/Sprite.h"
#include "engine/ui/UIGraphic.h"

// A sprite on a canvas, or a plain rectangle without one.
class Image final : public UIGraphic {
public:
    // Where the visible part begins if `shown` is less than 1.
    enum class ShownFrom { Left, Right, Bottom, Top, Clockwise };

    struct Settings {
        Sprite sprite;
        Color tint = White;
        SpriteFill fill = SpriteFill::Stretched;
        glm::vec4 cell{0, 0, 1, 1};
        float borderScale = 1;     // of borders and tiles
        bool keepsAspect = false;  // fits into the rectangle without distortion
        float shown = 1;           // visible share of the image, for progress bars
        ShownFrom shownFrom = ShownFrom::Left;
        Blend blend = Blend::Normal;
        bool catchesTouches = true;
    };
    explicit Image(Settings settings);

    const Sprite& GetSprite() const { return _settings.sprite; }
    void SetSprite(const Sprite& sprite) { _settings.sprite = sprite; }
    // Shows one cell of a sprite sheet: left, top, right and bottom from 0 to 1.
    void SetCell(glm::vec4 cell) { _settings.cell = cell; }
    float Shown() const { return _settings.shown; }
    void SetShown(float part) { _settings.shown = part; }

    glm::vec2 WantedSize() const override { return _settings.sprite.Size(); }
    glm::vec2 DrawnSize(const UIRect& rect) const override;
    void Draw(DrawList& list, const UIRect& rect, const Paint& paint) const override;
    void CopyLook(SceneObject& copy) const override;

private:
    void DrawSector(DrawList& list, const Placement& placement, glm::vec2 size) const;

    Settings _settings;
};

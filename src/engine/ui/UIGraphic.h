#pragma once

#include "engine/draw/DrawList.h"
#include "engine/scene/Component.h"

class UIRect;

// Base class of everything visible on a canvas. It fills its object's rectangle; objects later in the tree
// are drawn over earlier ones.
class UIGraphic : public Component {
public:
    Color Tint() const { return _tint; }
    void SetTint(Color tint) { _tint = tint; }
    float Opacity() const { return _tint.a; }
    void SetOpacity(float opacity) { _tint.a = opacity; }

    const GraphicEffects& GetEffects() const { return _effects; }
    void SetEffects(const GraphicEffects& effects) { _effects = effects; }

    // Whether it blocks touches for graphics underneath.
    bool CatchesTouches() const { return _catchesTouches; }
    void SetCatchesTouches(bool catches) { _catchesTouches = catches; }

    // The natural size in canvas units.
    virtual glm::vec2 WantedSize() const { return glm::vec2(0); }

    // The size that is drawn, centred in the rectangle.
    virtual glm::vec2 DrawnSize(const UIRect& rect) const;
    // `paint` has the tint and the grey of disabled buttons; the blend is up to the graphic. The list itself
    // applies the opacity of the groups above.
    virtual void Draw(DrawList& list, const UIRect& rect, const Paint& paint) const = 0;

protected:
    UIGraphic(Color tint, bool catchesTouches) : _tint(tint), _catchesTouches(catchesTouches) {}

private:
    Color _tint;
    GraphicEffects _effects;
    bool _catchesTouches;
};

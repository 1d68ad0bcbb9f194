#pragma once

#include "engine/draw/DrawList.h"
#include "engine/scene/Component.h"

class UIRect;

// Everything that can be seen on a canvas. It fills its object's rectangle; what comes later in the tree is
// drawn over what comes before.
class UIGraphic : public Component {
public:
    Color Tint() const { return _tint; }
    void SetTint(Color tint) { _tint = tint; }
    float Opacity() const { return _tint.a; }
    void SetOpacity(float opacity) { _tint.a = opacity; }

    const GraphicEffects& GetEffects() const { return _effects; }
    void SetEffects(const GraphicEffects& effects) { _effects = effects; }

    // A touch here doesn't go through to what lies below.
    bool CatchesTouches() const { return _catchesTouches; }
    void SetCatchesTouches(bool catches) { _catchesTouches = catches; }

    // As large as it is by itself, in canvas units.
    virtual glm::vec2 WantedSize() const { return glm::vec2(0); }

    // How much of its rectangle it fills, around the middle.
    virtual glm::vec2 DrawnSize(const UIRect& rect) const;
    // `paint` has the opacity of the groups above, and all else but the blend.
    virtual void Draw(DrawList& list, const UIRect& rect, const Paint& paint) const = 0;

protected:
    UIGraphic(Color tint, bool catchesTouches) : _tint(tint), _catchesTouches(catchesTouches) {}

private:
    Color _tint;
    GraphicEffects _effects;
    bool _catchesTouches;
};

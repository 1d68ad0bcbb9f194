/*
 * Builds a canvas, a safe area and a root scaled by three, nested in that order.
 */
#include "debug/DebugRoot.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

constexpr float UnitsOfCanvas = 3;

namespace {
class EnlargedRect final : public UIRect {
public:
    EnlargedRect() : UIRect({}) { Object().SetScale(UnitsOfCanvas); }
    void LayOut(const Room& above) override {
        // Dividing here offsets the scale set in the constructor: a room 1080 wide gives a size of
        // 360, which covers 1080 again.
        SetSize(above.size / UnitsOfCanvas);
        UIRect::LayOut(above);
    }
};
}  // namespace

SceneObject& AddDebugRoot(SceneObject& parent, std::string name, int order) {
    SceneObject& canvas = parent.AddChild(std::move(name));
    canvas.Add<Canvas>({.order = order});
    SceneObject& safe = canvas.AddChild("Safe area");
    safe.Add<SafeArea>();
    SceneObject& root = safe.AddChild("Root");
    root.Add<EnlargedRect>();
    return root;
}

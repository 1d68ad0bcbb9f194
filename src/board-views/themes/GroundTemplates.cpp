/*
 * Builds the templates for what lies behind the pieces: tiles, obstacles and the backgrounds of
 * the board, the home screen and the map. Each template keeps a copy of the skin and looks its
 * sprites up when it is instantiated. The board's background lives in the world and follows the
 * camera, while the home and map backgrounds are laid out on a canvas around the line that
 * HomeGround defines.
 */
#include "board-views/themes/GroundTemplates.h"

#include "board-views/BoardOrder.h"
#include "board-views/EmptyCellView.h"
#include "board-views/ObstacleView.h"
#include "board-views/themes/HomeGround.h"
#include "core-play/board/BoardContext.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Collider.h"
#include "ui-framework/kit/Kit.h"

namespace {

// Drawn from the floor upwards: the pressed edge covers the face, and the gate and its frame cover
// both.
enum TileOrder { Face = BoardOrder::Floor, PressedEdge, Gate, GateFrame };

// Keeps its sprite in the middle of the camera's view, large enough to cover the screen.
class ScreenBackdrop final : public Component {
public:
    // Covers the screen at once, without waiting for the first update.
    void OnEnable() override { CoverScreen(); }
    // Late, so that camera movements made in ordinary updates are already included.
    void OnLateUpdate() override { CoverScreen(); }

private:
    void CoverScreen() {
        const Camera* camera = Camera::Main();
        if (!camera) return;
        const glm::vec2 middle = camera->ViewportToWorld(glm::vec2(0.5f));
        // The viewport's corner (1, 1) minus its middle is half of the visible area, hence the
        // doubling.
        const glm::vec2 visible = 2.0f * (glm::vec2(camera->ViewportToWorld(glm::vec2(1))) - middle);
        auto& picture = *Object().Find<SpriteRenderer>();
        const glm::vec2 art = picture.GetSprite().Size();
        // The larger ratio fills the screen without distorting the picture. For art of 10 x 20 and
        // a view of 12 x 18 the ratios are 1.2 and 0.9, so the size becomes 12 x 24 and 3 units
        // stick out above and below.
        const glm::vec2 size = art * std::max(visible.x / art.x, visible.y / art.y);
        // This runs every frame, so size and position are only written when they differ.
        if (picture.Size() != size) picture.SetSize(size);
        if (glm::vec2(Object().WorldPosition()) != middle) Object().SetWorldPosition(middle);
    }
};

}  // namespace

Template TileTemplate(const BoardSkin& skin) {
    return {"Tile", [skin](SceneObject& root) {
                root.Add<BoxCollider>({.centre = MiddleOfCell});
                SceneObject& face = root.AddChild("Face");
                face.SetPosition(MiddleOfCell);
                const auto add = [&](SceneObject& parent, Sprite sprite, Color tint, int order) {
                    return Ref(parent.AddChild(sprite.Name())
                                   .Add<SpriteRenderer>({.sprite = sprite, .tint = tint, .order = order}));
                };
                const Ref tile = face.Add<SpriteRenderer>(
                    {.sprite = skin.Find("board/tile"), .tint = skin.floor, .order = Face});
                // Has the floor gap's colour but no opacity at first, so an untouched tile shows
                // only its face.
                const Ref pressedEdge =
                    add(face, skin.Find("board/tile_pressed"), WithAlpha(skin.floorGap, 0), PressedEdge);
                const Ref gate = add(face, skin.Find("board/gate"), White, Gate);
                const Ref gateFrame = add(face, skin.Find("board/gate_frame"), White, GateFrame);
                // Both parts of the gate start switched off, and the EmptyCellView gets references
                // to them.
                gate->Object().SetActive(false);
                gateFrame->Object().SetActive(false);
                root.Add<EmptyCellView>({.tile = tile,
                                         .pressedEdge = pressedEdge,
                                         .gate = gate,
                                         .gateFrame = gateFrame,
                                         .floor = skin.floor});
            }};
}

Template ObstacleTemplate(const BoardSkin& skin) {
    return {"Obstacles", [skin](SceneObject& root) { root.Add<ObstacleView>({.skin = skin}); }};
}

Template BackgroundTemplate(const BoardSkin& skin) {
    return {
        "Background", [skin](SceneObject& root) {
            root.Add<SpriteRenderer>({.sprite = skin.Find(skin.background), .order = BoardOrder::Background});
            // It works on the SpriteRenderer of the same object, which therefore has to be added
            // first.
            root.Add<ScreenBackdrop>();
        }};
}

Template HomeBackgroundTemplate(const BoardSkin& skin) {
    return {"Background", [skin](SceneObject& root) {
                root.Add<UIRect>(UIRect::Settings::Filling());
                Kit::AddBackground(root, skin.Find("home/background"), HomeGround::Background());
                // One tree on each side, 436 units from the middle and 265 + 166 = 431 above the
                // anchor line.
                for (const float aside : {-436.0f, 436.0f})
                    Kit::AddIcon(root, skin.Find("home/tree"), HomeGround::Stand({196, 353}, 166, aside));
            }};
}

Template MapTemplate(const BoardSkin& skin) {
    return {"Background", [skin](SceneObject& root) {
                root.Add<UIRect>(UIRect::Settings::Filling());
                Kit::AddBackground(root, skin.Find("saga/background"), HomeGround::Background());
            }};
}

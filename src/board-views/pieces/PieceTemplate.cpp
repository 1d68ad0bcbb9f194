/*
 * Builds the object tree of a piece in code: a body with its cells, and in them the places for
 * segments and stitches, the arrow, the chains and the lock. A template here is a name with a
 * function that adds the children, collects references to them in a view's settings and adds the
 * view last, once these are filled. The segment and stitch templates aren't unfolded with the
 * piece: PieceView keeps them in its settings and instantiates them later to match its model.
 */
#include "board-views/pieces/PieceTemplate.h"

#include "board-views/BoardOrder.h"
#include "board-views/pieces/PieceLockView.h"
#include "board-views/pieces/PieceSegmentView.h"
#include "board-views/pieces/PieceView.h"
#include "board-views/pieces/SegmentRemainingLabel.h"
#include "board-views/tiles/RuleTileRenderer.h"
#include "core-play/board/PieceMotor2D.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/SubtreePicture.h"
#include "engine/draw/WorldText.h"

namespace {

// Sorting orders within a piece, from the lowest up.
enum PieceOrder {
    // The values count up from the board's order for pieces, so Body is Pieces + 3 and a piece
    // takes the twelve orders up to Pieces + 11. Lifting adds one amount to them, which keeps this
    // sequence.
    Shadow = BoardOrder::Pieces,
    RimSide,
    Rim,
    Body,
    Stitch,
    Chain,
    ArrowRim,
    Arrow,
    Lock,
    Count,
    CountDigits,
    SwallowedBalls,
};

constexpr float Side = 1.0f / 16;  // visible height of a solid thing's side below its face
constexpr float DigitSize = 0.46f, KeyDigitSize = 0.27f;

// Names the child after its sprite, or "Sprite" where the view picks the image later, as for the
// arrow. The name is read before the settings are moved from, because AddChild is evaluated before
// the arguments of Add.
SpriteRenderer& AddSprite(SceneObject& parent, SpriteRenderer::Settings settings) {
    return parent.AddChild(settings.sprite ? settings.sprite.Name() : "Sprite")
        .Add<SpriteRenderer>(std::move(settings));
}

// A positive `lower` moves the layer down, in cells. Side and Face use the same tile, with Side
// 1/16 of a cell lower, so a strip of that height shows below the face.
RuleTileRenderer& AddLayer(SceneObject& parent, const char* name, RuleTile tile, int order, float lower = 0) {
    SceneObject& layer = parent.AddChild(name);
    layer.SetPosition(glm::vec2(0, -lower));
    return layer.Add<RuleTileRenderer>({.tile = std::move(tile), .order = order});
}

SegmentRemainingLabel& AddCount(SceneObject& parent) {
    SceneObject& count = parent.AddChild("Count");
    auto& rim = AddSprite(count, {.order = PieceOrder::Count});
    auto& plate = AddSprite(count, {.order = PieceOrder::Count});
    auto& digits =
        count.AddChild("Digits").Add<WorldText>({.size = DigitSize, .order = PieceOrder::CountDigits});
    return count.Add<SegmentRemainingLabel>({.rim = rim, .plate = plate, .digits = digits});
}

Template SegmentTemplate(const BoardSkin& skin) {
    // The skin is copied into the function, which runs later, when the reference may no longer be
    // valid.
    return {"Segment", [skin](SceneObject& root) {
                SceneObject& cells = root.AddChild("Cells");
                PieceSegmentView::Settings view{.skin = skin, .cells = cells};
                view.shadow = AddLayer(cells, "Shadow", RuleTile::Solid("pieces/shadow", skin),
                                       PieceOrder::Shadow, 0.1f);
                view.rimSide = AddLayer(cells, "RimSide", RuleTile::Edge("pieces/highlight", skin),
                                        PieceOrder::RimSide, Side);
                view.rim = AddLayer(cells, "Rim", RuleTile::Edge("pieces/highlight", skin), PieceOrder::Rim);
                view.rimSide->Object().SetActive(false);
                view.rim->Object().SetActive(false);

                SceneObject& picture = cells.AddChild("Picture");
                view.picture = picture.Add<SubtreePicture>({.order = PieceOrder::Body});
                // These orders count within the picture, from 0 for the side to 7 for the sheen.
                // The sequence of the calls is thus the drawing sequence, and moving one changes
                // what covers what.
                int order = 0;
                view.side = AddLayer(picture, "Side", RuleTile::Solid("pieces/body", skin), order++, Side);
                view.face = AddLayer(picture, "Face", RuleTile::Solid("pieces/body", skin), order++);
                view.facets = AddLayer(picture, "Facets", RuleTile::EdgeAbove("pieces/facet", skin), order++);
                view.edge = AddLayer(picture, "Edge", RuleTile::Edge("pieces/border", skin), order++);
                view.light = AddLayer(picture, "Light", RuleTile::EdgeAbove("pieces/light", skin), order++);
                view.innerLayer =
                    AddLayer(picture, "InnerLayer", RuleTile::Solid("pieces/second", skin), order++);
                view.innerLayerEdge = AddLayer(picture, "InnerLayerEdge",
                                               RuleTile::EdgeAbove("pieces/second_edge", skin), order++);
                view.sheen = AddSprite(
                    picture, {.sprite = skin.Find("pieces/sheen"), .blend = Blend::Inside, .order = order++});
                view.marks = picture.AddChild("Marks");

                // From here on the objects are siblings of the picture, so the edge of the body
                // doesn't clip them.
                view.glitter = cells.AddChild("Glitter");
                view.count = AddCount(cells);
                view.swallowedBalls = cells.AddChild("SwallowedBalls");
                view.swallowedBalls->Add<SubtreePicture>({.order = PieceOrder::SwallowedBalls});
                root.Add<PieceSegmentView>(std::move(view));
            }};
}

// The function keeps the bare pointer, so the name must outlive the template. Both callers pass
// literals, which last as long as the program.
Template StitchTemplate(const char* sprite, const BoardSkin& skin) {
    return {"Stitch", [sprite, skin](SceneObject& root) {
                root.Add<SpriteRenderer>({.sprite = skin.Find(sprite), .order = PieceOrder::Stitch});
            }};
}

PieceLockView& AddLock(SceneObject& parent) {
    SceneObject& root = parent.AddChild("Lock");
    const auto addChain = [&](const char* sprite) {
        return Ref(
            AddSprite(root, {.sprite = sprite, .fill = SpriteFill::Tiled, .order = PieceOrder::Chain}));
    };
    PieceLockView::Settings view;
    view.horizontalChain = addChain("locks/chain_horizontal");
    view.verticalChain = addChain("locks/chain_vertical");

    // The lock has an object of its own within the outer one, which also holds the chains, so it
    // can be moved without them.
    SceneObject& lock = root.AddChild("Lock");
    const auto add = [&](const char* sprite) {
        return Ref(AddSprite(lock, {.sprite = sprite, .order = PieceOrder::Lock}));
    };
    view.lock = lock;
    add("locks/lock_rim");
    add("locks/lock_bow");
    view.deep = add("locks/lock_deep");
    view.base = add("locks/lock_base");
    view.light = add("locks/lock_light");
    view.plate = add("locks/lock_plate");
    SceneObject& keys = lock.AddChild("Keys");
    keys.SetPosition(glm::vec2(0, -0.165f));
    view.keys = keys.Add<WorldText>({.size = KeyDigitSize, .order = PieceOrder::Lock});
    return root.Add<PieceLockView>(std::move(view));
}

}  // namespace

Template PieceTemplate(const BoardSkin& skin) {
    return {"Piece", [skin](SceneObject& root) {
                SceneObject& body = root.AddChild("Body");
                SceneObject& cells = body.AddChild("Cells");
                PieceView::Settings view{.skin = skin,
                                         .segment = SegmentTemplate(skin),
                                         .horizontalStitch = StitchTemplate("pieces/stitch_horizontal", skin),
                                         .verticalStitch = StitchTemplate("pieces/stitch_vertical", skin),
                                         .body = body,
                                         .cells = cells};
                view.segments = cells.AddChild("Segments");
                view.stitches = cells.AddChild("Stitches");
                view.arrowRim = AddSprite(cells, {.fill = SpriteFill::Sliced, .order = PieceOrder::ArrowRim});
                view.arrow = AddSprite(cells, {.fill = SpriteFill::Sliced, .order = PieceOrder::Arrow});
                view.lock = AddLock(cells);
                // PieceView::Motor looks on the view's own object and counts on finding the motor
                // there, so both go on the root.
                root.Add<PieceMotor2D>();
                root.Add<PieceView>(std::move(view));
            }};
}

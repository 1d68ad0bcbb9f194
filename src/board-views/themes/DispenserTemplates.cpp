/*
 * Builds the templates of both dispensers from one shared function. They differ only in their
 * name, the sprite of the body and the number passed on as `countFrom`. The badge with the count
 * is a separate child, so that it scales on its own.
 */
#include "board-views/themes/DispenserTemplates.h"

#include "board-views/BoardOrder.h"
#include "board-views/DispenserView.h"
#include "core-play/board/BoardContext.h"
#include "core-play/board/LayerConfig.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/physics/Collider.h"

constexpr float BadgeScale = 0.6f;
constexpr int BadgeOrder = BoardOrder::HeldPiece - 10;  // a piece beside it doesn't hide the number

// The template keeps `body` as a bare pointer until it is instantiated, so pass a literal or
// something that lives as long.
static Template Dispenser(const char* name, const char* body, int countFrom, const BoardSkin& skin) {
    return {
        name, [=](SceneObject& root) {
            root.SetLayer(LayerConfig::Obstacle);
            root.Add<BoxCollider>({.centre = MiddleOfCell});
            const auto add = [](SceneObject& parent, Sprite sprite, int order) {
                return Ref(parent.AddChild("Sprite").Add<SpriteRenderer>({.sprite = sprite, .order = order}));
            };
            DispenserView::Settings view{.skin = skin, .countFrom = countFrom};
            view.body = add(root, skin.Find(body), BoardOrder::Dispensers);
            view.body->Object().SetPosition(MiddleOfCell);

            view.badge = root.AddChild("Badge");
            view.badge->SetScale(BadgeScale);
            view.badgeRim = add(*view.badge, "pieces/badge_deep", BadgeOrder);
            add(*view.badge, "pieces/badge", BadgeOrder);
            // One above the badge's order, so that the number isn't covered by its own plate.
            view.count = view.badge->AddChild("Count").Add<WorldText>({.order = BadgeOrder + 1});
            root.Add<DispenserView>(std::move(view));
        }};
}

Template CardBoxTemplate(const BoardSkin& skin) {
    return Dispenser("CardBox", "dispensers/box_up", 2, skin);
}

Template TowerTemplate(const BoardSkin& skin) {
    return Dispenser("Tower", "dispensers/tower", 1, skin);
}

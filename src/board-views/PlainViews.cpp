// Plain balls and dispensers to play with, until their own files take their place.
#include "board-views/BallShineController.h"
#include "board-views/BallView.h"
#include "board-views/BoardOrder.h"
#include "board-views/ColorUtilities.h"
#include "board-views/DispenserView.h"
#include "board-views/themes/BallTemplates.h"
#include "board-views/themes/BoardViewProviders.h"
#include "board-views/themes/DispenserTemplates.h"
#include "core-play/drag/BallLayerController.h"
#include "core-play/drag/LayerConfig.h"
#include "core-play/model/DispenserModel.h"
#include "engine/container/Container.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Template.h"
// The root of a ball or dispenser stands at the upper left corner of its cell, so sprites and
// colliders are shifted by this.
constexpr glm::vec2 Middle{0.5f, -0.5f};
static SpriteRenderer& AddSprite(SceneObject& parent, glm::vec2 place, SpriteRenderer::Settings settings) {
    SceneObject& object = parent.AddChild("Sprite");
    object.SetPosition(place);
    return object.Add<SpriteRenderer>(std::move(settings));
}
// The lambda runs when a ball is made, so the tint comes from the palette active at that time.
// `visual` stands on the middle of the cell: scaling it shrinks the ball towards its middle and
// leaves root and collider alone.
Template BallTemplate(ElementColor color) {
    return {"Ball", [color](SceneObject& root) {
                root.SetLayer(LayerConfig::BallBlocked);
                root.Add<CircleCollider>({.radius = 0.4f, .centre = Middle});
                SceneObject& visual = root.AddChild("Visual");
                visual.SetPosition(Middle);
                auto& body = AddSprite(visual, {0, 0},
                                       {.sprite = "balls/body",
                                        .tint = ColorUtilities::GetElementColor(color),
                                        .order = BoardOrder::Balls});
                auto& shine =
                    AddSprite(visual, {0, 0}, {.sprite = "balls/shine", .order = BoardOrder::Balls + 1});
                root.Add<BallView>({.color = color, .visual = visual, .body = body, .shine = shine});
            }};
}
Template CardBoxTemplate() {
    return {"Dispenser", [](SceneObject& root) {
                root.SetLayer(LayerConfig::Obstacle);
                root.Add<BoxCollider>({.centre = Middle});
                AddSprite(root, Middle,
                          {.sprite = "board/tile", .tint = Rgb(0x9FABDF), .order = BoardOrder::Dispensers});
                root.Add<DispenserView>();
            }};
}
Template TowerTemplate() {
    return CardBoxTemplate();
}
BallView::BallView(Settings settings) : _settings(std::move(settings)) {}
// The colour isn't taken from the config: the template has fixed it, so the caller has to pick the
// prefab by the config's colour, as ForceRefresh does.
void BallView::Show(const CatConfig& b) {
    SetKey(b.catKeyConfig.hasKey, b.catKeyConfig.keyColor);
    SetStar(b.hasStar);
    SetHand(b.hasHand);
}
void BallView::SetKey(bool h, ElementColor c) {
    _hasKey = h;
    _keyColor = c;
}
void BallView::SetStar(bool h) {
    _hasStar = h;
}
void BallView::SetHand(bool h) {
    _hasHand = h;
}
void BallView::SetCoveredByCrate(bool c) {
    _isCoveredByCrate = c;
    _settings.visual->SetActive(!c);
    // Uncovering switches the collider on even if SetColliderState had turned it off before.
    SetColliderState(!c);
}
void BallView::SetColliderState(bool s) {
    // Needs a collider on the ball; BallTemplate puts one on the root.
    Object().Find<Collider>()->SetEnabled(s);
}
void BallView::SetPhysicsLayer(Layer l) {
    Object().SetLayerOfTree(l);
}
void BallView::SetSortingLayer(SortingLayer) {}
void BallView::SetOrder(int order) {
    _settings.body->SetOrder(order);
    _settings.shine->SetOrder(order + 1);
}
// The duration is ignored and the scale is set at once.
void BallView::PlayHighlightScale(float f, float) {
    _settings.visual->SetScale(f);
}
void BallView::ResetHighlightScale(float) {
    _settings.visual->SetScale(1.f);
}
void BallView::PlayShineEffect() {}
glm::vec3 BallView::GetRootWorldPositionAligningAbsorbVisualToCell(glm::vec2 m) const {
    // Moves the root by the way from the visual to `m` and keeps its depth. With the root at (2,
    // 3), the visual at (2.5, 2.5) and `m` at (4.5, 4.5), the result is (4, 5), which puts the
    // visual on `m`.
    return Object().WorldPosition() + glm::vec3(m - glm::vec2(_settings.visual->WorldPosition()), 0);
}
// The root moves for 0.1 seconds, then the visual shrinks for 0.14. `done` runs before the object
// is destroyed, so it can still reach the ball. The lambdas hold references to the objects, hence
// the link to the ball.
void BallView::AbsorbWithAnimation(const BallFall& fall, std::function<void()> done) {
    SceneObject& o = Object();
    SetOrder(BoardOrder::SwallowedBall);
    // Position is relative to the parent, so the target is converted too.
    const glm::vec2 to = o.Parent()->ToLocal(glm::vec2(fall.cellPosition));
    SceneObject& v = *_settings.visual;
    Sequence::Create()
        .Append(Tween::To([&o] { return glm::vec2(o.Position()); }, [&o](glm::vec2 p) { o.SetPosition(p); },
                          to, 0.1f))
        .Append(
            Tween::To([&v] { return v.Scale(); }, [&v](glm::vec2 s) { v.SetScale(s); }, glm::vec2(0), 0.14f))
        .AppendCall([&o, done] {
            done();
            o.Destroy();
        })
        .LinkTo(o);
}
void BallView::RunDetachedKeyAndHandFlight(std::optional<glm::vec2>, std::optional<glm::vec2>,
                                           std::function<void()> done) {
    // There is no flight, so `done` runs before this call returns.
    done();
}
void BallView::Inject(Resolver&) {}
void BallView::OnEnable() {
    // A ball enters as an ordinary one; a dispenser takes its own out again.
    BallLayerController::Get().Register(*this);
}
void BallView::OnLateUpdate() {}
void BallView::OnDisable() {
    // The ball doesn't record which of the two registrations it has, so both are undone.
    BallLayerController::Get().Unregister(*this);
    BallLayerController::Get().UnregisterDispenserBall(*this);
}
DispenserView::DispenserView(Settings s) : _settings(std::move(s)) {}
void DispenserView::Inject(Resolver& r) {
    r.Fill(_balls);
}
void DispenserView::Bind(std::shared_ptr<DispenserModel> d) {
    _model = std::move(d);
    // A change of the queue rebuilds the ball from `_balls`, so Inject has to come before Bind.
    Listen(_model->OnChanged, [this] { ForceRefresh(); });
    ForceRefresh();
}
BallView* DispenserView::TryDetachViewForCat(const CatConfig& ball) {
    if (!_front || _front->GetColor() != ball.color) return nullptr;
    BallView* detached = _front.Get();
    detached->Object().SetParent(*Object().Parent());
    // Let go before the queue changes, or ForceRefresh would destroy the ball that the caller
    // holds.
    _front = {};
    return detached;
}
void DispenserView::ForceRefresh() {
    if (_front) _front->Object().Destroy();
    const auto ball = _model->TryPeek();
    if (!ball) return;
    _front = Instantiate<BallView>(_balls->TryGetBallPrefab(ball->color), Object());
    _front->Show(*ball);
    _front->SetColliderState(false);
    BallLayerController::Get().Unregister(*_front);
    BallLayerController::Get().RegisterDispenserBall(*_front);
}
void DispenserView::SetFrontOccupied(bool, const std::vector<ElementColor>&) {}
void BallShineController::OnCreate() {}

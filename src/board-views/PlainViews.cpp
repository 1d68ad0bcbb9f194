// Plain balls, floor and dispensers to play with, until their own files take their place.
#include "board-views/BallShineController.h"
#include "board-views/BallView.h"
#include "board-views/BoardOrder.h"
#include "board-views/BoardViewInstaller.h"
#include "board-views/ColorUtilities.h"
#include "board-views/DispenserView.h"
#include "board-views/EmptyCellView.h"
#include "board-views/ObstacleView.h"
#include "board-views/pieces/PieceTemplate.h"
#include "board-views/themes/BoardViewProviders.h"
#include "core-play/drag/BallLayerController.h"
#include "core-play/drag/LayerConfig.h"
#include "core-play/model/DispenserModel.h"
#include "engine/container/Container.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Template.h"
constexpr glm::vec2 Middle{0.5f, -0.5f};
static SpriteRenderer& AddSprite(SceneObject& parent, glm::vec2 place, SpriteRenderer::Settings settings) {
    SceneObject& object = parent.AddChild("Sprite");
    object.SetPosition(place);
    return object.Add<SpriteRenderer>(std::move(settings));
}
static Template Tile() {
    return {"Tile", [](SceneObject& root) {
                auto& tile =
                    AddSprite(root, Middle,
                              {.sprite = "board/tile", .tint = Rgb(0xDEE3F3), .order = BoardOrder::Floor});
                root.Add<BoxCollider>({.centre = Middle});
                root.Add<EmptyCellView>({.tile = tile});
            }};
}
static Template Wall() {
    return {"Wall", [](SceneObject& root) { root.Add<ObstacleView>(); }};
}
static Template Ball(ElementColor color) {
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
static Template Dispenser() {
    return {"Dispenser", [](SceneObject& root) {
                root.SetLayer(LayerConfig::Obstacle);
                root.Add<BoxCollider>({.centre = Middle});
                AddSprite(root, Middle,
                          {.sprite = "board/tile", .tint = Rgb(0x9FABDF), .order = BoardOrder::Dispensers});
                root.Add<DispenserView>();
            }};
}
void InstallBoardViews(ContainerBuilder& b) {
    BoardViewTheme theme = {{"tile", Tile()},
                            {"obstacle", Wall()},
                            {"tower_dispenser", Dispenser()},
                            {"cardbox_dispenser", Dispenser()},
                            {"piece", PieceTemplate()}};
    for (int i = 0; i < 10; ++i)
        theme.push_back({std::string(EnumName(ElementColor(i))), Ball(ElementColor(i))});
    const BoardViewLibrary library{"all", {{"vector_crystal", theme}}};
    const auto make = [&]<class P>(std::type_identity<P>) {
        b.AddMade([library](Resolver&) { return std::make_unique<P>(library, nullptr); });
    };
    make(std::type_identity<BoardViewBallsProvider>());
    make(std::type_identity<BoardViewBackgroundProvider>());
    make(std::type_identity<BoardViewObstacleProvider>());
    make(std::type_identity<BoardViewDispenserProvider>());
    make(std::type_identity<BoardViewPieceProvider>());
    make(std::type_identity<BoardViewTileProvider>());
    auto palette = std::make_shared<PiecesPalette>();
    const Color c[10][3] = {
        {Rgb(0x14D6EA), Rgb(0x0A7FA8), Rgb(0xBFFAFF)}, {Rgb(0xDC1038), Rgb(0x8C0636), Rgb(0xFF8090)},
        {Rgb(0xFFE35A), Rgb(0xDE8B10), Rgb(0xFFFAC4)}, {Rgb(0xA836EC), Rgb(0x6414AC), Rgb(0xDFA6FF)},
        {Rgb(0xF0700F), Rgb(0xAE3A08), Rgb(0xFFC98C)}, {Rgb(0x55A8FF), Rgb(0x2360C8), Rgb(0xC4E6FF)},
        {Rgb(0xFF84B2), Rgb(0xC43676), Rgb(0xFFD2E4)}, {Rgb(0x0C8068), Rgb(0x044C4A), Rgb(0x58D2AC)},
        {Rgb(0x143DAA), Rgb(0x0A1E68), Rgb(0x7396FF)}, {Rgb(0x67CD5A), Rgb(0x23853E), Rgb(0xCBF9AE)}};
    for (int i = 0; i < 10; ++i) palette->entries[ElementColor(i)] = {c[i][0], c[i][1], c[i][2]};
    b.AddMade([palette](Resolver&) {
        return std::make_unique<PiecesPaletteProvider>(
            ThemeLibrary<std::shared_ptr<const PiecesPalette>>{"p", {{"vector_crystal", palette}}}, nullptr);
    });
}
void ObstacleView::EnforceRules(const CellSet& playable, int width, int height) {
    for (int x = -1; x <= width; ++x)
        for (int y = -1; y <= height; ++y) {
            if (playable.contains({x, y})) continue;
            SceneObject& wall = Object().AddChild("Wall");
            wall.SetLayer(LayerConfig::Obstacle);
            wall.SetPosition(glm::vec2(x, y) + Middle);
            wall.Add<BoxCollider>();
            wall.Add<SpriteRenderer>(
                {.sprite = "board/tile", .tint = Rgb(0xFCFDFF), .order = BoardOrder::Walls});
        }
}
void EmptyCellView::SetConstraintColor(std::optional<ElementColor> c) {
    _constraintColor = c;
    SetDisplayColor({});
}
void EmptyCellView::SetDisplayColor(std::optional<ElementColor> color) {
    Color target = Rgb(0xDEE3F3);
    if (const auto shown = color ? color : _constraintColor)
        target = Mix(target, ColorUtilities::GetElementColor(*shown), 0.35f);
    _settings.tile->SetTint(target);
}
void EmptyCellView::SetPressed(bool p) {
    _settings.tile->Object().SetScale(p ? 0.95f : 1.f);
}
void EmptyCellView::ApplyObstacleLayer() {
    Object().SetLayer(LayerConfig::Obstacle);
}
void EmptyCellView::ApplyCatLayer(int slot) {
    Object().SetLayer(LayerConfig::GetBallPassLayer(slot));
}
void EmptyCellView::ApplyDefaultLayer() {
    Object().SetLayer(Layer::Default);
}
BallView::BallView(Settings settings) : _settings(std::move(settings)) {}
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
    SetColliderState(!c);
}
void BallView::SetColliderState(bool s) {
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
void BallView::PlayHighlightScale(float f, float) {
    _settings.visual->SetScale(f);
}
void BallView::ResetHighlightScale(float) {
    _settings.visual->SetScale(1.f);
}
void BallView::PlayShineEffect() {}
glm::vec3 BallView::GetRootWorldPositionAligningAbsorbVisualToCell(glm::vec2 m) const {
    return Object().WorldPosition() + glm::vec3(m - glm::vec2(_settings.visual->WorldPosition()), 0);
}
void BallView::AbsorbWithAnimation(const BallFall& fall, std::function<void()> done) {
    SceneObject& o = Object();
    SetOrder(BoardOrder::SwallowedBall);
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
    done();
}
void BallView::Inject(Resolver&) {}
void BallView::OnEnable() {
    BallLayerController::Get().Register(*this);
}
void BallView::OnLateUpdate() {}
void BallView::OnDisable() {
    BallLayerController::Get().Unregister(*this);
    BallLayerController::Get().UnregisterDispenserBall(*this);
}
DispenserView::DispenserView(Settings s) : _settings(std::move(s)) {}
void DispenserView::Inject(Resolver& r) {
    r.Fill(_balls);
}
void DispenserView::Bind(std::shared_ptr<DispenserModel> d) {
    _model = std::move(d);
    Listen(_model->OnChanged, [this] { ForceRefresh(); });
    ForceRefresh();
}
BallView* DispenserView::TryDetachViewForCat(const CatConfig& ball) {
    if (!_front || _front->GetColor() != ball.color) return nullptr;
    BallView* detached = _front.Get();
    detached->Object().SetParent(*Object().Parent());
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

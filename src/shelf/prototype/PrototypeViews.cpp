/*
 * Shows the cells, balls, counters and dispensers of a prototype board and runs the queue of each
 * dispenser. Bind copies a dispenser's balls into a working queue, and Refresh draws its first two
 * entries and the counter from it. TryPop and TryRemoveMany shorten the queue, redraw it and tell
 * listeners through events. SetFrontOccupied reports whether a piece stands in front, and OnUpdate
 * then pops balls of a matching colour at intervals.
 */
#include "shelf/prototype/PrototypeViews.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/UIText.h"
#include "shelf/effects/ConfiguredHapticEffect.h"

#include <algorithm>

namespace Brindlemoor::Game::Views {

using Data::DispenserBall;

// Indexed by EntityType.
static constexpr std::array DefaultColors = {Color(.82f, .82f, .82f, 1), Color(.80f, .13f, .13f, 1),
                                             Color(.87f, .73f, .07f, 1), Color(.53f, .20f, .73f, 1),
                                             Color(.87f, .47f, .07f, 1), Color(.40f, .73f, .87f, 1),
                                             Color(.87f, .27f, .67f, 1), Color(.13f, .47f, .27f, 1),
                                             Color(.13f, .27f, .80f, 1), Color(.20f, .67f, .20f, 1)};

static Color ColorOf(Data::EntityType color) {
    // A colour past the end of the table, such as index 10, becomes white.
    const auto index = std::size_t(color);
    return index < DefaultColors.size() ? DefaultColors[index] : White;
}

// Data may hold other values than the four directions. They share the fifth place of each table.
static std::size_t IndexOf(DispenserDirection direction) {
    return std::min<std::size_t>(std::size_t(direction), 4);
}

void CellView::SetGridVisible(bool isVisible) {
    for (const char* path : {"Background/Cell Panel", "Cell Panel"})
        if (SceneObject* panel = Object().FindChild(path)) return panel->SetActive(isVisible);
}

void PieceCounterView::SetCount(int count) {
    if (_settings.counterText) _settings.counterText->SetText(std::to_string(count));
}

void BallView::OnCreate() {
    _spriteRenderer = Object().Find<SpriteRenderer>();
    _iconImage = Object().FindBelow<Image>(true);
}

void BallView::SetSprite(const Sprite& sprite) {
    if (_spriteRenderer)
        _spriteRenderer->SetSprite(sprite);
    else if (_iconImage)
        _iconImage->SetSprite(sprite);
}

void BallView::SetColor(Color color) {
    if (_spriteRenderer)
        _spriteRenderer->SetTint(color);
    else if (_iconImage)
        _iconImage->SetTint(color);
}

void DispenserView::Bind(const Data::DispenserData& data, std::vector<Sprite> ballSprites) {
    Unbind();
    _data = data;
    // The working queue. `_data.cats` keeps the full list while balls are popped from this one.
    _balls = data.cats;
    _ballSprites = std::move(ballSprites);
    Align(data.facing);
    Refresh();
}

void DispenserView::Unbind() {
    _data = {};
    _balls.clear();
    _ballSprites.clear();
    for (auto* view : {&_front, &_back})
        if (*view) (*view)->Object().Destroy();
    if (_settings.remainingLabel) _settings.remainingLabel->SetText("0");
    if (_settings.counterBackground) _settings.counterBackground->SetTint(White);
}

void DispenserView::Align(DispenserDirection direction) {
    _data.facing = direction;
    const std::size_t index = IndexOf(direction);
    if (_settings.facingRoot)
        _settings.facingRoot->SetRotation(std::array{90.f, 0.f, 270.f, 180.f, 90.f}[index]);
    if (_settings.mainRenderer) {
        const std::array sprites = {&_settings.facingUp, &_settings.facingSide, &_settings.facingDown,
                                    &_settings.facingSide, &_settings.facingSide};
        _settings.mainRenderer->SetSprite(*sprites[index]);
        SceneObject& body = _settings.mainRenderer->Object();
        // The side sprite serves both sides and is mirrored by a negative x scale. The absolute
        // value makes repeated calls stable: -2 first becomes 2, then -2 for Right or 2 otherwise.
        const float width = std::abs(body.Scale().x);
        body.SetScale({direction == DispenserDirection::Right ? -width : width, body.Scale().y});
    }
    // An unknown direction has index 4 and no anchor, so the counter stays where it is.
    const auto& anchors = _settings.counterAnchors;
    if (index < anchors.size() && anchors[index] && _settings.counterRoot)
        _settings.counterRoot->SetWorldPosition(anchors[index]->WorldPosition());
}

Cell DispenserView::FrontCell() const {
    // In the order of DispenserDirection. From (2,3), the first entry leads to (2,4); an unknown
    // direction gives the dispenser's own cell.
    constexpr std::array Steps = {Cell(0, 1), Cell(1, 0), Cell(0, -1), Cell(-1, 0), Cell(0, 0)};
    return _data.position + Steps[IndexOf(_data.facing)];
}

DispenserBall DispenserView::PeekAt(int index) const {
    return index >= 0 && index < Count() ? _balls[std::size_t(index)] : nullptr;
}

bool DispenserView::ContainsBall(const DispenserBall& ball) const {
    return std::ranges::find(_balls, ball) != _balls.end();
}

void DispenserView::Refresh() {
    SceneObject* frontSlot = (_settings.topSlot ? _settings.topSlot : _settings.frontSlot).Get();
    UpdateSlot(_front, frontSlot, PeekAt(0), _settings.frontBallScale);
    UpdateSlot(_back, _settings.backSlot.Get(), PeekAt(1), _settings.backBallScale);

    // The counter shows from two balls on. Below that it is hidden and its text stays as it was.
    const bool isCounted = Count() > 1;
    if (_settings.counterRoot) {
        _settings.counterRoot->SetActive(isCounted);
    } else {
        if (_settings.remainingLabel) _settings.remainingLabel->Object().SetActive(isCounted);
        if (_settings.counterBackground) _settings.counterBackground->Object().SetActive(isCounted);
    }
    if (!isCounted) return;
    if (_settings.remainingLabel) _settings.remainingLabel->SetText(std::to_string(Count()));
    if (_settings.counterBackground) _settings.counterBackground->SetTint(ColorOf(_balls[0]->color));
}

void DispenserView::UpdateSlot(Ref<BallView>& view, SceneObject* slot, const DispenserBall& ball,
                               float scale) {
    if (!slot) return;
    // Views are created on first use, then hidden and shown again instead of being replaced.
    if (!ball) {
        if (view) view->Object().SetActive(false);
        return;
    }
    if (!view) view = CreateBallVisual(*slot);
    view->Object().SetActive(true);
    view->SetSize(glm::vec2(scale));
    view->Object().SetWorldRotation(0);
    view->BallColor = ball->color;
    const auto index = std::size_t(ball->color);
    if (index < _ballSprites.size() && _ballSprites[index])
        view->SetSprite(_ballSprites[index]);
    else
        view->SetColor(ColorOf(ball->color));
}

BallView& DispenserView::CreateBallVisual(SceneObject& parent) {
    if (_settings.ballTemplate)
        return Instantiate<BallView>(_settings.ballTemplate, parent, {.position = glm::vec3(0)});
    Log::Warning("[DispenserView] The ball template is not assigned; an empty object is created instead");
    SceneObject& visual = parent.AddChild("BallVisual");
    // Added before BallView, which looks for its renderer in OnCreate.
    visual.Add<SpriteRenderer>();
    return visual.Add<BallView>();
}

DispenserBall DispenserView::TryPop() {
    // A shared pointer of its own, so the ball outlives its removal from the queue. Whoever wants
    // its view has to call TryDetachViewForBall before this, as Refresh reuses the view for the
    // next ball.
    const DispenserBall ball = PeekAt(0);
    if (!ball) return nullptr;
    _balls.erase(_balls.begin());
    Refresh();
    OnBallPopped(*this, ball);
    ReportChange();
    if (_settings.dispenseHaptic) _settings.dispenseHaptic->Play();
    return ball;
}

bool DispenserView::TryRemoveMany(const std::vector<DispenserBall>& targets) {
    // All are checked before the first is removed, so a failure leaves the queue as it was.
    if (!std::ranges::all_of(targets, [&](const auto& ball) { return ContainsBall(ball); })) return false;
    // A ball listed twice is erased and reported once. Listeners run here before the slots are
    // redrawn.
    for (const auto& ball : targets)
        if (std::erase(_balls, ball) > 0) OnBallPopped(*this, ball);
    Refresh();
    ReportChange();
    return true;
}

void DispenserView::ReportChange() {
    OnChanged(*this);
    if (IsEmpty()) OnDepleted(*this);
}

BallView* DispenserView::TryDetachViewForBall(const DispenserBall& ball) {
    if (!_front || !IsFrontBall(ball)) return nullptr;
    // Leaves `_front` empty, so Unbind no longer destroys this view and the next ball in front
    // gets a new one.
    BallView* view = std::exchange(_front, {}).Get();
    SceneObject* root = &Object();
    while (root->Parent()) root = root->Parent();
    view->Object().SetParent(*root);
    return view;
}

void DispenserView::SetFrontOccupied(bool isOccupied, std::vector<Data::EntityType> pieceColors) {
    // When the piece leaves, the wait ends, so the next one gets its first ball without delay.
    if (_isFrontOccupied && !isOccupied) _cooldown = 0;
    _isFrontOccupied = isOccupied;
    _pieceColors = std::move(pieceColors);
}

void DispenserView::OnUpdate() {
    if (!_isFrontOccupied || IsEmpty()) return;
    // Runs on below 0 while no colour matches, so a fitting piece is then served at once.
    _cooldown -= Clock::Get().DeltaTime();
    if (_cooldown > 0) return;
    if (std::ranges::find(_pieceColors, _balls[0]->color) == _pieceColors.end()) return;
    const DispenserBall ball = TryPop();
    // Set anew, not added up, so at most one ball leaves per update. With 0.3 and updates of 0.2,
    // the second update from now can serve the next ball (0.1, then -0.1).
    _cooldown = _settings.dispenseInterval;
    // Comes after the events of TryPop, so OnDepleted is raised before the last ball is handed
    // over.
    OnReadyToSpawnBall(*this, ball);
}

}  // namespace Brindlemoor::Game::Views

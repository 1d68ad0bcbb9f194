#pragma once

#include "engine/draw/Color.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "shelf/prototype/GridData.h"

#include <array>

class ConfiguredHapticEffect;
class Image;
class SpriteRenderer;
class UIText;

// Views of a prototype board, deliberately plain.
namespace Brindlemoor::Game::Views {

class PlacedView : public Component {
public:
    void SetPosition(glm::vec2 position) { Object().SetPosition(position); }
    void SetSize(glm::vec2 size) { Object().SetScale(size); }
};

class PieceBlockView final : public PlacedView {};

class CellView final : public PlacedView {
public:
    void SetGridVisible(bool isVisible);
};

class PieceCounterView final : public Component {
public:
    struct Settings {
        Ref<UIText> counterText;
    };
    explicit PieceCounterView(Settings settings) : _settings(settings) {}

    void SetCount(int count);

private:
    Settings _settings;
};

// Tints its sprite, or its Image if it has no sprite.
class BallView final : public PlacedView {
public:
    Data::EntityType BallColor{};

    void OnCreate() override;
    void SetSprite(const Sprite& sprite);
    void SetColor(Color color);
    void SetPhysicsLayer(Layer layer) { Object().SetLayerRecursive(layer); }

private:
    Ref<SpriteRenderer> _spriteRenderer;
    Ref<Image> _iconImage;
};

// A queue of balls that serves the piece in front of it. Shows its first two balls and the number of balls.
class DispenserView final : public PlacedView {
public:
    struct Settings {
        Ref<SceneObject> facingRoot, frontSlot, backSlot;
        Ref<SceneObject> topSlot;  // optional; used for the front ball instead of `frontSlot`
        Ref<SceneObject> counterRoot;
        std::array<Ref<SceneObject>, 4> counterAnchors;  // by DispenserDirection
        Ref<UIText> remainingLabel;
        Ref<Image> counterBackground;
        Template ballTemplate;
        float frontBallScale = 1;
        float backBallScale = 0.75f;
        Ref<SpriteRenderer> mainRenderer;
        Sprite facingUp, facingDown, facingSide;
        double dispenseInterval = 0.3;
        Ref<ConfiguredHapticEffect> dispenseHaptic;
    };
    explicit DispenserView(Settings settings) : _settings(std::move(settings)) {}

    Event<DispenserView&> OnChanged;
    Event<DispenserView&, const Data::DispenserBall&> OnBallPopped;
    Event<DispenserView&> OnDepleted;
    // Raised when the piece in front receives this ball.
    Event<DispenserView&, const Data::DispenserBall&> OnReadyToSpawnBall;

    void Bind(const Data::DispenserData& data, std::vector<Sprite> ballSprites);
    void Unbind();
    void Align(DispenserDirection direction);

    int Count() const { return int(_balls.size()); }
    bool IsEmpty() const { return _balls.empty(); }
    const Data::DispenserData& GetData() const { return _data; }
    Cell GridPos() const { return _data.position; }
    DispenserDirection Direction() const { return _data.facing; }
    DispenserType GetDispenserType() const { return _data.type; }
    Cell FrontCell() const;
    Data::DispenserBall PeekAt(int index = 0) const;  // nullptr past the end
    bool ContainsBall(const Data::DispenserBall& ball) const;
    bool IsFrontBall(const Data::DispenserBall& ball) const { return ball && ball == PeekAt(); }

    // Removes the front ball. nullptr if the queue is empty.
    Data::DispenserBall TryPop();
    // Removes all of them, or none if one isn't in the queue.
    bool TryRemoveMany(const std::vector<Data::DispenserBall>& targets);
    // Detaches the view of the front ball and returns it. nullptr for any other ball.
    BallView* TryDetachViewForBall(const Data::DispenserBall& ball);
    void SetFrontOccupied(bool isOccupied, std::vector<Data::EntityType> pieceColors);

    void OnUpdate() override;

private:
    void Refresh();
    void UpdateSlot(Ref<BallView>& view, SceneObject* slot, const Data::DispenserBall& ball, float scale);
    BallView& CreateBallVisual(SceneObject& parent);
    void ReportChange();

    Settings _settings;
    Data::DispenserData _data;
    std::vector<Data::DispenserBall> _balls;
    std::vector<Sprite> _ballSprites;
    Ref<BallView> _front, _back;
    bool _isFrontOccupied = false;
    std::vector<Data::EntityType> _pieceColors;
    double _cooldown = 0;
};

}  // namespace Brindlemoor::Game::Views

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

// What one sees of a prototype board. Plain on purpose.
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

// Colours its sprite, or the image that it has instead.
class BallView final : public PlacedView {
public:
    Data::EntityType BallColor{};

    void OnCreate() override;
    void SetSprite(const Sprite& sprite);
    void SetColor(Color color);
    void SetPhysicsLayer(Layer layer) { Object().SetLayerOfTree(layer); }

private:
    Ref<SpriteRenderer> _spriteRenderer;
    Ref<Image> _iconImage;
};

// A queue of balls that serves the piece in front of it. Its first two balls are seen, and how many wait.
class DispenserView final : public PlacedView {
public:
    struct Settings {
        Ref<SceneObject> facingRoot, frontSlot, backSlot;
        Ref<SceneObject> topSlot;  // if there is one, the front ball lies there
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
    // The piece in front gets this ball.
    Event<DispenserView&, const Data::DispenserBall&> OnReadyToSpawnBall;

    void Bind(const Data::DispenserData& data, std::vector<Sprite> ballSprites);
    void Unbind();
    void Align(DispenserDirection direction);

    int Count() const { return int(_balls.size()); }
    bool IsEmpty() const { return _balls.empty(); }
    Cell GridPos() const { return _data.position; }
    Cell FrontCell() const;
    Data::DispenserBall PeekAt(int index = 0) const;  // null behind the last one
    bool ContainsBall(const Data::DispenserBall& ball) const;

    // The front ball leaves; null when there is none.
    Data::DispenserBall TryPop();
    // All of them leave, or none when one isn't in the queue.
    bool TryRemoveMany(const std::vector<Data::DispenserBall>& targets);
    // Hands out the view of the front ball. Null for any other.
    BallView* TryDetachViewForBall(const Data::DispenserBall& ball);
    void SetFrontOccupied(bool isOccupied, std::vector<Data::EntityType> pieceColors);

    void OnUpdate() override;

private:
    void Refresh();
    void UpdateSlot(Ref<BallView>& view, SceneObject* slot, const Data::DispenserBall& ball, float scale);
    BallView& CreateBallVisual(SceneObject& parent);
    void HaveLeft(const std::vector<Data::DispenserBall>& balls);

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

#pragma once

#include "board-views/themes/BoardSkin.h"
#include "core-play/model/LevelData.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/vec2.hpp>

#include <memory>
#include <vector>

class BallView;
class BoardViewBallsProvider;
class DispenserModel;
class SpriteRenderer;
class WorldText;

// Makes the balls of a dispenser, instead of the theme. They keep their colliders.
class IBallViewFactory {
public:
    virtual ~IBallViewFactory() = default;
    virtual BallView& Create(SceneObject& parent) = 0;
};

// The view of a dispenser with the number of balls in its queue. A tower shows the first of them, a box the
// first two.
class DispenserView final : public Component {
public:
    struct Settings {
        BoardSkin skin;
        Ref<SpriteRenderer> body;
        Ref<SceneObject> badge;
        Ref<SpriteRenderer> badgeRim;
        Ref<WorldText> count;
        int countFrom = 1;  // the number is hidden for fewer balls
    };
    explicit DispenserView(Settings settings);

    // To be called once.
    void Bind(std::shared_ptr<DispenserModel> dispenser, IBallViewFactory* ballFactory = nullptr);
    // Turns the view only; the model still hands out its balls on its own side.
    void Align(DispenserDirection facing);
    const std::shared_ptr<DispenserModel>& GetModel() const { return _model; }

    // Null if the queue is too short.
    BallView* GetFrontBallView() const { return _front.Get(); }
    BallView* GetBackBallView() const { return _back.Get(); }
    // Detaches the front ball's view and leaves it to the caller. Null if the front ball doesn't match.
    BallView* TryDetachViewForBall(const BallConfig& ball);
    // Rebuilds the balls from the queue, without animation.
    void ForceRefresh();
    // Whether a dragged piece with these colours would be served; a matching front ball then leans out.
    void SetFrontOccupied(bool isOccupied, const std::vector<ElementColor>& pieceColors);

    void Inject(Resolver& services) override;

private:
    struct Slot {
        glm::vec2 place;
        float scale;
        int order;
    };

    bool IsBox() const;
    Slot FrontSlot() const;
    Slot BackSlot() const;
    Ref<BallView> MakeBall(int index, const Slot& slot);
    Ref<BallView> GrowBall(int index, const Slot& slot);
    void HandlePopped(const BallConfig& ball);
    void MoveToSlot(BallView& ball, const Slot& slot, float seconds);
    void ShowCount();

    Settings _settings;
    Resolver* _services = nullptr;
    BoardViewBallsProvider* _balls = nullptr;
    IBallViewFactory* _ballFactory = nullptr;
    std::shared_ptr<DispenserModel> _model;
    DispenserDirection _facing = DispenserDirection::Up;
    Ref<BallView> _front, _back;
    bool _leansOut = false;
    Tween _nextAppears;
};

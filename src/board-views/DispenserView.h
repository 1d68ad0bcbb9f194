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

// A queue of balls on the board. One sees the front ball and the one behind it, and how many there are. A
// card box gives out on its open side, a tower on all four.
class DispenserView final : public Component {
public:
    struct Settings {
        BoardSkin skin;
        Ref<SpriteRenderer> body;
        Ref<SceneObject> badge;
        Ref<SpriteRenderer> badgeRim;
        Ref<WorldText> count;
        int countFrom = 1;  // fewer balls aren't counted
    };
    explicit DispenserView(Settings settings);

    // To be called once.
    void Bind(std::shared_ptr<DispenserModel> dispenser);
    const std::shared_ptr<DispenserModel>& GetModel() const { return _model; }

    // Null where there is none.
    BallView* GetFrontBallView() const { return _front.Get(); }
    BallView* GetBackBallView() const { return _back.Get(); }
    // Hands out the front ball's view, which then belongs to the caller and lies on the board. Null when the
    // front ball is another one.
    BallView* TryDetachViewForBall(const BallConfig& ball);
    // Shows the queue as it is now, without any movement.
    void ForceRefresh();
    // A dragged piece with these colours stands where it would be served: a front ball that it wants leans
    // out.
    void SetFrontOccupied(bool isOccupied, const std::vector<ElementColor>& pieceColors);

    void Inject(Resolver& services) override;

private:
    struct Slot {
        glm::vec2 place;
        float scale;
        int order;
    };

    Slot FrontSlot() const;
    Slot BackSlot() const;
    Ref<BallView> MakeBall(int index, const Slot& slot);
    void HandlePopped(const BallConfig& ball);
    void MoveToSlot(BallView& ball, const Slot& slot, float seconds);
    void ShowCount();

    Settings _settings;
    Resolver* _services = nullptr;
    BoardViewBallsProvider* _balls = nullptr;
    std::shared_ptr<DispenserModel> _model;
    Ref<BallView> _front, _back;
    bool _leansOut = false;
};

#pragma once

#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "engine/scene/SceneObject.h"

// A light above the board: all balls shine on the side that faces its object.
class BallLightSource final : public Component {
public:
    void OnLateUpdate() override {
        const glm::vec2 light(Object().WorldPosition());
        const auto& balls = BallLayerController::Get();
        for (const auto* list : {&balls.GetFieldBalls(), &balls.GetDispenserBalls()})
            for (BallView* ball : *list) ball->FaceLight(light);
    }
};

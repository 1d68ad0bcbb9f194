/*
 * Checks that the gloss on every ball, in the field or in a dispenser, turns towards a light that
 * is moved to two places.
 */
#include "shelf/effects/BallLightSource.h"

#include "core-play/BoardRun.h"

#include <gtest/gtest.h>
#include <glm/geometric.hpp>

TEST(BallLightSource, AllBallsShineOnTheSideOfTheLight) {
    BoardRun run("v1;g=5,5;e=1F7FFFF;p=1:RE3@0,0;b=RE@4,0|BL@0,3;d=BD@2,4(RE+BL)");
    SceneObject& light = Scenes::Get().Root().AddChild("Light");
    light.Add<BallLightSource>();
    for (const glm::vec2 place : {glm::vec2(-3, 1), glm::vec2(9, 8)}) {
        light.SetWorldPosition(place);
        run.stage.Frame();
        auto& balls = BallLayerController::Get();
        // Makes sure that there are balls to check, as the loops below would pass on empty lists.
        ASSERT_EQ(balls.GetFieldBalls().size() + balls.GetDispenserBalls().size(), 4);
        for (const auto* list : {&balls.GetFieldBalls(), &balls.GetDispenserBalls()})
            for (const BallView* ball : *list) {
                const SceneObject& gloss = *ball->HighlightTransform().FindChild("Gloss");
                // The gloss is bright along its own upward axis, so two of its points in world
                // space give the direction. A dot product above 0.999 allows about 2.5 degrees of
                // error.
                const glm::vec2 middle = gloss.ToWorld({0, 0}), bright = gloss.ToWorld({0, 1}) - middle;
                EXPECT_GT(glm::dot(glm::normalize(bright), glm::normalize(place - middle)), 0.999f);
            }
    }
    run.stage.Run(0.5);
    run.stage.SavePicture("light_from_the_upper_right");
}

/*
 * Plays a sprite animation frame by frame, with and without ping-pong, and reads the names of the
 * sprites shown. It first looks for one whole cycle, then starts the jump and checks its exact
 * frames.
 */
#include "board-views/SpriteSequenceAnimation.h"
#include "engine/draw/SpriteRenderer.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

TEST(SpriteSequenceAnimation, RunsUntilItJumps) {
    for (const bool pingPong : {true, false}) {
        Stage stage;
        SceneObject& object = stage.PlayEmpty().AddChild("Sprite");
        auto& sprite = object.Add<SpriteRenderer>({.sprite = "marks/star"});
        // An animation with neither frames nor a sprite beside it has to run along without
        // failing.
        object.AddChild("Still").Add<SpriteSequenceAnimation>();
        auto& sequence =
            object.Add<SpriteSequenceAnimation>({.frames{"marks/star", "marks/key_rim", "marks/key_deep"},
                                                 .jumpFrames{"marks/key_base", "hud/star"},
                                                 .pingPong = pingPong});
        const auto play = [&](int frames) {
            std::string seen;
            for (int i = 0; i < frames; ++i) {
                stage.Frame(1.0 / 12);
                seen += sprite.GetSprite().Name() + " ";
            }
            return seen;
        };
        // The longest cycle repeats after 4 frames and the text sought covers 5, so 8 frames
        // contain it wherever the animation starts.
        const std::string seen = play(8);
        const char* const cycle = pingPong
                                      ? "marks/star marks/key_rim marks/key_deep marks/key_rim marks/star "
                                      : "marks/star marks/key_rim marks/key_deep marks/star ";
        EXPECT_NE(seen.find(cycle), seen.npos) << seen;
        // Two jump frames in 0.45 seconds last 0.225 each. At 1/12 second per step the first is
        // seen at 0.083 and 0.167, the second from 0.25 on, where it stays.
        sequence.PlayJump(0.45f);
        EXPECT_EQ(play(8),
                  "marks/key_base marks/key_base hud/star hud/star hud/star hud/star hud/star hud/star ");
    }
}

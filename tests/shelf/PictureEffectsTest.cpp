/*
 * Checks effects that change how an Image is drawn, by reading the values that they leave in its
 * GraphicEffects. Several effects write to the same picture, so each must leave the values of the
 * others alone.
 */
#include "shelf/effects/PictureEffects.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

TEST(PictureEffects, BarPulsesOnlyWhileLittleIsLeft) {
    Stage stage;
    SceneObject& object = stage.PlayEmpty().AddChild("Bar");
    object.SetActive(false);
    const Image& bar = object.Add<Image>();
    auto& effect = object.Add<UIShaderFXFillPulse>();
    effect.SetFill(0.5f);
    stage.Run(1);
    EXPECT_EQ(bar.GetEffects().shown, 1) << "it isn't there yet";

    // Half a second lets the new fill settle. After that the pulse is compared over a tenth of a
    // second, so a bar at rest gives false.
    const auto pulsesAfter = [&](float fill) {
        effect.SetFill(fill);
        stage.Run(0.5);
        const float before = bar.GetEffects().pulse;
        stage.Run(0.1);
        return bar.GetEffects().pulse != before;
    };
    object.SetActive(true);
    EXPECT_FALSE(pulsesAfter(0.2f));
    EXPECT_TRUE(pulsesAfter(0.1f));
    // This fill is replaced within the same frame by 1.5, which is shown as a full bar, 1, with
    // the pulse back at 0.
    effect.SetFill(0.15f);
    EXPECT_FALSE(pulsesAfter(1.5f)) << "only the last one counts";
    EXPECT_EQ(bar.GetEffects().shown, 1);
    EXPECT_EQ(bar.GetEffects().pulse, 0);
}

TEST(PictureEffects, EffectsOfOnePictureShareIt) {
    Stage stage;
    SceneObject& object = stage.PlayEmpty().AddChild("Picture");
    const Image& picture = object.Add<Image>();
    auto& button = object.Add<UIShaderFXButton>();
    auto& flash = object.Add<UIShaderFXTintFlash>();
    button.SetSelected(true);
    button.PlayCtaShine();
    flash.Flash();
    // Soon after its start the flash is still strong. At 0.36 seconds it is over, while the
    // outline of the selected button remains.
    stage.Run(0.06);
    EXPECT_GT(picture.GetEffects().overlay.a, 0.8f);
    EXPECT_GT(picture.GetEffects().sweep, 0);
    stage.Run(0.3);
    EXPECT_EQ(picture.GetEffects().overlay.a, 0);
    EXPECT_EQ(picture.GetEffects().outline.a, 1);

    object.SetActive(false);
    const GraphicEffects kept = picture.GetEffects();
    EXPECT_GT(kept.sweep, 0);
    // Switching the object off and on neither ends the shine nor brings back the flash;
    // StopCtaShine ends it at once.
    object.SetActive(true);
    stage.Run(0.1);
    EXPECT_EQ(picture.GetEffects(), kept);
    button.StopCtaShine();
    EXPECT_EQ(picture.GetEffects().sweep, 0);
}

/*
 * Checks that a link can change the theme of the board, whether it arrives during play, starts the
 * game or comes from an ad campaign. The result is read from the names of the sprites in the
 * scene.
 */
#include "core-play/BoardRun.h"
#include "engine/draw/SpriteRenderer.h"
#include "outside/attribution/AttributionService.h"

#include <gtest/gtest.h>

// The background and the balls must change together; a theme that is applied to only one of them
// fails here.
static bool ShowsAnimals() {
    bool hasSky = false, hasAnimal = false;
    for (const SpriteRenderer* renderer : Scenes::Get().FindAll<SpriteRenderer>()) {
        const std::string& art = renderer->GetSprite().Name();
        hasSky |= art == "themes/ai_animals/board/background";
        hasAnimal |= art.starts_with("themes/ai_animals/balls/animal_");
    }
    EXPECT_EQ(hasSky, hasAnimal);
    return hasAnimal;
}

TEST(ThemeLink, ChangesTheNextBoardAndEveryLaterStart) {
    BoardRun run("v1;g=4,4;p=3:RE1@0,0;b=RE@0,3");
    // The values are compared with their case, so this one changes nothing.
    Device::Get().OnLink("game://play?visual=CUTE_ANIMALS");
    run.controller->ResetLevel();
    EXPECT_FALSE(ShowsAnimals());

    Device::Get().OnLink("game://play?visual=cute_animals");
    run.stage.Run(0.1);
    // A board that is already shown keeps its look until the level is loaded again.
    EXPECT_FALSE(ShowsAnimals());
    run.controller->ResetLevel();
    EXPECT_TRUE(ShowsAnimals());

    run.Restart();
    EXPECT_TRUE(ShowsAnimals());
}

TEST(ThemeLink, ThatStartsTheGameChangesItsFirstBoard) {
    BoardRun run;
    run.Restart("game://play?visual=cute_animals");
    EXPECT_TRUE(ShowsAnimals());
}

TEST(ThemeLink, OfAnAdCampaignAppliesToo) {
    // The value can name the theme itself. "sale" doesn't, so the link beside it decides.
    const ConversionData campaigns[] = {
        {{"deep_link_value", "cute_animals"}},
        {{"deep_link_value", "sale"}, {"af_dp", "game://play?visual=ai_animals"}},
    };
    for (const ConversionData& campaign : campaigns) {
        BoardRun run;
        run.Get<AttributionService>().OnConversionDataSuccess(campaign);
        run.controller->ResetLevel();
        EXPECT_TRUE(ShowsAnimals());
    }
}

/*
 * Covers the tutorials of the game: the warning before a hard level, the cards that explain a
 * mechanic with a small film, and the hand that shows the first drag. A film is a second
 * LevelSpawner beside the board being played, so the tests count spawners to see whether one
 * exists. Which cards were read is kept by FeatureTutorialSaveService, which the first two tests
 * reset before they begin.
 */
#include "board-views/pieces/PieceView.h"
#include "core-play/BoardRun.h"
#include "core-play/drag/BallInFlight.h"
#include "engine/device/Preferences.h"
#include "engine/sound/Sounds.h"
#include "outside/SentEvents.h"
#include "ui-framework/navigation/Navigation.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

TEST(Tutorials, ExplainEachMechanicOnceAndWarnBeforeHardLevels) {
    BoardRun run;
    FeatureTutorialSaveService::ResetAll();
    LevelData level = LevelCodec::Decode("v1;g=5,1;e=1F;p=1:RE1@0,0|1:BL1@1,0i1;d=BL@4,0(RE);k=1:1@2,0");
    level.difficulty = 1;
    run.controller->LoadLevel(level);
    run.stage.Run(0.2);
    EXPECT_TRUE(run.IsOpen("hard_level"));
    run.stage.Run(1);
    run.stage.SavePicture("hard-level");
    run.stage.Run(2);
    // The card comes after the warning. About 3.2 s have passed since the level was loaded.
    ASSERT_TRUE(run.IsOpen("feature_card"));
    run.stage.SavePicture("feature-card");

    // A card that is open when the level restarts counts as unread. Its film ends before features count the
    // balls of the new board.
    EXPECT_EQ(Scenes::Get().FindAll<LevelSpawner>().size(), 2u);
    const Subscription loading = run.controller->OnLevelLoaded.Subscribe(
        [](int) { EXPECT_EQ(Scenes::Get().FindAll<LevelSpawner>().size(), 1u); });
    run.controller->LoadLevel(level);
    run.stage.Run(3.5);
    int cards = 0;
    // The limit of 9 ends the loop if a tap fails to close the card. Three cards are expected, one
    // for each type checked below.
    while (run.IsOpen("feature_card") && cards < 9) {
        ++cards;
        EXPECT_TRUE(run.TapText("tutorial.got_it"));
    }
    EXPECT_EQ(cards, 3);
    using enum FeatureTutorialType;
    for (const auto type : {Distributor, IceBlock, Crates})
        EXPECT_TRUE(FeatureTutorialSaveService::WasShown(type));

    // Without the difficulty there is no warning to wait for, so one second is enough to see that
    // cards already read stay away.
    level.difficulty = 0;
    run.controller->LoadLevel(level);
    run.stage.Run(1);
    EXPECT_FALSE(run.IsOpen("feature_card"));
}

TEST(Tutorials, CardsPlayTheirMechanicWithoutSoundOrProgress) {
    BoardRun run;
    FeatureTutorialSaveService::ResetAll();
    int taken = 0, heard = 0, askew = 0, cards = 0;
    const Subscription listening =
        BallFlights::Get().OnTaken.Subscribe([&](const BallInFlight&) { ++taken; });
    // StarMarbles has to be the last value of the enum, or later types would be left out. Types
    // that open no card are skipped, and the total of 12 below makes sure that not too many are.
    for (int type = 0; type <= int(FeatureTutorialType::StarMarbles); ++type) {
        run.Get<FeatureTutorialManager>().ShowTutorial(FeatureTutorialType(type), false).Forget();
        run.stage.Run(0.2);
        if (!run.IsOpen("feature_card")) continue;
        ++cards;
        const auto boards = Scenes::Get().FindAll<LevelSpawner>();
        ASSERT_EQ(boards.size(), 2u);
        // The film is the spawner that isn't played. The Ref becomes empty when it is destroyed,
        // which is checked after the card closes.
        const Ref<LevelSpawner> film(*std::ranges::find(boards, false, &LevelSpawner::IsPlayed));
        const auto pieces = film->ActivePieces().size();
        const auto hasPieces = [&](auto test) {
            // The condition is asked again and again while the stage runs, so it also serves to
            // sample sounds and positions. Fewer pieces than at the start mean that one was
            // filled, and the same number again means that the film has restarted.
            return run.stage.RunUntil(
                [&] {
                    heard += Sounds::Get().CountPlaying("absorb") + Sounds::Get().CountPlaying("piece_close");
                    for (const PieceView* full : Scenes::Get().FindAll<PieceView>()) {
                        // Doubling turns whole and half cells into whole numbers. A coordinate of
                        // 1.5 becomes 3 and passes, while 1.3 becomes 2.6, which is 0.4 away from
                        // 3 and counts as askew.
                        const glm::vec2 halfCells = 2.0f * glm::vec2(full->Object().WorldPosition());
                        askew += !full->GetModel() && glm::distance(halfCells, glm::round(halfCells)) > 0.01f;
                    }
                    return test(film->ActivePieces().size(), pieces);
                },
                10);
        };
        EXPECT_TRUE(hasPieces(std::less())) << type << ": one is full";
        run.stage.SavePicture("films/" + std::to_string(type));
        EXPECT_TRUE(hasPieces(std::equal_to())) << type << ": it begins again";
        run.TapText("tutorial.got_it");
        EXPECT_FALSE(film);
    }
    EXPECT_EQ(cards, 12);
    EXPECT_EQ(taken, 0);
    EXPECT_EQ(heard, 0);
    EXPECT_EQ(askew, 0) << "a full piece closes between two cells";
}

TEST(Tutorials, AHandShowsTheFirstDrag) {
    BoardRun run;
    run.stage.Run(0.7);
    run.stage.SavePicture("first-level");
    run.Press({1, 2});
    // The drag goes on in two moves so that a picture can be taken while the piece is held.
    run.MoveTo({1, 3});
    run.stage.SavePicture("first-level-held");
    run.MoveTo({1, 5});
    run.stage.Release();
    run.stage.Run(1);
    std::vector<std::string> events = SentEvents(run.stage.DataFolder());
    // Other events are sent in between. Once they are removed, exactly one start followed by one
    // finish must remain, so a repeated event fails too.
    std::erase_if(events, [](const std::string& event) { return !event.starts_with("init_tutor"); });
    EXPECT_THAT(events, testing::ElementsAre(testing::StartsWith("init_tutor_started"),
                                             testing::StartsWith("init_tutor_finished")));
}

/*
 * Checks how the game starts with levels that can't be played, and that listeners can change a
 * level before its board is built. A replaced level service returns broken layouts, with or
 * without a baked level to fall back on. Home must open in both cases, but a board exists only
 * with the baked level.
 */
#include "core-play/BoardRun.h"
#include "liveops/levels/ILevelProgressionService.h"

#include <gtest/gtest.h>

namespace {

// Provides a layout that can't be played.
struct DamagedLevels final : ILevelProgressionService {
    explicit DamagedLevels(bool hasBaked) : hasBaked(hasBaked) {}

    static Level LevelOf(const char* layout) {
        return Level::Success(std::make_shared<const LevelInfo>(LevelInfo{.layout = layout}));
    }
    void SetLevelCompleted() override {}
    int GetCurrentLevelNumber() const override { return 6; }
    Level GetCurrentLevelData() override { return LevelOf(layout); }
    Level GetBakedLevelData() override {
        return hasBaked ? LevelOf("v1;g=4,1;p=1:RE1@0,0;b=RE@3,0")
                        : Level::Failure(LevelError::LevelNotCached);
    }
    Levels GetUpcomingLevels() override { return Levels::Failure(LevelError::LevelNotCached); }
    Levels GetPreviousLevels() override { return Levels::Failure(LevelError::LevelNotCached); }

    bool hasBaked;
    // The test exchanges this while the game runs; the next call of GetCurrentLevelData uses it.
    const char* layout = "v1;nothing";
};

}  // namespace

TEST(LevelStart, HomeOpensEvenIfTheStoredLevelIsDamaged) {
    for (const bool hasBaked : {true, false}) {
        SCOPED_TRACE(hasBaked);
        Stage stage;
        // Only the lack of both levels is reported as this error.
        if (!hasBaked) stage.ExpectError("Cannot load level: LevelNotCached");
        Scenes::Get().BuildApplication("Game", [hasBaked](ContainerBuilder& services) {
            ProjectLifetimeScope(services);
            // Is registered after the services of the game and must be the one they resolve,
            // because the cast below relies on its type.
            services.Add<DamagedLevels>(hasBaked).As<ILevelProgressionService>();
        });
        stage.Play(BootScene(GameScene()));
        stage.Run(3);
        auto& views = Scenes::Get().Services().Get<NavigationTree>();
        EXPECT_TRUE(views.IsOpen("home"));
        EXPECT_EQ(Scenes::Get().Find<LevelSpawner>()->GetLevelModel() != nullptr, hasBaked);
        stage.SavePicture(hasBaked ? "start/baked" : "start/no-level");

        // These would never end: nothing leaves the board.
        auto& levels = static_cast<DamagedLevels&>(Scenes::Get().Services().Get<ILevelProgressionService>());
        for (const char* layout :
             {"v1;g=3,1", "v1;g=3,1;p=1:RE1@0,0o", "v1;g=3,1;p=1:RE1@0,0|1:BL0@1,0;b=RE@2,0"}) {
            // With a baked level, CurrentLevel still has a value for such a layout; otherwise it
            // has none.
            levels.layout = layout;
            EXPECT_EQ(Scenes::Get().Find<GameController>()->CurrentLevel().has_value(), hasBaked) << layout;
        }
    }
}

TEST(LevelStart, ListenersMayStillResizeTheBoard) {
    BoardRun run;
    // The layout has columns 0 to 2. Only the new width creates column 4, where the drag below
    // ends.
    const Subscription widening =
        run.controller->OnLevelBeginning.Subscribe([](LevelData& level) { level.width = 5; });
    run.Load("v1;g=3,1;p=1:RE1@0,0");
    run.Drag({{0, 0}, {4, 0}});
    EXPECT_EQ(run.Piece(1)->Position(), Cell(4, 0));
}

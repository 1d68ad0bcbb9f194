#include "app/GameScene.h"
#include "app/ProjectLifetimeScope.h"
#include "app/boot/BootScene.h"
#include "core-play/level/LevelSpawner.h"
#include "engine/container/Container.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "stage/Stage.h"
#include "ui-framework/navigation/NavigationTree.h"

#include <gtest/gtest.h>

namespace {

// Provides layouts that aren't valid levels.
struct DamagedLevels final : ILevelProgressionService {
    explicit DamagedLevels(bool hasBaked) : hasBaked(hasBaked) {}

    static Level LevelOf(const char* layout) {
        return Level::Success(std::make_shared<const LevelInfo>(LevelInfo{.layout = layout}));
    }
    void SetLevelCompleted() override {}
    int GetCurrentLevelNumber() const override { return 6; }
    Level GetCurrentLevelData() override { return LevelOf("v1;nothing"); }
    Level GetBakedLevelData() override {
        return hasBaked ? LevelOf("v1;g=4,1;p=1:RE1@0,0;b=RE@3,0")
                        : Level::Failure(LevelError::LevelNotCached);
    }
    Levels GetUpcomingLevels() override { return Levels::Failure(LevelError::LevelNotCached); }
    Levels GetPreviousLevels() override { return Levels::Failure(LevelError::LevelNotCached); }

    bool hasBaked;
};

}  // namespace

TEST(LevelStart, HomeOpensEvenIfTheStoredLevelIsDamaged) {
    for (const bool hasBaked : {true, false}) {
        SCOPED_TRACE(hasBaked);
        Stage stage;
        if (!hasBaked) stage.ExpectError("Cannot load level: LevelNotCached");
        Scenes::Get().BuildApplication("Game", [hasBaked](ContainerBuilder& services) {
            ProjectLifetimeScope(services);
            services.Add<DamagedLevels>(hasBaked).As<ILevelProgressionService>();
        });
        stage.Play(BootScene(GameScene()));
        stage.Run(3);
        auto& views = Scenes::Get().Services().Get<NavigationTree>();
        EXPECT_TRUE(views.IsOpen("home"));
        EXPECT_EQ(Scenes::Get().Find<LevelSpawner>()->GetLevelModel() != nullptr, hasBaked);
        stage.SavePicture(hasBaked ? "start/baked" : "start/no-level");
    }
}

/*
 * Checks where the current level and its neighbours come from: a stored window of levels that
 * begins at some index, or the levels baked into the config. Level numbers count from 1 and
 * indexes from 0, so level 101 has index 100. Some tests open a LevelProgressionService on a
 * prepared window, others let a whole run of the game fetch levels from the local backend, and one
 * asks BackendLevels directly.
 */
#include "liveops/levels/LevelProgressionService.h"

#include "SharedCode/StoredRecords.h"
#include "liveops/LiveOpsRun.h"
#include "outside/liveops/BackendLevels.h"

namespace {

// Makes levels whose ids are the prefix and the index: "w", 100 and 10 give w100 to w109. A count
// of 0 gives an empty list.
LevelInfos Levels(std::string_view prefix, int from, int count) {
    LevelInfos levels;
    for (int index = from; index < from + count; ++index)
        levels.push_back(
            std::make_shared<const LevelInfo>(LevelInfo{.id = LevelId(fmt::format("{}{}", prefix, index))}));
    return levels;
}

// "w100 to w109"
std::string RangeOf(const LevelInfos& levels) {
    // Needs at least one level, since the first and the last are read without a check.
    if (levels.size() == 1) return levels.front()->id.ToString();
    return fmt::format("{} to {}", levels.front()->id.ToString(), levels.back()->id.ToString());
}
std::string RangeOf(const ILevelProgressionService::Levels& levels) {
    return levels ? RangeOf(levels.Value()) : "none";
}

// A config whose only progression has the given baked levels.
struct BakedLevels : IConfigProvider<SharedGameConfig> {
    explicit BakedLevels(LevelInfos levels) {
        const LevelProgressionConfig progression{.id = LevelProgressionId("main"),
                                                 .bakedLevels = std::move(levels)};
        config->levelProgression = Library<LevelProgressionConfig>({progression});
    }
    std::shared_ptr<const SharedGameConfig> GetConfig() override { return config; }

    std::shared_ptr<SharedGameConfig> config = std::make_shared<SharedGameConfig>();
};

class LevelProgressionTest : public LiveOpsTest {
protected:
    // Stores the window under the name that Open gives to its service, so it has to be called
    // before Open.
    void StoreWindow(int from, LevelInfos levels) {
        StorageFactory(folder.Path())
            .Create("Road/cached_levels", std::shared_ptr<const LevelProgressionLevelsData>())
            ->Save(std::make_shared<const LevelProgressionLevelsData>(
                LevelProgressionLevelsData{from, std::move(levels)}));
    }
    LevelProgressionService Open(IConfigProvider<SharedGameConfig>& config) {
        return LevelProgressionService("Road", storages, config, client);
    }

    StorageFactory storages{folder.Path()};
    LocalBackend backend{folder.Path() / "GameConfig.bin"};
    // Built from the backend, so it has to be declared after it.
    VantricClient client{BrindlemoorGlobalOptions(), folder.Path() / "GameConfig.bin", backend};
};

}  // namespace

// Levels of the window are named w, baked ones b, each with its index.
TEST_F(LevelProgressionTest, FindsLevelsInTheWindowOrAmongTheBakedOnes) {
    struct Case {
        int windowFrom, windowLength, baked, levelNumber;
        // Previous levels are taken from the window where it has any before the current one, even
        // across a gap: at level 116, a window of 100 to 109 gives w105 to w109, although b110 to
        // b114 may be baked.
        std::string current, upcoming, previous;
    };
    // Upcoming levels are at most 10 from the current one on, previous ones at most 5 before it,
    // and neither list mixes the two sources. Level 11 of 12 baked ones has index 10, which gives
    // b10 to b11 and b5 to b9. Level number 0 is treated as 1.
    const Case cases[] = {
        {0, 0, 12, 1, "b0", "b0 to b9", "none"},
        {0, 0, 12, 0, "b0", "b0 to b9", "none"},
        {0, 0, 12, 11, "b10", "b10 to b11", "b5 to b9"},
        {0, 0, 12, 13, "none", "none", "b7 to b11"},
        {0, 0, 0, 1, "none", "none", "none"},
        {0, 40, 12, 1, "w0", "w0 to w9", "none"},
        {100, 10, 100, 101, "w100", "w100 to w109", "b95 to b99"},
        {100, 10, 50, 101, "w100", "w100 to w109", "b45 to b49"},
        {100, 10, 0, 101, "w100", "w100 to w109", "none"},
        {100, 10, 0, 103, "w102", "w102 to w109", "w100 to w101"},
        {100, 10, 0, 110, "w109", "w109", "w104 to w108"},
        {100, 10, 0, 116, "none", "none", "w105 to w109"},
        {100, 10, 200, 116, "b115", "b115 to b124", "w105 to w109"},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(fmt::format("window {}+{}, {} baked, level {}", test.windowFrom, test.windowLength,
                                 test.baked, test.levelNumber));
        // All cases share one folder. Storing a window of length 0 as well keeps the one of the
        // case before from being found.
        StoreWindow(test.windowFrom, Levels("w", test.windowFrom, test.windowLength));
        BakedLevels baked(Levels("b", 0, test.baked));
        LevelProgressionService service = Open(baked);
        service.SetCurrentLevelNumber(test.levelNumber);

        const auto current = service.GetCurrentLevelData();
        EXPECT_EQ(current ? current.Value()->id.ToString() : "none", test.current);
        EXPECT_EQ(RangeOf(service.GetUpcomingLevels()), test.upcoming);
        EXPECT_EQ(RangeOf(service.GetPreviousLevels()), test.previous);
    }
}

TEST_F(LevelProgressionTest, ALevelMissingFromTheWindowKeepsItsPlace) {
    // Index 0 of the window is empty and index 1 is w1. The baked b0 fills the gap, and w1 must
    // not move up into it.
    StoreWindow(0, {nullptr, Levels("w", 1, 1)[0]});
    BakedLevels baked(Levels("b", 0, 1));
    LevelProgressionService service = Open(baked);
    EXPECT_EQ(service.GetCurrentLevelData().Value()->id, LevelId("b0"));
    service.SetLevelCompleted();
    EXPECT_EQ(service.GetCurrentLevelData().Value()->id, LevelId("w1"));
}

TEST_F(LevelProgressionTest, TheWindowNeverMovesBack) {
    StoreGameConfig(folder, {}, {}, {});
    LiveOpsRun run(folder);
    auto& service = run.scope->Get<LevelProgressionService>();
    // Level 8 lies before the window fetched for level 50 and has to be found all the same, as
    // does 50 after the step back.
    for (const int number : {50, 8, 50}) {
        service.SetCurrentLevelNumber(number);
        run.Play(0.5);
        EXPECT_EQ(service.GetCurrentLevelData().Value()->id, LevelId(fmt::format("l{}", number)));
    }
    // Without the backend, nothing can be fetched for level 11 that would hide where the window
    // stands.
    run.cable.isPlugged = false;
    service.SetCurrentLevelNumber(11);
    EXPECT_FALSE(service.GetCurrentLevelData()) << "neither in the window nor baked";
}

TEST_F(LevelProgressionTest, BackendSendsTheLevelsAroundTheCurrentOne) {
    struct Case {
        // A loopFromLevel of 0 means that the levels end after the last one. Otherwise the level
        // after the last is this one again.
        int loopFromLevel, levelNumber;
        // -1 where the backend is expected to refuse.
        int from;
        std::string levels;
        std::size_t count;
    };
    // An answer has up to 40 levels and begins at a multiple of 20, at least 5 before the current
    // level unless it begins at 0. Level 25 has index 24 and gets 0, level 26 has index 25 and
    // gets 20. With a loop from 11, the answer for level 61 has l41 to l60 for the indexes 40 to
    // 59, then l11 to l30.
    const Case cases[] = {
        {0, 1, 0, "l1 to l40", 40},
        {0, 25, 0, "l1 to l40", 40},
        {0, 26, 20, "l21 to l60", 40},
        {0, 60, 40, "l41 to l60", 20},
        {0, 61, -1, "", 0},
        {11, 61, 40, "l41 to l30", 40},
        {11, 111, 100, "l51 to l40", 40},
        {60, 1000, 980, "l60 to l60", 40},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(fmt::format("level {}, loop from {}", test.levelNumber, test.loopFromLevel));
        StoreGameConfig(folder, {}, {}, {.loopFromLevel = test.loopFromLevel});
        const auto archive = GameConfigArchive::Load(folder.Path() / "GameConfig.bin");
        const BackendLevels levels(*archive.LoadShared(BinaryForm::Persisted), *archive.LoadServer());
        LevelProgressionLevelsRequest request;
        request.levelProgressionState =
            std::make_shared<const LevelProgressionState>(LevelProgressionState{test.levelNumber});

        const LevelProgressionLevelsResponse response = levels.Answer(request);
        if (test.from < 0) {
            ASSERT_TRUE(response.failure);
            EXPECT_EQ(response.failure->errorCode, LevelProgressionLevelsFailure::NoMoreLevels);
            continue;
        }
        ASSERT_TRUE(response.data);
        EXPECT_EQ(response.data->levelFromIndex, test.from);
        EXPECT_EQ(response.data->levels->size(), test.count);
        EXPECT_EQ(RangeOf(*response.data->levels), test.levels);
    }
}

// A player whose progress is lost starts again and gets all levels once more.
TEST_F(LevelProgressionTest, LostProgressStartsAgainWithAllLevels) {
    StoreGameConfig(folder, {}, {}, {.count = 60, .baked = 50, .loopFromLevel = 1});
    {
        LiveOpsRun run(folder);
        run.Play(0.5);
        // Takes the player far ahead, so that the levels fetched next are those around 90.
        run.scope->Get<ILevelProgressionServiceDebug>().SetCurrentLevelNumber(90);
        run.Play(0.5);
    }
    // A write still pending could bring the file back after its removal.
    DataFile::FinishWrites();
    // Only the progress goes. The next run starts at level 1, with the rest of the folder as the
    // run near level 90 left it.
    std::filesystem::remove(folder.Path() / "LevelProgression/progress_state.bin");

    LiveOpsRun run(folder);
    run.Play(0.5);
    auto& levels = run.scope->Get<ILevelProgressionService>();
    // 100 is beyond both the 50 baked levels and all 60 of the config, so the walk passes from the
    // baked levels to fetched ones and then through the loop.
    for (int number = 1; number <= 100; ++number) {
        ASSERT_TRUE(levels.GetCurrentLevelData()) << "level " << number;
        levels.SetLevelCompleted();
        // Gives the backend time to answer before the next level is needed.
        run.Play(0.2);
    }
}

/*
 * Checks the saga map on three levels: the list of nodes built around the player, the mapping
 * between distance and screen offset, and the whole map running on a simulated stage. The list is
 * built from fake levels and a fixed chest rule, then turned into a short text that a table of
 * cases can compare. The stage test plays real levels first, puts up a bare screen with its own
 * service scope, and drives it by pressing, moving and letting time pass. What links the tests is
 * the remembered level: when it lies behind the current one, the map starts there and advances.
 */
#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/Library.h"
#include "core-play/BoardRun.h"
#include "engine/container/Container.h"
#include "engine/ui/Canvas.h"
#include "events/saga/SagaMapPresenter.h"
#include "events/saga/SagaMapProgressState.h"
#include "events/saga/SagaMapView.h"
#include "liveops/features/LiveOpsSagaMapConfigProvider.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/CurrencyService.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "rewards/flights/RewardFlights.h"
#include "ui-framework/kit/Kit.h"

#include <gtest/gtest.h>

namespace {

// A screen with nothing but the map.
class MapScreen {
public:
    explicit MapScreen(BoardRun& run) : _screen(run.controller->Object().AddChild("Map")) {
        _screen.Add<Canvas>({.order = int(ViewLayer::Screen)});
        auto& view = _screen.Add<ViewBehaviour>();
        Kit::AddBackground(_screen, "saga/background");
        AddSagaMapPart(_screen, {.anchorMin{0, 1}, .anchorMax{1, 1}, .position{0, -992}, .size{0, 904}});
        // The scope is built on top of the running game's services. The claim flow and the flights
        // it comes with are added only if the container has no claim flow yet.
        _scope = Scope::Build("map", &Scenes::Get().Services().Get<Scope>(), [&](ContainerBuilder& services) {
            services.AddExisting(view);
            if (!services.Has<RewardClaimFlow>()) {
                services.AddExisting(AddRewardFlights(_screen));
                services.Add<RewardClaimFlow>();
            }
            RegisterSagaMap(services);
        });
        map = _screen.FindBelow<SagaMapView>();
        _scope->Get<SagaMapPresenter>().ExecuteAsync(view.Token()).Forget();
    }
    // The body runs before the members are destroyed, so the scene object goes first and the scope
    // with its services after it.
    ~MapScreen() { _screen.Destroy(); }

    SagaMapView* map;

private:
    SceneObject& _screen;
    Scope::Owner _scope;
};

// Places chests after every third level.
class ChestsConfig final : public IConfigProvider<SharedGameConfig> {
public:
    ChestsConfig() {
        auto config = std::make_shared<SharedGameConfig>();
        const SagaMapRewardInfo rule{SagaMapRewardId("3"), 3, RewardId("chest"), "wood"};
        config->sagaMapRewards = Library<SagaMapRewardInfo>({rule});
        // The reward that the rule names is also listed here, under the same id and with nothing
        // else filled in.
        config->rewardsConfig = Library<RewardsConfigInfo>({{.id = RewardId("chest")}});
        _config = config;
    }
    std::shared_ptr<const SharedGameConfig> GetConfig() override { return _config; }

private:
    std::shared_ptr<const SharedGameConfig> _config;
};

// The difficulties of the levels before and after the player. "?" is a level that is missing on the device,
// and an empty optional is a failed request.
struct SomeLevels final : ILevelProgressionService {
    int current = 1;
    std::optional<std::string_view> before, after;

    // One character stands for one level, in ascending order: "-3" gives difficulties -1 and 3. An
    // empty text is a successful list without levels, which differs from an empty optional.
    static Levels ListOf(std::optional<std::string_view> difficulties) {
        if (!difficulties) return Levels::Failure(LevelError::LevelNotCached);
        LevelInfos levels;
        for (const char difficulty : *difficulties)
            levels.push_back(difficulty == '?'
                                 ? nullptr
                                 : std::make_shared<const LevelInfo>(
                                       LevelInfo{.difficulty = difficulty == '-' ? -1 : difficulty - '0'}));
        return Levels::Success(std::move(levels));
    }
    void SetLevelCompleted() override {}
    int GetCurrentLevelNumber() const override { return current; }
    Level GetCurrentLevelData() override { return Level::Failure(LevelError::LevelNotCached); }
    Level GetBakedLevelData() override { return GetCurrentLevelData(); }
    Levels GetUpcomingLevels() override { return ListOf(after); }
    Levels GetPreviousLevels() override { return ListOf(before); }
};

// Describes a road as "4 [5d] 6 6chest", with the player on level 5, without the ten unknown levels after it.
std::string Describe(const SagaMapRoad& road) {
    constexpr const char* Kinds[] = {"bonus", "", "d", "s", "chest", "x"};
    std::string text;
    // Ten is added to i instead of being taken from the size, which is unsigned and would wrap on
    // a short road. The extra one keeps the player's node when it is the first of the last ten: 12
    // nodes with the player at index 2 give i + 10 < 13, so three nodes are written.
    for (std::size_t i = 0; i + 10 < road.nodes.size() + (road.current + 10 == int(road.nodes.size())); ++i) {
        const std::string node =
            fmt::format("{}{}", road.nodes[i].levelNumber, Kinds[std::size_t(road.nodes[i].kind)]);
        text += int(i) == road.current ? "[" + node + "] " : node + " ";
    }
    return text + (road.isAdvancing ? ">" : "");
}

}  // namespace

TEST(SagaMap, ShowsTheRoadAroundThePlayer) {
    struct Case {
        int current, remembered;
        std::optional<std::string_view> before, after;
        const char* road;
    };
    // The upcoming list starts with the player's own level, so "012" at level 1 describes levels 1
    // to 3. The previous list ends just before it: "00" at level 7 means levels 5 and 6. With 6
    // remembered the player still stands on 6 and advances, but not if either list failed to load.
    const Case cases[] = {
        {1, 0, "", "012", "[1] 2d 3s 3chest "}, {5, 0, "0100", "-3", "1 2d 3 3chest 4 [5bonus] 6s 6chest "},
        {7, 6, "00", "0", "5 [6] 6chest 7 >"},  {7, 7, "00", "0", "5 6 6chest [7] "},
        {7, 6, std::nullopt, "?0", "[7] 8 "},   {7, 6, "0?", std::nullopt, "5 6 [7x] "},
    };
    ChestsConfig config;
    LiveOpsSagaMapConfigProvider chests(config);
    RewardService rewards(config);
    for (const Case& test : cases) {
        SomeLevels levels;
        levels.current = test.current;
        levels.before = test.before;
        levels.after = test.after;
        SagaMapProgressState progress;
        // Zero means that nothing was remembered, as on a first visit.
        if (test.remembered > 0) progress.Remember(test.remembered);
        SagaMapRoadBuilder builder(chests, levels, rewards, progress);
        EXPECT_EQ(Describe(builder.Build()), test.road);
        // The first Build has used up the advance, so a second one from the same builder must
        // stand still, even in the case that ends with ">".
        EXPECT_FALSE(builder.Build().isAdvancing) << "the player advances once";
    }
}

TEST(SagaMap, FindsTheWayThroughItsPerspectiveAndBack) {
    SagaMapPerspective perspective;
    perspective.Fit(3, 830);
    EXPECT_NEAR(perspective.OffsetAt(3), 830, 0.01f);
    // Lies below the first offset, so that the first comparison holds too.
    float last = -2000;
    for (const float distance : {-3.0f, -0.9f, -0.5f, 0.0f, 1.0f, 3.0f, 6.1f, 12.0f}) {
        EXPECT_NEAR(perspective.DistanceAt(perspective.OffsetAt(distance)), distance, 0.001f);
        // The exchange stores the new offset and hands back the previous one, so each step must
        // lie strictly further on than the last, also across zero.
        EXPECT_GT(perspective.OffsetAt(distance), std::exchange(last, perspective.OffsetAt(distance)));
    }
}

TEST(SagaMap, LeadsOnAfterAWinAndOpensTheChestOnTheWay) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 15) run.controller->ForceNext();
    {
        const MapScreen screen(run);
        run.stage.Run(0.5);
        run.stage.SavePicture("saga/standing");
        EXPECT_EQ(screen.map->Current().levelNumber, 15);
        run.stage.Press({540, 1200});
        // Nineteen moves of 30 drag the map from 1200 to 630 before it is let go.
        for (int i = 1; i < 20; ++i) run.stage.Move({540, 1200 - 30 * i});
        run.stage.SavePicture("saga/pulled");
        run.stage.Release();
        run.stage.Run(1.5);
        run.stage.SavePicture("saga/sprung-back");
    }
    run.controller->ForceNext();
    // Level 16 is now current while 15 is remembered, which makes the new map start on 15 and walk
    // on to 16.
    run.Get<SagaMapProgressState>().Remember(15);
    const MapScreen screen(run);
    for (int frame = 0; frame < 12; ++frame) {
        run.stage.SavePicture(fmt::format("saga/advance-{:02}", frame));
        run.stage.Run(0.2);
    }
    run.stage.Run(5);
    // The tap succeeds only if the chest on the way has opened and offers its claim.
    EXPECT_TRUE(run.TapText("claim"));
    run.stage.Run(5);
    EXPECT_EQ(screen.map->Current().levelNumber, 16);
    EXPECT_EQ(screen.map->Current().kind, SagaMapNodeKind::Default);
}

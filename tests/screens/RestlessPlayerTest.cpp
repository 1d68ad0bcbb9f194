/*
 * Plays the game with random actions to find sequences that raise an error. RestlessPlayer owns a
 * BoardRun and a seeded generator, and each DoSomething performs one action and then lets a random
 * time pass. The test stops at the first step that fails and finally checks that a level can still
 * be played from home.
 */
#include "core-play/BoardRun.h"
#include "engine/core/Random.h"
#include "liveops/rewards/RewardService.h"
#include "outside/ads/TestAds.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "ui-framework/navigation/NavigationTree.h"
#include "ui-framework/navigation/ViewEntry.h"

#include <cstdlib>

namespace {

// Opens and closes views at random moments, even where touches couldn't, wins levels and leaves the game.
class RestlessPlayer {
public:
    // Skips ahead to level 25 before playing. The loop relies on ForceNext raising the displayed
    // number.
    explicit RestlessPlayer(std::uint64_t seed) : _chance(seed) {
        while (_run.controller->DisplayLevelNumber() < 25) _run.controller->ForceNext();
        BeginAgain();
    }

    void DoSomething() {
        const auto open = _run.Get<NavigationTree>().Snapshot();
        // Four values open a view and two close one, while the other actions have one each, so
        // opening is the most frequent.
        switch (_chance.Int(0, 9)) {
            case 0:
            case 1:
            case 2:
            case 3:
                Open(_chance.Pick(_views));
                break;
            case 4:
            case 5:
                // Any open view may be picked, also one beneath others, which a touch couldn't
                // reach.
                if (!open.empty()) _run.Get<NavigationTree>().OnCloseAsked(_chance.Pick(open).node);
                break;
            case 6:
                _run.Get<RewardClaimFlow>()
                    .ClaimAsync(_run.Get<RewardService>().GetRewards(RewardId("dl_milestone_2")),
                                {.offersDouble = _chance.Chance(0.5f)})
                    .Forget();
                break;
            case 7:
                _run.controller->RaiseLevelCompletedForDebug();
                break;
            case 8:
                // One frame that lasts whole hours: a pick of 24 makes it 86400 seconds.
                _run.stage.Frame(3600.0 * _chance.Int(1, 60));
                break;
            default:
                _run.Restart();
                // The view entries were copied from the catalog of the run before the restart, so
                // they are fetched again, and the test ads are set up anew.
                BeginAgain();
        }
        // The pause may be close to zero, so the next action can hit a view that is still opening
        // or closing.
        _run.stage.Run(_chance.Float(0, 2));
    }
    bool PlayOn() {
        _run.Get<Navigation>().OpenScreen("home");
        _run.stage.Run(2);
        _run.ClosePopups();
        return _run.PlayFromHome();
    }

private:
    void BeginAgain() {
        TestAds::Get() = {.fills = true, .closesAfterSeconds = 2};
        _views = _run.Get<NavigationCatalog>().Entries();
    }
    void Open(const ViewEntry& view) {
        const bool isScreen = view.kind == ViewKind::Screen;
        _run.Get<NavigationDispatcher>().Enqueue(
            {.kind = isScreen ? NavigationRequestKind::Screen : NavigationRequestKind::Popup,
             .id = view.id,
             .variantKey = _chance.Pick(view.variants).key});
    }

    Random _chance;
    BoardRun _run;
    std::vector<ViewEntry> _views;
};

}  // namespace

// Views may close at any moment without an error. The environment variable SEED sets another player.
TEST(RestlessPlayer, BreaksNothing) {
    const char* seed = std::getenv("SEED");
    // The seed decides every random choice, so the same number repeats the same actions.
    RestlessPlayer player(seed ? std::strtoull(seed, nullptr, 10) : 4);
    for (int step = 0; step < 150; ++step) {
        player.DoSomething();
        ASSERT_FALSE(HasFailure()) << "step " << step;
    }
    EXPECT_TRUE(player.PlayOn());
}

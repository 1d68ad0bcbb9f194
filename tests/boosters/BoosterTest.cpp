/*
 * Plays boosters on small boards and checks what they take, what they cost and which events they
 * send. A press on a booster makes it wait for a target, a tap on the board gives it one, and its
 * charge is taken once it has an effect, unless it was taken in advance. Balls then fly to their
 * pieces while play goes on, so many tests act during a flight. The later tests cover the buttons,
 * the first gifts, the unlock cards and the tutorial, for which the saved booster progress is
 * reset.
 */
#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/Library.h"
#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "board-views/pieces/PieceView.h"
#include "boosters/BoosterManager.h"
#include "boosters/BoosterTargets.h"
#include "boosters/BoosterViews.h"
#include "core-play/BoardRun.h"
#include "core-play/drag/BallInFlight.h"
#include "core-play/model/DispenserModel.h"
#include "engine/core/Random.h"
#include "engine/ui/Button.h"
#include "liveops/config/SharedGameConfigProvider.h"
#include "outside/SentEvents.h"
#include "outside/ads/TestAdNetwork.h"
#include "outside/ads/TestAds.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "ui-framework/animation/UITweenModules.h"

#include <gmock/gmock.h>

#include <set>

using testing::ElementsAre;

namespace {

constexpr auto Magnet = BoosterType::Magnet, Hook = BoosterType::GrapplingHook,
               Blaster = BoosterType::Blaster;

// A player who has unlocked all boosters.
class BoosterTest : public testing::Test {
protected:
    // Skips levels until number 21 is shown, then gives that level a second to settle.
    BoosterTest() {
        while (run.controller->DisplayLevelNumber() < 21) run.controller->ForceNext();
        run.stage.Run(1);
    }
    void Tap(glm::vec2 cell) { run.stage.Tap(run.ScreenPosition(cell)); }
    // Tells whether a ball that the hook may take lies within 0.8 cells of the middle of the given
    // cell, measured from where the ball is seen.
    bool IsHookable(glm::vec2 cell) const {
        const auto& places = run.board->GetBoardContext();
        const glm::vec2 place(places.GridToWorld(cell + MiddleOfCell));
        return std::ranges::any_of(BoosterTargets::FindHookableBalls(*run.board), [&](const BallView* ball) {
            return glm::distance(BallLayerController::BallVisualCenter(*ball), place) <
                   places.CellSize() * 0.8f;
        });
    }
    // The new events about boosters, coins and wins.
    std::vector<std::string> NewEvents() {
        // Reads what was sent since the last call, so a call whose result is dropped just clears
        // earlier events. An event's name ends at its first space; without one the whole text is
        // the name.
        std::vector<std::string> told;
        for (const std::string& event : _events.Take()) {
            const std::string name = event.substr(0, event.find(' '));
            if (name.starts_with("magnet_") || name.starts_with("hook_") || name.starts_with("blaster_") ||
                name == "currency_transaction" || name == "reward_granted" || name == "level_finished")
                told.push_back(name);
        }
        return told;
    }

    // Must be declared first: the members below are initialised from the services and the data
    // folder that this run sets up.
    BoardRun run;
    BoosterManager& boosters = Scenes::Get().Services().Get<BoosterManager>();
    CurrencyService& currencies = Scenes::Get().Services().Get<CurrencyService>();

private:
    NewlySentEvents _events{run.stage.DataFolder()};
};

// Goes through the ways in which a booster can end, and compares charges and events after each.
// Charges carry over from one part to the next, so the order of the parts matters.
TEST_F(BoosterTest, ChargesAreTakenOnlyForEffects) {
    run.Load("v1;g=6,1;p=3:RE2@0,0;b=RE@3,0|RE@5,0");
    NewEvents();
    ASSERT_EQ(boosters.GetCount(Magnet), 2);
    boosters.Press(Magnet);
    // A second press on the same booster cancels it, and a press on another one replaces it.
    boosters.Press(Magnet);
    EXPECT_THAT(NewEvents(), ElementsAre("magnet_clicked", "magnet_cancelled"));
    boosters.Press(Blaster);
    boosters.Press(Magnet);
    EXPECT_EQ(boosters.Waiting(), Magnet);
    Tap({5, 0});
    EXPECT_EQ(boosters.Waiting(), Magnet) << "that is no piece";
    // Loading a level cancels the waiting booster too, and after three cancelled uses both
    // boosters still have their 2 charges.
    run.controller->LoadLevel(run.controller->CurrentLevelData());
    EXPECT_THAT(NewEvents(),
                ElementsAre("blaster_clicked", "blaster_cancelled", "magnet_clicked", "magnet_cancelled"));
    EXPECT_EQ(boosters.GetCount(Magnet) + boosters.GetCount(Blaster), 4);

    boosters.Press(Blaster);
    Tap({1, 0});
    // The blaster needs time to charge. Neither the presses nor the cancelling during that time
    // may stop it, send events or cost anything.
    run.stage.Run(1);
    boosters.Press(Blaster);
    boosters.Press(Magnet);
    boosters.CancelBooster();
    EXPECT_EQ(boosters.GetCount(Blaster), 2) << "it hasn't shot yet";
    run.stage.Run(2);
    EXPECT_EQ(boosters.GetCount(Blaster), 1);
    // The piece shrinks to the cell that was tapped, not to its first one.
    EXPECT_EQ(run.Piece(1)->Position(), Cell(1, 0));
    EXPECT_EQ(run.Piece(1)->Footprint().size(), 1u);
    EXPECT_THAT(NewEvents(), ElementsAre("blaster_clicked", "blaster_finished"));
    boosters.Press(Blaster);
    Tap({1, 0});
    EXPECT_EQ(boosters.Waiting(), Blaster) << "it can't get smaller";
    boosters.CancelBooster();
    // Takes the last blaster and adds the price of a new one. As no piece on the board can shrink,
    // the press must leave the coins alone.
    currencies.Remove(CurrencyIds::Blaster, 1);
    currencies.Add(CurrencyIds::Coins, *boosters.GetPrice(Blaster));
    boosters.Press(Blaster);
    EXPECT_EQ(boosters.GetCount(Blaster), 0) << "nothing is bought that has nothing to do";
    // Puts coins and charge back, since the parts below count on them.
    currencies.Remove(CurrencyIds::Coins, *boosters.GetPrice(Blaster));
    currencies.Add(CurrencyIds::Blaster, 1);
    NewEvents();

    // Leaving the board while the blaster charges costs nothing.
    run.Load("v1;g=6,1;p=3:RE2@0,0;b=RE@3,0|RE@5,0");
    boosters.Press(Blaster);
    Tap({1, 0});
    run.stage.Run(1);
    run.controller->HandleHomeScreen();
    run.stage.Run(3);
    EXPECT_EQ(boosters.GetCount(Blaster), 1);
    EXPECT_THAT(NewEvents(), ElementsAre("blaster_clicked", "blaster_cancelled"));
    EXPECT_TRUE(run.PlayFromHome());

    // Without a charge the booster is bought, if there are enough coins.
    run.Load("v1;g=6,1;p=1:RE1@1,0;b=RE@3,0");
    NewEvents();
    const std::int64_t coins = currencies.GetBalance(CurrencyIds::Coins);
    // The magnet's two charges are untouched so far, so this leaves none. The first press then
    // fails for lack of coins.
    currencies.Remove(CurrencyIds::Magnet, 2);
    boosters.Press(Magnet);
    EXPECT_FALSE(boosters.Waiting());
    // With 30 coins more than the price, exactly 30 must remain on top of the old balance.
    currencies.Add(CurrencyIds::Coins, *boosters.GetPrice(Magnet) + 30);
    boosters.Press(Magnet);
    EXPECT_EQ(currencies.GetBalance(CurrencyIds::Coins), coins + 30);
    Tap({1, 0});
    EXPECT_EQ(boosters.GetCount(Magnet), 0);
    // Adding and removing currencies in the test sends no transaction, so the one seen here is the
    // purchase. It comes before the click.
    EXPECT_THAT(NewEvents(), ElementsAre("currency_transaction", "magnet_clicked", "magnet_finished"));
    EXPECT_EQ(boosters.CountUses(Magnet), 1);
    EXPECT_TRUE(run.WaitFor("win"));
}

// UseBooster takes the charge at once, so the tap that follows must not take a second: 2 become 1
// and stay 1.
TEST_F(BoosterTest, ChargeTakenInAdvanceIsTakenOnce) {
    run.Load("v1;g=6,1;p=3:RE2@0,0;b=RE@3,0|RE@5,0");
    EXPECT_TRUE(boosters.UseBooster(Magnet));
    EXPECT_EQ(boosters.GetCount(Magnet), 1);
    EXPECT_FALSE(boosters.ActivateBooster(Hook)) << "one at a time";
    Tap({1, 0});
    EXPECT_FALSE(boosters.InUse());
    EXPECT_EQ(boosters.GetCount(Magnet), 1);
    EXPECT_EQ(boosters.CountUses(Magnet), 1);
    currencies.Remove(CurrencyIds::Magnet, 1);
    // Without a charge ActivateBooster refuses and logs it; unlike a press it is given no chance
    // to buy.
    EXPECT_FALSE(boosters.ActivateBooster(Magnet));
    EXPECT_TRUE(run.stage.HasLogged("No charges left for booster Magnet."));
}

// The order matters: the end of the booster belongs to the level that is being finished, so it
// must be told before it.
TEST_F(BoosterTest, IsCancelledBeforeAWinIsReported) {
    NewEvents();
    boosters.Press(Magnet);
    run.controller->RaiseLevelCompletedForDebug();
    EXPECT_THAT(NewEvents(), ElementsAre("magnet_clicked", "magnet_cancelled", "level_finished"));
}

// Taps once per row and compares the cells from which balls were taken, in order. An unused
// booster must still be waiting afterwards.
TEST_F(BoosterTest, TakeTheBallsThatTheirTargetNeeds) {
    struct Case {
        const char* what;
        BoosterType booster;
        const char* level;
        glm::vec2 tap;
        std::vector<std::string> taken;
        bool isUsed = true;
    };
    // In the first row the red piece needs 3 balls: the one on the floor at 3,0 comes first, then
    // the dispenser at 5,0 gives two reds from behind its blue one. In the hook's first row the
    // tap at 4.3 picks the ball at 4, not the one at 2.
    const Case cases[] = {
        {"the floor comes before dispensers, and they give what lies deep in them",
         Magnet,
         "v1;g=6,1;e=1F;p=1:RE3@0,0|1:BL1@1,0;d=BL@5,0(BL+RE+RE);b=RE@3,0",
         {0, 0},
         {"3,0", "5,0", "5,0"}},
        {"all that a dispenser has",
         Magnet,
         "v1;g=6,1;e=1F;p=1:RE3@0,0;d=BL@5,0(RE+RE+RE)",
         {0, 0},
         {"5,0", "5,0", "5,0"}},
        {"only the upper colour", Magnet, "v1;g=5,1;p=1:RE1@0,0#BL1;b=BL@2,0|RE@3,0", {0, 0}, {"2,0"}},
        {"without a ball it is used up, too", Magnet, "v1;g=5,1;p=1:RE1@0,0;b=BL@2,0", {0, 0}, {}},
        {"too far from any piece", Magnet, "v1;g=5,1;p=1:RE1@0,0;b=RE@2,0", {1.3f, 0}, {}, false},
        {"the ball under the finger", Hook, "v1;g=6,1;p=1:RE2@0,0;b=RE@2,0|RE@4,0", {4.3f, 0}, {"4,0"}},
        {"no piece needs it", Hook, "v1;g=6,1;p=1:RE2@0,0;b=RE@2,0|BL@4,0", {4, 0}, {}, false},
        {"the front of a dispenser", Hook, "v1;g=6,1;e=1F;p=1:RE1@0,0;d=BL@5,0(RE+BL)", {5, 0}, {"5,0"}},
    };
    std::vector<std::string> taken;
    const Subscription listening = BallFlights::Get().OnTaken.Subscribe([&](const BallInFlight& flight) {
        const glm::vec2 middle = BallLayerController::BallVisualCenter(*flight.Ball());
        // BallVisualCenter gives the middle of the ball, so half a cell is taken off before it is
        // turned into a cell.
        const Cell cell = run.board->GetBoardContext().WorldToCellCentered(middle - MiddleOfCell);
        taken.push_back(fmt::format("{},{}", cell.x, cell.y));
        // A ball must still be visibly large when it is taken; half a cell in scale is the limit.
        EXPECT_GT(flight.Ball()->Object().WorldScale().x, 0.5f * run.board->GetBoardContext().CellSize());
    });
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        run.Load(each.level);
        // Gives one charge per row, so that no row runs out or has to buy.
        currencies.Add(NamesOf(each.booster).charges, 1);
        taken.clear();
        boosters.Press(each.booster);
        // The balls offered as hookable must agree with what the tap then really does.
        if (each.booster == Hook) EXPECT_EQ(IsHookable(each.tap), each.isUsed);
        Tap(each.tap);
        EXPECT_EQ(taken, each.taken);
        EXPECT_EQ(!boosters.Waiting(), each.isUsed);
        // Rows without a valid target leave the booster waiting, which would disturb the next row.
        boosters.CancelBooster();
    }
}

// Samples the dispenser's count at about 0.63, 0.96 and 1.29 seconds after the tap. The magnet
// takes both reds and leaves 2 yellows, the first of which may go to the piece beside it only
// later: 2, 2, 1. The hook takes the front red, then a yellow follows: 4, 3, 2.
TEST_F(BoosterTest, DispensersHoldTheirNextBallBackUntilTheTakenOnesHaveLeft) {
    for (const auto& [booster, tap, counts] :
         {std::tuple(Magnet, 0, std::array{2, 2, 1}), std::tuple(Hook, 6, std::array{4, 3, 2})}) {
        SCOPED_TRACE(EnumName(booster));
        run.Load("v1;g=7,1;e=3F;p=1:RE3@0,0|1:YE2@5,0;d=BL@6,0(RE+YE+YE+RE);b=RE@2,0");
        const auto dispenser = run.board->GetLevelModel()->Dispensers()[0];
        boosters.Press(booster);
        Tap({tap, 0});
        run.stage.Run(0.3);
        for (const int count : counts) {
            run.stage.Run(0.33);
            EXPECT_EQ(dispenser->Count(), count);
        }
    }
}

// Uses a booster, then presses it again and cancels while the ball of the first use is under way.
// The red piece must still be filled and leave, so that one of the two pieces remains.
TEST_F(BoosterTest, CancellingLetsTheBallsOfEarlierUsesLand) {
    for (const auto& [booster, tap] : {std::pair(Magnet, 0), std::pair(Hook, 4)}) {
        run.Load("v1;g=6,1;p=1:RE1@0,0|1:BL1@1,0;b=RE@4,0|BL@5,0");
        boosters.Press(booster);
        Tap({tap, 0});
        run.stage.Run(0.5);
        boosters.Press(booster);
        boosters.CancelBooster();
        EXPECT_TRUE(run.stage.RunUntil([&] { return run.board->ActivePieces().size() == 1; }, 4))
            << EnumName(booster);
    }
}

// The player drags the piece on while a ball is on its way to it.
TEST_F(BoosterTest, BallsNeverJumpToTheirPiece) {
    for (const auto& [booster, tap] : {std::pair(Magnet, 0), std::pair(Hook, 8)}) {
        SCOPED_TRACE(EnumName(booster));
        run.Load("v1;g=9,5;p=1:RE2@0,0;b=RE@8,0");
        // Holds on to the ball on the floor; the Ref turns false when the ball has landed and is
        // gone.
        const Ref<BallView> ball(*BallLayerController::Get().GetFieldBalls().front());
        boosters.Press(booster);
        Tap({tap, 0});
        // Waits until the ball is on its way, so that the drag moves its target by four cells in
        // mid-flight.
        run.stage.Run(0.8);
        run.Drag({{0, 0}, {0, 4}});
        ASSERT_TRUE(ball);
        glm::vec2 seen = BallLayerController::BallVisualCenter(*ball);
        // Besides telling whether the ball has landed, this compares its place with the one seen
        // before. Less than 0.6 cells between two looks counts as smooth.
        const auto hasLanded = [&] {
            if (!ball) return true;
            const glm::vec2 now = BallLayerController::BallVisualCenter(*ball);
            EXPECT_LT(glm::distance(seen, now), 0.6f * run.board->GetBoardContext().CellSize());
            seen = now;
            return false;
        };
        EXPECT_TRUE(run.stage.RunUntil(hasLanded, 4));
    }
}

TEST_F(BoosterTest, CanBeUsedWhileEarlierBallsAreOnTheirWay) {
    struct Case {
        const char* what;
        const char* level;
        std::vector<std::pair<BoosterType, int>> uses;  // with the tapped cells
    };
    // In the first row the magnet gathers 7 blues, 6 from the floor and 1 from the dispenser, for
    // a piece that shrinks meanwhile; the dispenser's red then fills it. In the second the hook
    // has the front red and the magnet the two behind, 3 in all. The yellow piece is left over in
    // both.
    const Case cases[] = {
        {"the piece shrinks before its balls arrive, and a dispenser fills it",
         "v1;g=10,1;e=3FE;p=3:RE1@1,0#BL7|1:YE1@9,0;d=BR@0,0(BL+RE);"
         "b=BL@3,0|BL@4,0|BL@5,0|BL@6,0|BL@7,0|BL@8,0",
         {{Magnet, 1}, {Blaster, 1}}},
        {"the claws haven't closed when the magnet takes the balls behind",
         "v1;g=7,1;e=3F;p=1:RE3@0,0|1:YE1@2,0;d=BL@6,0(RE+RE+RE)",
         {{Hook, 6}, {Magnet, 0}}},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        run.Load(each.level);
        for (const auto& [booster, tap] : each.uses) {
            boosters.Press(booster);
            Tap({tap, 0});
        }
        EXPECT_TRUE(run.stage.RunUntil([&] { return run.board->ActivePieces().size() == 1; }, 6));
        // No ball view may remain, neither lying on the board nor stuck in flight.
        EXPECT_TRUE(run.board->Object().FindAllBelow<BallView>(true).empty());
    }
}

// Random use of all three boosters loses no ball, and no piece waits for one in vain.
TEST_F(BoosterTest, RandomUseLosesNoBalls) {
    // Gives far more charges than the steps can use, so that running out doesn't end the test
    // early.
    for (const BoosterType type : AllBoosters) currencies.Add(NamesOf(type).charges, 500);
    int used = 0;
    const Subscription listening = boosters.OnBoosterUsed.Subscribe([&](BoosterType) { ++used; });
    const auto countCharges = [&] {
        return boosters.GetCount(Magnet) + boosters.GetCount(Hook) + boosters.GetCount(Blaster);
    };
    const int charges = countCharges();
    // Counts balls on the field and in dispensers. The balance with the needed ones is compared
    // only after a pause in which flights can end.
    const auto countBalls = [&] {
        int balls = int(BallLayerController::Get().GetFieldBalls().size());
        for (const auto& dispenser : run.board->GetLevelModel()->Dispensers()) balls += dispenser->Count();
        return balls;
    };
    const auto countNeeded = [&] {
        int needed = 0;
        // Pieces that needn't leave are left out, as no balls have to be there for them.
        for (const auto& piece : run.board->GetLevelModel()->Pieces())
            if (piece->MustLeave()) needed += piece->RemainingBalls();
        return needed;
    };
    // The fixed seed makes a failure repeatable with the same steps.
    Random chance(7);
    std::set<std::string> played;
    for (int step = 0; step < 700; ++step) {
        const auto pieces = run.board->GetLevelModel()->Pieces();
        const auto& balls = run.controller->CurrentLevelData().balls;
        glm::vec2 cell(0);
        // About three times in ten the target is the place where a ball lay at the start of the
        // level, otherwise the first cell of a piece. The ball may be gone by then, which gives
        // taps on empty cells too.
        if (!balls.empty() && chance.Chance(0.3f)) {
            cell = glm::vec2(chance.Pick(balls).position);
        } else if (!pieces.empty()) {
            const PieceModel& piece = *chance.Pick(pieces);
            cell = glm::vec2(piece.Position() + piece.Footprint().front());
        }
        // Of ten equal chances three press a booster, one drags, one waits, one may change the
        // level and the remaining four tap the target.
        switch (chance.Int(0, 9)) {
            case 0:
            case 1:
            case 2:
                boosters.Press(AllBoosters[std::size_t(chance.Int(0, 2))]);
                break;
            case 3:
                run.Drag({cell, cell + glm::vec2(chance.Int(-2, 2), chance.Int(-2, 2))});
                break;
            case 4:
                run.stage.Run(chance.Float(0, 2.5f));
                break;
            case 5:
                // The two chances are drawn independently, so a step may reset the level, go on to
                // the next, do both or do neither.
                if (chance.Chance(0.1f)) run.controller->ResetLevel();
                if (chance.Chance(0.3f)) run.controller->ForceNext();
                break;
            default:
                Tap(cell);
        }
        played.insert(run.controller->CurrentLevelId());
        // The checks run after every twentieth step, 35 times in all. In between, uses overlap
        // freely.
        if (step % 20 != 19) continue;
        // A waiting booster is cancelled first, then 6 seconds let earlier balls land before
        // anything is counted.
        boosters.CancelBooster();
        run.stage.Run(6);
        ASSERT_EQ(countBalls(), countNeeded())
            << "step " << step << " of " << run.controller->CurrentLevelId();
        for (const PieceView* piece : run.board->ActivePieces())
            ASSERT_FALSE(piece->HasPendingBallAnimations()) << "step " << step;
        // Spent charges must match the reported uses, so cancelled ones have cost nothing.
        ASSERT_EQ(charges - countCharges(), used);
    }
    // Guards against a run in which hardly anything happened and the checks above passed for that
    // reason.
    EXPECT_GT(used, 30);
    EXPECT_GT(played.size(), 10u);
}

// With neither charges nor enough coins the button is disabled, and it comes back once an ad can
// be offered.
TEST_F(BoosterTest, ButtonsWithoutChargesAndCoinsWaitForAnAd) {
    const auto button = Scenes::Get().FindAll<BoosterButtonView>().front()->Object().FindBelow<Button>();
    EXPECT_TRUE(button->IsInteractable());
    currencies.Remove(CurrencyIds::Magnet, boosters.GetCount(Magnet));
    EXPECT_FALSE(button->IsInteractable());
    TestAds::Get().fills = true;
    run.controller->ResetLevel();
    // The ad isn't there at once, so the button gets up to 5 seconds.
    EXPECT_TRUE(run.stage.RunUntil([&] { return button->IsInteractable(); }, 5));
}

// The Play button of the home screen covers the boosters.
TEST_F(BoosterTest, DoubleTapOnPlayBuysNothing) {
    // With no hooks but 1000 coins, a stray press on the button would buy one and show in the
    // balance.
    currencies.Remove(NamesOf(Hook).charges, boosters.GetCount(Hook));
    currencies.Add(CurrencyIds::Coins, 1000);
    const std::int64_t coins = currencies.GetBalance(CurrencyIds::Coins);
    run.controller->HandleHomeScreen();
    ASSERT_TRUE(run.WaitFor("home"));
    run.stage.Run(2);
    run.ClosePopups();
    const auto buttons = Scenes::Get().FindAll<BoosterButtonView>();
    const auto hook = std::ranges::find(buttons, Hook, [](const auto& button) { return button->Type(); });
    // This point lies on the booster's button and, on the home screen, on Play as well, so both
    // taps can use it.
    const glm::vec2 place = (*hook)->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.6f});
    run.stage.Tap(place);
    run.stage.Run(0.4);
    ASSERT_FALSE(run.IsOpen("home"));
    // The second tap falls 0.4 seconds after the first, when the home screen has just closed and
    // the booster's button lies open.
    run.stage.Tap(place);
    EXPECT_FALSE(boosters.Waiting());
    EXPECT_EQ(currencies.GetBalance(CurrencyIds::Coins), coins);
    run.stage.Run(1);
    // The protection must not last longer than needed: right after a reset the same tap has to
    // work.
    run.controller->ResetLevel();
    run.stage.Tap(place);
    EXPECT_EQ(boosters.Waiting(), Hook) << "a level that begins anew has no Play button to hit";
}

// The game's configuration, without a first gift of hooks and with an unknown one of blasters.
struct FaultyConfig final : IConfigProvider<SharedGameConfig> {
    explicit FaultyConfig(SharedGameConfigProvider& original) : _original(original) {}
    std::shared_ptr<const SharedGameConfig> GetConfig() override {
        const auto original = _original.GetConfig();
        // Passes the original through when there is none yet or when the fault has been switched
        // off.
        if (!original || isMended) return original;
        // The altered copy is made once and kept, so repeated calls return the same configuration.
        if (_faulty) return _faulty;
        std::vector<CurrencyConfigInfo> currencies;
        for (const auto& currency : original->currencies) {
            // The shared original is constant, so the currencies are copied and the copies
            // altered.
            currencies.push_back(*currency);
            if (currency->id == CurrencyIds::Blaster) currencies.back().initialReward = RewardId("lost");
            if (currency->id == CurrencyIds::Hook) currencies.back().initialReward = {};
        }
        SharedGameConfig config = *original;
        config.currencies = Library(std::move(currencies));
        return _faulty = std::make_shared<const SharedGameConfig>(std::move(config));
    }
    // Set by the test to let the real configuration through from then on.
    bool isMended = false;

private:
    SharedGameConfigProvider& _original;
    std::shared_ptr<const SharedGameConfig> _faulty;
};

}  // namespace

TEST(BoosterCharges, FirstGiftWaitsForAConfigurationThatHasIt) {
    BoardRun run([](ContainerBuilder& services) {
        // Registered under the interface, so services that ask for the configuration get the
        // faulty one, which in turn wraps the game's own provider.
        services.Add<FaultyConfig>().As<IConfigProvider<SharedGameConfig>>();
    });
    // The unknown reward is logged as an error, which has to be announced before it occurs.
    run.stage.ExpectError("The game configuration has no 'lost'");
    const auto count = [&](BoosterType type) { return run.Get<BoosterManager>().GetCount(type); };
    while (run.controller->DisplayLevelNumber() < 21) run.controller->ForceNext();
    // Neither hooks nor blasters are given, but for different reasons: one gift is absent, the
    // other can't be found.
    EXPECT_EQ(std::tuple(count(Magnet), count(Hook), count(Blaster)), std::tuple(2, 0, 0));
    run.Get<FaultyConfig>().isMended = true;
    run.controller->ForceNext();
    // Only the gift that couldn't be found is made up for. A booster configured without a gift
    // counts as done, so hooks stay at 0.
    EXPECT_EQ(std::tuple(count(Magnet), count(Hook), count(Blaster)), std::tuple(2, 0, 2));
}

// The cards for the three boosters follow one another, with the button to claim in a similar
// place. The second tap of a pair must not claim the next card unseen.
TEST(BoosterCards, DoubleTapsSkipNone) {
    BoardRun run;
    // Forgets which cards and tutorials were shown, so that they come up again on the way to level
    // 21.
    BoosterSaveService::ResetAll();
    while (run.controller->DisplayLevelNumber() < 21) run.controller->ForceNext();
    for (std::size_t card = 0; card < AllBoosters.size(); ++card) {
        ASSERT_TRUE(run.WaitFor("booster_unlock", 1)) << card;
        run.stage.Run(0.5);
        const auto texts = Scenes::Get().FindAll<LocalText>();
        const auto claim = std::ranges::find(texts, "claim", &LocalText::Term);
        // Stops before the iterator is used if the card has no such text.
        ASSERT_NE(claim, texts.end());
        const glm::vec2 place = (*claim)->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f});
        run.stage.Tap(place);
        run.stage.Run(0.2);
        // Comes 0.2 seconds after the first tap, while the card may still be closing.
        run.stage.Tap(place);
        run.stage.Run(0.3);
    }
    EXPECT_TRUE(run.WaitFor("booster_use"));
}

// Follows the first booster from its card through its tutorial. The tutorial counts as done when
// the booster is pressed, not when it is shown.
TEST(BoosterTutorial, FirstPressShowsTheTutorialOnceAndBlocksTheBoard) {
    BoardRun run;
    BoosterSaveService::ResetAll();
    while (run.controller->DisplayLevelNumber() < 7) run.controller->ForceNext();
    ASSERT_TRUE(run.WaitFor("booster_unlock"));
    run.stage.Run(1);
    EXPECT_TRUE(run.TapText("claim"));
    ASSERT_TRUE(run.WaitFor("booster_use"));
    run.stage.Run(1);
    run.stage.SavePicture("booster-use");
    EXPECT_TRUE(UITouches::IsOverUI(run.ScreenPosition({0, 0}))) << "the board takes no touches";

    // Leaving the level doesn't complete the tutorial, so it is shown again.
    run.controller->ResetLevel();
    run.stage.Run(1);
    ASSERT_TRUE(run.IsOpen("booster_use"));
    // This press completes the tutorial: it closes, and the magnet waits for a target as usual.
    run.Get<BoosterManager>().Press(Magnet);
    run.stage.Run(1);
    EXPECT_FALSE(run.IsOpen("booster_use"));
    EXPECT_EQ(run.Get<BoosterManager>().Waiting(), Magnet);
    run.controller->ResetLevel();
    run.stage.Run(1);
    EXPECT_FALSE(run.IsOpen("booster_use"));
    // The tutorial held back input to the board, and that hold must be gone as well.
    EXPECT_FALSE(run.Get<BoardInput>().IsHeld());
}

// Repeats the tutorial on three screens of different proportions with a banner showing.
TEST(BoosterTutorial, NoBannerCoversItsHand) {
    for (const glm::vec2 screen : {glm::vec2(720, 1280), {1080, 2640}, {1536, 2048}}) {
        BoardRun run;
        Device::Get().SetScreen(screen);
        // Ads must be available before the levels are skipped, so that a banner is up by level 20.
        TestAds::Get().fills = true;
        while (run.controller->DisplayLevelNumber() < 20) run.controller->ForceNext();
        run.stage.Run(2);
        const auto& network = run.Get<TestAdNetwork>();
        EXPECT_TRUE(network.IsViewSeen(AdFormat::Banner));
        BoosterSaveService::ResetAll();
        // Marks the card and tutorial of the other two boosters as seen, so that level 21 brings
        // up those of the blaster.
        for (const BoosterType type : {Magnet, Hook}) {
            BoosterSaveService::MarkUnlockPopupShown(type);
            BoosterSaveService::MarkUseTutorialShown(type);
        }
        run.controller->ForceNext();
        ASSERT_TRUE(run.WaitFor("booster_unlock"));
        run.stage.Run(1);
        EXPECT_TRUE(run.TapText("claim"));
        ASSERT_TRUE(run.WaitFor("booster_use"));
        run.stage.Run(1);
        run.stage.SavePicture(fmt::format("booster-use-{}", screen.y));
        // The banner has to be there during the tutorial too, or the comparison below would prove
        // nothing.
        EXPECT_TRUE(network.IsViewSeen(AdFormat::Banner));
        const SceneObject& button = Scenes::Get().FindAll<BoosterButtonView>().back()->Object();
        const SceneObject& hand = button.FindBelow<UITweenFade>()->Object();
        // The hand's {0, 0} corner must have the larger y, so the hand doesn't reach beyond its
        // button on that side.
        EXPECT_GT(hand.Find<UIRect>()->ScreenPoint({0, 0}).y, button.Find<UIRect>()->ScreenPoint({0, 0}).y);
    }
}

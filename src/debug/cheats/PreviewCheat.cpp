/*
 * Adds buttons that show cards, timers, popups and effects without the play that normally leads to
 * them. Sequences of cards run as tasks that wait for one card before they show the next, while
 * the other previews act at once on the scene or its services. Where something needed is looked up
 * and not found, the preview mostly ends early without an error.
 */
#include "ads-analytics/ads/AdsService.h"
#include "boosters/BoosterViews.h"
#include "core-play/level/GameController.h"
#include "core-play/level/GameplayConfigService.h"
#include "debug/cheats/GameServices.h"
#include "debug/overlay/DebugToolBuilder.h"
#include "events/missions/DailyMissionsService.h"
#include "events/season/SeasonCounterView.h"
#include "events/season/SeasonService.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/chests/ChestOverlay.h"
#include "screens/hud/StarsProgressBar.h"
#include "screens/tutorials/FeatureTutorials.h"
#include "ui-framework/navigation/Navigation.h"

constexpr std::string_view Cheat = "PreviewCheat";

// Shows all cards and leaves none marked as seen. The service is looked up for each card, as the scene may
// end meanwhile.
static Task<> ShowTutorials() {
    // Clears the marks first, so the run starts as if no card had been seen, and again at the end,
    // because showing the cards may have set them.
    FeatureTutorialSaveService::ResetAll();
    for (const auto& [type, name] : EnumNames<FeatureTutorialType>)
        if (auto* const tutorials = FindInGame<FeatureTutorialManager>(Cheat))
            co_await tutorials->ShowTutorial(type, true);
    FeatureTutorialSaveService::ResetAll();
}

// Shows the cards one after another. The marks are cleared in a loop of their own after the last
// card, so this happens even if the cards could not be found.
static Task<> ShowBoosters() {
    for (const BoosterType type : AllBoosters)
        if (auto* const cards = FindInGame<BoosterUnlockCards>(Cheat)) co_await cards->ShowSingle(type);
    for (const BoosterType type : AllBoosters) BoosterSaveService::ClearUnlockPopupShown(type);
}

// Restarts the level with a one-minute timer. Restarting it again removes the timer.
static void PlayAgainstTime() {
    auto* const game = Scenes::Get().Find<GameController>(true);
    // This is a copy of the level, or empty without a game or a level. The one-minute duration is
    // set on the copy, which LoadLevel then takes over.
    auto level = game ? game->CurrentLevel() : std::nullopt;
    if (!level) return;
    // Timer mode is switched on before the level is loaded with its new duration.
    Scenes::Get().Services().Get<GameplayConfigService>().SetLevelTimerModeFromRemote(true);
    level->duration = 60;
    game->LoadLevel(std::move(*level));
}

// The bar is empty after twice the duration.
static void PlayStarTimer() {
    auto* const stars = Scenes::Get().Find<StarsProgressBar>(true);
    if (!stars) return;
    // The bar may be hidden at this moment, so it is switched on before it is reset and started.
    // With the 10 given below it takes 20 to run empty.
    stars->Object().SetActive(true);
    stars->ResetForLevel(10);
    stars->Begin();
}

static void FlySeasonToken() {
    // Null if there is no season to present; the flyout then still plays, with an empty sprite.
    const auto* season = Scenes::Get().Services().Get<SeasonService>().Presentation();
    PlayStandaloneSeasonRewardFlyout(GetDebugSeasonFlyStartPosition(),
                                     season ? Sprite(season->token) : Sprite());
}

// Shows the reward of the season's next tier without claiming it.
static void PresentSeasonMilestone() {
    auto* const season = FindInGame<SeasonService>(Cheat);
    // Covers two cases with one check: no service, which FindInGame has already logged, and a
    // service without a season to present.
    const SeasonPresentationEntry* const look = season ? season->Presentation() : nullptr;
    if (!look) return;
    const SeasonPassMilestoneProgress pass = season->Pass();
    // Without a next tier this asks for tier 0, and the check below decides whether there is
    // anything to show.
    const auto milestone = pass.MilestoneOfTier(pass.NextTier().value_or(0));
    // Only a milestone meant for the full screen opens the popup. For others the log tells which
    // claims and reward led to the refusal.
    if (!milestone.ShouldPlayFullscreen())
        return Log::Warning("[SeasonDebugFX] fx.ShouldPlayFullscreen=false (mask={}, rewardId={}).",
                            milestone.newClaimsMask, milestone.primaryRewardId.ToString());
    Log::Message("[SeasonDebugFX] PresentSeasonPass (debug): parent={}.", EnumName(ViewLayer::Milestone));
    Log::Message("[SeasonDebugFX] PresentSeasonPass (debug).");
    Resolver& services = Scenes::Get().Services();
    services.Get<Navigation>().OpenPopup(
        SeasonMilestoneViewId,
        SeasonPassPresentationContext{
            .rewards = services.Get<RewardService>().GetRewardsOrNone(milestone.primaryRewardId),
            .token = look->token,
            .light = look->tones.light});
}

static const DebugPage page([](DebugToolBuilder& tools) {
    tools.Group("Look At", "More", 1)
        .AddClosingButton("All Tutorials", [] { ShowTutorials().Forget(); })
        .AddClosingButton("All Booster Cards", [] { ShowBoosters().Forget(); })
        .AddClosingButton("Mediation Debugger",
                          [] { Scenes::Get().Services().Get<AdsService>().ShowMediationDebugger(); })
        .AddClosingButton("Level Against Time", PlayAgainstTime)
        .AddClosingButton("Star Timer", PlayStarTimer)
        .AddClosingButton(
            "Mission Toast",
            [] { Scenes::Get().Services().Get<DailyMissionsService>().DebugSimulateMissionReadyToClaim(); })
        .AddClosingButton("Season Milestone", PresentSeasonMilestone)
        .AddClosingButton("Season Token", FlySeasonToken);
});

/*
 * Holds the two visible steps that close a won progression level: the win popup, then the home
 * screen. The first awaits its popup and lets the sequence go on, the second ends it. Both do
 * nothing in other modes. They share no state directly; the home step prepares the entry state
 * that the home screen reads.
 */
#pragma once

#include "SharedCode/Configs/GeneralConfig.h"
#include "app/level-end/GameEndSteps.h"
#include "core-play/level/GameEndCommand.h"
#include "engine/core/Kept.h"
#include "framework/config/IConfigProvider.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "screens/home/HomeEntry.h"
#include "screens/home/HomeScreen.h"
#include "screens/win/WinScreen.h"
#include "ui-framework/navigation/Navigation.h"

class WinScreenStep final : public IGameEndFlowStep, public Kept {
public:
    WinScreenStep(Navigation& navigation, ILevelProgressionService& levels, IFeaturesModel& features,
                  IConfigProvider<GeneralConfig>& general)
        : _navigation(navigation), _levels(levels), _features(features), _general(general) {}

    Task<GameEndFlowStepResult> ExecuteAsync(GameEndCommand command) override {
        // Kept in a local for the whole call. If there is no config, no popup opens and the
        // sequence simply continues.
        const auto general = _general.GetConfig();
        if (command.mode == GameMode::LevelProgression && general)
            co_await _navigation.OpenPopupAsync(
                general->endGameFlowWithRewards ? WinViewId : PlainWinViewId,
                WinScreenModel{.completedLevel = _levels.GetCurrentLevelNumber() - 1,
                               .leavesRewardsForHome = IsLobbyOpen(_features)});
        // Doesn't abort, so that a later step can open the next level or the home screen.
        co_return GameEndFlowStepResult();
    }

private:
    Navigation& _navigation;
    ILevelProgressionService& _levels;
    IFeaturesModel& _features;
    IConfigProvider<GeneralConfig>& _general;
};

// Opens the home screen after a won level. Reached only if it is unlocked.
class HomeScreenStep final : public IGameEndFlowStep, public Kept {
public:
    HomeScreenStep(Navigation& navigation, HomeScreenEntryState& entry)
        : _navigation(navigation), _entry(entry) {}

    Task<GameEndFlowStepResult> ExecuteAsync(GameEndCommand command) override {
        if (command.mode != GameMode::LevelProgression) co_return GameEndFlowStepResult();
        // Both marks are set before the screen opens, so that they are in place when it reads
        // them.
        _entry.MarkLevelCompleted();
        _entry.SuppressNextFadeIn();  // the win screen still fades out above it
        _navigation.OpenScreen(HomeViewId);
        // Steps registered behind this one don't run after a progression win.
        co_return GameEndFlowStepResult{.abortSequence = true};
    }

private:
    Navigation& _navigation;
    HomeScreenEntryState& _entry;
};

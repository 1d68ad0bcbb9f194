#pragma once

#include "engine/core/EventListener.h"
#include "engine/draw/Sprite.h"
#include "events/season/SeasonEventConfig.h"
#include "events/season/SeasonPassMilestoneProgress.h"
#include "framework/app/IInitializableService.h"
#include "framework/time/DateTime.h"

#include <glm/vec2.hpp>

class BallInFlight;
class BallView;
class CollectionFeatureToggles;
class StatsService;

struct SeasonLevelOutcome {
    int tokens = 0;
    int bonusCoins = 0;  // only logged, never granted
    std::int64_t wallet = 0;
};

// The current season and its tokens in the current level. A season lasts a week, device time; the next one
// starts with the first refresh after its end.
class SeasonService final : public IInitializableService, public EventListener {
public:
    SeasonService(SeasonEventConfig config, CollectionFeatureToggles& features, const StatsService& stats);

    void Initialize() override { Refresh(); }
    // Starts the next season if the current one has ended.
    void Refresh();

    // Call BeginLevel() before the board is built, and PlaceTokens() once its balls exist.
    void BeginLevel(int levelNumber);
    void PlaceTokens(const LevelData& level);
    Event<> OnLevelBegan;  // raised after the tokens are placed

    // Whether the current level can have tokens.
    bool IsSeasonCollectionUnlockedThisLevel() const { return _isLevelUnlocked; }
    // Raised when a piece takes a ball with a token: how many were collected in this level, how many it has,
    // and where the token is on the board. The second one adds its picture.
    Event<int, int, glm::vec2> OnTokenCollectedVisual;
    Event<int, int, glm::vec2, Sprite> OnTokenCollectedVisualWithIcon;
    // The same moment. The token is removed from the ball after the event.
    Event<BallView&> OnTokenLeavesBall;
    int CollectedThisLevel() const { return _collected; }
    int ProgressCapThisLevel() const { return _cap; }
    float Progress() const;

    // Adds the collected tokens to the wallet. Call once per won level.
    SeasonLevelOutcome FinalizeSuccessfulLevel();

    const SeasonEventConfig& Config() const { return _config; }
    // nullptr while seasons are disabled.
    const SeasonPresentationEntry* Presentation() const { return _presentation; }
    int Index() const { return _index; }
    SeasonPassMilestoneProgress Pass() const { return {_config, _index}; }
    std::int64_t Wallet() const;
    DateTime SeasonEndsAtLocal() const { return _startedAt + _config.Duration(); }
    TimeSpan TimeLeft() const;

private:
    bool HasTokens() const;
    void Collect(const BallInFlight& flight);
    void GiveTokensByChance();

    SeasonEventConfig _config;
    CollectionFeatureToggles& _features;
    const StatsService& _stats;
    const SeasonPresentationEntry* _presentation = nullptr;
    int _index = 0;
    DateTime _startedAt{0, DateTime::Kind::Local};
    int _collected = 0, _cap = 1;
    bool _isLevelUnlocked = false;
};

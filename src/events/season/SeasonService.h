#pragma once

#include "engine/core/EventListener.h"
#include "events/season/SeasonConfig.h"
#include "events/season/SeasonPass.h"
#include "framework/app/IInitializableService.h"
#include "framework/time/DateTime.h"

class BallInFlight;
class BallView;
class CollectionFeatureToggles;
class StatsService;

// What a won level adds to the season.
struct SeasonLevelOutcome {
    int tokens = 0;
    int bonusCoins = 0;  // nobody pays it: it is told in the log
    std::int64_t wallet = 0;
};

// The season that runs now, and its tokens in the level that is played. A season lasts a week by the device's
// date; the next one begins when the player comes back after its end.
class SeasonService final : public IInitializableService, public EventListener {
public:
    SeasonService(SeasonConfig config, CollectionFeatureToggles& features, const StatsService& stats);

    void Initialize() override { Refresh(); }
    // Begins the next season when this one is over.
    void Refresh();

    // Settled before the level's board is built; the tokens are given out once its balls lie there.
    void BeginLevel(int levelNumber);
    void PlaceTokens(const LevelData& level);
    Event<> OnLevelBegan;  // its tokens are placed

    // Whether this level has tokens.
    bool IsLevelUnlocked() const { return _isLevelUnlocked; }
    // A piece has taken a ball. Its token still sits on it, and goes with this event.
    Event<BallView&> OnTokenCollected;
    int CollectedTokens() const { return _collected; }
    int TokensInLevel() const { return _cap; }
    float Progress() const;

    // Once for each won level.
    SeasonLevelOutcome FinishLevel();

    const SeasonConfig& Config() const { return _config; }
    // None while there are no seasons.
    const SeasonPresentation* Presentation() const { return _presentation; }
    int Index() const { return _index; }
    SeasonPass Pass() const { return {_config, _index}; }
    std::int64_t Wallet() const;
    DateTime EndsAt() const { return _startedAt + _config.Duration(); }
    TimeSpan TimeLeft() const;

private:
    bool HasTokens() const;
    void Collect(const BallInFlight& flight);
    void GiveTokensByChance();

    SeasonConfig _config;
    CollectionFeatureToggles& _features;
    const StatsService& _stats;
    const SeasonPresentation* _presentation = nullptr;
    int _index = 0;
    DateTime _startedAt{0, DateTime::Kind::Local};
    int _collected = 0, _cap = 1;
    bool _isLevelUnlocked = false;
};

/*
 * Keeps the season's clock and carries tokens from the board to the wallet. Refresh restores the
 * stored season or moves on to the next, then lets the pass clear what is out of date. In a level,
 * BeginLevel resets the counters and decides whether tokens count, PlaceTokens sets the cap, and
 * Collect follows the balls taken in flight. The count reaches the wallet only through
 * FinalizeSuccessfulLevel, so the tokens of a level that doesn't get there are dropped by the next
 * BeginLevel.
 */
#include "events/season/SeasonService.h"

#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "core-play/drag/BallInFlight.h"
#include "engine/core/Random.h"
#include "engine/core/Strings.h"
#include "engine/device/Preferences.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "events/season/CollectionFeatureToggles.h"
#include "framework/app/StatsService.h"

#include <algorithm>

constexpr std::string_view IndexKey = "_runtime_idx", StartKey = "_runtime_start_ticks";
constexpr TimeSpan MaxAhead = 24h;  // allows for changes of time zone

SeasonService::SeasonService(SeasonEventConfig config, CollectionFeatureToggles& features,
                             const StatsService& stats)
    : _config(std::move(config)), _features(features), _stats(stats) {
    Listen(BallFlights::Get().OnTaken, &SeasonService::Collect);
}

bool SeasonService::HasTokens() const {
    return _config.isEnabled && _features.SeasonCollectiblesEnabled();
}

// nullopt if the value is invalid or too far in the future.
static std::optional<DateTime> ReadStart(const std::string& text, DateTime now) {
    const auto ticks = TryParse<std::int64_t>(text);
    if (!ticks || *ticks < 0) return std::nullopt;
    const DateTime start(*ticks, DateTime::Kind::Local);
    return start <= now + MaxAhead ? std::optional(start) : std::nullopt;
}

// Advances by one season only, however long the player was away.
void SeasonService::Refresh() {
    _presentation = nullptr;
    if (!_config.isEnabled) return;
    const DateTime now = DateTime::Now();
    const int count = int(_config.catalog.entries.size());
    // The start moves to now with each refresh. Nothing is stored and the pass isn't aligned.
    if (count == 0) {  // the fallback never ends
        _index = 0;
        _startedAt = now;
        _presentation = &_config.catalog.fallback;
        return;
    }
    Preferences& stored = Preferences::Get();
    const std::string indexKey = _config.KeyOf(IndexKey), startKey = _config.KeyOf(StartKey);

    const bool isKnown = stored.Has(indexKey) && stored.Has(startKey);
    // The catalog may have become shorter than the stored index: 7 with 5 entries becomes 4. The
    // clamp is done in 64 bits, before the value is narrowed to int.
    _index = isKnown ? int(std::clamp<std::int64_t>(stored.GetInt(indexKey), 0, count - 1)) : 0;
    const auto start = isKnown ? ReadStart(stored.GetText(startKey), now) : std::nullopt;
    // A start that can't be used restarts the time of the same season; the index is kept.
    _startedAt = start.value_or(now);
    const bool isOver = now >= SeasonEndsAtLocal();
    if (isOver) {
        _index = (_index + 1) % count;
        _startedAt = now;
    }
    // A season change is stored in any case. A start that was merely assumed is stored only if
    // IsBeforeInstall() is false; until then, each refresh begins from now again.
    if (isOver || (!start && !_stats.IsBeforeInstall())) {
        stored.SetInt(indexKey, _index);
        stored.SetText(startKey, std::to_string(_startedAt.Ticks()));
    }
    _presentation = &_config.catalog.Get(_index);
    // Comes after the index is final, because Pass() is built from it.
    Pass().Align(isOver);
}

void SeasonService::BeginLevel(int levelNumber) {
    _collected = 0;
    _cap = 1;
    _isLevelUnlocked = HasTokens() && levelNumber >= _config.firstLevel;
    _presentation = nullptr;
    // Also runs for levels below the first one with tokens, so the season moves on there too.
    if (HasTokens()) Refresh();
}

void SeasonService::PlaceTokens(const LevelData& level) {
    if (HasTokens()) {
        int tokens = 0;
        if (_isLevelUnlocked && _config.drawsBalls) {
            GiveTokensByChance();
            const BallLayerController& balls = BallLayerController::Get();
            // Counts what the balls really carry. Dispenser balls are included, although
            // GiveTokensByChance deals only to the field.
            tokens = int(std::ranges::count_if(balls.GetFieldBalls(), &BallView::HasSeasonToken) +
                         std::ranges::count_if(balls.GetDispenserBalls(), &BallView::HasSeasonToken));
        } else if (_isLevelUnlocked) {
            tokens = SeasonEventConfig::CountStarBalls(level);
        }
        // Never below 1, as Progress() divides by it.
        _cap = std::max(tokens < 1 ? _config.capWithoutTokens : tokens, 1);
    }
    OnLevelBegan();
}

void SeasonService::GiveTokensByChance() {
    std::vector<BallView*> balls = BallLayerController::Get().GetFieldBalls();
    int left = _config.DrawTokenCount(int(balls.size()));
    Random::Get().Shuffle(balls);
    // Once `left` is used up, the remaining balls get an empty sprite, which also removes a token
    // they had before.
    for (BallView* ball : balls) ball->SetSeasonToken(left-- > 0 ? Sprite(_presentation->token) : Sprite());
}

void SeasonService::Collect(const BallInFlight& flight) {
    BallView* ball = flight.Ball();
    if (!ball || !ball->HasSeasonToken() || !_isLevelUnlocked) return;
    ++_collected;
    // The place and the sprite are read while the ball still has its token. It is removed last,
    // after the listeners have run.
    const glm::vec2 place(ball->SeasonToken().Object().WorldPosition());
    OnTokenCollectedVisual(_collected, _cap, place);
    OnTokenCollectedVisualWithIcon(_collected, _cap, place, ball->SeasonToken().GetSprite());
    OnTokenLeavesBall(*ball);
    ball->SetSeasonToken({});
}

float SeasonService::Progress() const {
    return std::clamp(float(_collected) / float(_cap), 0.0f, 1.0f);
}

std::int64_t SeasonService::Wallet() const {
    return _config.walletKey.empty() ? 0 : Preferences::Get().GetCount(_config.walletKey);
}

SeasonLevelOutcome SeasonService::FinalizeSuccessfulLevel() {
    // If tokens were switched off during the level, the count is reported but not added to the
    // wallet.
    if (!HasTokens()) return {.tokens = _collected, .wallet = Wallet()};
    if (_collected > 0 && !_config.walletKey.empty())
        Preferences::Get().SetInt(_config.walletKey, Wallet() + _collected);
    // The wallet is read again after the write, so the outcome has the new balance.
    return {_collected, _config.EvaluateEndLevelBonus(_collected), Wallet()};
}

TimeSpan SeasonService::TimeLeft() const {
    // Zero while an ended season waits for its next refresh.
    return std::max(SeasonEndsAtLocal() - DateTime::Now(), TimeSpan{});
}

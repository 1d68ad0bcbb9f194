/*
 * Keeps the player's level number and finds the levels around it. Lookups prefer the stored window
 * from the backend and fall back to the baked levels of the game configuration. Changing the level
 * or starting a session sends the progress and the extent of the stored window to the backend,
 * whose response may replace the window. Nothing waits for that response: until it comes, lookups
 * work with what is on the device.
 */
#include "liveops/levels/LevelProgressionService.h"

#include "SharedCode/Configs/SharedGameConfig.h"
#include "SharedCode/StoredRecords.h"
#include "outside/liveops/VantricClient.h"

namespace {

constexpr std::size_t UpcomingLevelsCount = 10, PreviousLevelsCount = 5;
constexpr int LastLevel = 1'000'000;  // limits the level number in case the file is corrupt

// A file can hold a null record, which is replaced by the default.
template <class T>
const T& Stored(IStorage<std::shared_ptr<const T>>& storage) {
    if (!storage.Load()) storage.Clear();
    return *storage.Load();
}

// Cuts `to` down to the size, but `from` must already lie within the list and not after the end of
// the slice.
LevelInfos Slice(const LevelInfos& levels, std::size_t from, std::size_t to) {
    return LevelInfos(levels.begin() + static_cast<std::ptrdiff_t>(from),
                      levels.begin() + static_cast<std::ptrdiff_t>(std::min(to, levels.size())));
}

LevelInfos LastBefore(const LevelInfos& levels, std::size_t end) {
    // Limits the count before subtracting, because an unsigned index can't go below zero: end 3
    // gives levels 0 to 2, end 8 gives 3 to 7.
    return Slice(levels, end - std::min(end, PreviousLevelsCount), end);
}

}  // namespace

LevelProgressionService::LevelProgressionService(std::string_view folder, StorageFactory& storages,
                                                 IConfigProvider<SharedGameConfig>& gameConfig,
                                                 VantricClient& client)
    : _progressionState(storages.Create(
          std::string(folder) + "/progress_state",
          std::make_shared<const LevelProgressionState>(LevelProgressionState{.currentLevelNumber = 1}))),
      _latestLevelsData(storages.Create(std::string(folder) + "/cached_levels",
                                        std::make_shared<const LevelProgressionLevelsData>())),
      _gameConfig(gameConfig),
      _client(client),
      _listening(client.Listen(this, &LevelProgressionService::OnLevelsResponse)) {}

const LevelProgressionState& LevelProgressionService::State() const {
    return Stored(*_progressionState);
}

const LevelProgressionLevelsData& LevelProgressionService::Window() const {
    return Stored(*_latestLevelsData);
}

int LevelProgressionService::GetCurrentLevelNumber() const {
    return std::clamp(State().currentLevelNumber, 1, LastLevel);
}

void LevelProgressionService::SetLevelCompleted() {
    // Starts from the clamped number, so a corrupt value is repaired here and the addition can't
    // overflow. At the limit, 1000001 is stored and read back as 1000000.
    SetCurrentLevelNumber(GetCurrentLevelNumber() + 1);
}

void LevelProgressionService::SetCurrentLevelNumber(int number) {
    // Saved before syncing, because the request is built from the stored state.
    _progressionState->Save(std::make_shared<const LevelProgressionState>(LevelProgressionState{number}));
    SyncLevels();
}

// A no-op without a session: the start of the next one syncs again.
void LevelProgressionService::SyncLevels() {
    const LevelProgressionLevelsData& window = Window();
    LevelProgressionLevelsRequest request;
    request.levelProgressionState = std::make_shared<const LevelProgressionState>(State());
    // Without a window the two fields keep their defaults. Otherwise they tell the backend which
    // levels the device already has.
    if (window.levels) {
        request.cachedLevelFromIndex = window.levelFromIndex;
        request.cachedLevelCount = static_cast<int>(window.levels->size());
    }
    _client.SendMessage(std::move(request));
}

// A window that starts before the stored one may answer an outdated request. It is used only if the player's
// level lies before the stored window, for example after losing the progress file.
void LevelProgressionService::OnLevelsResponse(const LevelProgressionLevelsResponse& response) {
    // With a stored window from index 20, one from 20 or later replaces it. One from 10 is ignored
    // while the player is at index 25, but accepted at 15.
    const int from = Window().levelFromIndex;
    if (response.data && (response.data->levelFromIndex >= from || State().CurrentLevelIndex() < from))
        _latestLevelsData->Save(response.data);
}

const LevelInfos& LevelProgressionService::BakedLevels() {
    static const LevelInfos none;
    if (_bakedLevels) return *_bakedLevels;
    // Nothing is cached while the configuration is missing, so a later call tries again. Once the
    // list is built, it stays the same for the life of the service, even if the configuration
    // changes.
    const auto config = _gameConfig.GetConfig();
    if (!config) return none;
    _bakedLevels.emplace();
    // Joins the levels of all progressions into one list, in which the player's level index is the
    // position.
    for (const auto& progression : config->levelProgression)
        for (const auto& level : progression->bakedLevels.value_or(LevelInfos()))
            if (level) _bakedLevels->push_back(level);
    return *_bakedLevels;
}

std::optional<LevelProgressionService::Row> LevelProgressionService::RowWithCurrentLevel() {
    const int index = State().CurrentLevelIndex();
    const LevelProgressionLevelsData& window = Window();
    if (window.levels && index >= window.levelFromIndex) {
        // The wider type keeps the subtraction from overflowing if the stored start index is
        // extreme.
        const auto place = static_cast<std::size_t>(std::int64_t(index) - window.levelFromIndex);
        // A level that is past the end of the window or null in it falls through to the baked
        // levels.
        if (place < window.levels->size() && (*window.levels)[place]) return Row{*window.levels, place};
    }
    const LevelInfos& baked = BakedLevels();
    // A negative index would become a huge unsigned value and fail the size check, so it needs no
    // test of its own.
    const auto place = static_cast<std::size_t>(index);
    if (place < baked.size()) return Row{baked, place};
    return std::nullopt;
}

ILevelProgressionService::Level LevelProgressionService::GetCurrentLevelData() {
    const auto row = RowWithCurrentLevel();
    if (!row) return Level::Failure(LevelError::LevelNotCached);
    return Level::Success(row->levels[row->current]);
}

ILevelProgressionService::Level LevelProgressionService::GetBakedLevelData() {
    // Skips the window on purpose, even when it holds the level.
    const auto place = static_cast<std::size_t>(State().CurrentLevelIndex());
    if (place >= BakedLevels().size()) return Level::Failure(LevelError::LevelNotCached);
    return Level::Success(BakedLevels()[place]);
}

ILevelProgressionService::Levels LevelProgressionService::GetUpcomingLevels() {
    const auto row = RowWithCurrentLevel();
    if (!row) return Levels::Failure(LevelError::LevelNotCached);
    // The levels come from a single source. With a window of indexes 20 to 29 and the player at
    // 27, the result is three levels, with no baked ones added.
    return Levels::Success(Slice(row->levels, row->current, row->current + UpcomingLevelsCount));
}

ILevelProgressionService::Levels LevelProgressionService::GetPreviousLevels() {
    const int index = State().CurrentLevelIndex();
    const LevelProgressionLevelsData& window = Window();
    // At the first level of the window there is nothing before it in there, so the baked levels
    // are used.
    if (window.levels && !window.levels->empty() && index > window.levelFromIndex) {
        // With a window from index 20 and the player at 23 this is 3, which gives the levels 20 to
        // 22.
        const auto before = static_cast<std::size_t>(std::int64_t(index) - window.levelFromIndex);
        return Levels::Success(LastBefore(*window.levels, std::min(before, window.levels->size())));
    }
    const LevelInfos& baked = BakedLevels();
    const std::size_t before = std::min(static_cast<std::size_t>(index), baked.size());
    // Applies at the very first level, and also when there are no baked levels to fall back on.
    if (before == 0) return Levels::Failure(LevelError::LevelNotCached);
    return Levels::Success(LastBefore(baked, before));
}

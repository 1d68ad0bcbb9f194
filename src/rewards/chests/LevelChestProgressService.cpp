/*
 * Counts wins towards a chest, and rolls and pays a reward for each chest that fills up. The
 * progress lives only in the preferences: each call loads it afresh and writes it back, with no
 * copy in memory. ProcessWin does the whole round and returns a model of what happened for the
 * screen to show, while Grant is the single way to pay, shared with the extra rewards.
 */
#include "rewards/chests/LevelChestProgressService.h"

#include "engine/core/ClampedCount.h"
#include "engine/core/Random.h"
#include "engine/device/Preferences.h"
#include "framework/json/WholeJson.h"
#include "framework/records/Record.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/RewardHandler.h"

#include <algorithm>

constexpr std::string_view SaveKey = "level-chest-data";
constexpr int MaxLevels = 100;  // limit for the stored progress, unless the chest needs more

namespace {

struct LevelChestPersistentData {
    int currentChestLevels = 0;
    int lastLevelWhichOpenedLevelChest = 0;

    RECORD(LevelChestPersistentData, (currentChestLevels), (lastLevelWhichOpenedLevelChest))
};

LevelChestPersistentData Load(int required) {
    const std::string text = Preferences::Get().GetText(SaveKey);
    if (text.empty()) return {};
    const auto stored = Json::Deserialize<LevelChestPersistentData>(text);
    // Unreadable data counts as no progress. The cap rises with the requirement, so a chest that
    // needs 150 levels can still be filled.
    LevelChestPersistentData data = stored ? stored.Value() : LevelChestPersistentData();
    data.currentChestLevels = ClampedCount(data.currentChestLevels, std::max(MaxLevels, required));
    return data;
}

void Save(const LevelChestPersistentData& data) {
    Preferences::Get().SetText(SaveKey, Json::SerializeWhole(data));
}

}  // namespace

int LevelChestProgressService::CurrentChestLevels() const {
    return Load(_properties.requiredAmountToOpen).currentChestLevels;
}

void LevelChestProgressService::SetCurrentChestLevels(int levels) {
    // Loads first to keep the level of the last opened chest. The new value is capped only when it
    // is next loaded.
    LevelChestPersistentData data = Load(_properties.requiredAmountToOpen);
    data.currentChestLevels = levels;
    Save(data);
}

RewardId LevelChestProgressService::RollRewardId() const {
    const auto& ids = _properties.rewardIds;
    return ids.empty() ? RewardId() : Random::Get().Pick(ids);
}

bool LevelChestProgressService::Grant(const RewardId& id, LevelChestScreenModel& model) {
    // An empty id comes from an empty pool. The model is filled only after the payment succeeded,
    // so it lists nothing that wasn't paid.
    if (!id) return false;
    const auto rewards = _rewards.GetRewardsOrNone(id);
    if (rewards.empty() || !_rewardHandler.Grant(rewards, 1)) return false;
    model.grantedRewardIds.push_back(id);
    model.grantedRewards.insert(model.grantedRewards.end(), rewards.begin(), rewards.end());
    return true;
}

LevelChestScreenModel LevelChestProgressService::ProcessWin(int levelsCompleted) {
    if (!_properties.isEnabled || levelsCompleted < _properties.minimumLevelsCompleted) return {};
    // At least 1, or the loop below would never end.
    LevelChestScreenModel model{.showUi = true, .required = std::max(_properties.requiredAmountToOpen, 1)};
    LevelChestPersistentData data = Load(model.required);
    model.progressBefore = data.currentChestLevels;
    model.progressAfterOneWin = model.progressBefore + 1;
    model.openedThisWin = model.progressAfterOneWin >= model.required;
    data.currentChestLevels = model.progressAfterOneWin;
    // A chest counts as opened even if its reward can't be granted.
    while (data.currentChestLevels >= model.required) {
        // What is left over counts towards the next chest. With 5 required, a stored 4 becomes 5,
        // opens one chest and leaves 0; a stored 12 becomes 13, opens two and leaves 3.
        data.currentChestLevels -= model.required;
        data.lastLevelWhichOpenedLevelChest = levelsCompleted;
        Grant(RollRewardId(), model);
    }
    // Saved before OnProgress, so that whoever reads the progress there gets the new value.
    Save(data);
    model.progressFinal = data.currentChestLevels;
    OnProgress();
    return model;
}

void LevelChestProgressService::GrantExtraRewards(const std::vector<RewardId>& ids) {
    // Only collects what Grant reports and is then dropped. An id that can't be paid is skipped, a
    // repeated one is paid again, and the chest's progress stays as it is.
    LevelChestScreenModel paid;
    for (const RewardId& id : ids) Grant(id, paid);
}

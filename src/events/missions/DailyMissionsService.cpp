/*
 * Keeps one day of missions, points and chests, and stores it in the preferences. Reports pass
 * through EnsureRolledForToday() and Advance(), which raises progress and announces missions that
 * become ready; TryClaim() turns those into points, and points make chests ready for
 * TryOpenMilestone(). A new day replaces the object behind _day instead of changing it, so
 * claiming and opening keep their own pointer and compare it with _day after raising events.
 * Claims, opened chests, level reports and new days are saved at once, while other progress only
 * sets _isUnsaved until the next save.
 */
#include "events/missions/DailyMissionsService.h"

#include "ads-analytics/AnalyticsManager.h"
#include "core-play/level/ProgressSaveService.h"
#include "engine/core/ClampedCount.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/device/Preferences.h"
#include "framework/json/WholeJson.h"
#include "liveops/rewards/RewardService.h"

#include <numeric>
#include <ranges>

// Shared by Load() and Save(). Under another key the stored day would not be found, and the player
// would lose its progress.
constexpr std::string_view StateKey = "daily_missions_state";

namespace {

// The slots add up to MaxPoints.
struct PointsSlot {
    int points, count;
};
// 3 * 5 + 5 * 10 + 1 * 15 + 1 * 20 = 100 points. A change here has to keep that sum.
constexpr PointsSlot DailySlots[] = {{5, 3}, {10, 5}, {15, 1}, {20, 1}};
// Must equal the sum of the counts above, 3 + 5 + 1 + 1; DrawMissions() uses the slots only for a
// day of this many missions.
constexpr int SlotMissions = 10;

// All players get the same missions on the same day.
std::uint32_t SeedOf(DateTime date, int salt) {
    const auto day = date.Calendar();
    const DateTime newYear = DateTime::Of(int(day.year()), 1, 1, {}, date.GetKind());
    std::uint32_t seed = 17;
    // Mixes in year, month, day of the year and salt, in this order. The day of the year counts
    // from 1: 1 February is 31 days after New Year and gives 32. Unsigned arithmetic wraps on
    // overflow, so the result is the same on all devices.
    for (const std::uint32_t part : {std::uint32_t(int(day.year())), std::uint32_t(unsigned(day.month())),
                                     std::uint32_t((date.Date() - newYear) / 24h + 1), std::uint32_t(salt)})
        seed = seed * 31 + part;
    return seed;
}

DailyMissionsState Load() {
    const std::string text = Preferences::Get().GetText(StateKey);
    // Nothing stored, like unreadable text below, gives a state without missions, which makes the
    // next EnsureRolledForToday() start a new day.
    if (text.empty()) return {};
    auto state = Json::Deserialize<DailyMissionsState>(text);
    if (state) return std::move(state).Value();
    Log::Warning("[DailyMissionsService] Load failed: the stored day isn't valid JSON");
    return {};
}

}  // namespace

DailyMissionsService::DailyMissionsService(DailyMissionsConfig config, AnalyticsManager& analytics,
                                           RewardService& rewards, RewardHandler& rewardHandler)
    : _config(std::move(config)),
      _analytics(analytics),
      _rewards(rewards),
      _rewardHandler(rewardHandler),
      _day(std::make_shared<DailyMissionsState>(Load())) {
    // Needs both _config and _day. The constructor doesn't start a new day itself; a stored day of
    // an earlier date stays until EnsureRolledForToday() is called.
    ReplaceRemovedMissions();
}

std::string DailyMissionsService::Today() {
    const auto day = DateTime::Now().Calendar();
    return fmt::format("{:04}-{:02}-{:02}", int(day.year()), unsigned(day.month()), unsigned(day.day()));
}

TimeSpan DailyMissionsService::GetTimeUntilReset() {
    const DateTime now = DateTime::Now();
    // Counts to the next midnight. At midnight exactly the result is a full 24 hours, not zero.
    return now.Date() + 24h - now;
}

std::string DailyMissionsService::GetFormattedTimeUntilReset() {
    // Rounded down to whole seconds. 25509 seconds give 25509 / 3600 = 7 hours, 425 % 60 = 5
    // minutes and 9 seconds.
    const auto seconds = std::chrono::floor<std::chrono::seconds>(GetTimeUntilReset()).count();
    return fmt::format("{:02}H {:02}M {:02}S", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

void DailyMissionsService::EnsureRolledForToday() {
    // Compares for a different date, not a later one, so setting the device clock back also starts
    // a new day.
    if (_day->dateIso != Today() || _day->missions.empty()) RollNewDay();
}

void DailyMissionsService::RollNewDay() {
    // A new object, so that a claim or a chest opening in progress can finish on the old day and
    // notice the change.
    const auto day = std::make_shared<DailyMissionsState>();
    day->dateIso = Today();
    for (const DailyMissionDefinition* mission : DrawMissions()) day->missions.push_back({.id = mission->id});
    for (const MilestonePool& chest : _config.chests) day->milestones.push_back(Fill(chest));
    // In place and saved before the events, so listeners read the new day. OnDayRolled goes first:
    // the popup rebuilds its rows and chests on it and only then handles OnStateChanged.
    _day = day;
    Save();
    OnDayRolled();
    OnStateChanged();
    OnPtsChanged();
    // Goes through the local `day`, which stays valid even if a listener has replaced _day.
    for (const MissionProgress& mission : day->missions)
        _analytics.SendDailyMissionEvent(AnalyticEvents::MissionGenerated, mission.id,
                                         ProgressSaveService::GetCurrentLevel());
}

// The last chest takes the points of all missions. One that an update has removed is therefore replaced by
// another with as many points.
void DailyMissionsService::ReplaceRemovedMissions() {
    std::vector<MissionProgress>& missions = _day->missions;
    const auto isRemoved = [this](const MissionProgress& each) { return !_config.Find(each.id); };
    if (std::erase_if(missions, isRemoved) == 0) return;
    // On the day the missions were drawn, this draw uses the same seed, though the changed config
    // can alter the result.
    const auto drawn = DrawMissions();
    for (const DailyMissionDefinition* mission : drawn) {
        // The missions left all have a definition, since those without one were erased above, so
        // Find() can be dereferenced.
        const auto isWorthAsMuch = [&](const MissionProgress& each) {
            return _config.Find(each.id)->points == mission->points;
        };
        const auto wanted = std::ranges::count(drawn, mission->points, &DailyMissionDefinition::points);
        // Adds a drawn mission only while the day is short of missions, lacks some of that worth
        // and doesn't have this one yet. If one of five 10-point missions was removed, 4 < 5 lets
        // in the first drawn 10-point mission that is new; then 5 < 5 stops more.
        if (missions.size() < drawn.size() && std::ranges::count_if(missions, isWorthAsMuch) < wanted &&
            std::ranges::find(missions, mission->id, &MissionProgress::id) == missions.end())
            missions.push_back({.id = mission->id});
    }
}

std::vector<const DailyMissionDefinition*> DailyMissionsService::DrawMissions() const {
    std::vector<const DailyMissionDefinition*> drawn;
    // The pointers lead into _config.missions and hold as long as that vector isn't changed.
    for (const DailyMissionDefinition& mission : _config.missions) drawn.push_back(&mission);
    const auto wanted = std::size_t(std::max(_config.missionsPerDay, 1));
    // With no more missions than wanted there is nothing to choose, and they come back in the
    // order of the config.
    if (wanted >= drawn.size()) return drawn;

    const std::uint32_t seed = SeedOf(DateTime::Now(), _config.seedSalt);
    Random random(seed);
    if (wanted == SlotMissions)
        if (auto missions = DrawByPoints(random); !missions.empty()) return missions;
    // DrawByPoints() may have used the generator before giving up. Seeding again makes the
    // fallback independent of how far it got.
    random.Seed(seed);
    random.Shuffle(drawn);
    drawn.resize(wanted);
    return drawn;
}

std::vector<const DailyMissionDefinition*> DailyMissionsService::DrawByPoints(Random& random) const {
    std::vector<const DailyMissionDefinition*> drawn;
    for (const auto& [points, count] : DailySlots) {
        std::vector<const DailyMissionDefinition*> group;
        for (const DailyMissionDefinition& mission : _config.missions)
            if (mission.points == points && !mission.id.empty()) group.push_back(&mission);
        // An empty result tells DrawMissions() to draw without slots. A partial one would not
        // reach MaxPoints.
        if (int(group.size()) < count) {
            Log::Error(
                "[DailyMissions] A day needs {} missions of {} points, but there are {}. The missions "
                "are drawn without regard to points.",
                count, points, group.size());
            return {};
        }
        random.Shuffle(group);
        drawn.insert(drawn.end(), group.begin(), group.begin() + count);
    }
    // Mixes the groups; otherwise the day's list would begin with the three 5-point missions.
    random.Shuffle(drawn);
    return drawn;
}

// Draws a position in `variants` by weight, or uniformly if no weight is positive.
static std::size_t Draw(const std::vector<int>& variants, const MilestonePool& chest) {
    // The weights follow the order of `variants`, so the result is a position in it, not a
    // variant's index: with variants {0, 2, 3}, position 1 means variant 2. `variants` must not be
    // empty, which Fill() checks before each draw.
    std::vector<float> weights;
    for (const int variant : variants) weights.push_back(chest.variants[std::size_t(variant)].weight);
    const auto drawn = Random::Get().PickByWeight(weights);
    return drawn ? *drawn : std::size_t(Random::Get().Int(0, int(variants.size()) - 1));
}

MilestoneRolledReward DailyMissionsService::Fill(const MilestonePool& chest) {
    MilestoneRolledReward filled{.ptsThreshold = chest.points};
    std::vector<int> variants(chest.variants.size());
    std::iota(variants.begin(), variants.end(), 0);
    // At least one draw, and no more than there are variants left. Two variants without duplicates
    // fill a chest meant for three with just two. The picks are stored with the day, so the
    // contents are settled before the chest is opened.
    for (int i = 0; i < std::max(chest.variantsInside, 1) && !variants.empty(); ++i) {
        const auto drawn = variants.begin() + std::ptrdiff_t(Draw(variants, chest));
        filled.pickedVariantIndices.push_back(*drawn);
        if (!chest.allowsDuplicates) variants.erase(drawn);
    }
    return filled;
}

void DailyMissionsService::RaiseMissionReadyToClaim(const std::string& id) {
    Log::Message("[DailyMissionsToast] Service: OnMissionReadyToClaim → id='{}' subscribers={}", id,
                 OnMissionReadyToClaim.SubscriberCount());
    OnMissionReadyToClaim(id);
}

// Updates all unclaimed missions through `newAmount`. Reentrant: listeners may report progress, claim, or
// start a new day.
template <class NewAmount>
bool DailyMissionsService::Advance(const Day& day, NewAmount newAmount) {
    bool isChanged = false;
    for (MissionProgress& mission : day->missions) {
        const DailyMissionDefinition* definition = _config.Find(mission.id);
        // A claimed mission keeps its amount, and one without a definition has no target to
        // measure against.
        if (mission.claimed || !definition) continue;
        const int amount = newAmount(*definition, mission.currentAmount);
        if (amount == mission.currentAmount) continue;
        mission.currentAmount = amount;
        isChanged = _isUnsaved = true;
        // The flag is set only once the target is reached, and it is stored with the day. If a
        // level report later drops the amount to 0 and raises it again, the mission isn't
        // announced a second time.
        const bool isNowReady = amount >= definition->Target() && !std::exchange(mission.notifiedReady, true);
        OnMissionProgressChanged(mission.id);
        if (isNowReady) RaiseMissionReadyToClaim(mission.id);
    }
    return isChanged;
}

static int AmountAfter(const DailyMissionDefinition& mission, int current, std::int64_t more) {
    // `more` is cut to the target before the addition, so a huge report can't overflow. With 3 of
    // 20 and a report of a trillion, 3 + 20 = 23 is then limited to 20.
    return ClampedCount(current + std::min<std::int64_t>(more, mission.Target()), mission.Target());
}

void DailyMissionsService::ReportProgress(DailyMissionType type, std::int64_t amount,
                                          const DailyMissionParam& detail) {
    if (amount <= 0) return;
    // Comes first so that a report after midnight counts for the new day.
    EnsureRolledForToday();
    const bool isChanged = Advance(_day, [&](const DailyMissionDefinition& mission, int current) {
        return mission.Counts(type, detail) ? AmountAfter(mission, current, amount) : current;
    });
    if (isChanged) OnStateChanged();
}

void DailyMissionsService::ReportAbsoluteProgress(DailyMissionType type, std::int64_t value,
                                                  const DailyMissionParam& detail) {
    if (value < 1) return;
    EnsureRolledForToday();
    const bool isChanged = Advance(_day, [&](const DailyMissionDefinition& mission, int current) {
        if (!mission.Counts(type, detail)) return current;
        // With 5 of 10 so far, a value of 7 gives 7, a value of 3 leaves 5, and a value of 50
        // gives 10.
        return std::max(current, ClampedCount(value, mission.Target()));
    });
    if (isChanged) OnStateChanged();
}

void DailyMissionsService::ReportReachedLevel(int level) {
    if (level < 1) return;
    EnsureRolledForToday();
    const bool isChanged = Advance(_day, [&](const DailyMissionDefinition& mission, int current) {
        if (mission.type != DailyMissionType::ReachLevel) return current;
        // All or nothing, and unlike the other reports it can lower progress. For a mission with
        // detail.number = 12, level 11 gives 0 and level 12 the full target.
        return level >= std::max(mission.detail.number, 1) ? mission.Target() : 0;
    });
    if (!isChanged) return;
    Save();
    OnStateChanged();
}

// Doesn't use ReportProgress(), which would count for the new day just after midnight.
void DailyMissionsService::CountOtherMission(const Day& day) {
    const bool isChanged = Advance(day, [](const DailyMissionDefinition& mission, int current) {
        const bool counts = mission.type == DailyMissionType::CompleteOtherMissionsToday;
        return counts ? AmountAfter(mission, current, 1) : current;
    });
    if (isChanged) OnStateChanged();
}

void DailyMissionsService::Save() {
    Preferences::Get().SetText(StateKey, Json::SerializeWhole(*_day));
    _isUnsaved = false;
}

void DailyMissionsService::FlushSave() {
    if (_isUnsaved) Save();
}

bool DailyMissionsService::IsMissionReadyToClaim(const MissionProgress& mission) const {
    const DailyMissionDefinition* definition = _config.Find(mission.id);
    return definition && !mission.claimed && mission.currentAmount >= definition->Target();
}

bool DailyMissionsService::HasUnclaimedCompletedMission() const {
    return std::ranges::any_of(_day->missions, [&](const auto& each) { return IsMissionReadyToClaim(each); });
}

bool DailyMissionsService::TryClaim(const std::string& missionId) {
    // Keeps the day alive while listeners run, since one of them may start a new day.
    const Day day = _day;
    const auto mission = std::ranges::find(day->missions, missionId, &MissionProgress::id);
    if (mission == day->missions.end() || !IsMissionReadyToClaim(*mission)) return false;
    const DailyMissionDefinition& definition = *_config.Find(mission->id);
    // Claim and points are set and saved before the first event, so a listener that claims the
    // same mission again gets false.
    mission->claimed = true;
    const int before = day->pts;
    // Limited to MaxPoints: 95 points and a mission worth 10 give 100. The wider type keeps the
    // addition from overflowing, and negative points count as 0.
    day->pts = ClampedCount(std::int64_t(before) + std::max(definition.points, 0), MaxPoints);
    Save();
    // Passes the id from _config rather than missionId, whose owner may go away in a listener; the
    // popup, for one, rebuilds the row that holds the clicked button.
    OnMissionClaimed(definition.id);
    OnPtsChanged();
    OnStateChanged();
    _analytics.SendDailyMissionEvent(AnalyticEvents::MissionClaim, definition.id,
                                     ProgressSaveService::GetCurrentLevel());
    for (int i = 0; i < int(day->milestones.size()); ++i) {
        const MilestoneRolledReward& chest = day->milestones[std::size_t(i)];
        // Announces the chests this claim has passed. Going from 45 to 55 points reaches
        // thresholds of 50 and 55, but not 45, which was reached before.
        if (_day == day && !chest.opened && before < chest.ptsThreshold && chest.ptsThreshold <= day->pts)
            OnMilestoneReady(i);
    }
    // Claiming a mission that counts other missions must not advance missions of that same kind.
    if (_day == day && definition.type != DailyMissionType::CompleteOtherMissionsToday)
        CountOtherMission(day);
    return true;
}

bool DailyMissionsService::IsMilestoneReady(int index) const {
    if (index < 0 || index >= ChestCount()) return false;
    const MilestoneRolledReward& chest = _day->milestones[std::size_t(index)];
    // The threshold is the one stored when the day started, so a changed config takes effect with
    // the next day.
    return !chest.opened && _day->pts >= chest.ptsThreshold;
}

bool DailyMissionsService::IsMilestoneOpened(int index) const {
    return index >= 0 && index < ChestCount() && _day->milestones[std::size_t(index)].opened;
}

bool DailyMissionsService::HasReadyMilestone() const {
    const auto chests = std::views::iota(0, ChestCount());
    return std::ranges::any_of(chests, [this](int index) { return IsMilestoneReady(index); });
}

std::vector<RewardId> DailyMissionsService::GetMilestoneAwardsForToday(int chest) const {
    std::vector<RewardId> rewards;
    if (chest < 0 || chest >= ChestCount() || chest >= int(_config.chests.size())) return rewards;
    const auto& variants = _config.chests[std::size_t(chest)].variants;
    // Stored indices may come from an earlier config with more variants, so they are checked
    // against the present one; picks that no longer exist are left out.
    for (const int picked : _day->milestones[std::size_t(chest)].pickedVariantIndices)
        if (picked >= 0 && picked < int(variants.size()) && variants[std::size_t(picked)].reward)
            rewards.push_back(variants[std::size_t(picked)].reward);
    return rewards;
}

// Marked as opened before granting: coins also report mission progress, which may start a new day.
std::optional<Rewards> DailyMissionsService::TryOpenMilestone(int index) {
    if (!IsMilestoneReady(index) || index >= int(_config.chests.size())) return std::nullopt;
    const Day day = _day;
    // Read before anything is granted, while _day is still the day the chest belongs to.
    const std::vector<RewardId> inside = GetMilestoneAwardsForToday(index);
    day->milestones[std::size_t(index)].opened = true;
    Save();
    Rewards granted;
    for (const RewardId& id : inside) {
        const Rewards rewards = _rewards.GetRewardsOrNone(id);
        if (rewards.empty()) continue;
        // Only rewards that were really paid go into the result, so the popup shows no others. A
        // failure doesn't stop the remaining ones.
        if (const auto result = _rewardHandler.Grant(rewards))
            granted.insert(granted.end(), rewards.begin(), rewards.end());
        else
            Log::Error("[DailyMissions] \"{}\" can't be paid: {}", id.ToString(), result.Error());
    }
    if (_day == day) OnMilestoneOpened(index);
    OnStateChanged();
    return granted;
}

void DailyMissionsService::CompleteAllMissionsForDebug() {
    EnsureRolledForToday();
    // Progress goes to the target but nothing is claimed, so the missions end up ready.
    if (!Advance(_day, [](const DailyMissionDefinition& mission, int) { return mission.Target(); })) return;
    Save();
    OnStateChanged();
}

// Raises the event without touching progress, for the first mission of the day if no id is given.
void DailyMissionsService::DebugSimulateMissionReadyToClaim(std::string id) {
    EnsureRolledForToday();
    if (id.empty() && !_day->missions.empty()) id = _day->missions.front().id;
    if (id.empty()) return Log::Warning("[DailyMissions] There are no missions today");
    RaiseMissionReadyToClaim(id);
}

#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "rewards/RewardHandler.h"

#include <vector>

class RewardView;
enum class DailyCardState;

// One day of the calendar. It shows what the day brings, and turns around when that is claimed.
class DayCard final : public Component {
public:
    struct Settings {
        Ref<SceneObject> claimed, claimable, locked, tick;
        std::vector<Ref<RewardView>> rewards;  // on the claimable face
    };
    explicit DayCard(Settings settings) : _settings(std::move(settings)) {}

    void Show(DailyCardState state);
    Task<> TurnToClaimed(CancellationToken token);
    Task<> MultiplyRewards(int multiplier);

private:
    Settings _settings;
};

DayCard& AddDayCard(SceneObject& parent, UIRect::Settings place, int day, const Rewards& rewards);
// Things side by side in the middle of a place, smaller if they are too many for it.
std::vector<Ref<RewardView>> AddRewardRow(SceneObject& parent, const Rewards& rewards, float size,
                                          UIRect::Settings place);

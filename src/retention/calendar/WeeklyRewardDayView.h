#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "rewards/RewardHandler.h"

class RewardCollectionContainer;
class UIAnimDLFlip;
enum class DailyCardState;

// A day of the calendar with its rewards. Flips over when claimed.
class WeeklyRewardDayView final : public Component {
public:
    struct Settings {
        Ref<UIAnimDLFlip> flip;
        Ref<RewardCollectionContainer> rewards;  // on the face of the current day
    };
    explicit WeeklyRewardDayView(Settings settings) : _settings(std::move(settings)) {}

    void Show(DailyCardState state);
    Task<> PlayClaimAsync(CancellationToken token);
    Task<> MultiplyRewards(int multiplier);

private:
    Settings _settings;
};

WeeklyRewardDayView& AddDayCard(SceneObject& parent, UIRect::Settings place, int day, const Rewards& rewards);

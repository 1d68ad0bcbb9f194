#pragma once

#include "engine/core/Task.h"
#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "liveops/rewards/RewardInfo.h"

#include <cstdint>
#include <string>

class UIText;

enum class RewardStyle {
    Default,  // the icon with its amount
    Grande,   // on a porcelain disc with a golden rim
};

// Shows the icon and the amount of a reward.
class RewardView final : public Component {
public:
    struct Settings {
        RewardInfo reward;
        Ref<UIText> amountText;
        Ref<SceneObject> amountLabel;  // hidden for a single one
        Color amountTint;
    };
    explicit RewardView(Settings settings) : _settings(std::move(settings)) {}

    // Also that of a single one.
    void ShowAmount();

    // An animation cancels the one that is still running.

    // Icons fly to the reward's counter.
    Task<> Animate();
    // Counts the shown amount up to this multiple of the reward's own.
    Task<> AnimateMultiplier(int multiplier);
    // Icons that are already flying still arrive.
    void CancelAnimation();
    // Shows the reward's own amount again.
    void SetInitialState();
    // The counter shows the whole reward, without waiting for its icons.
    void ForceCollected();

private:
    CancellationToken BeginAnimation();

    Settings _settings;
    int _shownAmount = 0;  // or the one that it is counting up to
    CancellationSource _animation;
};

RewardView& AddRewardView(SceneObject& parent, const RewardInfo& reward, RewardStyle style,
                          UIRect::Settings place);

// Some coins, as example data for views.
const RewardInfo& SomeReward();

int GetAmount(const RewardInfo& reward);
// A multiple of the amount, limited to what an int holds.
int GetAmount(const RewardInfo& reward, std::int64_t times);
const std::string& GetAssetId(const RewardInfo& reward);
// The id of the currency or bundle.
std::string GetRewardId(const RewardInfo& reward);
// The plain icon of a reward, for flights.
SceneObject& AddFlyingIcon(SceneObject& parent, const RewardInfo& reward, UIRect::Settings place);

#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "liveops/rewards/RewardInfo.h"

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
        Ref<UIText> amountText;
        Ref<SceneObject> amountLabel;  // hidden for a single one
        int amount = 1;
    };
    explicit RewardView(Settings settings) : _settings(std::move(settings)) {}

    // Counts the amount up to its multiple.
    Task<> AnimateMultiplier(int multiplier);

private:
    Settings _settings;
};

RewardView& AddRewardView(SceneObject& parent, const RewardInfo& reward, RewardStyle style,
                          UIRect::Settings place);

// Some coins, as example data for views.
const RewardInfo& SomeReward();

int GetAmount(const RewardInfo& reward);
const std::string& GetAssetId(const RewardInfo& reward);
// The plain icon of a reward, for flights.
SceneObject& AddFlyingIcon(SceneObject& parent, const RewardInfo& reward, UIRect::Settings place);

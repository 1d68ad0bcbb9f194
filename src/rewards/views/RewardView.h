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

// How one sees a reward as a thing: its icon and how much of it there is.
class RewardView final : public Component {
public:
    struct Settings {
        Ref<UIText> amountText;
        Ref<SceneObject> amountLabel;  // hidden for a single one
        int amount = 1;
    };
    explicit RewardView(Settings settings) : _settings(std::move(settings)) {}

    // The amount counts up to so many times what it was.
    Task<> AnimateMultiplier(int multiplier);

private:
    Settings _settings;
};

RewardView& AddRewardView(SceneObject& parent, const RewardInfo& reward, RewardStyle style,
                          UIRect::Settings place);

// Coins: for an example of a view, or for one that is only prepared.
const RewardInfo& SomeReward();

int AmountOf(const RewardInfo& reward);
const std::string& AssetIdOf(const RewardInfo& reward);
// The icon of a reward, alone and small enough to fly.
SceneObject& AddFlyingIcon(SceneObject& parent, const RewardInfo& reward, UIRect::Settings place);

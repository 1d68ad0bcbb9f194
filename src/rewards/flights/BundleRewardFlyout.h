#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Ref.h"
#include "liveops/rewards/RewardInfo.h"

class UIRect;
struct HapticEffect;

// Shows the contents of a box: one icon after another hops out, rests above it and fades. The optional
// vibration is played with each.
Task<> PlayBundleFlyout(BundleRewardInfo bundle, Ref<UIRect> box, CancellationToken token,
                        const HapticEffect* rewardHaptic = nullptr);

#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Ref.h"
#include "liveops/rewards/RewardInfo.h"

class UIRect;

// Shows what was in a box: one thing after another hops out, rests above it and fades.
Task<> PlayBundleFlyout(BundleRewardInfo bundle, Ref<UIRect> box, CancellationToken token);

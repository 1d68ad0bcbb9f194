#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Ref.h"
#include "liveops/rewards/RewardInfo.h"

class UIRect;

// Shows the contents of a box: one icon after another hops out, rests above it and fades.
Task<> PlayBundleFlyout(BundleRewardInfo bundle, Ref<UIRect> box, CancellationToken token);

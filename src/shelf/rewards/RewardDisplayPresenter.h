#pragma once

#include "engine/core/Task.h"
#include "engine/ui/UIRect.h"
#include "rewards/views/RewardView.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Navigation;
class RewardClaimSettlement;
class RewardFlights;

// One reward that an animation shows.
struct RewardDisplayAnimationContext {
    RewardInfo reward;
    Ref<RewardView> view;   // empty if the animation doesn't want one
    Ref<UIRect> container;  // of this reward alone; destroyed with everything in it after the animation
    Ref<UIRect> flyTarget;  // empty if the screen has none
    std::shared_ptr<RewardClaimSettlement> settlement;
};

// How a claim shows some of its rewards.
struct RewardDisplayAnimation {
    // The ids of currencies and bundles. "default" stands for all that no other animation shows.
    std::vector<std::string> rewardIds;
    bool takesBundles = false;  // all of them, whatever their ids
    int order = 0;              // higher ones play first
    bool isSingle = false;      // for one reward after another, after the others of the same order
    bool spawnsRewardView = true;
    bool settlesClaim = false;  // pays the claim itself; otherwise it is paid before
    std::function<Task<>(RewardDisplayAnimationContext, CancellationToken)> run;
};

struct RewardDisplayView {
    std::string key;
    std::vector<RewardDisplayAnimation> animations;
    RewardStyle rewardStyle = RewardStyle::Default;
    float rewardSize = 262;

    // Null if none shows it.
    const RewardDisplayAnimation* GetAnimation(const RewardInfo& reward) const;
};

// The views that a claim can choose by their keys. The first one is the default.
class RewardDisplayViewLibrary {
public:
    explicit RewardDisplayViewLibrary(std::vector<RewardDisplayView> views) : _views(std::move(views)) {}

    const RewardDisplayView& GetView(std::string_view key) const;

private:
    std::vector<RewardDisplayView> _views;
};

// Shows the rewards of one claim below its object, whose layout places them.
class RewardDisplayPresenter final : public Component {
public:
    struct Settings {
        RewardDisplayView view;
        std::shared_ptr<RewardClaimSettlement> settlement;
    };
    explicit RewardDisplayPresenter(Settings settings) : _settings(std::move(settings)) {}

    // Completes when all animations have ended. Rewards without one stay visible.
    Task<> PresentAsync(Rewards rewards, CancellationToken token);

private:
    RewardDisplayAnimationContext MakeContext(const RewardInfo& reward, bool hasView);

    Settings _settings;
};

// What RewardClaimFlow does: chests open one after another, then everything else flies to its counter.
RewardDisplayView ChestsAndBursts(std::string key, Navigation& navigation, RewardFlights& flights,
                                  bool offersDouble);

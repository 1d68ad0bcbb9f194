#pragma once

#include "core-play/model/ElementColor.h"
#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "rewards/counters/IRewardCounter.h"
#include "ui-framework/kit/Tones.h"

#include <algorithm>
#include <optional>

class Bar;
class RewardService;
class TimerView;
class UIText;
struct CollectEvent;

// Shows the progress towards the current tier's reward and the time left. Fills as flying gems arrive.
class CollectEventProgressBarView final : public Component, public IRewardCounter {
public:
    struct Settings {
        Ref<Bar> bar;
        Ref<UIText> count;
        Ref<TimerView> time;
        Ref<SceneObject> gem, reward;  // parents of the icons
    };
    explicit CollectEventProgressBarView(Settings settings) : _settings(std::move(settings)) {}

    void Show(const CollectEvent& event);
    // The target of a running count, not the number on screen.
    int Gems() const { return _gems; }
    Task<> FillAsync(int gems, CancellationToken token);
    Task<> DrainAsync(CancellationToken token);
    // The reward rises and fades out.
    Task<> PlayRewardClaimAsync(CancellationToken token);

    void BeginCollect(int total) override { _flying = std::max(_flying, total); }
    void AddChunk(int gems) override;
    void CompleteCollect() override { _flying = 0; }
    Task<> WaitForChunksAsync(CancellationToken token);

    void Inject(Resolver& from) override;

private:
    void ShowCount(float gems);
    Tween CountUpTo(int gems, float seconds);
    void ShowReward(const CollectEvent& event);

    Settings _settings;
    RewardService* _rewards = nullptr;
    Tween _filling;
    float _shown = 0;
    int _gems = 0, _required = 0, _flying = 0;
    int _run = 0, _tier = 0;
};

struct CollectEventBarLook {
    UIRect::Settings gem, bar, reward, time;
    float countSize = 36;
    bool isLarge = false;  // adds plates behind the time and the reward
};
CollectEventProgressBarView& AddCollectEventBar(SceneObject& parent, const CollectEventBarLook& look);

// The UI tones of an event's colour, or neutral ones without a colour.
Tones TonesOf(std::optional<ElementColor> color);

#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class AdsManager;
class Button;

// Offers to double a reward for watching an ad.
class RewardedDoubleClaimPrompt final : public Component {
public:
    struct Settings {
        Ref<Button> claim, doubled;
        bool isLasting = false;  // visible with its view, but off while nothing is asked
    };
    explicit RewardedDoubleClaimPrompt(Settings settings) : _settings(std::move(settings)) {}

    // Returns the chosen multiplier, 1 or 2. If the ad fails or is closed early, the player chooses again.
    Task<int> RequestMultiplierAsync(std::string placement, CancellationToken token);

    void Inject(Resolver& from) override;
    void OnCreate() override;

private:
    void SetShown(bool isShown);
    Task<bool> WatchToItsEnd(std::string placement, CancellationToken token);

    Settings _settings;
    AdsManager* _ads = nullptr;
};

// Visible only during RequestMultiplierAsync, unless it lasts as long as its view. `toMiddle` is the vertical
// offset from the middle of the view.
RewardedDoubleClaimPrompt& AddDoublingPrompt(SceneObject& view, float toMiddle, bool isLasting = false);

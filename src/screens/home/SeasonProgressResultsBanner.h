#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "events/season/SeasonPassMilestoneProgress.h"
#include "liveops/rewards/RewardInfo.h"

class AudioManager;
class Bar;
class Button;
class ILevelProgressionService;
class Image;
class Navigation;
class NavigationTree;
class RewardFlights;
class RewardService;
class SeasonService;
class UIText;

// Progress towards the next season reward. A tap opens the season popup. A season without a pass has no
// rewards to show, so its banner appears only after a win, with the tokens of the level.
class SeasonProgressResultsBanner final : public Component {
public:
    struct Settings {
        Ref<Button> button;
        Ref<Image> token;
        Ref<Bar> bar;
        Ref<UIText> count, gain;
        Ref<SceneObject> title, total, slot, tick, offline;
    };
    explicit SeasonProgressResultsBanner(Settings settings) : _settings(std::move(settings)) {}

    // Shows the stored progress. Hidden without a season or before the player has unlocked it.
    void PrepareForHomeScreen();
    // Sets up the progress from before the win, still invisible. Returns false if the banner isn't available.
    bool Prepare(SeasonMilestoneRewardFxModel milestone);
    // Animates the progress and presents each reward on the way.
    Task<> CountUp(CancellationToken token);
    // Shows the current progress and enables the button.
    void ShowCounted();

    void Inject(Resolver& from) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    bool IsOn(int levelNumber) const;
    // What the bar counts: the tokens of the season, or without a pass, those of the last level.
    std::int64_t Tokens() const;
    std::int64_t TokensBeforeWin() const;
    SeasonPassSegment SegmentAt(std::int64_t tokens) const;
    void ShowLook();
    void Show(const SeasonPassSegment& segment, double wallet);
    void ShowNextReward(std::uint32_t claims);
    Rewards RewardsOf(int tier) const;
    Task<> Present(int tier, CancellationToken token);

    Settings _settings;
    SeasonService* _season = nullptr;
    RewardService* _rewards = nullptr;
    Navigation* _navigation = nullptr;
    NavigationTree* _views = nullptr;
    RewardFlights* _flights = nullptr;
    ILevelProgressionService* _levels = nullptr;
    AudioManager* _audio = nullptr;
    Ref<SceneObject> _nextReward;
    std::uint32_t _newClaims = 0;
};

SeasonProgressResultsBanner& AddSeasonBanner(SceneObject& parent, UIRect::Settings place);

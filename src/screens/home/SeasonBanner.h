#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"
#include "events/season/SeasonPass.h"
#include "liveops/rewards/RewardInfo.h"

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

// How far the tokens of the season are from their next reward. A tap shows the whole season.
class SeasonBanner final : public Component {
public:
    struct Settings {
        Ref<Button> button;
        Ref<Image> token;
        Ref<Bar> bar;
        Ref<UIText> count, gain;
        Ref<SceneObject> total, slot, tick, offline;
        Ref<SceneObject> running, complete;  // what is said while there is something to win, and after that
    };
    explicit SeasonBanner(Settings settings) : _settings(std::move(settings)) {}

    // As it stands now. Hidden while there is no season, or not yet for this player.
    void ShowStored();
    // Hidden, as it stood before the win, until it has counted. False when it stays so.
    bool Prepare(SeasonMilestone milestone);
    // Counts up, and shows each reward that it reaches on its way.
    Task<> CountUp(CancellationToken token);
    // What the player has now, and a button that answers.
    void ShowCounted();

    void Inject(Resolver& from) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    bool IsOn(int levelNumber) const;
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
    Ref<SceneObject> _nextReward;
    std::uint32_t _newClaims = 0;
};

SeasonBanner& AddSeasonBanner(SceneObject& parent, UIRect::Settings place);

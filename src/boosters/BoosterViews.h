#pragma once

#include "boosters/BoosterType.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "screens/tutorials/LevelStartFlow.h"
#include "ui-framework/navigation/ViewEntry.h"

class AnalyticsManager;
class BoosterManager;
class Button;
class GameController;
class Image;
class LocalText;
class Navigation;
class NavigationTree;
class UIText;
struct Hud;

// One booster in the lower bar: whether the player has it, how many charges are left, and what a press costs
// when there are none.
class BoosterButton final : public Component {
public:
    struct Settings {
        BoosterType type;
        Ref<Button> button;
        Ref<Image> face, tool, wipe;
        Ref<SceneObject> ring, lock, countTag, adTag, priceTag, hand;
        Ref<LocalText> level;
        Ref<UIText> count, price;
    };
    explicit BoosterButton(Settings settings) : _settings(std::move(settings)) {}

    BoosterType Type() const { return _settings.type; }
    // For whoever explains boosters: presses are ignored; a hand points at this one.
    void SetLocked(bool isLocked) { _isLocked = isLocked; }
    void SetHandShown(bool isShown);

    void Inject(Resolver& services) override;
    void OnCreate() override;

private:
    void Show();
    void PlayPunch();
    void PlayCooldown();

    Settings _settings;
    BoosterManager* _boosters = nullptr;
    GameController* _game = nullptr;
    NavigationTree* _views = nullptr;
    bool _isLocked = false, _isCooling = false;
    double _restsUntil = 0;
    Tween _punch;
};

// The boosters in the lower bar, and what takes the place of the upper one while a booster waits for its
// target.
void AddBoosters(const Hud& hud);

// Shows each booster once, when the player gets it.
class BoosterUnlockCards final : public ILevelStartCard, public Kept {
public:
    BoosterUnlockCards(BoosterManager& boosters, Navigation& navigation, AnalyticsManager& analytics)
        : _boosters(boosters), _navigation(navigation), _analytics(analytics) {}

    Task<> ShowAsync(CancellationToken token) override;
    // One card, whether or not the player has the booster or has seen it.
    Task<> ShowSingle(BoosterType type, CancellationToken token = {});

private:
    BoosterManager& _boosters;
    Navigation& _navigation;
    AnalyticsManager& _analytics;
};

inline constexpr const char* BoosterUnlockViewId = "booster_unlock";
ViewEntry BoosterUnlockPopup();

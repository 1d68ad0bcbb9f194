#pragma once

#include "boosters/BoosterType.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "screens/tutorials/LevelStartFlow.h"
#include "ui-framework/navigation/ViewEntry.h"

class AdsManager;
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

// The button of one booster in the lower bar. Shows whether the booster is unlocked and how many charges are
// left, or what a press costs when there are none.
class BoosterButtonView final : public Component {
public:
    struct Settings {
        BoosterType type;
        Ref<Button> button;
        Ref<Image> face, tool, wipe;
        Ref<SceneObject> ring, lock, countTag, adTag, priceTag, hand;
        Ref<LocalText> level;
        Ref<UIText> count, price;
    };
    explicit BoosterButtonView(Settings settings) : _settings(std::move(settings)) {}

    BoosterType Type() const { return _settings.type; }
    // For tutorials: a locked button ignores presses; the hand points at the button.
    void SetTutorialLock(bool isLocked) { _isLocked = isLocked; }
    void SetTutorialHandActive(bool isShown);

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
    AdsManager* _ads = nullptr;
    bool _isLocked = false, _isCooling = false;
    double _restsUntil = 0;
    Tween _punch;
};

// Adds the buttons to the lower bar, and the panel that replaces the upper bar while a booster is in use.
void AddBoosters(const Hud& hud);

// Introduces each booster once, when the player unlocks it.
class BoosterUnlockCards final : public ILevelStartCard, public Kept {
public:
    BoosterUnlockCards(BoosterManager& boosters, Navigation& navigation, AnalyticsManager& analytics)
        : _boosters(boosters), _navigation(navigation), _analytics(analytics) {}

    Task<> ShowAsync(CancellationToken token) override;
    // Shows a single card, even if the booster is still locked or was introduced before.
    Task<> ShowSingle(BoosterType type, CancellationToken token = {});

private:
    BoosterManager& _boosters;
    Navigation& _navigation;
    AnalyticsManager& _analytics;
};

inline constexpr const char* BoosterUnlockViewId = "booster_unlock";
ViewEntry BoosterUnlockPopup();

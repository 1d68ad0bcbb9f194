/*
 * Builds the row of booster buttons and the panel that takes the upper bar's place while a booster
 * is in use. AddBoosters creates both under the HUD and hands each view its parts in a Settings
 * struct. Clicks go to the BoosterManager; the views learn the result from its events and then
 * draw their state anew from its getters. The punch, the cooldown and the panel's slide are short
 * animations on top of that state. The parts must be complete when a view is added, as the view
 * works on them from then on.
 */
#include "ads-analytics/AdsManager.h"
#include "boosters/BoosterManager.h"
#include "boosters/BoosterViews.h"
#include "core-play/level/GameController.h"
#include "engine/container/Resolver.h"
#include "engine/core/Clock.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "framework/texts/LocalText.h"
#include "screens/home/HomeScreen.h"
#include "screens/hud/Hud.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/NavigationTree.h"

// The ring is 32 larger than the face on both axes, so it stands out by 16 on each side.
constexpr glm::vec2 Face{216, 230}, Ring{248, 262};
// From middle to middle: rings 248 wide leave gaps of 28.
constexpr float Between = 276;
constexpr glm::vec2 CountTag{70, 70}, LongCountTag{94, 70};  // from three figures on
constexpr float LockedTool = 0.3f, UsedTool = 0.35f;
constexpr float CooldownSeconds = 1;
constexpr float PunchScale = 0.15f, PunchSeconds = 0.25f;
constexpr int PunchSwings = 6;
constexpr float TapWay = 12, TapSeconds = 0.8f;
constexpr float AimPanelWay = 240, AimPanelInSeconds = 0.2f, AimPanelOutSeconds = 0.12f;
// Presses are ignored for this long after a level has loaded: a double tap on home's Play button, which is at
// the same place, must not buy a booster.
constexpr double RestSeconds = 0.8;

void BoosterButtonView::Inject(Resolver& services) {
    services.Fill(_boosters);
    services.Fill(_game);
    services.Fill(_views);
    services.Fill(_ads);
}

void BoosterButtonView::OnCreate() {
    Listen(_game->OnLevelLoaded, [this](int) {
        // Only a level that loads while home is open starts the rest; after any other load,
        // presses count at once.
        if (_views->IsOpen(HomeViewId)) _restsUntil = Clock::Get().UnscaledTime() + RestSeconds;
    });
    Listen(_boosters->OnChanged, &BoosterButtonView::Show);
    Listen(_ads->OnRewardedAdAvailableChanged, &BoosterButtonView::Show);
    // This event and the next reach every button, so each one filters by its own type.
    Listen(_boosters->OnBoosterActivated, [this](BoosterType type) {
        if (type == _settings.type) PlayPunch();
    });
    Listen(_boosters->OnBoosterUsed, [this](BoosterType type) {
        if (type == _settings.type) PlayCooldown();
    });
    Listen(_settings.button->OnClicked, [this] {
        // Unscaled time, as in the listener above, lets the rest run out even while the game's
        // time is slowed or stopped.
        if (!_isLocked && Clock::Get().UnscaledTime() >= _restsUntil) _boosters->Press(_settings.type);
    });
    // The events only report later changes, so the first state is drawn here.
    Show();
}

// Derives every part from the present state, so events may call it in any order and repeatedly.
// With a count of 0, a booster that can be paid for shows its price; one that can't shows the ad
// tag and is usable only while an ad is available. Locked or cooling buttons show no tag and don't
// take presses.
void BoosterButtonView::Show() {
    const BoosterType type = _settings.type;
    const auto& availability = _boosters->GetAvailability(type);
    const bool isUnlocked = availability.isUnlocked;
    const int count = _boosters->GetCount(type);
    // Stock goes first: the price doesn't matter while any are left.
    const bool canAfford = count < 1 && _boosters->CanAfford(type);
    const bool showsTag = isUnlocked && !_isCooling;
    const bool needsAd = showsTag && count < 1 && !canAfford;
    const bool isUsable = showsTag && (!needsAd || _ads->IsRewardedAdAvailable());

    Object().SetActive(availability.isEnabled);
    _settings.button->SetInteractable(isUsable);
    _settings.face->SetSprite(isUnlocked ? "hud/booster_button" : "hud/booster_button_locked");
    _settings.tool->SetOpacity(!isUnlocked ? LockedTool : !isUsable ? UsedTool : 1);
    // When no booster is waiting, the optional is empty and equals no type, so the ring is off.
    _settings.ring->SetActive(_boosters->Waiting() == type);
    _settings.wipe->Object().SetActive(_isCooling);
    _settings.lock->SetActive(!isUnlocked);
    _settings.level->SetParameter("num", availability.unlockLevel);
    _settings.countTag->SetActive(showsTag && count > 0);
    _settings.countTag->Find<UIRect>()->SetSize(count < 100 ? CountTag : LongCountTag);
    _settings.count->SetText(std::to_string(count));
    _settings.priceTag->SetActive(showsTag && canAfford);
    _settings.price->SetText(std::to_string(_boosters->GetPrice(type).value_or(0)));
    _settings.adTag->SetActive(needsAd);
}

void BoosterButtonView::PlayPunch() {
    // Completes a punch that is still running, so that the next one starts from the resting scale
    // rather than a swollen one.
    _punch.Complete();
    _punch = PunchBy(Object(), PunchScale, PunchSeconds, PunchSwings, 0.5f);
}

void BoosterButtonView::PlayCooldown() {
    _isCooling = true;
    Tween::Between(0, 1, CooldownSeconds, [this](float part) { _settings.wipe->SetShown(part); })
        .SetEase(Ease::Linear)
        .OnComplete([this] {
            // Has to be cleared before Show, which reads it to hide the wipe and bring the tags
            // back.
            _isCooling = false;
            Show();
        })
        .LinkTo(*this);
}

void BoosterButtonView::SetTutorialHandActive(bool isShown) {
    _settings.hand->SetActive(isShown);
    Object().Find<CanvasOrder>()->SetEnabled(isShown);
}

// Takes places as the artwork gives them: to the right and down from the middle of the button's face.
static UIRect::Settings Off(float right, float down, glm::vec2 size) {
    // The UI counts y upwards, so an artwork place of 88 right and 92 down becomes (88, -92).
    return Kit::Middle(size, {right, -down});
}

// An object with a place but no graphics of its own, so that everything below it can be switched
// on or off together.
static SceneObject& AddGroup(SceneObject& parent, const char* name, UIRect::Settings place) {
    SceneObject& group = parent.AddChild(name);
    group.Add<UIRect>(place);
    return group;
}

// Adds the parts from back to front: the wipe comes after the face and before the tool, so it
// covers only the face. Ring and hand hang on the outer object, not on the button.
static void AddBoosterButton(SceneObject& bar, BoosterType type, float aside) {
    SceneObject& place = AddGroup(bar, EnumName(type).data(), Kit::Middle(Ring, {aside, 0}));
    BoosterButtonView::Settings parts{.type = type};
    parts.ring =
        Kit::AddIcon(place, "hud/booster_button_active", Kit::Middle(Ring), Kit::Gold.base)->Object();
    parts.button = Kit::AddPressable(place, Kit::Middle(Face));
    SceneObject& button = parts.button->Object();
    const auto filling = UIRect::Settings::Filling();
    parts.face = Kit::AddIcon(button, "hud/booster_button", filling);
    SceneObject& wipe = AddGroup(button, "Wipe", filling);
    parts.wipe = wipe.Add<Image>({.sprite = "hud/booster_button_locked",
                                  .shown = 0,
                                  .shownFrom = Image::ShownFrom::Bottom,
                                  .catchesTouches = false});
    parts.tool = Kit::AddIcon(button, NamesOf(type).icon, Off(0, -8, {164, 164}));

    SceneObject& lock = AddGroup(button, "Lock", filling);
    Kit::AddIcon(lock, "hud/icon_lock", Off(0, -12, {78, 78}), Kit::Ink);
    parts.level = *Kit::AddText(lock, "level.number", Kit::Hint.In(Kit::Ink), Off(0, 58, {190, 50}))
                       ->Object()
                       .Find<LocalText>();
    parts.lock = lock;

    parts.count = Kit::AddTag(button, Off(88, 92, CountTag), Kit::Figures.size);
    // AddTag returns the figures; their parent is the whole tag, which Show switches.
    parts.countTag = *parts.count->Object().Parent();
    // May share the count's place, as the count needs at least 1 left and the ad tag needs none.
    SceneObject& adTag = AddGroup(button, "Ad", Off(88, 92, CountTag));
    Kit::AddIcon(adTag, "hud/capsule", filling, Kit::Ink);
    Kit::AddIcon(adTag, "hud/icon_ad", Kit::Middle({48, 48}));
    parts.adTag = adTag;
    SceneObject& priceTag = AddGroup(button, "Price", Off(0, 96, {186, 68}));
    Kit::AddPlate(priceTag, filling, 34, Kit::Ink);
    Kit::AddIcon(priceTag, "hud/coin", Off(-58, 0, {58, 58}));
    parts.price = Kit::AddText(priceTag, {}, Kit::TextLook{.size = 40, .tint = White}, Off(24, 0, {110, 60}));
    parts.priceTag = priceTag;

    // Points from above, as a banner may lie below the button.
    SceneObject& hand = Kit::AddIcon(place, "hud/hint_hand_down", Off(12, -124, {210, 210}))->Object();
    hand.SetActive(false);
    hand.Add<OpacityGroup>();
    // Unscaled, so the hand also fades in while the game's time stands still.
    hand.Add<UITweenFade>({.anim{.useUnscaledTime = true}});
    Kit::Hovers(hand, TapWay, TapSeconds);
    parts.hand = hand;
    // Draws the button above the dimmed screen while the hand is shown.
    place.Add<CanvasOrder>({.order = int(ViewLayer::TutorialBlocker) + 1}).SetEnabled(false);
    // Comes last, when all parts have been collected, as they are moved into the view.
    place.Add<BoosterButtonView>(std::move(parts));
}

namespace {

// Replaces the upper bar while a booster is in use, and says what to aim at.
class BoosterInfoPanelView final : public Component {
public:
    struct Settings {
        Ref<SceneObject> panel, header;
        Ref<Image> tool;
        Ref<LocalText> hint;
        Ref<Button> close;
    };
    explicit BoosterInfoPanelView(Settings settings) : _settings(std::move(settings)) {}

    void Inject(Resolver& services) override {
        services.Fill(_boosters);
        services.Fill(_texts);
    }
    void OnCreate() override {
        // The resting place must be read before the first slide moves the panel away from it.
        _rest = _settings.panel->Find<UIRect>()->Position();
        Listen(_boosters->OnChanged, &BoosterInfoPanelView::Show);
        Listen(_settings.close->OnClicked, [this] { _boosters->CancelBooster(); });
    }

private:
    void Show() {
        const auto booster = _boosters->InUse();
        const bool isShown = booster.has_value();
        // OnChanged also comes without a change of the booster in use, so the panel slides only if
        // its visibility differs. The flag is updated first because Slide reads it.
        if (std::exchange(_isShown, isShown) != isShown) Slide();
        _settings.header->SetActive(!booster);
        // Leaves icon and text as they were, so the panel doesn't change while it slides out.
        if (!booster) return;
        // A booster may be in use without waiting any more; then it can't be cancelled from here.
        const bool isAiming = _boosters->Waiting().has_value();
        _settings.close->SetInteractable(isAiming);
        _settings.tool->SetSprite(NamesOf(*booster).icon);
        const std::string term = NamesOf(*booster).term;
        _settings.hint->SetTerm(term + (isAiming ? ".hint" : ".title"),
                                _texts->Get(term + ".title") + "\n" + _texts->Get(term + ".text"));
    }
    void Slide() {
        SceneObject& panel = *_settings.panel;
        UIRect& rect = *panel.Find<UIRect>();
        const glm::vec2 above = _rest + glm::vec2(0, AimPanelWay);
        // Otherwise the end of an interrupted slide out would switch off a panel that is coming
        // back.
        _sliding.Kill();
        // Starts from above only if the panel was off. One caught on its way out turns round where
        // it is, without a jump.
        if (!panel.IsSwitchedOn()) rect.SetPosition(above);
        panel.SetActive(true);
        _sliding = _isShown ? MoveTo(rect, _rest, AimPanelInSeconds).SetEase(Ease::OutCubic).Unscaled()
                            : MoveTo(rect, above, AimPanelOutSeconds)
                                  .SetEase(Ease::InCubic)
                                  .Unscaled()
                                  .OnComplete([&panel] { panel.SetActive(false); });
    }

    Settings _settings;
    bool _isShown = false;
    glm::vec2 _rest{0};
    Tween _sliding;
    BoosterManager* _boosters = nullptr;
    ITexts* _texts = nullptr;
};

}  // namespace

static void AddAimPanel(SceneObject& header) {
    // A sibling of the header rather than a child, as the header is switched off while the panel
    // shows.
    SceneObject& place = AddGroup(*header.Parent(), "Aim", UIRect::Settings::Filling());
    SceneObject& panel = Kit::AddPanel(place, Kit::Down(104, {1000, 168}), 84);
    // Icon and hint are placeholders until Show sets those of the booster in use.
    const auto tool = Kit::AddIcon(panel, "boosters/icon_magnet", Kit::At({104, 84}, {130, 130}));
    const auto hint = Kit::AddText(panel, "booster.magnet.hint", Kit::Figures.In(Kit::Ink).Left(),
                                   Kit::At({510, 84}, {650, 130}));
    const auto close =
        Kit::AddRoundButton(panel, "hud/icon_close", Kit::At({912, 80}, {100, 100}), Kit::IronBlue);
    panel.SetActive(false);
    // Sits on the outer object, which stays on while the panel itself is switched off.
    place.Add<BoosterInfoPanelView>({.panel = panel,
                                     .header = header,
                                     .tool = tool,
                                     .hint = *hint->Object().Find<LocalText>(),
                                     .close = close});
}

void AddBoosters(const Hud& hud) {
    for (const BoosterType type : AllBoosters)
        AddBoosterButton(*hud.boosters, type, Between * (float(type) - float(AllBoosters.size() - 1) / 2));
    AddAimPanel(*hud.header);
}

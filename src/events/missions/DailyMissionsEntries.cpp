/*
 * Holds the ways into the daily missions: a header button with a badge, toasts for completed
 * missions and the lobby's icon, as well as the mission title that the toasts use. Button and icon
 * take their news mark from the same question to DailyMissionsService and open the missions
 * through GameScreens. The toast controller listens while it is enabled and gives each toast a
 * slot. A toast destroys itself after its animation, which empties its slot for the next one.
 */
#include "ads-analytics/AdsManager.h"
#include "core-play/level/GameController.h"
#include "engine/container/Resolver.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "events/missions/DailyMissionsService.h"
#include "events/missions/DailyMissionsViews.h"
#include "framework/texts/LocalText.h"
#include "liveops/features/FeatureIds.h"
#include "liveops/features/FeaturesModel.h"
#include "screens/GameScreens.h"
#include "screens/home/HomeScreen.h"
#include "ui-framework/ViewLayer.h"
#include "ui-framework/navigation/NavigationTree.h"

constexpr float FadeInSeconds = 0.2f, VisibleSeconds = 2, FadeOutSeconds = 0.25f;
constexpr glm::vec2 ToastSize{740, 106}, ToastWay{0, 130};
// NextToast is the toast's height of 106 and a gap of 20.
constexpr float ToastFromEdge = 6, ToastSide = 12, NextToast = 126;

// Fills {0} with the amount and {1} with the condition's number or, if that is below 1, its
// colour. "mission.combos" gets 20 and 3, "mission.balls_red" gets 10 and the name of Red. A
// mission with neither gets the default colour's name, so its text shouldn't use {1}.
Ref<UIText> AddMissionTitle(SceneObject& parent, const DailyMissionDefinition& mission, Kit::TextLook look,
                            UIRect::Settings place) {
    const Ref<UIText> title = Kit::AddText(parent, {}, look, place);
    // Bound by position: the names must follow the order of the fields in DailyMissionParam.
    const auto& [color, booster, number] = mission.detail;
    title->Object().Add<LocalText>(
        {.term = mission.id,
         .fallback = "{0}",
         .parameters = {{"0", std::to_string(mission.amount)},
                        {"1", number >= 1 ? std::to_string(number) : std::string(EnumName(color))}}});
    return title;
}

namespace {

class DailyMissionsHudButton final : public Component {
public:
    struct Settings {
        Ref<Button> button;
        Ref<SceneObject> badge;
    };
    explicit DailyMissionsHudButton(Settings settings) : _settings(std::move(settings)) {}

    void Inject(Resolver& from) override {
        from.Fill(_missions);
        from.Fill(_features);
        from.Fill(_screens);
        from.Fill(_game);
    }
    void OnCreate() override {
        Listen(_settings.button->OnClicked, [this] { _screens->HandleDailyMissions(); });
        Listen(_missions->OnStateChanged, &DailyMissionsHudButton::Show);
        // Nothing here listens for a change of features, so each loaded level checks again whether
        // the missions are open.
        Listen(_game->OnLevelLoaded, [this](int) { Show(); });
        Show();
    }

private:
    void Show() {
        // Hides the button's object and not the one that holds this component, which therefore
        // keeps listening.
        _settings.button->Object().SetActive(_features->IsOpen(FeatureIds::DailyMission));
        _settings.badge->SetActive(_missions->HasUnclaimedCompletedMission());
    }

    Settings _settings;
    DailyMissionsService* _missions = nullptr;
    IFeaturesModel* _features = nullptr;
    GameScreens* _screens = nullptr;
    GameController* _game = nullptr;
};

// On the board it lies on the head line, above combos and an advertisement. At home titles and counters stand
// there: it comes from below, where nothing is under Play and the buttons of the popups.
Template Toast(const std::string& id, const DailyMissionDefinition* mission, int place, bool isBelow) {
    // The builder runs when the template is instantiated. It copies the id but keeps a bare
    // pointer to the mission, so the config must still exist then.
    return {"Toast", [id, mission, place, isBelow](SceneObject& root) {
                // Slots lie at 6, 132, 258 and so on from the edge.
                const float fromEdge = ToastFromEdge + NextToast * float(place);
                // The first slot gets 6 + 12 = 18 at the bottom and 6 + 53 = 59, with half the
                // height, at the top.
                auto& rect = root.Add<UIRect>(isBelow ? Kit::Bottom(fromEdge + ToastSide, ToastSize)
                                                      : Kit::Down(fromEdge + ToastSize.y / 2, ToastSize));
                // The toast comes in from beyond its own edge and leaves the same way.
                const glm::vec2 away = isBelow ? -ToastWay : ToastWay;
                auto& group =
                    root.Add<OpacityGroup>({.opacity = 0, .isInteractable = false, .blocksTouches = false});
                SceneObject& panel = Kit::AddPanel(root, UIRect::Settings::Filling(), 50, ToastSide);
                Kit::AddIcon(panel, "home/icon_missions", Kit::At({74, 53}, {74, 74}));
                Kit::AddText(panel, "missions.done", Kit::Least.In(Kit::Quiet).Left(),
                             Kit::At({365, 30}, {450, 40}));
                // From here on `place` is the rectangle of the title and no longer the slot.
                const UIRect::Settings place = Kit::At({365, 72}, {450, 50});
                // An id that the config doesn't know is shown as it is.
                if (mission)
                    AddMissionTitle(panel, *mission, Kit::Figures.Left(), place);
                else
                    Kit::AddText(panel, {}, Kit::Figures.Left(), place)->SetText(id);
                Kit::AddIcon(panel, "ui/tick", Kit::At({674, 53}, {64, 64}));

                // Has to be read before the toast is moved away, as both movements are measured
                // from it.
                const glm::vec2 rest = rect.Position();
                rect.SetPosition(rest + away);
                // Lasts 2.45 seconds in unscaled time, so a paused game doesn't hold it up.
                // Destroying the root at the end is what frees the slot.
                Sequence::Create()
                    .Append(MoveTo(rect, rest, FadeInSeconds).SetEase(Ease::OutCubic))
                    .Join(FadeTo(group, 1, FadeInSeconds).SetEase(Ease::OutCubic))
                    .AppendPause(VisibleSeconds)
                    .Append(FadeTo(group, 0, FadeOutSeconds).SetEase(Ease::InCubic))
                    .Join(MoveTo(rect, rest + away, FadeOutSeconds).SetEase(Ease::InCubic))
                    .Unscaled()
                    .LinkTo(root)
                    .OnComplete([&root] { root.Destroy(); });
            }};
}

class DailyMissionsCompletedToastController final : public Component {
public:
    void Inject(Resolver& from) override {
        from.Fill(_missions);
        from.Fill(_features);
        from.Fill(_navigation);
        from.Fill(_ads);
    }
    void OnEnable() override {
        _ready = _missions->OnMissionReadyToClaim.Subscribe(
            this, &DailyMissionsCompletedToastController::HandleMissionReadyToClaim);
        Log::Message("[DailyMissionsToast] \"{}\" subscribed: active={} IsMissionsScreenOpen={}",
                     Object().Name(), Object().IsActive(), IsMissionsScreenOpen());
    }
    void OnDisable() override {
        // Replacing the subscription ends it. Missions completed while the component is disabled
        // get no toast later.
        _ready = {};
        Log::Message("[DailyMissionsToast] \"{}\" unsubscribed", Object().Name());
    }

private:
    bool IsMissionsScreenOpen() const { return _navigation->IsOpen(DailyMissionsViewId); }

    void HandleMissionReadyToClaim(const std::string& id) {
        Log::Message("[DailyMissionsToast] Controller HandleMissionReadyToClaim: id='{}'", id);
        if (!_features->IsOpen(FeatureIds::DailyMission)) return;
        // The open missions screen makes a toast needless.
        if (IsMissionsScreenOpen())
            return Log::Message("[DailyMissionsToast] Controller: skip — IsMissionsScreenOpen=true");
        ShowToast(id);
    }

    // Uses the first free slot, counted from the edge.
    void ShowToast(const std::string& id) {
        // An empty reference marks a slot whose toast is gone. If slots 0 and 2 are in use, the
        // next toast goes to 1 and the others stay where they are.
        auto place = std::ranges::find(_toasts, Ref<SceneObject>());
        // Without a free slot one is added at the end. `place` must take the returned iterator, as
        // growing the vector invalidates the old one. The list never shrinks, so it is as long as
        // the most toasts shown at once.
        if (place == _toasts.end()) place = _toasts.emplace(place);
        // At home a banner that is kept would lie at the bottom, so the toast then uses the top as
        // on the board.
        const bool isBelow = _navigation->IsOpen(HomeViewId) && !_ads->KeepsBanner();
        SceneObject& toast = Instantiate(
            Toast(id, _missions->Config().Find(id), int(place - _toasts.begin()), isBelow), Object());
        *place = toast;
        // The title is built after the caption, so the last text found is taken for it.
        Log::Message("[DailyMissionsToast] Controller: Instantiate → '{}' under '{}' title='{}'",
                     toast.Name(), Object().Name(), toast.FindAllBelow<UIText>().back()->Text());
    }

    Subscription _ready;
    std::vector<Ref<SceneObject>> _toasts;  // one per slot
    DailyMissionsService* _missions = nullptr;
    IFeaturesModel* _features = nullptr;
    NavigationTree* _navigation = nullptr;
    AdsManager* _ads = nullptr;
};

}  // namespace

void AddDailyMissionsButton(SceneObject& header) {
    SceneObject& place = header.AddChild("Missions");
    place.Add<UIRect>({.anchorMin{1}, .anchorMax{1}, .position{-96, -198}, .size{116, 116}});
    const auto button = Kit::AddRoundButton(place, {}, Kit::Middle({102, 102}));
    // The icon goes on the child named "Face", which AddRoundButton has to provide.
    Kit::AddIcon(*button->Object().FindChild("Face"), "home/icon_missions", Kit::Middle({66, 66}));
    SceneObject& badge = Kit::AddBadge(button->Object(), Kit::Middle({48, 48}, {40, 36}));
    // Added to `place`, since the component switches the button's own object off.
    place.Add<DailyMissionsHudButton>({.button = button, .badge = badge});
}

void AddDailyMissionsToasts(SceneObject& scene) {
    SceneObject& canvas = scene.AddChild("Mission toasts");
    canvas.Add<Canvas>({.order = int(ViewLayer::Overlay) + 5});
    SceneObject& safe = canvas.AddChild("SafeArea");
    safe.Add<SafeArea>();
    // Toasts become children of this component's object, so sitting on the safe area keeps them
    // inside it.
    safe.Add<DailyMissionsCompletedToastController>();
}

DailyMissionsLobbyFeature::DailyMissionsLobbyFeature(DailyMissionsService& missions, GameScreens& screens)
    : _missions(missions), _screens(screens) {
    // Passes the service's changes on, as the answer of GetState may differ after each.
    Listen(missions.OnStateChanged, [this] { OnChanged(); });
}

LobbyIconState DailyMissionsLobbyFeature::GetState() const {
    return {.hasNews = _missions.HasUnclaimedCompletedMission()};
}

void DailyMissionsLobbyFeature::Open() {
    _screens.HandleDailyMissions();
}

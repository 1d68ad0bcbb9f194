#include "core-play/level/GameController.h"
#include "engine/container/Resolver.h"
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
#include "ui-framework/ViewLayer.h"
#include "ui-framework/navigation/NavigationTree.h"

constexpr float FadeInSeconds = 0.2f, VisibleSeconds = 2, FadeOutSeconds = 0.25f;
constexpr glm::vec2 ToastFrom{0, 120};

Ref<UIText> AddMissionTitle(SceneObject& parent, const DailyMissionDefinition& mission, Kit::TextLook look,
                            UIRect::Settings place) {
    const Ref<UIText> title = Kit::AddText(parent, {}, look, place);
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
        Listen(_game->OnLevelLoaded, [this](int) { Show(); });
        Show();
    }

private:
    void Show() {
        _settings.button->Object().SetActive(_features->IsOpen(FeatureIds::DailyMission));
        _settings.badge->SetActive(_missions->HasUnclaimedCompletedMission());
    }

    Settings _settings;
    DailyMissionsService* _missions = nullptr;
    IFeaturesModel* _features = nullptr;
    GameScreens* _screens = nullptr;
    GameController* _game = nullptr;
};

Template Toast(const std::string& id, const DailyMissionDefinition* mission, int place) {
    return {"Toast", [id, mission, place](SceneObject& root) {
                auto& rect = root.Add<UIRect>(Kit::Down(90 + 176 * float(place), {740, 160}));
                auto& group =
                    root.Add<OpacityGroup>({.opacity = 0, .isInteractable = false, .blocksTouches = false});
                SceneObject& panel = Kit::AddPanel(root, UIRect::Settings::Filling(), 50, 12);
                Kit::AddIcon(panel, "home/icon_missions", Kit::At({84, 80}, {100, 100}));
                Kit::AddText(panel, "missions.done", Kit::TextLook{.size = 36, .tint = Kit::Quiet}.Left(),
                             Kit::At({380, 50}, {450, 50}));
                const UIRect::Settings place = Kit::At({380, 103}, {450, 60});
                if (mission)
                    AddMissionTitle(panel, *mission, Kit::Figures.Left(), place);
                else
                    Kit::AddText(panel, {}, Kit::Figures.Left(), place)->SetText(id);
                Kit::AddIcon(panel, "ui/tick", Kit::At({668, 80}, {80, 80}));

                const glm::vec2 rest = rect.Position();
                rect.SetPosition(rest + ToastFrom);
                Sequence::Create()
                    .Append(MoveTo(rect, rest, FadeInSeconds).SetEase(Ease::OutCubic))
                    .Join(FadeTo(group, 1, FadeInSeconds).SetEase(Ease::OutCubic))
                    .AppendPause(VisibleSeconds)
                    .Append(FadeTo(group, 0, FadeOutSeconds).SetEase(Ease::InCubic))
                    .Join(MoveTo(rect, rest + ToastFrom, FadeOutSeconds).SetEase(Ease::InCubic))
                    .Unscaled()
                    .LinkTo(root)
                    .OnComplete([&root] { root.Destroy(); });
            }};
}

class DailyMissionsToasts final : public Component {
public:
    void Inject(Resolver& from) override {
        from.Fill(_missions);
        from.Fill(_features);
        from.Fill(_navigation);
    }
    void OnCreate() override {
        Listen(_missions->OnMissionReadyToClaim, [this](const std::string& id) {
            if (_features->IsOpen(FeatureIds::DailyMission) && !_navigation->IsOpen(DailyMissionsViewId))
                ShowToast(id);
        });
        // Whoever follows a toast to the missions has them before him.
        Listen(_navigation->OnOpened, [this](const std::string& view) {
            if (view != DailyMissionsViewId) return;
            for (const auto& toast : std::exchange(_toasts, {}))
                if (toast) toast->Destroy();
        });
    }

private:
    // In the first place that is free.
    void ShowToast(const std::string& id) {
        auto place = std::ranges::find(_toasts, Ref<SceneObject>());
        if (place == _toasts.end()) place = _toasts.emplace(place);
        *place = Instantiate(Toast(id, _missions->Config().Find(id), int(place - _toasts.begin())), Object());
    }

    std::vector<Ref<SceneObject>> _toasts;  // by their places, from the top
    DailyMissionsService* _missions = nullptr;
    IFeaturesModel* _features = nullptr;
    NavigationTree* _navigation = nullptr;
};

}  // namespace

void AddDailyMissionsButton(SceneObject& header) {
    SceneObject& place = header.AddChild("Missions");
    place.Add<UIRect>({.anchorMin{1}, .anchorMax{1}, .position{-96, -198}, .size{116, 116}});
    const auto button = Kit::AddRoundButton(place, {}, Kit::Middle({102, 102}));
    Kit::AddIcon(*button->Object().FindChild("Face"), "home/icon_missions", Kit::Middle({66, 66}));
    SceneObject& badge = Kit::AddBadge(button->Object(), Kit::Middle({48, 48}, {40, 36}));
    place.Add<DailyMissionsHudButton>({.button = button, .badge = badge});
}

void AddDailyMissionsToasts(SceneObject& scene) {
    SceneObject& canvas = scene.AddChild("Mission toasts");
    canvas.Add<Canvas>({.order = int(ViewLayer::Overlay) + 5});
    SceneObject& safe = canvas.AddChild("SafeArea");
    safe.Add<SafeArea>();
    safe.Add<DailyMissionsToasts>();
}

DailyMissionsLobbyFeature::DailyMissionsLobbyFeature(DailyMissionsService& missions, GameScreens& screens)
    : _missions(missions), _screens(screens) {
    Listen(missions.OnStateChanged, [this] { OnChanged(); });
}

LobbyIconState DailyMissionsLobbyFeature::GetState() const {
    return {.hasNews = _missions.HasUnclaimedCompletedMission()};
}

void DailyMissionsLobbyFeature::Open() {
    _screens.HandleDailyMissions();
}

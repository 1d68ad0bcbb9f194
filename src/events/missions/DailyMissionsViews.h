#pragma once

#include "engine/scene/Ref.h"
#include "liveops/features/FeatureIds.h"
#include "screens/home/LobbyIconsView.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/ViewEntry.h"

class DailyMissionsService;
class GameScreens;
struct DailyMissionDefinition;

inline constexpr const char* DailyMissionsViewId = "daily_missions";
ViewEntry DailyMissionsPopup();

// Button in the level HUD that opens the missions, hidden until the feature is unlocked.
void AddDailyMissionsButton(SceneObject& header);
// Shows a toast when a mission can be claimed, on any screen except the missions popup.
void AddDailyMissionsToasts(SceneObject& scene);
Ref<UIText> AddMissionTitle(SceneObject& parent, const DailyMissionDefinition& mission, Kit::TextLook look,
                            UIRect::Settings place);

class DailyMissionsLobbyFeature final : public ILobbyFeature {
public:
    DailyMissionsLobbyFeature(DailyMissionsService& missions, GameScreens& screens);

    FeatureId Id() const override { return FeatureIds::DailyMission; }
    Sprite Icon() const override { return "home/icon_missions"; }
    LobbyIconState GetState() const override;
    void Open() override;

private:
    DailyMissionsService& _missions;
    GameScreens& _screens;
};

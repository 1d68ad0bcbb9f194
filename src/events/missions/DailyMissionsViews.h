#pragma once

#include "engine/scene/Ref.h"
#include "liveops/features/FeatureIds.h"
#include "screens/home/LobbyIcons.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/ViewEntry.h"

class DailyMissionsService;
class GameScreens;
struct DailyMissionDefinition;

inline constexpr const char* DailyMissionsViewId = "daily_missions";
ViewEntry DailyMissionsPopup();

// The way to the missions from a level, once the player has reached them.
void AddDailyMissionsButton(SceneObject& header);
// Says that a mission can be claimed, whatever screen is open, except that of the missions.
void AddDailyMissionsToasts(SceneObject& scene);
// What a mission asks for, in words.
Ref<UIText> AddMissionTitle(SceneObject& parent, const DailyMissionDefinition& mission, Kit::TextLook look,
                            UIRect::Settings place);

// The icon on the home screen.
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

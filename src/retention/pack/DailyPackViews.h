/*
 * Declares the daily pack popup and its home screen icon, which gives the lobby an id, a sprite
 * and a state and handles taps in Open().
 */
#pragma once

#include "liveops/features/FeatureIds.h"
#include "screens/home/LobbyIcons.h"
#include "ui-framework/navigation/ViewEntry.h"

// Forward declarations are enough here, because the header uses these classes only through
// references.
class DailyPackService;
class IFeaturesModel;
class Navigation;
class PackRewardConfigProvider;

inline constexpr const char* DailyPackViewId = "pack_reward";
ViewEntry DailyPackPopup();  // has two variants

// The home screen icon, with a badge until the first gift is taken.
class DailyPackLobbyFeature final : public ILobbyFeature {
public:
    DailyPackLobbyFeature(DailyPackService& pack, PackRewardConfigProvider& config, IFeaturesModel& features,
                          Navigation& navigation);

    FeatureId Id() const override { return FeatureIds::DailyPack; }
    Sprite Icon() const override { return "home/icon_pack"; }
    LobbyIconState GetState() const override;
    void Open() override;

private:
    // These are references, so the objects must outlive this feature.
    DailyPackService& _pack;
    PackRewardConfigProvider& _config;
    IFeaturesModel& _features;
    Navigation& _navigation;
};

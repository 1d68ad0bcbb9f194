#pragma once

#include "SharedCode/Ids.h"
#include "engine/core/EventListener.h"
#include "engine/draw/Sprite.h"
#include "rewards/flights/RewardContainer.h"

#include <optional>
#include <string>

class SceneObject;

// What an icon shows besides its picture.
struct LobbyIconState {
    bool isShown = true;
    bool hasNews = false;  // shows a pulsing badge
    Sprite corner{};       // shown instead of the badge
    std::string tag{};     // on the lower edge; empty: none
    float tagFilling = 0;  // filled part of the tag, 0 to 1
};

// A feature with an icon on the home screen. It only needs to be registered in the game scene as
// ILobbyFeature; the sheet "LobbyConfig" sets the icon's side, "FeaturesConfig" the level that unlocks it.
class ILobbyFeature : public EventListener {
public:
    virtual ~ILobbyFeature() = default;

    virtual FeatureId Id() const = 0;
    virtual Sprite Icon() const = 0;
    // Polled once a second and after OnChanged.
    virtual LobbyIconState GetState() const = 0;
    virtual void Open() = 0;
    // Type of the rewards that fly to the icon.
    virtual std::optional<RewardContainerType> Receives() const { return std::nullopt; }
    Event<> OnChanged;
};

// Adds an icon column on each side of the home screen, aligned to the upper edge of `room`.
void AddLobbyIcons(SceneObject& room);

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
    bool hasNews = false;  // something waits: a badge that pulses
    Sprite corner{};       // in the place of the badge
    std::string tag{};     // on the lower edge; empty: none
    float tagFilling = 0;  // the part of it that is filled
};

// A feature with an icon on the home screen. Registering it in the game scene as ILobbyFeature is enough; the
// sheet "LobbyConfig" says on which side it stands, "FeaturesConfig" from which level on it can be opened.
class ILobbyFeature : public EventListener {
public:
    virtual ~ILobbyFeature() = default;

    virtual FeatureId Id() const = 0;
    virtual Sprite Icon() const = 0;
    // Asked once a second, and when OnChanged says so.
    virtual LobbyIconState GetState() const = 0;
    virtual void Open() = 0;
    // The rewards that fly to the icon.
    virtual std::optional<RewardContainerType> Receives() const { return std::nullopt; }
    Event<> OnChanged;
};

// The columns at both sides of the home screen. They hang from the upper edge of `room`.
void AddLobbyIcons(SceneObject& room);

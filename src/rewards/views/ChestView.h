#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"

#include <string_view>

// Something that holds a bundle and is opened with an animation.
class IChestOpenAnimation {
public:
    virtual ~IChestOpenAnimation() = default;
    // If true, Brace() is all that announces the opening: the chest doesn't hop before.
    virtual bool PlaysAnticipation() const { return false; }
    // Lets it move the glow of the burst between its own parts, for as long as it exists.
    virtual void AttachInnerGlow(SceneObject& /*glow*/) {}
    // Plays before it bursts open.
    virtual Task<> Brace(CancellationToken) { return {}; }
    // Completes when it is open.
    virtual Task<> Open(CancellationToken token) = 0;
    // If false, the beam of light is drawn behind it.
    virtual bool BeamAboveChest() const { return true; }
};

// A chest made of parts. Its kinds are level, saga_1 to saga_3, mission_1 to mission_3 and season.
class ChestView final : public Component, public IChestOpenAnimation {
public:
    struct Settings {
        Ref<SceneObject> lid, lock, openLid, inside, treasure;
    };
    explicit ChestView(Settings settings) : _settings(std::move(settings)) {}

    static bool IsChest(std::string_view assetId);

    Task<> Open(CancellationToken token) override;
    // Without animation: closed again, or open with or without its contents.
    void ShowClosed();
    void ShowFull();
    void ShowEmpty();

private:
    void ShowOpen();

    Settings _settings;
};

ChestView& AddChestView(SceneObject& parent, std::string_view kind, UIRect::Settings place);

#pragma once

#include "engine/core/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/UIRect.h"

#include <string_view>

// What a bundle comes in when it is opened before the player's eyes.
class IChestOpenAnimation {
public:
    virtual ~IChestOpenAnimation() = default;
    // What it does before it bursts open.
    virtual Task<> Brace(CancellationToken) { return {}; }
    // Over when it is open.
    virtual Task<> Open(CancellationToken token) = 0;
    // Its light comes from behind it when one doesn't see into it.
    virtual bool ShowsItsInside() const { return true; }
};

// A chest in parts: level, saga_1 to saga_3, mission_1 to mission_3, season.
class ChestView final : public Component, public IChestOpenAnimation {
public:
    struct Settings {
        Ref<SceneObject> lid, lock, openLid, inside, treasure;
    };
    explicit ChestView(Settings settings) : _settings(std::move(settings)) {}

    static bool IsChest(std::string_view assetId);

    Task<> Open(CancellationToken token) override;
    // Open at once, without what was in it.
    void ShowEmpty();

private:
    void ShowOpen();

    Settings _settings;
};

ChestView& AddChestView(SceneObject& parent, std::string_view kind, UIRect::Settings place);

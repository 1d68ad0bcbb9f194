#pragma once

#include "rewards/views/ChestView.h"

// A wrapped box. It squats, trembles and stretches until its lid flies off.
class GiftBox final : public Component, public IChestOpenAnimation {
public:
    struct Settings {
        Ref<UIRect> body, lid;
    };
    explicit GiftBox(Settings settings) : _settings(settings) {}

    Task<> Shake(CancellationToken token);
    Task<> Brace(CancellationToken token) override;
    Task<> Open(CancellationToken token) override;
    bool BeamAboveChest() const override { return false; }
    // Removes the lid without animation.
    void ShowEmpty();

private:
    Settings _settings;
};

GiftBox& AddGiftBox(SceneObject& parent, UIRect::Settings place);

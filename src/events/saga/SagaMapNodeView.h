#pragma once

#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/ITouchTarget.h"
#include "events/saga/SagaMapRoad.h"

class ChestView;

// A stone of the road with its number, or with a chest and what that holds. It gives way a little under a
// finger.
class SagaMapNodeView final : public Component, public ITouchTarget {
public:
    struct Settings {
        Ref<ChestView> chest;
        Ref<SceneObject> contents;  // what the chest holds, beside it
    };
    explicit SagaMapNodeView(Settings settings) : _settings(std::move(settings)) {}

    // By how much it is larger or smaller now than its place on the road says.
    float Swelling() const { return _punch * _press; }
    void Punch();
    Task<> OpenChest(CancellationToken token);
    // The player has had it.
    void ShowEmpty();

    void OnPress(glm::vec2) override { PressTo(0.92f, 0.08f); }
    void OnRelease() override { PressTo(1, 0.14f); }

private:
    void PressTo(float scale, float seconds);

    Settings _settings;
    float _punch = 1, _press = 1;
    Tween _pressTween;
};

SagaMapNodeView& AddSagaMapNode(SceneObject& road, const SagaMapNode& node);

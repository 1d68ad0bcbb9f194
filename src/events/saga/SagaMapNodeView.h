#pragma once

#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/ITouchTarget.h"
#include "events/saga/SagaMapRoad.h"

class ChestView;
class OpacityGroup;

// A node of the road: a level number, or a chest with its contents. Shrinks slightly while pressed.
class SagaMapNodeView final : public Component, public ITouchTarget {
public:
    struct Settings {
        Ref<ChestView> chest;
        Ref<OpacityGroup> contents;  // shown beside the chest
    };
    explicit SagaMapNodeView(Settings settings) : _settings(std::move(settings)) {}

    // Animated scale factor, on top of the scale given by the perspective.
    float Swelling() const { return _punch * _press; }
    void Punch();
    Task<> OpenChest(CancellationToken token);
    // For a chest that has already been claimed.
    void ShowEmpty();

    Event<> OnClicked;

    void OnPress(glm::vec2) override { PressTo(0.92f, 0.08f); }
    void OnRelease() override { PressTo(1, 0.14f); }
    void OnClick() override { OnClicked(); }

private:
    void PressTo(float scale, float seconds);

    Settings _settings;
    float _punch = 1, _press = 1;
    Tween _pressTween;
};

SagaMapNodeView& AddSagaMapNode(SceneObject& road, const SagaMapNode& node);

#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/ITouchTarget.h"

#include <string>

// Makes its object draggable. The position is persistent.
class DebugDraggableUI final : public Component, public ITouchTarget, public IDragTarget {
public:
    struct Settings {
        std::string prefPositionKey;  // names the stored position; default: the object's name
    };
    explicit DebugDraggableUI(Settings settings) : _settings(std::move(settings)) {}

    bool TakesDrag(glm::vec2) const override { return true; }
    void OnPull(glm::vec2 way) override;
    void OnLetGo() override { Store(); }
    void OnRelease() override { Store(); }

    void OnCreate() override;

private:
    std::string StoredKey() const;
    void Store() const;

    Settings _settings;
};

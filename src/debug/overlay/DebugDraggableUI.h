#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/ITouchTarget.h"

// Makes its object draggable. The position is persistent.
class DebugDraggableUI final : public Component, public IDragTarget {
public:
    bool TakesDrag(glm::vec2) const override { return true; }
    void OnPull(glm::vec2 way) override;
    void OnLetGo() override;

    void OnCreate() override;

private:
    std::string StoredKey() const;
};

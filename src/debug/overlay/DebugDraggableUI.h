#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/ITouchTarget.h"

// Can be pulled to another place of the screen, and stays there in later runs too.
class DebugDraggableUI final : public Component, public IDragTarget {
public:
    bool TakesDrag(glm::vec2) const override { return true; }
    void OnPull(glm::vec2 way) override;
    void OnLetGo() override;

    void OnCreate() override;

private:
    std::string StoredKey() const;
};

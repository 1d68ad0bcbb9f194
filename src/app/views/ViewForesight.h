#pragma once

#include "engine/container/EntryPoints.h"

#include <cstddef>

class NavigationTree;

// Gets the views that follow a level ready while the player thinks about his next drag, one after another.
class ViewForesight final : public ITickable {
public:
    explicit ViewForesight(NavigationTree& navigation) : _navigation(navigation) {}

    void Tick() override;

private:
    NavigationTree& _navigation;
    std::size_t _next = 0;
    double _restsSince = 0;
};

#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"

#include <cstddef>

class NavigationTree;

// Preloads the views that are likely to open next, one at a time while the screen isn't touched. Starts over
// whenever a view opens, as unused art may have been evicted.
class ViewForesight final : public ITickable, public EventListener {
public:
    explicit ViewForesight(NavigationTree& navigation);

    void Tick() override;

private:
    NavigationTree& _navigation;
    bool _isHome = false;
    std::size_t _next = 0, _prepared = 0;
    double _restsSince = 0;
};

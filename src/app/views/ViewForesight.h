#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"

#include <cstddef>

class NavigationTree;

// Gets the views ready that may come next, one after another while no finger is at work: in a level those
// that follow it, at home those that lie one tap away. Each view that opens sends it round once more, since
// art that nobody needs for long makes room for other.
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

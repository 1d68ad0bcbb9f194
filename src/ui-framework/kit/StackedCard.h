#pragma once

#include "engine/scene/Component.h"
#include "ui-framework/navigation/View.h"

// A popup's card among those that are open. Only the topmost is in sight: those below fade until it goes.
class StackedCard final : public Component, public IViewTransition {
public:
    void PlayIn() override;
    Task<> PlayOut() override;

private:
    static void ShowTopmost();
    int Order() const;
    void SetCovered(bool isCovered);

    bool _isCovered = false;
};

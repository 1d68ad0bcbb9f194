#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"

class INavigationDiagnostics;
class Resolver;

// What a view does by itself once it has opened, one step after the other: pay what a win has brought, ask a
// question, open a popup.
class IViewFlowStep {
public:
    enum class Next { Continue, Abort };

    virtual ~IViewFlowStep() = default;
    // The token is cancelled when the view closes.
    virtual Task<Next> ExecuteAsync(CancellationToken token) = 0;
};

// Runs the steps of its own view, in the order in which they are registered. One that fails ends the flow,
// and the view stays.
class ViewFlowDispatcher final : public IStartable, public IDisposable, public Kept {
public:
    ViewFlowDispatcher(Resolver& view, INavigationDiagnostics& diagnostics)
        : _view(view), _diagnostics(diagnostics) {}

    void Start() override;
    void Dispose() override { _life.Cancel(); }

private:
    Task<> Run();

    Resolver& _view;
    INavigationDiagnostics& _diagnostics;
    CancellationSource _life;
};

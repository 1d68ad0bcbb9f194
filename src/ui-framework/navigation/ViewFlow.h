#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"

class INavigationDiagnostics;
class Resolver;

enum class ViewFlowStepResult { Continue, Abort };

// A step that a view executes by itself after opening, such as paying out a reward or opening a popup.
class IViewFlowStep {
public:
    virtual ~IViewFlowStep() = default;
    // The token is cancelled when the view closes.
    virtual Task<ViewFlowStepResult> ExecuteAsync(CancellationToken token) = 0;
};

// Runs the steps of its view in order of registration. A failing step ends the flow; the view stays open.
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

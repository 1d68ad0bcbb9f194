/*
 * Runs a view's flow steps one after another, detached from the caller, until one aborts, one
 * throws or the view closes.
 */
#include "ui-framework/navigation/ViewFlow.h"

#include "engine/container/Resolver.h"
#include "engine/core/Guard.h"
#include "engine/core/TypeName.h"
#include "ui-framework/navigation/ViewVariants.h"

void ViewFlowDispatcher::Start() {
    Run().Forget();
}

Task<> ViewFlowDispatcher::Run() {
    for (IViewFlowStep* step : _view.Own<IViewFlowStep>()) {
        // Checked before each step, since the view may have closed while the previous one was
        // awaited.
        if (_life.IsCancelled()) co_return;
        try {
            if (co_await step->ExecuteAsync(_life.Token()) == ViewFlowStepResult::Abort) co_return;
        } catch (const std::exception&) {
            LogCaught(ClassName(*step));
            _diagnostics.Report({NavigationErrorCode::FlowStepFailed, ClassName(*step)});
            co_return;
        }
    }
}

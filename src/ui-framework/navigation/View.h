#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/Event.h"
#include "engine/core/Kept.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

#include <utility>
#include <vector>

// The root of a screen or popup, as navigation knows it.
class ViewBehaviour : public Component {
public:
    // Navigation takes the view away, with all that was opened from it.
    void Close() { OnCloseAsked(); }
    Event<> OnCloseAsked;
};

// A view with what its presenter reaches of it: buttons, texts, pictures.
template <class Parts>
class ViewOf final : public ViewBehaviour {
public:
    using Settings = Parts;
    explicit ViewOf(Parts viewParts) : parts(std::move(viewParts)) {}

    const Parts parts;
};

// What one reaches of a row in a list.
template <class Parts>
class RowOf final : public Component {
public:
    using Settings = Parts;
    explicit RowOf(Parts rowParts) : parts(std::move(rowParts)) {}

    const Parts parts;
};
template <class Parts>
const Parts& AddRow(SceneObject& list, const Template& row) {
    return Instantiate<RowOf<Parts>>(row, list).parts;
}

class IPresenter : public IInitializable, public IDisposable {};

// Decides what its view shows and what a button does. It takes the services that it needs in its constructor,
// after the view; its listeners end with it.
template <class Parts>
class Presenter : public IPresenter, public Kept {
public:
    explicit Presenter(ViewOf<Parts>& view) : _view(view) {}

    void Initialize() final { OnOpened(); }
    void Dispose() final {
        _subscriptions.clear();
        OnClosed();
    }

protected:
    // The view is there, and nobody has seen it yet.
    virtual void OnOpened() = 0;
    virtual void OnClosed() {}

    const Parts& View() const { return _view->parts; }
    void Close() { _view->Close(); }
    CancellationToken Token() const { return _view->Token(); }

    template <class... Args, class Me>
    void Listen(Event<Args...>& event, void (Me::*handler)(Args...)) {
        _subscriptions.push_back(event.Subscribe(static_cast<Me*>(this), handler));
    }
    template <class... Args, class Handler>
    void Listen(Event<Args...>& event, Handler handler) {
        _subscriptions.push_back(event.Subscribe(std::move(handler)));
    }

private:
    Ref<ViewOf<Parts>> _view;
    std::vector<Subscription> _subscriptions;
};

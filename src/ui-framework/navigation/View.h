#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

#include <utility>

// The top of an opened view. Whoever closes it, or destroys its object, ends its presenter and all that was
// opened from it.
class ViewBehaviour final : public Component {
public:
    void Close() { OnCloseAsked(); }
    Event<> OnCloseAsked;

    void OnDestroy() override { Close(); }
};

// Plays a view's way in and out. It stands on the view's top object or below; a view without one is there and
// gone at once.
class IViewTransition {
public:
    virtual ~IViewTransition() = default;
    virtual void PlayIn() = 0;
    // The view goes when this is over.
    virtual Task<> PlayOut() = 0;
};

// A screen, a popup or a part of one with what its presenter reaches of it: buttons, texts, pictures.
template <class Parts>
class ViewOf final : public Component {
public:
    using Settings = Parts;
    explicit ViewOf(Parts viewParts) : parts(std::move(viewParts)) {}

    const Parts parts;
    Event<> OnGone;

    void OnDestroy() override { OnGone(); }
};

// What one reaches of a row in a list.
template <class Parts>
const Parts& AddRow(SceneObject& list, const Template& row) {
    return Instantiate<ViewOf<Parts>>(row, list).parts;
}

// Decides what its view shows and what a button does. It takes the services that it needs in its constructor,
// after the view; its listeners end with it. A part of a view with a life of its own has one, too.
class IPresenter : public IInitializable, public IDisposable {};

template <class Parts>
class Presenter : public IPresenter, public Kept, public EventListener {
public:
    // When a whole scene ends, others still pay and count after the view has gone: it hears nothing of that.
    explicit Presenter(ViewOf<Parts>& view)
        : _view(view), _viewGone(view.OnGone.Subscribe([this] { StopListening(); })) {}

    void Initialize() final { OnOpened(); }
    void Dispose() final {
        StopListening();
        OnClosed();
        _life.Cancel();
    }

protected:
    // The view is there, and nobody has seen it yet.
    virtual void OnOpened() = 0;
    // Always, and once. When a whole scene ends, the view's objects have gone before.
    virtual void OnClosed() {}

    const Parts& View() const { return _view->parts; }
    // Nothing when the scene has ended already.
    void Close() {
        if (_view) _view->Object().template FindAbove<ViewBehaviour>()->Close();
    }
    // Cancelled when the view closes.
    CancellationToken Token() const { return _life.Token(); }

private:
    Ref<ViewOf<Parts>> _view;
    Subscription _viewGone;
    CancellationSource _life;
};

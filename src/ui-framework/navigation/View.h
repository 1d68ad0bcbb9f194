#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

#include <utility>

// The root component of an opened view. Closing it, or destroying its object, also ends its presenter and
// closes everything that was opened from it.
class ViewBehaviour final : public Component {
public:
    void Close() { OnCloseAsked(); }
    Event<> OnCloseAsked;

    void OnDestroy() override { Close(); }
};

// Animates a view in and out. Belongs on the view's root object or below; without one, the view appears and
// disappears immediately.
class IViewTransition {
public:
    virtual ~IViewTransition() = default;
    virtual void PlayIn() = 0;
    // The view is destroyed when all its transitions are complete.
    virtual Task<> PlayOut() = 0;
};

// A screen, a popup or a part of one, with the parts that its presenter uses, such as buttons and texts.
// Search for it only within one view: several files call their own type `Parts`, and some compilers take the
// views of all of them for one type.
template <class Parts>
class ViewOf final : public Component {
public:
    using Settings = Parts;
    explicit ViewOf(Parts viewParts) : parts(std::move(viewParts)) {}

    const Parts parts;
    Event<> OnGone;

    void OnDestroy() override { OnGone(); }
};

// Adds a row to a list and returns its parts.
template <class Parts>
const Parts& AddRow(SceneObject& list, const Template& row) {
    return Instantiate<ViewOf<Parts>>(row, list).parts;
}

// Controls what a view shows and what its buttons do. The constructor takes the view and the required
// services; listeners are removed when the view closes. Independent parts of a view can have presenters, too.
class IPresenter : public IInitializable, public IDisposable {};

template <class Parts>
class PresenterBase : public IPresenter, public Kept, public EventListener {
public:
    // When a scene ends, services can still raise events after the view is gone. The presenter ignores them.
    explicit PresenterBase(ViewOf<Parts>& view)
        : _view(view), _viewGone(view.OnGone.Subscribe([this] { StopListening(); })) {}

    void Initialize() final { OnInitialize(); }
    void Dispose() final {
        StopListening();
        OnDispose();
        _life.Cancel();
    }

protected:
    // Called when the view is ready, before it is first drawn.
    virtual void OnInitialize() = 0;
    // Called exactly once. If the whole scene ends, the view's objects are already destroyed.
    virtual void OnDispose() {}

    const Parts& View() const { return _view->parts; }
    // A no-op if the scene has already ended.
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

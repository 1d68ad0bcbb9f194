#pragma once

#include "engine/container/Container.h"
#include "engine/core/Task.h"
#include "engine/scene/Template.h"
#include "ui-framework/navigation/View.h"

#include <string>
#include <vector>

enum class ViewKind { Screen, Popup };

// One screen or popup: how it looks, and which services live as long as it does, its presenter among them.
struct ViewEntry {
    std::string id;
    ViewKind kind = ViewKind::Popup;
    Template view;
    Scope::Install install;
};

// A view whose only service is its presenter.
template <class Parts, class PresenterClass>
ViewEntry MakeView(std::string id, ViewKind kind, Template view) {
    return {std::move(id), kind, std::move(view), [](ContainerBuilder& services) {
                services.AddMade([](Resolver& from) -> ViewOf<Parts>& {
                    return *from.Get<SceneObject>().FindBelow<ViewOf<Parts>>(true);
                });
                services.Add<PresenterClass>().template As<IPresenter>();
            }};
}

// (The real one has a queue, a tree of nodes and variants; this shows the order in which a view comes to
// life.)
class Navigation : public Kept {
public:
    Navigation(std::vector<ViewEntry> catalog, Scope& scope) : _scope(scope), _catalog(std::move(catalog)) {}

    void SetLayerRoot(SceneObject& root) { _root = root; }
    // Over when the popup has closed. What this showing is about (a card, rewards, whom to answer) is a
    // service of the view's scope; its presenter takes it like any other.
    Task<> OpenPopupAsync(std::string id) { return Open(std::move(id), {}); }
    template <class Given>
    Task<> OpenPopupAsync(std::string id, Given given) {
        return Open(std::move(id),
                    [given = std::move(given)](ContainerBuilder& services) { services.Add<Given>(given); });
    }

private:
    struct Node {
        Ref<SceneObject> view;
        Scope::Owner scope;
        Subscription closing;
        Completion<> closed;
    };
    Task<> Open(std::string id, Scope::Install given);
    void Close(Node& node);

    Scope& _scope;
    std::vector<ViewEntry> _catalog;
    Ref<SceneObject> _root;
    std::vector<std::unique_ptr<Node>> _nodes;
};

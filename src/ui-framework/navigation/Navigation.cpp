#include "ui-framework/navigation/Navigation.h"

#include <algorithm>

Task<> Navigation::Open(std::string id, Scope::Install given) {
    const auto entry = std::ranges::find(_catalog, id, &ViewEntry::id);
    if (entry == _catalog.end()) throw std::out_of_range("No view is called " + id);
    SceneObject& view = Instantiate(entry->view, *_root, {.services = &_scope, .active = false});
    Node& node = *_nodes.emplace_back(std::make_unique<Node>());
    node.view = view;
    node.closing = view.Find<ViewBehaviour>()->OnCloseAsked.Subscribe([this, &node] { Close(node); });
    node.scope = Scope::Build(id, &_scope, [&](ContainerBuilder& services) {
        services.AddExisting(view);
        services.OnBuilt([&view](Resolver& from) {
            view.Inject(from);
            view.SetActive(true);
        });
        entry->install(services);
        if (given) given(services);  // in the place of the entry's own example
    });
    co_await node.closed;
}

void Navigation::Close(Node& node) {
    const Completion<> closed = node.closed;
    node.scope.reset();
    if (node.view) node.view->Destroy();
    std::erase_if(_nodes, [&](const auto& each) { return each.get() == &node; });
    closed.Complete();
}

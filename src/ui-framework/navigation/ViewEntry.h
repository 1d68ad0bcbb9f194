#pragma once

#include "engine/container/Container.h"
#include "engine/scene/Template.h"
#include "framework/Result.h"
#include "ui-framework/ViewLayer.h"
#include "ui-framework/navigation/NavigationError.h"
#include "ui-framework/navigation/View.h"

#include <memory>
#include <string>
#include <vector>

// There is one screen at a time. Popups lie above what has opened them, and go with it.
enum class ViewKind { Screen, Popup };
ENUM_NAMES(ViewKind, Screen, Popup)

// One look of a view, and the services that live as long as it does, its presenter among them.
struct ViewVariant {
    std::string key = "control";
    Template view;
    Scope::Install install;
};

// One screen or popup.
struct ViewEntry {
    std::string id;
    ViewKind kind = ViewKind::Popup;
    ViewLayer layer = ViewLayer::Popup;
    std::string experimentKey;          // decides about the variant, if there are several
    std::vector<ViewVariant> variants;  // the first one counts when nothing else is said

    bool IsUnderTest() const { return !experimentKey.empty() && variants.size() > 1; }
    const ViewVariant* FindVariant(std::string_view key) const;
};

// All that can be opened.
class ViewCatalog {
public:
    explicit ViewCatalog(std::vector<ViewEntry> entries);

    const std::vector<ViewEntry>& Entries() const { return _entries; }
    Result<const ViewEntry*, NavigationError> Resolve(const std::string& id) const;

private:
    std::vector<ViewEntry> _entries;
};

// What a showing is about when nobody says so: the test of all views and the debug panel open a view with it.
template <class Given>
Scope::Install Example(Given example) {
    return [held = std::make_shared<Given>(std::move(example))](ContainerBuilder& services) {
        services.AddMade([held](Resolver&) { return std::make_shared<Given>(*held); });
    };
}

struct ViewExtras {
    ViewLayer layer = ViewLayer::Popup;
    Scope::Install install;  // more services, steps of its flow among them
};

// The services of a view or a part of one: what its presenter reaches, and the presenter.
template <class Parts, class PresenterClass>
Registered<PresenterClass> AddPresenter(ContainerBuilder& services) {
    services.AddMade([](Resolver& from) -> ViewOf<Parts>& {
        return *from.Get<ViewBehaviour>().Object().template FindBelow<ViewOf<Parts>>(true);
    });
    return services.Add<PresenterClass>();
}

template <class Parts, class PresenterClass>
ViewVariant MakeVariant(std::string key, Template view, Scope::Install more = {}) {
    return {std::move(key), std::move(view), [more = std::move(more)](ContainerBuilder& services) {
                if (more) more(services);
                AddPresenter<Parts, PresenterClass>(services).template As<IPresenter>();
            }};
}

// A view with a single look.
template <class Parts, class PresenterClass>
ViewEntry MakeView(std::string id, ViewKind kind, Template view, ViewExtras extras = {}) {
    return {.id = std::move(id),
            .kind = kind,
            .layer = kind == ViewKind::Screen ? ViewLayer::Screen : extras.layer,
            .variants = {
                MakeVariant<Parts, PresenterClass>("control", std::move(view), std::move(extras.install))}};
}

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

// Only one screen is open at a time. Popups lie above the view that opened them and close with it.
enum class ViewKind { Screen, Popup };
ENUM_NAMES(ViewKind, Screen, Popup)

// A variant of a view, with the services that share its lifetime, including the presenter.
struct ViewVariant {
    std::string key = "control";
    Template view;
    Scope::Install install;
};

// One screen or popup.
struct ViewEntry {
    std::string id;
    ViewKind kind = ViewKind::Screen;
    ViewLayer layer = ViewLayer::Screen;
    std::string experimentKey;          // selects the variant, if there are several
    std::vector<ViewVariant> variants;  // the first one is the default
    bool allowsDuplicates = false;      // a popup may open twice above the same view

    bool IsUnderTest() const { return !experimentKey.empty() && variants.size() > 1; }
    const ViewVariant* TryGetVariant(std::string_view key) const;
    std::string ToString() const;
};

// All views that can be opened.
class NavigationCatalog {
public:
    explicit NavigationCatalog(std::vector<ViewEntry> entries);

    const std::vector<ViewEntry>& Entries() const { return _entries; }
    Result<const ViewEntry*, NavigationError> Resolve(const std::string& id) const;

private:
    std::vector<ViewEntry> _entries;
};

// Default data for a view that is opened without any, as by the debug panel and the test of all views.
template <class Given>
Scope::Install Example(Given example) {
    return [held = std::make_shared<Given>(std::move(example))](ContainerBuilder& services) {
        services.AddMade([held](Resolver&) { return std::make_shared<Given>(*held); });
    };
}

struct ViewExtras {
    ViewLayer layer = ViewLayer::Popup;
    Scope::Install install;  // additional services, such as flow steps
    bool allowsDuplicates = false;
};

// Registers the presenter of a view, or of a part of one, and the parts that it uses.
template <class Parts, class PresenterClass>
Registered<PresenterClass> AddPresenter(ContainerBuilder& services) {
    services.AddMade([](Resolver& from) -> ViewOf<Parts>& {
        SceneObject& view = from.Get<ViewBehaviour>().Object();
        if (auto* const found = view.FindBelow<ViewOf<Parts>>(true)) return *found;
        throw std::logic_error(
            fmt::format("{}: declared component slot {} is empty.", view.Name(), TypeName<Parts>()));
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

// A view with a single variant.
template <class Parts, class PresenterClass>
ViewEntry MakeView(std::string id, ViewKind kind, Template view, ViewExtras extras = {}) {
    return {.id = std::move(id),
            .kind = kind,
            .layer = kind == ViewKind::Screen ? ViewLayer::Screen : extras.layer,
            .variants = {MakeVariant<Parts, PresenterClass>("control", std::move(view),
                                                            std::move(extras.install))},
            .allowsDuplicates = extras.allowsDuplicates};
}

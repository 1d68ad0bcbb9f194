/*
 * Runs the navigation in a scene with tiny views that write what happens to them into a log.
 * Requests are queued, so a test opens or closes something, lets the stage run briefly and
 * compares the log with the expected lines. The set of views includes some that fail in different
 * ways, to show that one failure neither blocks the queue nor leaves objects behind. Further tests
 * check which catalogs are refused and that duplicates can be allowed.
 */
#include "ui-framework/navigation/Navigation.h"

#include "stage/Stage.h"
#include "ui-framework/navigation/NavigationInspector.h"
#include "ui-framework/navigation/ViewFlow.h"
#include "ui-framework/navigation/ViewVariants.h"

#include <gtest/gtest.h>

namespace {

using Lines = std::vector<std::string>;

struct Parts {
    std::string name;
};

// Records the life cycle of a view.
class ToldPresenter final : public PresenterBase<Parts> {
public:
    // The text is null when the view has no string among its services, as for the home screen. The
    // log belongs to the test and must outlive the presenter.
    ToldPresenter(ViewOf<Parts>& view, Lines& log, std::string* about)
        : PresenterBase(view), _name(view.parts.name), _log(log), _about(about) {}

private:
    void OnInitialize() override { _log.push_back("open " + _name + (_about ? " about " + *_about : "")); }
    void OnDispose() override { _log.push_back("close " + _name); }

    std::string _name;
    Lines& _log;
    std::string* _about;
};

class Step final : public IViewFlowStep {
public:
    Step(std::string name, ViewFlowStepResult result, Lines& log)
        : _name(std::move(name)), _result(result), _log(log) {}
    // Not a coroutine: the step is logged during the call and its result is ready at once.
    Task<ViewFlowStepResult> ExecuteAsync(CancellationToken) override {
        _log.push_back("step " + _name);
        return _result;
    }

private:
    std::string _name;
    ViewFlowStepResult _result;
    Lines& _log;
};

class FailingPresenter final : public PresenterBase<Parts> {
public:
    using PresenterBase::PresenterBase;

private:
    // Fails while the view is being opened, after its objects have been made from the template.
    void OnInitialize() override { throw std::runtime_error("nothing to present"); }
};

// A component that gets the same services as the presenter of its view, and uses them until it is destroyed.
struct Reader final : Component {
    void Inject(Resolver& from) override { about = from.Find<std::string>(); }
    void OnDestroy() override {
        // Writes to the string during destruction, which is valid only while the services of the
        // view still exist. They have to be released after its components.
        if (about) about->clear();
    }
    std::string* about = nullptr;
};

struct FailingWay final : Component, IViewTransition {
    void PlayIn() override {}
    // Throws during the call itself, before there is a task to await, so the caller has to guard
    // the call too.
    Task<> PlayOut() override { throw std::runtime_error("no way out"); }
};

// The name ends up in the parts, where the presenter and the tests read it. A view named
// "clinging" also gets the closing animation that fails.
Template Named(std::string name) {
    return {name, [name](SceneObject& root) {
                root.Add<ViewOf<Parts>>({.name = name});
                root.Add<Reader>();
                if (name == "clinging") root.Add<FailingWay>();
            }};
}

ViewEntry Popup(const std::string& id, ViewExtras extras = {}) {
    return MakeView<Parts, ToldPresenter>(id, ViewKind::Popup, Named(id), std::move(extras));
}

struct OneVariant final : IVariantKeyProvider {
    // Gives the same answer for every view. Only home has a variant of that key, so the popup is
    // reported as "control".
    std::optional<std::string> TryGetVariantKey(std::string_view) const override { return "saga"; }
};

struct Exposures final : IViewExperimentReporter {
    void Exposed(std::string_view viewId, std::string_view variantKey) override {
        reported.push_back(fmt::format("{} {}", viewId, variantKey));
    }
    Lines reported;
};

// The entries differ in what they lack: "failing" has a presenter that throws, "bare" a template
// without the parts its presenter needs, and "mute" no presenter. The example string of "popup" is
// used when a caller passes none.
std::vector<ViewEntry> Views() {
    ViewEntry home = MakeView<Parts, ToldPresenter>("home", ViewKind::Screen, Named("home"));
    home.experimentKey = "home_layout";
    home.variants.push_back(MakeVariant<Parts, ToldPresenter>("saga", Named("home-saga")));
    return {std::move(home),
            Popup("popup", {.install = Example(std::string("an example"))}),
            Popup("other"),
            Popup("clinging"),
            Popup("steps", {.install =
                                [](ContainerBuilder& services) {
                                    using enum ViewFlowStepResult;
                                    services.Add<Step>(std::string("1"), Continue).As<IViewFlowStep>();
                                    // Aborts the flow, so the third step must not appear in the
                                    // log.
                                    services.Add<Step>(std::string("2"), Abort).As<IViewFlowStep>();
                                    services.Add<Step>(std::string("3"), Continue).As<IViewFlowStep>();
                                }}),
            MakeView<Parts, FailingPresenter>("failing", ViewKind::Popup, Named("failing"),
                                              {.install = Example(std::string("nothing"))}),
            MakeView<Parts, ToldPresenter>("bare", ViewKind::Popup, {"bare", [](SceneObject&) {}}),
            ViewEntry{.id = "mute", .kind = ViewKind::Popup, .variants = {{.view = Named("mute")}}}};
}

}  // namespace

TEST(Navigation, RunsTheLifecycleOfViews) {
    // Declared before the stage and so destroyed after it, since views that close with the stage
    // still write to the log.
    Lines log;
    Stage stage;
    stage.Play({"Views", [&](SceneObject& root, ContainerBuilder& services) {
                    services.AddExisting(log);
                    services.Add<OneVariant>().As<IVariantKeyProvider>();
                    services.Add<Exposures>().As<IViewExperimentReporter>();
                    RegisterNavigation(services, Views(), {.layerRoot = root});
                }});
    stage.Frame();
    Resolver& services = Scenes::Get().Services();
    auto& navigation = services.Get<Navigation>();
    auto& tree = services.Get<NavigationTree>();
    // Searches the scene rather than the log, so it also finds objects that a failed or closed
    // view left behind.
    const auto isThere = [](const char* name) {
        const auto all = Scenes::Get().FindAll<ViewOf<Parts>>();
        return std::ranges::any_of(all, [&](const auto* view) { return view->parts.name == name; });
    };
    // Gives the queue time to work, then compares and empties the log. Each call thus covers only
    // what happened since the last one.
    const auto happened = [&](const Lines& expected) {
        stage.Run(0.1);
        EXPECT_EQ(log, expected);
        log.clear();
    };

    navigation.OpenScreen("home");
    // The task ends when the popup closes, not when it has opened, so it can be followed through
    // the steps below.
    const Task<> popup = navigation.OpenPopupAsync("popup", std::string("cards"));
    happened({"open home-saga", "open popup about cards"});
    EXPECT_EQ(services.Get<Exposures>().reported, (Lines{"home saga", "popup control"}));
    EXPECT_FALSE(popup.IsOver());
    // The component got the very string that was passed on opening, not the example from the
    // view's entry.
    EXPECT_EQ(*Scenes::Get().FindAll<Reader>().back()->about, "cards");

    // A popup that is already open at the same place isn't opened twice, and the first caller keeps waiting.
    EXPECT_FALSE(navigation.OpenPopupAsync("popup").IsOver());
    happened({});
    EXPECT_FALSE(popup.IsOver());

    // Popups of the screen close with it, newest first. The others stay open.
    const NodeHandle screen = *tree.TryGetActiveScreen();
    auto& dispatcher = services.Get<NavigationDispatcher>();
    using enum NavigationRequestKind;
    // With the screen as its origin the popup hangs below the screen. That is another place than
    // the first popup's, so the same id opens again.
    dispatcher.Enqueue({.kind = Popup, .id = "popup", .origin = screen});
    dispatcher.Enqueue({.kind = Popup, .id = "steps", .origin = screen});
    // Without a passed string the popup gets its example. The second step aborts the flow, yet its
    // popup stays open.
    happened({"open popup about an example", "open steps", "step 1", "step 2"});
    Lines open;
    for (const NavigationNodeInfo& view : tree.Snapshot()) open.push_back(view.ToString());
    EXPECT_EQ(open, (Lines{"home (Screen)  [active screen]", "  └ popup (Popup)", "  └ steps (Popup)",
                           "popup (Popup)"}));
    // Opening the active screen again replaces it: the old one closes completely before the new
    // one opens.
    navigation.OpenScreen("home");
    happened({"close steps", "close popup", "close home-saga", "open home-saga"});
    EXPECT_TRUE(isThere("popup"));
    EXPECT_FALSE(popup.IsOver());

    // Destroying a view counts as closing it.
    for (auto* view : Scenes::Get().FindAll<ViewOf<Parts>>())
        if (view->parts.name == "popup") view->Object().Destroy();
    happened({"close popup"});
    EXPECT_TRUE(popup.IsOver());

    // Callers don't wait for views that can't be opened, and the next view opens.
    stage.ExpectError("UnknownId ('unknown')");
    stage.ExpectError("KindMismatch ('home')");
    stage.ExpectError("PresenterMissing ('mute')");
    stage.ExpectError("nothing to present");
    stage.ExpectError("ScopeBuildFailed ('failing')");
    stage.ExpectError("bare: declared component slot Parts is empty.");
    stage.ExpectError("ScopeBuildFailed ('bare')");
    const std::vector<Task<>> refused{navigation.OpenPopupAsync("unknown"), navigation.OpenPopupAsync("home"),
                                      navigation.OpenPopupAsync("mute"), navigation.OpenPopupAsync("failing"),
                                      navigation.OpenPopupAsync("bare")};
    // Waits in the queue behind the five refused requests, so it opens only if none of them blocks
    // it.
    navigation.OpenPopup("other");
    happened({"open other"});
    for (const Task<>& each : refused) EXPECT_TRUE(each.IsOver());
    // Views that failed halfway must not leave their objects in the scene.
    EXPECT_FALSE(isThere("mute"));
    EXPECT_FALSE(isThere("failing"));

    // A view closes even if its closing animation fails.
    navigation.OpenPopup("clinging");
    happened({"open clinging"});
    stage.ExpectError("no way out");
    // The last entry is the popup opened last. The snapshot is taken anew for each closing, as the
    // previous one still lists closed views.
    tree.OnCloseAsked(tree.Snapshot().back().node);
    happened({"close clinging"});
    EXPECT_FALSE(isThere("clinging"));

    tree.OnCloseAsked(tree.Snapshot().back().node);
    happened({"close other"});
    EXPECT_FALSE(isThere("other"));
    // Stops the test on another size, because the next line reads the first entry.
    ASSERT_EQ(tree.Snapshot().size(), 1u);
    EXPECT_TRUE(tree.Snapshot()[0].isActiveScreen);
}

TEST(Navigation, RefusesIncompleteViews) {
    const auto make = [](std::string id, std::vector<ViewVariant> variants) {
        return NavigationCatalog({{.id = std::move(id), .variants = std::move(variants)}});
    };
    const ViewVariant whole{.view = Named("view")};
    // The same helper with a complete view succeeds, so the exceptions below come from what each
    // call leaves out or repeats.
    EXPECT_TRUE(make("view", {whole}).Resolve("view"));
    EXPECT_THROW(make("", {whole}), std::logic_error);
    EXPECT_THROW(make("view", {}), std::logic_error);
    EXPECT_THROW(make("view", {whole, {.key = "new"}}), std::logic_error) << "without a template";
    EXPECT_THROW(make("view", {whole, {.key = "", .view = whole.view}}), std::logic_error);
}

TEST(Navigation, CanOpenAPopupSeveralTimesAtOnePlace) {
    Lines log;
    Stage stage;
    stage.Play({"Views", [&](SceneObject& root, ContainerBuilder& services) {
                    services.AddExisting(log);
                    RegisterNavigation(services, {Popup("other")},
                                       {.layerRoot = root, .allowsDuplicates = true});
                }});
    stage.Frame();
    // Both requests are made before a frame runs. By default the second would be dropped, as the
    // first test shows, but here both open.
    for (int i = 0; i < 2; ++i) Scenes::Get().Services().Get<Navigation>().OpenPopup("other");
    stage.Run(0.1);
    EXPECT_EQ(log, (Lines{"open other", "open other"}));
}

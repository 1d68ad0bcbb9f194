/*
 * Checks the order in which a scene, its components and its services live and die, and how objects
 * behave when they are destroyed, made from a template or moved to a new parent. The tests of
 * order rest on one shared log: each Diary writes its name and the event to calls, and TakeCalls
 * hands the log over and empties it for the next comparison. A Diary needs a Bell among its
 * services, and its optional reactions let a test act in the middle of an engine call.
 */
#include "stage/Stage.h"

#include "engine/core/Task.h"
#include "engine/scene/Template.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

static std::vector<std::string> calls;

// Leaves calls empty, so a comparison sees only what came since the last one. Tests also call it
// right after making a Stage or loading a scene, to drop earlier entries.
static std::vector<std::string> TakeCalls() {
    return std::exchange(calls, {});
}

struct Bell {
    Event<> OnRing;
};

// Records all calls by the engine.
class Diary : public Component {
public:
    struct Settings {
        std::string name;
        std::function<void(Diary&)> onCreate, onStart, onUpdate, onDisable;
    };
    explicit Diary(Settings settings) : _settings(std::move(settings)) {}

    void Inject(Resolver& from) override {
        from.Fill(_bell);
        Write("inject");
    }
    void OnCreate() override {
        Listen(_bell->OnRing, &Diary::OnRing);
        Write("create", _settings.onCreate);
    }
    void OnEnable() override { Write("enable"); }
    void OnStart() override { Write("start", _settings.onStart); }
    void OnUpdate() override { Write("update", _settings.onUpdate); }
    void OnPhysicsStep(float) override { Write("step"); }
    void OnLateUpdate() override { Write("late"); }
    void OnDisable() override { Write("disable", _settings.onDisable); }
    void OnDestroy() override { Write("destroy"); }
    ~Diary() override { Write("free"); }

    void OnRing() { Write("ring"); }
    Task<> WaitForever() {
        // Lives in the frame of the coroutine, so its destructor logs the moment when the wait is
        // cancelled through Token() and the frame is taken down. It uses the diary, which must
        // still exist then.
        struct End {
            Diary& diary;
            ~End() { diary.Write("task ends"); }
        } end{*this};
        co_await Seconds(1e9, Token());
    }

private:
    void Write(const char* what, const std::function<void(Diary&)>& reaction = {}) {
        calls.push_back(_settings.name + " " + what);
        // The reaction comes after the entry, so whatever it causes is logged behind it.
        if (reaction) reaction(*this);
    }

    Settings _settings;
    Bell* _bell = nullptr;
};

class EarlyDiary final : public Diary {
public:
    // Lets B start and update before A although B is the child; creating and enabling still go
    // from parent to child.
    static constexpr int UpdateOrder = -10;
    using Diary::Diary;
};

struct Clerk : IInitializable, IStartable, ITickable, IDisposable {
    void Initialize() override { calls.push_back("services initialise"); }
    void Start() override { calls.push_back("services start"); }
    void Tick() override { calls.push_back("services tick"); }
    void Dispose() override { calls.push_back("services end"); }
};

static Scene SceneOf(std::function<void(SceneObject&)> build) {
    return {"Test", [build](SceneObject& root, ContainerBuilder& services) {
                services.Add<Bell>();
                build(root);
            }};
}

TEST(Scene, LivesInOrderAndEndsBeforeItsServices) {
    Stage stage;
    TakeCalls();
    stage.Play({"Game", [](SceneObject& root, ContainerBuilder& services) {
                    services.Add<Bell>();
                    services.Add<Clerk>();
                    SceneObject& parent = root.AddChild("Parent");
                    parent.AddChild("Child").Add<EarlyDiary>({.name = "B"});
                    parent.Add<Diary>({.name = "A", .onStart = [](Diary& me) { me.WaitForever().Forget(); }});
                }});
    // A comes before B although B was added first: the tree counts, parent before child.
    EXPECT_THAT(TakeCalls(), ElementsAre("A inject", "B inject", "services initialise", "A create",
                                         "B create", "A enable", "B enable"));
    stage.Frame();
    EXPECT_THAT(TakeCalls(), ElementsAre("services start", "B start", "A start", "services tick", "B update",
                                         "A update", "B step", "A step", "B late", "A late"));

    Ref<Diary> survivor = *Scenes::Get().Find<EarlyDiary>();
    // Moved out of the scene, B is not destroyed with it, so the Ref stays valid after the change.
    survivor->Object().SetParent(Scenes::Get().Lasting());
    stage.Play({"Next", [](SceneObject&, ContainerBuilder&) { calls.push_back("next scene"); }});
    stage.Frame();
    const auto frame = TakeCalls();
    // Skips what is logged before the old scene ends. If "A disable" is missing, the range is
    // empty and the comparison fails.
    EXPECT_THAT(std::vector(std::find(frame.begin(), frame.end(), "A disable"), frame.end()),
                ElementsAre("A disable", "A destroy", "A task ends", "services end", "next scene", "A free"));
    EXPECT_TRUE(survivor);
}

TEST(Scene, ObjectsDestroyedDuringAFrameAreGoneAtOnce) {
    Stage stage;
    Bell* bell = nullptr;
    Ref<Diary> victim;
    stage.Play(SceneOf([&](SceneObject& root) {
        root.AddChild("Killer").Add<Diary>({.name = "Killer", .onUpdate = [&](Diary&) {
                                                if (!victim) return;
                                                SceneObject& parent = *victim->Object().Parent();
                                                victim->Object().Destroy();
                                                EXPECT_FALSE(victim);
                                                EXPECT_THROW(victim->OnRing(), std::logic_error);
                                                EXPECT_EQ(parent.ChildCount(), 0);
                                                bell->OnRing();
                                                calls.push_back("killed");
                                            }});
        SceneObject& family = root.AddChild("Family").AddChild("Victim");
        // Destroys the object again from within its own destruction; the log still has to show a
        // single disable.
        victim = family.Add<Diary>({.name = "Victim", .onDisable = [](Diary& me) { me.Object().Destroy(); }});
        family.AddChild("Child").Add<Diary>({.name = "Child"});
        victim->WaitForever().Forget();
    }));
    bell = &Scenes::Get().Services().Get<Bell>();
    TakeCalls();
    stage.Frame();
    // The victim starts but is never updated, as the killer's update comes first and destroys it.
    // Its memory is freed only at the end, after its task has ended.
    EXPECT_THAT(TakeCalls(),
                ElementsAre("Killer start", "Victim start", "Child start", "Killer update", "Victim disable",
                            "Child disable", "Victim destroy", "Child destroy", "Killer ring", "killed",
                            "Killer step", "Victim task ends", "Killer late", "Victim free", "Child free"));
}

TEST(Scene, TemplatesAreMadeWholeAndCanWaitForTheirServices) {
    Stage stage;
    TakeCalls();
    stage.Play(SceneOf([](SceneObject&) {}));
    const Template screen{
        "Screen", [](SceneObject& root) {
            root.Add<Diary>({.name = "Off", .onCreate = [](Diary& me) { me.SetEnabled(false); }});
            root.AddChild("Part").Add<Diary>({.name = "Part"});
        }};
    // Made inactive, the copy gets no calls, not even inject, until it is given services and
    // activated below.
    SceneObject& waiting = Instantiate(screen, Scenes::Get().Root(), {.active = false});
    stage.Frame();
    EXPECT_THAT(TakeCalls(), ElementsAre());

    const Scope::Owner scope =
        Scope::Build("Screen", nullptr, [](ContainerBuilder& own) { own.Add<Bell>(); });
    waiting.Inject(*scope);
    waiting.SetActive(true);
    EXPECT_THAT(TakeCalls(),
                ElementsAre("Off inject", "Part inject", "Off create", "Part create", "Part enable"));
    // Off disabled itself in OnCreate and got no enable, yet it still hears the bell that it began
    // listening to there. Ringing the scope's own Bell also shows that both diaries took theirs
    // from this scope.
    scope->Get<Bell>().OnRing();
    EXPECT_THAT(TakeCalls(), ElementsAre("Off ring", "Part ring"));

    const Template broken{"Broken", [](SceneObject& root) {
                              root.Add<Diary>({.name = "Broken", .onCreate = [](Diary&) {
                                                   throw std::runtime_error("no sprite");
                                               }});
                          }};
    stage.ExpectError("[Diary] std::runtime_error: no sprite");
    Instantiate(broken, Scenes::Get().Root());
    stage.Frame();
    EXPECT_THAT(TakeCalls(), testing::Not(testing::Contains("Broken update")));
}

TEST(SceneObject, MayBeDestroyedWhileItsChildrenAre) {
    Stage stage;
    stage.Play(SceneOf([](SceneObject&) {}));
    SceneObject& parent = Scenes::Get().Root().AddChild("Parent");
    // Whichever child goes first destroys the parent while DestroyChildren is still at work, so
    // two calls are busy with the same children.
    for (int i = 0; i < 2; ++i)
        parent.AddChild("Child").Add<Diary>({.onDisable = [&](Diary&) { parent.Destroy(); }});
    parent.DestroyChildren();
    EXPECT_TRUE(parent.IsDestroyed());
}

TEST(SceneObject, KeepsItsPlaceInTheWorldUnderANewParent) {
    Stage stage;
    SceneObject& root = stage.PlayEmpty();
    SceneObject& turned = root.AddChild("Turned");
    turned.SetPosition(glm::vec3(1, 2, 3));
    turned.SetRotation(90);
    turned.SetScale({-2, 2});
    SceneObject& child = root.AddChild("Child");
    child.SetPosition(glm::vec3(5, 6, 7));
    child.SetRotation(30);
    const glm::vec2 tip = child.ToWorld(glm::vec2(1, 0));

    child.SetParent(turned);
    EXPECT_LT(glm::distance(child.ToWorld(glm::vec2(1, 0)), tip), 1e-5f);
    EXPECT_LT(glm::distance(child.WorldPosition(), glm::vec3(5, 6, 7)), 1e-5f);
    EXPECT_LT(glm::distance(child.ToLocal(tip), glm::vec2(1, 0)), 1e-5f);
    turned.SetPosition(glm::vec2(2, 2));
    EXPECT_LT(glm::distance(child.WorldPosition(), glm::vec3(6, 6, 7)), 1e-5f);
    child.SetParent(root, Keep::LocalPose);
    // The local position under turned was (5, 6) - (1, 2) = (4, 4), turned back by 90 degrees to
    // (4, -4) and divided by the scale (-2, 2), so (-2, -2); z is 7 - 3 = 4. Under the root, these
    // numbers are read as a world position.
    EXPECT_LT(glm::distance(child.WorldPosition(), glm::vec3(-2, -2, 4)), 1e-5f);
}

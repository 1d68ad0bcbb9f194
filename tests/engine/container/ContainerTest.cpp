/*
 * Checks how scopes build, share and end their services. Each test registers small types with a
 * ContainerBuilder, builds a scope and then reads either the resolved objects or a log that the
 * services append to. The order of the log entries is what the lifecycle tests are about, so
 * changing the order of registrations changes the expected strings. Tasks and routed commands go
 * on in later frames, which the fixture plays by hand.
 */
#include "engine/container/Container.h"

#include "engine/core/FrameTest.h"

#include <gmock/gmock.h>

#include <stdexcept>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::ThrowsMessage;

class ContainerTest : public FrameTest {
protected:
    // The part of a frame that concerns containers.
    void PlayContainerFrame() {
        // The clock moves first, so that ticks and waiting tasks see the new time. Services are
        // started before the tick, which lets a new service start and tick in the same frame.
        Clock::Get().Advance(0.1);
        Scope::StartNew();
        Scope::TickAll();
        Scheduler::Get().RunFrame();
    }
};

struct IStep {
    virtual ~IStep() = default;
};
struct FirstStep : IStep {};
struct SecondStep : IStep {};

struct Wallet {
    Wallet(std::string path, int coins) : path(std::move(path)), coins(coins) {}
    std::string path;
    int coins;
};

class IReporter;  // only forward-declared

// Takes one parameter of each kind the container can fill: a given value, a service, the list of
// all services of an interface, an optional service and the scope itself. The list is kept by
// reference, so it must outlive this object.
struct Flow {
    Flow(std::string name, Wallet& wallet, const std::vector<IStep*>& steps, IReporter* reporter,
         Resolver& scope)
        : name(std::move(name)), wallet(wallet), steps(steps), reporter(reporter), scope(scope) {}
    std::string name;
    Wallet& wallet;
    const std::vector<IStep*>& steps;
    IReporter* reporter;
    Resolver& scope;
};
// Takes by reference what Flow takes by pointer. A missing service is therefore an error here,
// while Flow gets null.
struct Report {
    explicit Report(IReporter&) {}
};

TEST_F(ContainerTest, FillsConstructorsWithValuesThenServices) {
    const auto scope = Scope::Build("game", nullptr, [](ContainerBuilder& builder) {
        // Registered before the wallet and the steps it needs, which works because nothing is
        // resolved until the whole scope is known.
        builder.Add<Flow>("end");
        builder.Add<FirstStep>().As<IStep>();
        builder.AddMade([](Resolver&) { return std::make_unique<Wallet>("wallet", 5); });
        builder.Add<SecondStep>().As<IStep>();
        builder.Add<Report>();
    });
    const Flow& flow = scope->Get<Flow>();
    EXPECT_EQ(flow.name, "end");
    EXPECT_EQ(&flow.wallet, &scope->Get<Wallet>());
    EXPECT_THAT(flow.steps, ElementsAre(&scope->Get<FirstStep>(), &scope->Get<SecondStep>()));
    EXPECT_EQ(flow.reporter, nullptr);
    EXPECT_EQ(&flow.scope, scope.get());
    EXPECT_THAT([&] { scope->Get<Report>(); },
                ThrowsMessage<std::logic_error>(
                    HasSubstr("Report needs IReporter, which neither the scope \"game\"")));
}

TEST_F(ContainerTest, ResolvesOnlyMissingServicesFromParents) {
    const auto game = Scope::Build("game", nullptr, [](ContainerBuilder& builder) {
        builder.Add<FirstStep>().As<IStep>();
        builder.Add<SecondStep>().As<IStep>();
        builder.Add<Wallet>("game", 1);
    });
    const auto build = [&](const Scope::Install& install) {
        return Scope::Build("screen", game.get(), install);
    };
    // Has also sees the registrations of the parent, even while the child is still being built.
    const auto plain = build([](ContainerBuilder& builder) {
        EXPECT_TRUE(builder.Has<IStep>());
        EXPECT_FALSE(builder.Has<Flow>());
    });
    EXPECT_EQ(&plain->Get<IStep>(), &game->Get<SecondStep>()) << "the latest is the single one";
    EXPECT_THAT(plain->All<IStep>(), ElementsAre(&game->Get<FirstStep>(), &game->Get<SecondStep>()));
    EXPECT_THAT(plain->Own<IStep>(), IsEmpty());
    EXPECT_THAT(plain->All<Flow>(), IsEmpty());

    const auto own = build([](ContainerBuilder& builder) { builder.Add<FirstStep>().As<IStep>(); });
    EXPECT_THAT(own->All<IStep>(), ElementsAre(&own->Get<FirstStep>())) << "a list never mixes two scopes";
    EXPECT_NE(&own->Get<FirstStep>(), &game->Get<FirstStep>());
    EXPECT_EQ(own->Get<Wallet>().path, "game");
}

// Writes its name and the phase to a shared log at each step of its life. It can fail in
// PostInitialize, after logging, so that a failed build still shows how far it got.
struct Noisy : IInitializable, IPostInitializable, IStartable, IAsyncStartable, ITickable, IDisposable, Kept {
    Noisy(std::string name, std::string* log, bool fails = false)
        : name(std::move(name)), log(log), fails(fails) {}
    void Initialize() override { Say("init"); }
    void PostInitialize() override {
        Say("post");
        if (fails) throw std::runtime_error("no network");
    }
    void Start() override { Say("start"); }
    Task<> StartAsync(CancellationToken token) override {
        Say("async");
        try {
            co_await Seconds(100, token);
        } catch (const Cancelled&) {
            Say("cancelled");  // its memory is still valid, although the scope has ended
        }
    }
    void Tick() override { Say("tick"); }
    void Dispose() override { Say("dispose"); }
    void Say(std::string_view what) { log->append(name).append(what).append(" "); }

    std::string name;
    std::string* log;
    bool fails;
};
// A type of its own, so that one scope can hold two such services and Get can tell them apart.
struct Second : Noisy {
    using Noisy::Noisy;
};

TEST_F(ContainerTest, RunsTheLifecycleOfServices) {
    Noisy existing("x-", &log);
    auto scope = Scope::Build("game", nullptr, [&](ContainerBuilder& builder) {
        builder.Add<Second>("2-", &log);
        builder.Add<Noisy>("1-", &log);
        // Resolving "1-" here creates it before "2-", although it was registered later. Initialize
        // and the later phases still follow the order of registration, but disposal reverses the
        // order of creation: "2-" goes first.
        builder.OnBuilt([&](Resolver& from) { from.Get<Noisy>().Say("built"); });
    });
    const auto screen = Scope::Build("screen", scope.get(),
                                     [&](ContainerBuilder& builder) { builder.AddExisting(existing); });
    EXPECT_EQ(log, "1-built 2-init 1-init 2-post 1-post x-init x-post ");
    log.clear();
    PlayContainerFrame();
    EXPECT_EQ(log, "2-start 1-start 2-async 1-async x-start x-async 2-tick 1-tick x-tick ");
    log.clear();
    // The screen scope object still exists, but ending its parent ends it too: the task of "x-" is
    // cancelled with the others, and before them. The cancelled tasks resume only in the next
    // frame, so the log first shows the disposals alone.
    scope.reset();
    EXPECT_EQ(log, "2-dispose 1-dispose ") << "in reverse order, and only what the scope has created";
    log.clear();
    PlayContainerFrame();
    EXPECT_EQ(log, "x-cancelled 2-cancelled 1-cancelled ");
}

struct Tap {
    int x;
};
struct TapHandler : IRouteHandler, Kept {
    explicit TapHandler(std::string* log) : log(log) {}
    void MapRoutes(Routes& routes) override {
        for (int i = 0; i < 2; ++i) routes.Map(this, &TapHandler::OnTap);  // the second replaces the first
    }
    // Runs up to the wait while the command is being published, and writes the number a frame
    // later. The gap shows whether a command in progress survives the end of its scope.
    Task<> OnTap(Tap tap) {
        *log += "tap ";
        co_await NextFrame();
        *log += std::to_string(tap.x) + " ";
    }
    std::string* log;
};

TEST_F(ContainerTest, RollsBackAFailedBuild) {
    const auto build = [&](bool fails) {
        return Scope::Build("game", nullptr, [&, fails](ContainerBuilder& builder) {
            builder.Add<TapHandler>(&log);
            builder.Add<Noisy>("1-", &log);
            builder.Add<Second>("2-", &log, fails);
        });
    };
    // The error of the failing service reaches the caller unchanged. By then both services exist,
    // so both are disposed, and neither gets as far as Start.
    EXPECT_THAT([&] { build(true); }, ThrowsMessage<std::runtime_error>("no network"));
    EXPECT_EQ(log, "1-init 2-init 1-post 2-post 2-dispose 1-dispose ");
    log.clear();
    // The handler was created in the failed build, so its route must be gone from the process-wide
    // router as well.
    Router::Get().Publish(Tap{1});
    PlayContainerFrame();
    EXPECT_EQ(log, "");
}

TEST_F(ContainerTest, RoutesCommandsWhileTheirScopeLives) {
    auto scope =
        Scope::Build("game", nullptr, [&](ContainerBuilder& builder) { builder.Add<TapHandler>(&log); });
    Router& router = scope->Get<Router>();
    const auto broken = router.Subscribe<Tap>([](const Tap&) { throw std::runtime_error("broken"); });
    const auto late = router.Subscribe<Tap>([&](const Tap&) { log += "late "; });
    // The handler and both subscribers are called before Publish returns. The exception of one is
    // logged and doesn't keep the next from its turn.
    router.Publish(Tap{7});
    EXPECT_EQ(log, "tap late ");
    EXPECT_THAT(errors, HasSubstr("broken"));
    scope.reset();
    // The router outlives the scope. Tap 8 finds only the subscriber, while the handler's task for
    // tap 7 still finishes: "late " comes from the new tap and "7 " from the old one.
    router.Publish(Tap{8});
    PlayContainerFrame();
    EXPECT_EQ(log, "tap late late 7 ");
}

struct Egg;
struct Hen {
    explicit Hen(Egg&) {}
};
struct Egg {
    explicit Egg(Hen&) {}
};

// Build succeeds, since neither service is created yet. The circle shows only when Get tries to
// construct one of them.
TEST_F(ContainerTest, RejectsCircularDependencies) {
    const auto scope = Scope::Build("farm", nullptr, [](ContainerBuilder& builder) {
        builder.Add<Hen>();
        builder.Add<Egg>();
    });
    EXPECT_THAT([&] { scope->Get<Hen>(); },
                ThrowsMessage<std::logic_error>("Egg and Hen depend on each other"));
}

}  // namespace

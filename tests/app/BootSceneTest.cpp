/*
 * Starts the game with a backend that answers, one that stays silent and one that refuses. Each
 * case checks when the boot scene gives way to the next scene and which install event is stored.
 * Then the game is restarted on the same data, where it must start quickly in all three cases and
 * add no second install event.
 */
#include "app/ProjectLifetimeScope.h"
#include "app/boot/BootScene.h"
#include "engine/container/Container.h"
#include "outside/SentEvents.h"
#include "outside/liveops/BackendLine.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

namespace {

// A connection to a backend that can't be reached.
struct DeadLine : IBackendLine {
    explicit DeadLine(bool isSilent) : isSilent(isSilent) {}
    void Open(const BrindlemoorGlobalOptions&) override {}
    void Close() override {}
    bool Send(std::string) override { return false; }
    // An empty success means that nothing has arrived yet, so the game can only give up by its own
    // timeout. A failure tells it at once, and its code 7 returns as "error" in the install event.
    Result<std::optional<std::string>, ConnectionLost> Receive() override {
        if (isSilent) return Result<std::optional<std::string>, ConnectionLost>::Success(std::nullopt);
        return Result<std::optional<std::string>, ConnectionLost>::Failure({"No network", false, 7});
    }
    bool isSilent;
};

enum class Backend { Answers, Silent, Refuses };

// Reads the events stored in the data folder, which outlive a restart, so an event sent twice
// would show up as two.
std::vector<std::string> InstallEvents(const Stage& stage) {
    std::vector<std::string> events = SentEvents(stage.DataFolder());
    std::erase_if(events, [](const std::string& event) { return !event.starts_with("lo_install"); });
    return events;
}

}  // namespace

TEST(BootScene, StartsWithAndWithoutABackend) {
    struct Case {
        std::string name;
        Backend backend;
        double minSeconds, maxSeconds;
        std::string event;
    };
    const Case cases[] = {
        {"first run", Backend::Answers, 0, 0.5,
         R"(lo_install {"success":"True","duration":0.033,"error":0,"timeout":"False"})"},
        {"first run in a tunnel", Backend::Silent, 4, 4.5,
         R"(lo_install {"success":"False","duration":0.0,"error":-1,"timeout":"True"})"},
        {"first run without network", Backend::Refuses, 0, 0.5,
         R"(lo_install {"success":"False","duration":0.0,"error":7,"timeout":"False"})"},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        Stage stage;
        if (test.backend == Backend::Refuses) stage.ExpectError("No network");
        const auto start = [&] {
            Scenes::Get().BuildApplication("Game", [&](ContainerBuilder& builder) {
                ProjectLifetimeScope(builder);
                // Added after the project's own registrations so that the dead line takes the
                // place of the real one. With Answers those stay untouched.
                if (test.backend != Backend::Answers)
                    builder.Add<DeadLine>(test.backend == Backend::Silent).As<IBackendLine>();
            });
            stage.Play(BootScene({"Next", [](SceneObject&, ContainerBuilder&) {}}));
        };
        const auto hasBegun = [] { return Scenes::Get().Root().Name() == "Next"; };

        start();
        stage.Run(test.minSeconds);
        if (test.backend == Backend::Silent) stage.SavePicture("boot/waiting");
        // Checks the lower limit: the silent backend must hold the game back for the full 4
        // seconds, and even without a wait the scene hasn't changed yet.
        EXPECT_FALSE(hasBegun());
        EXPECT_TRUE(stage.RunUntil(hasBegun, test.maxSeconds - test.minSeconds));
        EXPECT_EQ(InstallEvents(stage), std::vector{test.event});

        // Later runs don't wait for the backend.
        if (test.backend == Backend::Refuses) stage.ExpectError("No network");
        stage.Restart();
        start();
        // Half a second is the limit for the silent backend too, which took at least 4 seconds on
        // the first run.
        EXPECT_TRUE(stage.RunUntil(hasBegun, 0.5));
        // Gives a late second event time to be written before they are counted.
        stage.Run(0.1);
        EXPECT_EQ(InstallEvents(stage).size(), 1u);
    }
}

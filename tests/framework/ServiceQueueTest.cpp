/*
 * Runs three initializable services through the queue on a Stage, the second of which throws. The
 * services and the ready signal write to one log, so its final text shows both the order of the
 * calls and that the signal comes after the last service.
 */
#include "engine/container/Container.h"
#include "framework/app/IInitializableService.h"
#include "framework/app/ServiceQueueManager.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {

struct Service : IInitializableService {
    Service(std::string* log, std::string name, bool fails) : log(log), name(std::move(name)), fails(fails) {}
    void Initialize() override {
        *log += name + " ";
        // The name is logged before the throw, so a failing service still shows up in the log.
        if (fails) throw std::runtime_error(name + " fails");
    }
    std::string* log;
    std::string name;
    bool fails;
};

}  // namespace

TEST(ServiceQueue, ContinuesWhenAServiceFails) {
    Stage stage;
    // Declared before the scope and the subscription, so that it outlives everything that writes
    // to it.
    std::string log;
    auto scope = Scope::Build("queue", nullptr, [&](ContainerBuilder& builder) {
        builder.Add<ServiceQueueManager>();
        builder.Add<Service>(&log, "first", false).As<IInitializableService>();
        builder.Add<Service>(&log, "second", true).As<IInitializableService>();
        builder.Add<Service>(&log, "third", false).As<IInitializableService>();
    });
    auto& queue = scope->Get<ServiceQueueManager>();
    const Subscription listening = queue.OnBeforeSplashHide.Subscribe([&] { log += "ready "; });
    EXPECT_FALSE(queue.IsReady());
    stage.ExpectError("second fails");
    stage.Run(0.1);
    EXPECT_TRUE(queue.IsReady());
    EXPECT_EQ(log, "first second third ready ");
}

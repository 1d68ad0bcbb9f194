#include "engine/container/Container.h"

#include "engine/core/ProcessWide.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>

namespace {

using testing::ElementsAre;

class IStep {
public:
    virtual ~IStep() = default;
    virtual std::string Name() const = 0;
};
template <int Number>
struct Step : IStep {
    std::string Name() const override { return std::to_string(Number); }
};

class Wallet {
public:
    explicit Wallet(std::string path, int coins) : path(std::move(path)), coins(coins) {}
    std::string path;
    int coins;
};

class IReporter;  // declared only, as in a header that forward declares its neighbours

class Flow {
public:
    Flow(std::string name, Wallet& wallet, const std::vector<IStep*>& steps, IReporter* reporter, Resolver& scope)
        : name(std::move(name)), wallet(wallet), steps(steps), reporter(reporter), scope(scope) {}
    std::string name;
    Wallet& wallet;
    const std::vector<IStep*>& steps;
    IReporter* reporter;
    Resolver& scope;
};

TEST(Container, FillsConstructorsWithValuesThenServices) {
    const auto scope = Scope::Build("game", nullptr, [](ContainerBuilder& builder) {
        builder.Add<Flow>("end");
        builder.Add<Step<1>>().As<IStep>();
        builder.Add<Wallet>("wallet", 5);
        builder.Add<Step<2>>().As<IStep>();
    });
    const Flow& flow = scope->Get<Flow>();
    EXPECT_EQ(flow.name, "end");
    EXPECT_EQ(&flow.wallet, &scope->Get<Wallet>());
    EXPECT_EQ(flow.steps.size(), 2);
    EXPECT_EQ(flow.reporter, nullptr);
    EXPECT_EQ(&flow.scope, scope.get());
}

}  // namespace

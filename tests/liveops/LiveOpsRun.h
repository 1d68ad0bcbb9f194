/*
 * Runs the game's services against a local backend, under a clock that tests move by hand. A test
 * writes a configuration archive into a temporary folder, builds a run over that folder, which
 * looks for the archive under the same file name, and then plays seconds in frames of a tenth.
 * Client and backend talk through a cable that can be unplugged between two calls of Play. Clock,
 * device and scheduler belong to the whole process, so the fixture resets such state after each
 * test.
 */
#pragma once

#include "SharedCode/Configs/GameConfigArchive.h"
#include "SharedCode/Configs/GameLocalizations.h"
#include "SharedCode/Configs/ServerGameConfig.h"
#include "SharedCode/Library.h"
#include "engine/container/Container.h"
#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"
#include "engine/device/Device.h"
#include "framework/FrameworkInstaller.h"
#include "framework/TemporaryFolder.h"
#include "liveops/LiveOpsInstaller.h"
#include "outside/OutsideInstaller.h"
#include "outside/liveops/BackendPackets.h"
#include "outside/liveops/LocalBackend.h"
#include "outside/liveops/VantricClient.h"

#include <gtest/gtest.h>

// A connection to the local backend that a test can cut. Counts what the client sends.
class Cable final : public IBackendLine {
public:
    explicit Cable(LocalBackend& backend) : _backend(backend) {}

    // A try counts even while unplugged. Nothing fails here; the client learns of the missing
    // network from Receive.
    void Open(const BrindlemoorGlobalOptions& game) override {
        ++tries;
        if (isPlugged) _backend.Open(game);
    }
    void Close() override { _backend.Close(); }
    bool Send(std::string bytes) override {
        if (!isPlugged) return false;
        // The bytes have to be read before they are moved away. Packets of other kinds pass
        // uncounted, so tests can expect exact numbers of actions.
        if (dynamic_cast<const ActionPacket*>(PacketFrom(bytes).get())) ++actions;
        return _backend.Send(std::move(bytes));
    }
    Result<std::optional<std::string>, ConnectionLost> Receive() override {
        if (!noise.empty())
            return Result<std::optional<std::string>, ConnectionLost>::Success(std::exchange(noise, {}));
        if (isPlugged) return _backend.Receive();
        return Result<std::optional<std::string>, ConnectionLost>::Failure(
            {"No network", isWorthAnotherTry, 7});
    }

    bool isPlugged = true;
    // Part of the failure that Receive returns while unplugged; with false the client gives up
    // instead of opening again.
    bool isWorthAnotherTry = true;
    int tries = 0, actions = 0;
    std::string noise;  // arrives once, before anything else

private:
    LocalBackend& _backend;
};

inline void StoreArchive(const TemporaryFolder& folder, const SharedGameConfig& config,
                         const ServerGameConfig& server, const GameLocalizations& texts) {
    GameConfigArchive archive;
    archive.Store(config);
    archive.Store(server);
    archive.Store(texts);
    folder.Write("GameConfig.bin", archive.ToBytes());
}

// Levels "l1", "l2", … of which the first `baked` are in the client's configuration, too.
struct SomeLevels {
    int count = 60, baked = 10, loopFromLevel = 0;
};

// Replaces the level parts of both configurations, whatever the caller put there. `baked` must not
// exceed `count`, as it is an offset into the levels made here.
inline void StoreGameConfig(const TemporaryFolder& folder, SharedGameConfig config, ServerGameConfig server,
                            SomeLevels levels) {
    LevelInfos items;
    LevelsBankInfo bank{.id = LevelsBankId("main"), .levels = std::vector<LevelId>()};
    for (int number = 1; number <= levels.count; ++number) {
        items.push_back(
            std::make_shared<const LevelInfo>(LevelInfo{.id = LevelId(fmt::format("l{}", number))}));
        bank.levels->push_back(items.back()->id);
    }
    // Copies the pointers to the baked levels, so it has to come before the list is moved into the
    // server's library.
    const LevelProgressionConfig progression{
        .id = LevelProgressionId("main"),
        .banks = {{bank.id}},
        .loopFromLevel = levels.loopFromLevel,
        .bakedLevels = LevelInfos(items.begin(), items.begin() + levels.baked)};
    config.levelProgression = Library<LevelProgressionConfig>({progression});
    server.levels = ConfigLibrary<LevelInfo>(std::move(items));
    server.levelsBanks = Library<LevelsBankInfo>({bank});
    StoreArchive(folder, config, server, {});
}

// The application's services for one run of the game. The data folder outlives them.
struct LiveOpsRun {
    explicit LiveOpsRun(const TemporaryFolder& folder, const Scope::Install& installMore = {})
        : scope(Scope::Build("game", nullptr,
                             [&](ContainerBuilder& builder) {
                                 RegisterOutside(builder, folder.Path(), folder.Path() / "values.json",
                                                 folder.Path() / "GameConfig.bin");
                                 builder.Add<Cable>().As<IBackendLine>();
                                 RegisterFramework(builder, folder.Path(), [](std::string_view name) {
                                     return name == "Tarrowick/DtdAnalytics"
                                                ? std::optional<std::string>(R"({"enabledServices": 1})")
                                                : std::nullopt;
                                 });
                                 RegisterLiveOpsService(builder);
                                 if (installMore) installMore(builder);
                             })),
          cable(scope->Get<Cable>()),
          client(scope->Get<VantricClient>()) {}

    void Play(double seconds) {
        // Ten additions of 0.1 stay slightly below 1, so without the 0.01 Play(1) would run an
        // eleventh frame. Play(0.5) runs five.
        for (double played = 0; played < seconds - 0.01; played += 0.1) {
            Clock::Get().Advance(0.1);
            Scope::StartNew();
            Scope::TickAll();
            client.Deliver();
            Scheduler::Get().RunFrame();
        }
    }

    // Declared before the references because members are initialized in this order and both are
    // looked up in the scope.
    Scope::Owner scope;
    Cable& cable;
    VantricClient& client;
};

class LiveOpsTest : public testing::Test {
protected:
    LiveOpsTest() {
        Device::Get().SetDataFolder(folder.Path());
        // Midnight in UTC with an offset of two hours, so tests begin at 02:00 local time.
        Clock::Get().Hold(Clock::Moment(std::chrono::sys_days(std::chrono::year(2025) / 6 / 1)), 2h);
    }
    ~LiveOpsTest() override { ResetProcessWide(); }

    TemporaryFolder folder;
};

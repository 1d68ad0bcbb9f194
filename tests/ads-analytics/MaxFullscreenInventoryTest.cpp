/*
 * Runs the ad inventory against a fake loader, with time that moves only by hand. Make builds the
 * inventory from a JSON config and has to come before Fill, Fail or ShowAndClose, which play the
 * network's answers. What the inventory then loads is gathered in _loads, and LoadsIn moves the
 * clock frame by frame and hands that text out. A price is given per single ad and a floor per
 * thousand, so a price of 0.0025 equals a floor of 2.5.
 */
#include "ads-analytics/inventories/MaxFullscreenInventory.h"
#include "engine/core/Clock.h"
#include "engine/core/ProcessWide.h"
#include "engine/core/Scheduler.h"
#include "framework/json/Json.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {

// An inventory with a held clock and a fake network that records its requests.
class AdInventoryTest : public testing::Test {
protected:
    AdInventoryTest() { Clock::Get().Hold({}); }
    ~AdInventoryTest() override {
        // A test that never calls Make has nothing to dispose. The frame comes after Dispose and
        // before the reset, so work still queued runs while the process-wide objects exist.
        if (_inventory) (*_inventory)->Dispose();
        Scheduler::Get().RunFrame();
        ResetProcessWide();
    }

    // The inventory gets a function that reads the config member at each call, so config has to be
    // set before it is made.
    MaxFullscreenInventory& Make(const std::string& json) {
        config = Json::Deserialize<std::shared_ptr<const MaxWaterfallConfig>>(json).Value();
        _inventory = std::make_shared<std::unique_ptr<MaxFullscreenInventory>>();
        const Kept::Memory memory(_inventory);
        *_inventory = MakeAdInventory([this] { return config; }, "floor", std::make_unique<Loader>(*this));
        return **_inventory;
    }
    // The unit turns ready before OnLoaded is called, so the inventory already gets true from
    // IsReady inside the callback.
    void Fill(const std::string& unit, double price) {
        _ready.insert(unit);
        (*_inventory)->OnLoaded(unit, price);
    }
    void Fail(const std::string& unit) { (*_inventory)->OnLoadFailed(unit); }
    void ShowAndClose(const std::string& unit) {
        (*_inventory)->OnShown(unit);
        // The shown ad is used up before OnAdClosed, so that the refill begun there finds the unit
        // empty.
        _ready.erase(unit);
        (*_inventory)->OnAdClosed(unit);
    }
    // Lets time pass and returns all loads since the last call, with their price floors if any: "U1>5 U2>".
    std::string LoadsIn(double seconds) {
        // Goes in steps of 0.1, with one frame for each. The bound of 0.001 absorbs the rounding
        // error of the repeated subtraction, which could otherwise add a step. With 0 no frame
        // runs, so the result holds just what was loaded directly inside earlier calls.
        for (; seconds > 0.001; seconds -= 0.1) {
            Clock::Get().Advance(0.1);
            Scheduler::Get().RunFrame();
        }
        return std::exchange(_loads, {});
    }

    std::shared_ptr<const MaxWaterfallConfig> config;
    std::string breaksAt;  // loading this unit throws

private:
    struct Loader final : IMaxAdUnitLoader {
        explicit Loader(AdInventoryTest& test) : test(test) {}
        bool IsReady(const std::string& unit) const override { return test._ready.contains(unit); }
        void Load(const std::string& unit) override {
            // Throws before the load is noted, so a broken load doesn't appear in what LoadsIn
            // returns.
            if (unit == test.breaksAt) throw std::runtime_error("the network's own mistake");
            test._loads += (test._loads.empty() ? "" : " ") + unit + ">" + test._floors[unit];
        }
        // The parameter's name is ignored: whatever is set last counts as the floor. It stays for
        // later loads, so "U2>" after "U2>1" proves that the inventory has overwritten the old
        // floor with an empty one.
        void SetExtraParameter(const std::string& unit, const std::string&,
                               const std::string& value) override {
            test._floors[unit] = value;
        }
        AdInventoryTest& test;
    };

    std::shared_ptr<std::unique_ptr<MaxFullscreenInventory>> _inventory;
    std::set<std::string> _ready;
    std::map<std::string, std::string> _floors;
    std::string _loads;
};

// The object is left open so that each test can add options and the closing brace. Multipliers
// count in thousandths: after an ad worth 2.5 was shown, S1 asks for 2.5 * 1200 / 1000 = 3, S2 for
// 2.5 and S3 for 2.
constexpr const char* Steps = R"({"ad_units": [
    {"id_android": "S1", "bid_floor": 3, "tier_multiplier": 1200},
    {"id_android": "S2", "bid_floor": 2, "tier_multiplier": 1000},
    {"id_android": "S3", "bid_floor": 1, "tier_multiplier": 800},
    {"id_android": "P", "is_postbid": true}])";

TEST_F(AdInventoryTest, SequentialLoadingEndsWhenNoRemainingStepCanEarnMore) {
    MaxFullscreenInventory& stock = Make(std::string(Steps) + "}");
    stock.EnsureFilled();
    EXPECT_EQ(LoadsIn(0), "S1>3");
    Fail("S1");
    EXPECT_EQ(LoadsIn(0.4), "");
    EXPECT_EQ(LoadsIn(0.2), "S2>2");
    // 0.0025 is a floor of 2.5, above the 1 that S3 asks for, so S3 is skipped and only the
    // postbid unit may still beat it.
    Fill("S2", 0.0025);
    EXPECT_EQ(LoadsIn(0.6), "P>2.5");
    Fail("P");
    EXPECT_EQ(LoadsIn(100), "") << "no hurry while an ad is ready";
    EXPECT_EQ(stock.PickBestReadyAdUnit(), "S2");

    // From now on the floors follow the price of the ad that was shown.
    ShowAndClose("S2");
    EXPECT_EQ(LoadsIn(0), "S1>3");
    Fail("S1");
    EXPECT_EQ(LoadsIn(0.6), "S2>2.5");
    Fail("S2");
    EXPECT_EQ(LoadsIn(0.6), "S3>2");
    Fail("S3");
    // P isn't asked here: without a loaded ad there is no price for it to beat.
    EXPECT_EQ(LoadsIn(1.9), "");
    EXPECT_EQ(LoadsIn(0.3), "S1>3") << "with no ad at all it begins again after two seconds";
}

TEST_F(AdInventoryTest, PostbidUnitLowersItsFloorAfterEachFailure) {
    MaxFullscreenInventory& stock =
        Make(std::string(Steps) + R"(, "postbid_multiplier": 1300, "postbid_step": 100})");
    stock.EnsureFilled();
    Fill("S1", 0.01);
    // The price of 0.01 is 10 per thousand, so P begins at 10 * 1.3 = 13. Each failure takes off
    // 100 thousandths of 10, that is 1, until P has asked for the bare price. S1>3 stands in the
    // first text because nobody has fetched it since EnsureFilled.
    for (const char* load : {"S1>3 P>13", "P>12", "P>11", "P>10"}) {
        EXPECT_EQ(LoadsIn(0.6), load);
        Fail("P");
    }
    EXPECT_EQ(LoadsIn(100), "");
    Fill("S2", 0.01);
    EXPECT_EQ(stock.PickBestReadyAdUnit(), "S1") << "the earlier of two equal ones";
}

TEST_F(AdInventoryTest, NetworkExceptionCountsAsFailedLoad) {
    for (const char* mode : {"", R"(, "mode": "parallel", "parallel_count": 3)"}) {
        breaksAt = "S1";
        Make(std::string(Steps) + mode + "}").EnsureFilled();
        // S2 must be asked although the call for S1 threw, both one by one and in parallel.
        EXPECT_NE(LoadsIn(1).find("S2"), std::string::npos) << mode;
        breaksAt.clear();
        for (const char* other : {"S2", "S3"}) {
            Fail(other);
            LoadsIn(0.6);
        }
        EXPECT_NE(LoadsIn(3).find("S1"), std::string::npos) << "it has to get another chance " << mode;
    }
    breaksAt = "P";
    Make(std::string(Steps) + R"(, "postbid_multiplier": 1300, "postbid_step": 100})").EnsureFilled();
    Fill("S1", 0.01);
    EXPECT_EQ(LoadsIn(0.6), "S1>3");
    breaksAt.clear();
    // An ordinary failure of P would lead to a load at 12, as in the test above. After an
    // exception the steps downwards are left out.
    EXPECT_EQ(LoadsIn(10), "") << "a lower floor wouldn't help";
}

// Ends inside the text of "mode", so each test adds the mode's name, the quote and the brace. The
// floors are unsorted on purpose: they are tried as 5, 3, 1 and at last 0, which means a load
// without a floor.
constexpr const char* Ladder = R"({"bid_floors": [5, 3, 0, 1], "tier_floors": [1500, 1250], "ad_units": [
    {"id_android": "U1"}, {"id_android": "U2"}, {"id_android": "P", "is_postbid": true}], "mode": ")";

TEST_F(AdInventoryTest, ParallelUnitsTryTheirFloorsFromTheTop) {
    MaxFullscreenInventory& stock = Make(std::string(Ladder) + "Parallel\"}");
    stock.EnsureFilled();
    EXPECT_EQ(LoadsIn(0.6), "U1>5 U2>5");
    Fail("U1");
    Fail("U2");
    EXPECT_EQ(LoadsIn(0.6), "U1>3 U2>3");
    Fill("U1", 0.0032);
    EXPECT_EQ(LoadsIn(0.6), "P>3.2");
    Fail("P");
    EXPECT_EQ(LoadsIn(5), "") << "U2 is still under way";
    // U2 goes on down its own list, since floors 1 and none are still untried. Only when they have
    // failed too does P get its next turns.
    Fail("U2");
    EXPECT_EQ(LoadsIn(0.6), "U2>1");
    Fail("U2");
    EXPECT_EQ(LoadsIn(0.6), "U2>");
    Fail("U2");
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(LoadsIn(0.6), "P>3.2");
        Fail("P");
    }
    LoadsIn(0.6);
    Fill("P", 0.004);
    EXPECT_EQ(LoadsIn(1.9), "");
    EXPECT_EQ(LoadsIn(0.8), "U2>5") << "all others have tried everything, so they begin anew";

    EXPECT_EQ(stock.PickBestReadyAdUnit(), "P");
    // Closes U1 although P is worth more, which shows that the floors follow the ad shown and not
    // the best one: 3.2 * 1.5 = 4.8 and 3.2 * 1.25 = 4. P's price would give 6 and 5.
    ShowAndClose("U1");
    EXPECT_EQ(LoadsIn(0.6), "U1>4.8");
    Fail("U2");
    EXPECT_EQ(LoadsIn(0.6), "U2>4.8") << "a new price restarts at the highest floor";
    Fail("U2");
    EXPECT_EQ(LoadsIn(0.6), "U2>4");
}

TEST_F(AdInventoryTest, PooledUnitsShareFloorsUntilAPriceIsKnown) {
    Make(std::string(Ladder) + "general_pool\"}").EnsureFilled();
    // Each floor is handed to one unit: U1 has 5, U2 has 3, and whoever fails first gets 1. Only
    // the load without a floor is open to both.
    EXPECT_EQ(LoadsIn(0.6), "U1>5 U2>3");
    Fail("U1");
    EXPECT_EQ(LoadsIn(0.6), "U1>1");
    Fail("U2");
    EXPECT_EQ(LoadsIn(0.6), "U2>");
    Fail("U1");
    EXPECT_EQ(LoadsIn(0.6), "U1>");
    Fail("U1");
    Fail("U2");
    EXPECT_EQ(LoadsIn(1.9), "");
    EXPECT_EQ(LoadsIn(0.8), "U1>5 U2>3");
}

// Units that are null or have no id are dropped, and so are unknown names in an order. A load
// order may name a unit twice. A waterfall goes before the load order and sets its own floor,
// while the multiplier still comes from the unit.
TEST(MaxAdsConfig, ReturnsStepsInLoadingOrder) {
    const auto steps = [](const std::string& order) {
        const auto config = Json::Deserialize<std::shared_ptr<const MaxWaterfallConfig>>(
            R"({"ad_units": [{"name": "a", "id_android": "A", "tier_multiplier": 7}, null, {"name": "c"},
                             {"name": "b", "id_android": "B"}])" +
            order + "}");
        std::string steps;
        for (const MaxAdUnitConfig& step : config.Value()->Steps())
            steps += fmt::format("{}{}/{} ", step.idAndroid, step.bidFloor.value_or(0),
                                 step.tierMultiplier.value_or(0));
        return steps;
    };
    EXPECT_EQ(steps(""), "A0/7 B0/0 ");
    EXPECT_EQ(steps(R"(, "load_order": ["b", "x", "a", "b", "c"])"), "B0/0 A0/7 B0/0 ");
    EXPECT_EQ(
        steps(R"(, "load_order": ["b"], "waterfall": [{"unit": "a", "bid_floor": 0.8}, {"unit": "x"}])"),
        "A0.8/7 ");
}

}  // namespace

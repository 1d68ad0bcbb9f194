/*
 * Plays the game as a random but repeatable player for some days and checks that progress, coins
 * and saved files stay consistent. The test calls one day after another; a day repeats random
 * steps until enough levels are won, with pauses, restarts and kills between them. Meanwhile a
 * subscription to granted rewards adds up coins and paid wins, and after a session the purchases
 * from the event file are subtracted before the sums are compared with the game. At the end, the
 * size and the names of the saved data are checked.
 */
#include "core-play/SolverFingers.h"
#include "core-play/board/BoardInput.h"
#include "engine/device/DataFile.h"
#include "engine/device/Input.h"
#include "engine/ui/Button.h"
#include "liveops/rewards/RewardService.h"
#include "outside/SentEvents.h"
#include "outside/ads/TestAds.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/RewardHandler.h"

#include <gtest/gtest.h>

#include <fnmatch.h>

#include <cstdlib>
#include <fstream>
#include <random>

namespace {

// The amount of a currency in these rewards, including the contents of bundles.
std::int64_t CountIn(const Rewards& rewards, const CurrencyId& currency) {
    // A bundle multiplies what it contains, at any depth: a bundle with amount 2 that holds 50
    // coins adds 100. Other kinds of rewards add nothing.
    std::int64_t count = 0;
    for (const RewardInfo& reward : rewards) {
        if (const auto* plain = std::get_if<CurrencyRewardInfo>(&reward))
            count += plain->currencyId == currency ? plain->amount : 0;
        else if (const auto* bundle = std::get_if<BundleRewardInfo>(&reward))
            count += bundle->amount * CountIn(bundle->contents, currency);
    }
    return count;
}

// A random player who only uses touches: wins and restarts levels, presses buttons, leaves at any moment or
// is killed by the system, and returns on another day. Checks all balances on the way.
class TestPlayer {
public:
    explicit TestPlayer(unsigned seed) : _chance(seed) { TestAds::Get().fills = true; }

    void LiveThroughDay() {
        // One or two sessions a day.
        for (int session = 1 + Chance(2); session > 0; --session) {
            // The goal is set once per session, 3 to 7 wins ahead: with 10 wins and a draw of 2,
            // the session ends at 15.
            for (const int wins = _wins + 3 + Chance(5); _wins < wins;) {
                // FAIL only returns from the function it is in. Without this check, a stuck player
                // would stay in the loop forever.
                ASSERT_NO_FATAL_FAILURE(DoSomething());
                // Leaves for 1 to 30 minutes in about one of 60 steps, and sleeps for 1 to 40
                // hours in about one of 25.
                if (Chance(60) == 0) Leave(60.0 * (1 + Chance(30)));
                if (Chance(25) == 0) Sleep(3600.0 * (1 + Chance(40)));
            }
            Leave(3600.0 * (1 + Chance(3)));  // pending rewards are paid by then
            CheckBooks();
        }
        // Continues on another day, sometimes in another time zone.
        if (Chance(4) == 0) _timeZone = std::chrono::hours(Chance(24) - 11);
        // Skips 12 to 19 hours, and in one of five cases six more days.
        Leave(3600.0 * (12 + Chance(8)) + (Chance(5) == 0 ? 6 * 86400 : 0));
    }

    std::uintmax_t StoredBytes() const {
        // Files may still be waiting to be written, which would make the sum depend on timing.
        DataFile::FinishWrites();
        std::uintmax_t bytes = 0;
        for (const auto& file : std::filesystem::recursive_directory_iterator(_run.stage.DataFolder()))
            if (file.is_regular_file() && file.path().parent_path().filename() != "Analytics")
                bytes += file.file_size();
        return bytes;
    }
    // All files, and the keys of the preferences.
    std::vector<std::string> StoredNames() const {
        DataFile::FinishWrites();
        const std::filesystem::path folder = _run.stage.DataFolder();
        std::vector<std::string> names;
        // Names are relative to the data folder, such as "Analytics/events.jsonl", so that they
        // can be compared with the documented ones.
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
            if (file.is_regular_file()) names.push_back(file.path().lexically_relative(folder).string());
        const JsonValue preferences = Json::Parse(DataFile(folder / "preferences.json").Read()).Value();
        for (const auto& [key, value] : preferences.items()) names.push_back(key);
        return names;
    }
    int Wins() const { return _wins; }

private:
    // Returns 0 to choices - 1, so a comparison with 0 holds once in that many calls on average.
    // The argument must be at least 1. All decisions of the player draw from the same generator,
    // so an additional call changes everything that follows for a given seed.
    int Chance(int choices) { return std::uniform_int_distribution(0, choices - 1)(_chance); }

    // Must subscribe before the game starts, because some rewards are paid immediately.
    void KeepBooks(Resolver& services) {
        // Runs for each container that the run builds. The assignment replaces the subscription to
        // the previous game, so a reward isn't counted twice.
        _granted = services.Get<RewardHandler>().OnRewardGranted.Subscribe(
            [this, &known = services.Get<RewardService>()](const Rewards& rewards, int times) {
                _coins += CountIn(rewards, CurrencyIds::Coins) * times;
                // A win is recognized by the first reward of its grant alone; whatever follows it
                // in the list doesn't matter.
                const Rewards prize = known.GetRewardsOrNone(RewardId("lp_game_end"));
                if (!rewards.empty() && rewards.front() == prize.front()) ++_paidWins;
            });
    }
    // Sends the game to the background without ending it.
    void Sleep(double seconds) {
        Note(fmt::format("sleeps for {:.1f} h", seconds / 3600));
        // The frame after this lets the game notice the pause, the long one then lasts for the
        // whole sleep, and the last one shows it the return. Unlike in Leave, the game keeps
        // running.
        Device::Get().SetPaused(true);
        _run.stage.Frame();
        _run.stage.Frame(seconds);
        Device::Get().SetPaused(false);
        _run.stage.Frame();
    }
    void Leave(double seconds) {
        Note(fmt::format("leaves for {:.1f} h", seconds / 3600));
        Clock& clock = Clock::Get();
        // The clock moves before the game starts again, so that the new start already sees the
        // later time.
        clock.Hold(clock.Now() + std::chrono::duration_cast<Clock::Moment::duration>(
                                     std::chrono::duration<double>(seconds)),
                   _timeZone);
        if (Chance(3) == 0) {
            Note("is killed");
            _granted = {};  // a killed game grants nothing while it shuts down
            _run.Kill();
        } else {
            _run.Restart();
        }
        TestAds::Get().fills = true;
    }

    void DoSomething() {
        // A step counts as a win if the level number differs afterwards. That is one win however
        // far the number moved, so a step must not win two levels.
        const int before = _run.controller->DisplayLevelNumber();
        if (Chance(5) == 0) Fidget();
        // The board can be played only if no view is open and no UI covers the middle of the
        // screen. Even then, one of four steps presses a button instead.
        const bool isOnBoard = _run.Get<NavigationTree>().Snapshot().empty() &&
                               !UITouches::IsOverUI(Device::Get().ScreenSize() / 2.0f);
        if (isOnBoard && Chance(4) > 0)
            WinLevel();
        else
            PressSomething();
        if (_run.controller->DisplayLevelNumber() != before) {
            ++_wins;
            Note("wins");
            _idle = 0;
        } else if (++_idle > 400) {  // random taps can stay in the settings for long
            // The picture has to be saved first, because FAIL returns.
            _run.stage.SavePicture("stuck");
            FAIL() << "nothing leads on; " << Diary();
        }
    }

    // Plays the solution. Restarts the level if earlier touches have changed the board.
    void WinLevel() {
        Note(fmt::format("plays level {}", _run.controller->DisplayLevelNumber()));
        const auto level = _run.controller->CurrentLevel();
        // A missing level and an unsolvable one end in the same failed assertion below.
        const auto solution = level ? Solve(*level, EnoughStates) : std::nullopt;
        ASSERT_TRUE(solution);
        for (const Drag& drag : solution->drags)
            if (!Follow(_run, drag)) {
                // A drag that can't be followed means that the board differs from the one that was
                // solved. The next steps try again on the fresh board.
                Note("begins anew");
                _run.controller->ResetLevel();
                _run.stage.Run(0.5);
                return;
            }
        // Waits up to 5 seconds for a view to open. The outcome isn't checked here; DoSomething
        // compares the level numbers.
        _run.stage.RunUntil([&] { return !_run.Get<NavigationTree>().Snapshot().empty(); }, 5);
    }

    // Touches random places with four fingers at once, until the game is paused.
    void Fidget() {
        Note("fidgets");
        Input& input = Input::Get();
        for (int frames = 30 + Chance(90); frames > 0; --frames) {
            const int finger = Chance(4);
            const Touch* const touch = input.Find(finger);
            const glm::vec2 place = Device::Get().ScreenSize() * glm::vec2(Chance(100), Chance(100)) / 100.0f;
            // The state of the finger decides what it can do: a raised one is pressed, and one
            // that is down is released or moved with equal chance.
            if (!touch || !touch->IsDown())
                input.Press(finger, place);
            else if (Chance(2) == 0)
                input.Release(finger, touch->position);
            else
                input.Move(finger, place);
            _run.stage.Frame();
        }
        Device::Get().SetPaused(true);
        _run.stage.Frame();
        Device::Get().SetPaused(false);
    }

    void PressSomething() {
        // The positions and hits below need a current layout.
        Canvas::LayOutAll();
        std::vector<std::pair<glm::vec2, std::string>> choices;
        for (Button* button : Scenes::Get().FindAll<Button>()) {
            if (!button->IsActive() || !button->IsInteractable()) continue;
            const glm::vec2 place = button->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f});
            // Skips buttons whose middle is covered by something else, since a touch wouldn't
            // reach them.
            if (Canvas::HitAt(place).target != &button->Object()) continue;
            const LocalText* text = button->Object().FindBelow<LocalText>();
            const std::string name = text && !text->Term().empty() ? text->Term() : button->Object().Name();
            choices.emplace_back(place, name);
            // Three more copies make these four times as likely as another choice. With one other
            // button and the middle of the screen, they are chosen in 4 of 6 cases.
            if (name == "home.play" || name == "win.next")  // most players want to play
                choices.insert(choices.end(), 3, choices.back());
        }
        // Is added in any case, so there is a choice even without buttons.
        choices.emplace_back(Device::Get().ScreenSize() * glm::vec2(0.5f, 0.45f), "the middle");
        const auto& [place, name] = choices[std::size_t(Chance(int(choices.size())))];
        Note(name);
        _run.stage.Tap(place);
        _run.stage.Run(Chance(3) == 0 ? 2.5 : 0.5);
    }

    // Empties the file of events after reading it. Otherwise the game would replace it once it is too large.
    void CheckBooks() {
        const std::filesystem::path folder = _run.stage.DataFolder();
        // An event is its name, a space and a JSON object. Grants were added by KeepBooks, so only
        // the prices are missing here: 100 coins granted and a price of 30 must leave 70.
        for (const std::string& event : SentEvents(folder))
            if (event.starts_with("currency_transaction "))
                _coins -= Json::Parse(event.substr(event.find('{'))).Value()["price"].get<std::int64_t>();
        // Also keeps the same purchase from being subtracted again by the next check.
        std::filesystem::resize_file(folder / "Analytics" / "events.jsonl", 0);
        EXPECT_EQ(_run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins), _coins);
        EXPECT_EQ(_paidWins, _wins) << Diary();
    }

    std::string Diary() const { return fmt::format("the last steps: {}", fmt::join(_diary, ", ")); }
    void Note(std::string step) {
        _diary.push_back(std::move(step));
        // Keeps the last 40 steps for the messages of failures.
        if (_diary.size() > 40) _diary.erase(_diary.begin());
    }

    std::mt19937 _chance;
    std::vector<std::string> _diary;
    Subscription _granted;
    std::int64_t _coins = 0;
    std::chrono::seconds _timeZone{0};
    // DoSomething counts the wins it sees and KeepBooks those that were paid. CheckBooks expects
    // both to be equal.
    int _wins = 0, _paidWins = 0, _idle = 0;
    // Must stay the last member. Its callback uses the members above, which have to exist before
    // the game is built and until it is gone.
    BoardRun _run{BoardRun::NewPlayer(), [this](ContainerBuilder& services) {
                      services.OnBuilt([this](Resolver& built) { KeepBooks(built); });
                  }};
};

// Whether a name fits one in the table of docs/saves.md.
bool IsListed(const std::string& name) {
    // The path is relative, so the test must run in the folder that contains docs.
    std::ifstream file("docs/saves.md");
    for (std::string line; std::getline(file, line);) {
        if (!line.starts_with("| `")) continue;
        // Takes the text between the first two backticks of a table row: "| `level_*` | ..." gives
        // level_*.
        const std::string listed = line.substr(3, line.find('`', 3) - 3);
        // Without flags, an asterisk also matches slashes, so one pattern can cover a whole
        // folder.
        if (fnmatch(listed.c_str(), name.c_str(), 0) == 0) return true;
    }
    return false;
}

}  // namespace

// Simulates two days. The environment variables DAYS and SEED set another length and another player.
TEST(FirstWeeks, NothingIsLostAndThePlayerIsNeverStuck) {
    const auto number = [](const char* name, int otherwise) {
        const char* value = std::getenv(name);
        return value ? std::atoi(value) : otherwise;
    };
    TestPlayer player(unsigned(number("SEED", 1)));
    std::uintmax_t stored = 0;
    for (int day = 1; day <= number("DAYS", 2); ++day) {
        SCOPED_TRACE(fmt::format("day {}", day));
        ASSERT_NO_FATAL_FAILURE(player.LiveThroughDay());
        if (std::getenv("DAYS")) fmt::print("Day {}: {} levels won\n", day, player.Wins());
        // Later days are compared with the second one. If it ends with 10000 bytes, the last day
        // must stay below 17000, so data that grows with each day fails in long runs.
        if (day == 2) stored = player.StoredBytes();
    }
    EXPECT_GT(player.Wins(), 3);
    EXPECT_LT(player.StoredBytes(), stored * 3 / 2 + 2000);
    for (const std::string& name : player.StoredNames())
        EXPECT_TRUE(IsListed(name)) << name << " is missing in docs/saves.md";
}

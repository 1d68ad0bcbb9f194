#include "core-play/BoardRun.h"
#include "engine/ui/Button.h"
#include "retention/calendar/DailyCalendar.h"
#include "retention/calendar/DailyLoginService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

namespace {

// Starts the game in the morning of a day of its clock.
void PlayOnDay(BoardRun& run, int day) {
    Clock::Get().SetNow(std::chrono::sys_days(std::chrono::year(2030) / 5 / day) + 9h);
    run.Restart();
}

void SavePictures(BoardRun& run, const std::string& name, int count, double seconds) {
    for (int i = 0; i < count; ++i) {
        run.stage.SavePicture(fmt::format("calendar/{}-{}", name, i));
        run.stage.Run(seconds);
    }
}

}  // namespace

TEST(Calendar, GreetsThePlayerOnANewDay) {
    BoardRun run;
    TestAds::Get().fills = true;
    while (run.controller->DisplayLevelNumber() < 8) run.controller->ForceNext();
    PlayOnDay(run, 1);
    ASSERT_TRUE(run.WaitFor("calendar"));
    run.stage.Run(1);
    run.stage.SavePicture("calendar/first-day");
    const std::int64_t coins = run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins);
    run.TapText("claim");
    EXPECT_GT(run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins), coins) << "paid at the tap";
    SavePictures(run, "claim", 8, 0.3);
    EXPECT_FALSE(run.IsOpen("calendar"));

    PlayOnDay(run, 2);
    ASSERT_TRUE(run.WaitFor("calendar"));
    run.stage.Run(1);
    run.stage.SavePicture("calendar/second-day");
    run.TapText("claim");
    run.stage.Run(4);
    SavePictures(run, "milestone", 16, 0.2);
    run.TapText("tap_to_claim");
    SavePictures(run, "milestone-claimed", 8, 0.2);
    run.stage.Run(2);

    PlayOnDay(run, 4);
    ASSERT_TRUE(run.WaitFor("missed_day"));
    run.stage.Run(1);
    run.stage.SavePicture("calendar/missed-day");
    run.TapText("missed_day.keep");
    run.stage.SavePicture("calendar/ad");
    run.stage.Run(10);
    run.stage.SavePicture("calendar/after-ad");
}

/*
 * Overwrites all whole numbers in the saved files with extreme values and checks that the game
 * still starts and that its daily features still pay. SetNumbersIn rewrites the files, and
 * SetNumbers changes one parsed document, including JSON stored as text inside it. The test
 * repeats this for each limit on the same run, so later rounds build on what earlier ones left.
 */
#include "core-play/BoardRun.h"
#include "engine/device/DataFile.h"
#include "framework/json/Json.h"
#include "retention/calendar/DailyLoginService.h"
#include "retention/pack/DailyRewardService.h"
#include "retention/wheel/LuckyWheelService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"

#include <gtest/gtest.h>

#include <fstream>
#include <limits>

namespace {

// Replaces all integers, including those in texts.
void SetNumbers(JsonValue& json, std::int64_t number) {
    if (json.is_structured()) {
        for (JsonValue& each : json) SetNumbers(each, number);
    } else if (json.is_number_integer()) {
        json = number;
    } else if (json.is_string()) {
        // A text that is JSON itself is changed inside and printed back as text, so {"a":
        // "{\"b\":3}"} keeps its form and only the 3 changes. Plain text doesn't parse and stays,
        // but a text such as "12" does and is replaced.
        const auto parsed = Json::Parse(json.get<std::string>());
        if (!parsed) return;
        JsonValue inner = parsed.Value();
        SetNumbers(inner, number);
        json = Json::Print(inner);
    }
}

void SetNumbersIn(const std::filesystem::path& folder, std::int64_t number) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".json") continue;
        std::ifstream stored(file.path());
        const auto parsed = Json::Parse(std::string(std::istreambuf_iterator(stored), {}));
        if (!parsed) continue;
        JsonValue json = parsed.Value();
        SetNumbers(json, number);
        // The temporary stream closes at the end of the statement, so the file is complete before
        // the game reads it.
        std::ofstream(file.path()) << Json::Print(json);
    }
}

}  // namespace

TEST(DamagedSave, ExtremeNumbersEndNeitherTheGameNorAFeature) {
    BoardRun run;
    while (run.controller->DisplayLevelNumber() < 25) run.controller->ForceNext();
    for (const std::int64_t number :
         {std::int64_t(std::numeric_limits<int>::max()), std::int64_t(std::numeric_limits<int>::min()),
          std::numeric_limits<std::int64_t>::max(), std::numeric_limits<std::int64_t>::min()}) {
        SCOPED_TRACE(number);
        const auto openHome = [&] {
            run.Get<Navigation>().OpenScreen("home");
            run.stage.Run(2);
            run.ClosePopups();
        };
        openHome();
        run.Get<DailyLoginService>().ClaimDayReward(false);
        // Writes still under way would otherwise land after the change and put the good numbers
        // back.
        DataFile::FinishWrites();
        SetNumbersIn(run.stage.DataFolder(), number);
        run.Kill();
        openHome();
        // Thirty days later all daily gifts are due again, even if the damaged save holds a date
        // at the limit of its range.
        Clock::Get().SetNow(Clock::Get().Now() + std::chrono::days(30));
        run.Restart();
        openHome();
        EXPECT_GE(run.Get<CurrencyService>().GetBalance(CurrencyIds::Coins), 0);
        EXPECT_GT(run.Get<LuckyWheelService>().Spins().Get(), 0);
        EXPECT_EQ(run.Get<DailyRewardService>().Taken().Get(), 0);
        EXPECT_TRUE(run.Get<DailyLoginService>().Read().HasActionableReward());
        EXPECT_TRUE(run.PlayFromHome());
    }
}

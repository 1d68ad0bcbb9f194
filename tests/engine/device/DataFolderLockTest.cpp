/*
 * Checks that only one lock at a time can hold a data folder, and that the holder receives the
 * links of those it keeps out. Several locks in one process stand for several running games.
 */
#include "engine/device/DataFolderLock.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <optional>
#include <thread>

TEST(DataFolderLock, SendsTheLinksOfLaterGamesToTheFirst) {
    const Stage stage;
    const auto folder =
        stage.DataFolder() / std::string(150, 'a');  // longer than the path of a socket may be
    DataFolderLock first(folder), second(folder), other(stage.DataFolder() / "b");
    EXPECT_TRUE(first.Take("game://first"));
    EXPECT_TRUE(other.Take(""));
    EXPECT_FALSE(second.Take("game://second"));
    EXPECT_FALSE(second.Take(""));
    // Refused attempts are reported once each, in order. The absence of a value means that none is
    // left.
    EXPECT_EQ(first.NextRefused(), "game://second");
    EXPECT_EQ(first.NextRefused(), "");
    EXPECT_EQ(first.NextRefused(), std::nullopt);
    EXPECT_EQ(other.NextRefused(), std::nullopt);
}

TEST(DataFolderLock, KeepsNoPlayerOutAfterACrash) {
    const Stage stage;
    const auto crash = [&] {
        DataFolderLock lock(stage.DataFolder());
        // Ends the child process without running destructors, so the lock is never given back
        // properly. Exit code 3 proves that the child did hold it.
        std::_Exit(lock.Take("") ? 3 : 4);
    };
    EXPECT_EXIT(crash(), testing::ExitedWithCode(3), "");
    DataFolderLock next(stage.DataFolder()), later(stage.DataFolder());
    EXPECT_TRUE(next.Take(""));
    EXPECT_FALSE(later.Take("game://later"));
    EXPECT_EQ(next.NextRefused(), "game://later");
}

TEST(DataFolderLock, WaitsForAGameThatIsClosing) {
    const Stage stage;
    std::optional<DataFolderLock> closing(stage.DataFolder());
    EXPECT_TRUE(closing->Take(""));
    closing->BeginClosing();
    // Declared after the lock, so the thread is joined before the lock's own destruction. The Take
    // below has to wait for about 120 ms instead of refusing.
    const std::jthread lastWrites([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(120));
        closing.reset();
    });
    EXPECT_TRUE(DataFolderLock(stage.DataFolder()).Take(""));
}

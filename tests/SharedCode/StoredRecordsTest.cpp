/*
 * Checks that a record is stored as a file below the given folder, created by saving and deleted
 * by clearing once the pending writes are finished.
 */
#include "SharedCode/PlayerModel.h"
#include "SharedCode/StoredRecords.h"
#include "framework/TemporaryFolder.h"

#include <gtest/gtest.h>

TEST(StoredRecords, AreFilesThatClearingDeletes) {
    const TemporaryFolder folder;
    const auto file = folder.Path() / "Sync/ua_info.bin";
    const auto storage =
        StorageFactory(folder.Path()).Create<std::shared_ptr<const UaInfo>>("Sync/ua_info", nullptr);
    const auto clear = [&] {
        storage->Clear();
        EXPECT_EQ(storage->Load(), nullptr);
        EXPECT_TRUE(DataFile::FinishWrites());
        EXPECT_FALSE(std::filesystem::exists(file));
    };
    // Nothing has been saved yet, so this shows that clearing a missing file works too.
    clear();
    storage->Save(std::make_shared<const UaInfo>());
    EXPECT_TRUE(DataFile::FinishWrites());
    EXPECT_TRUE(std::filesystem::exists(file));
    clear();
}

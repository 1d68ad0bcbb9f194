#include "framework/TemporaryFolder.h"
#include "framework/storage/StorageFactory.h"

#include <gtest/gtest.h>

namespace {

struct Switch {
    bool enabled = false;
    int presses = 0;
    RECORD(Switch, (enabled), (presses))
};

class StorageTest : public testing::Test {
protected:
    std::unique_ptr<IStorage<Switch>> Open() {
        return StorageFactory(folder.Path()).Create<Switch>("House/switch", {true, 7});
    }

    TemporaryFolder folder;
};

TEST_F(StorageTest, KeepsAValueOverRuns) {
    auto storage = Open();
    EXPECT_TRUE(storage->Load().enabled);

    Switch& held = storage->Load();
    held.presses = 8;  // counts for later loads at once, for the file with the next save
    EXPECT_EQ(storage->Load().presses, 8);
    EXPECT_EQ(Open()->Load().presses, 7);
    storage->Save(held);
    EXPECT_EQ(folder.Read("House/switch.json"), R"({"enabled":true,"presses":8})");
    EXPECT_EQ(Open()->Load().presses, 8);

    // All zero is a value like any other, not the default.
    storage->Save({});
    EXPECT_EQ(folder.Read("House/switch.json"), "{}");
    EXPECT_FALSE(Open()->Load().enabled);

    storage->Clear();
    EXPECT_EQ(storage->Load().presses, 7);
    DataFile::FinishWrites();
    EXPECT_TRUE(std::filesystem::is_empty(folder.Path() / "House/switch.json"));
}

TEST_F(StorageTest, WhatCannotBeReadCountsAsTheDefaultAndIsLeftAlone) {
    for (const char* contents : {"", " \n", "{", "null", R"({"presses":"many"})"}) {
        folder.Write("House/switch.json", contents);
        EXPECT_EQ(Open()->Load().presses, 7) << contents;
        EXPECT_EQ(folder.Read("House/switch.json"), contents);
    }
    std::filesystem::remove(folder.Path() / "House/switch.json");
    std::filesystem::create_directories(folder.Path() / "House/switch.json");
    EXPECT_EQ(Open()->Load().presses, 7) << "refused by the file system";
}

TEST_F(StorageTest, AFullDiskStopsNobodyAndTheNextSaveTriesAgain) {
    Open()->Save({true, 1});
    DataFile::FinishWrites();
    const auto inTheWay = folder.Path() / "House/switch.json.new";
    std::filesystem::create_directories(inTheWay / "something");
    auto storage = Open();
    storage->Save({true, 2});
    EXPECT_FALSE(DataFile::FinishWrites());
    EXPECT_EQ(storage->Load().presses, 2);
    EXPECT_EQ(Open()->Load().presses, 1);

    std::filesystem::remove_all(inTheWay);
    storage->Save({true, 2});
    EXPECT_TRUE(DataFile::FinishWrites());
    EXPECT_EQ(Open()->Load().presses, 2);
}

TEST_F(StorageTest, AFileThatIsUnreadableForAMomentKeepsItsValue) {
    const auto file = folder.Path() / "House/switch.json", elsewhere = folder.Path() / "elsewhere";
    const auto makeUnreadable = [&] {
        Open()->Save({true, 5000});
        DataFile::FinishWrites();
        std::filesystem::rename(file, elsewhere);
        std::filesystem::create_directories(file);
    };
    makeUnreadable();
    auto storage = Open();
    EXPECT_EQ(storage->Load().presses, 7);
    std::filesystem::remove(file);
    std::filesystem::rename(elsewhere, file);
    EXPECT_EQ(storage->Load().presses, 5000);

    // One that stays so is set aside by the next save.
    makeUnreadable();
    storage = Open();
    storage->Load().presses = 8;
    EXPECT_EQ(storage->Load().presses, 8);
    storage->Save(storage->Load());
    EXPECT_TRUE(DataFile::FinishWrites());
    EXPECT_EQ(Open()->Load().presses, 8);
    EXPECT_TRUE(std::filesystem::exists(file.string() + ".unread"));
}

}  // namespace

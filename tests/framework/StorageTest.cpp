/*
 * Exercises typed storage and the DataFile writes beneath it on real files in a temporary folder.
 * Reads through DataFile see a new value at once, while FinishWrites brings the pending writes to
 * disk. To look at the moments in between, the code replaces the C function rename with one that
 * calls a hook first, and it uses a symbolic link or a directory to make the file system refuse.
 */
#include "framework/TemporaryFolder.h"
#include "framework/storage/StorageFactory.h"

#include <gtest/gtest.h>

#include <fcntl.h>
#include <stdio.h>

#include <functional>

// Called before any file is renamed.
static std::function<void()> BeforeRename;

// Takes the place of the C library's rename and does its work through renameat, where AT_FDCWD
// gives relative paths their usual meaning. Calling rename here would recurse.
extern "C" int rename(const char* from, const char* to) noexcept {
    if (BeforeRename) BeforeRename();
    return renameat(AT_FDCWD, from, AT_FDCWD, to);
}

namespace {

struct Switch {
    bool enabled = false;
    int presses = 0;
    RECORD(Switch, (enabled), (presses))
};

class StorageTest : public testing::Test {
protected:
    // Each call builds a new factory, as a restart of the game would. Both members of the default
    // differ from those of an empty Switch, so a test can tell the default from a stored zero.
    std::unique_ptr<IStorage<Switch>> Open() {
        return StorageFactory(folder.Path()).Create<Switch>("House/switch", {true, 7});
    }

    TemporaryFolder folder;
};

TEST_F(StorageTest, KeepsValuesAcrossRuns) {
    auto storage = Open();
    EXPECT_TRUE(storage->Load().enabled);

    Switch& held = storage->Load();
    held.presses = 8;  // seen by later loads immediately, but only stored by the next save
    EXPECT_EQ(storage->Load().presses, 8);
    // Another storage reads what was saved, and so far nothing was, so it gives the default.
    EXPECT_EQ(Open()->Load().presses, 7);
    storage->Save(held);
    EXPECT_EQ(folder.Read("House/switch.json"), R"({"enabled":true,"presses":8})");
    EXPECT_EQ(Open()->Load().presses, 8);

    // An all-zero value isn't mistaken for the default.
    storage->Save({});
    // Members with their zero value are left out of the text, which leaves an empty object.
    EXPECT_EQ(folder.Read("House/switch.json"), "{}");
    EXPECT_FALSE(Open()->Load().enabled);

    storage->Clear();
    EXPECT_EQ(storage->Load().presses, 7);
    // is_empty looks at the disk directly, so the pending write has to be finished first. It
    // throws if the path doesn't exist, so this also shows that Clear leaves an empty file behind.
    DataFile::FinishWrites();
    EXPECT_TRUE(std::filesystem::is_empty(folder.Path() / "House/switch.json"));
}

TEST_F(StorageTest, UnreadableFileCountsAsDefaultAndIsSetAsideByTheNextSave) {
    const auto aside = folder.Path() / "House/switch.json.unread";
    for (const auto& [contents, isDamaged] : {std::pair("", false),
                                              {" \n", false},
                                              {"null", false},
                                              {"{", true},
                                              {R"({"presses":"many"})", true}}) {
        SCOPED_TRACE(contents);
        folder.Write("House/switch.json", contents);
        const auto storage = Open();
        EXPECT_EQ(storage->Load().presses, 7);
        EXPECT_EQ(folder.Read("House/switch.json"), contents);
        storage->Save({true, 8});
        storage->Save({true, 9});
        EXPECT_TRUE(DataFile::FinishWrites());
        // remove tells whether there was a file to delete, so this checks for the copy and also
        // clears it away for the next round.
        EXPECT_EQ(std::filesystem::remove(aside), isDamaged);
    }
    std::filesystem::remove(folder.Path() / "House/switch.json");
    // A directory in the place of the file makes reading fail even for a user whom file
    // permissions don't stop.
    std::filesystem::create_directories(folder.Path() / "House/switch.json");
    EXPECT_EQ(Open()->Load().presses, 7) << "refused by the file system";
}

// The writes of a frame are completed together, as soon as there is room.
TEST_F(StorageTest, FullDiskDelaysAllWritesOfAFrame) {
    // Reads past DataFile, which would answer with the pending value.
    const auto onDisk = [this](const char* name) {
        std::ifstream file(folder.Path() / name);
        return std::string(std::istreambuf_iterator(file), {});
    };
    folder.Write("prize", "owed");
    folder.Write("coins", "0");
    const auto noRoom = folder.Path() / "coins.new";
    // Every write to /dev/full fails for lack of space. New contents go to a ".new" file first, so
    // the link makes just the write of coins fail.
    std::filesystem::create_symlink("/dev/full", noRoom);
    DataFile(folder.Path() / "prize").Write("paid");
    DataFile(folder.Path() / "coins").Write("10");
    EXPECT_FALSE(DataFile::FinishWrites());
    EXPECT_EQ(folder.Read("coins"), "10") << "the game itself sees no difference";
    DataFile(folder.Path() / "small").Write("fits");
    EXPECT_FALSE(DataFile::FinishWrites());
    // The prize has to wait with the coins of its frame, while small, written after the failed
    // attempt, gets through.
    EXPECT_EQ(onDisk("prize") + onDisk("coins") + onDisk("small"), "owed0fits");

    std::filesystem::remove(noRoom);
    EXPECT_TRUE(DataFile::FinishWrites());
    EXPECT_EQ(onDisk("prize") + onDisk("coins"), "paid10");
}

TEST_F(StorageTest, WritesOfAFrameAreAtomic) {
    const auto game = folder.Path() / "game";
    const auto write = [&](const char* prize, const char* coins, const char* level) {
        DataFile(game / "prize").Write(prize);
        DataFile(game / "House/coins").Write(coins);
        DataFile(game / "level").WriteAnew(level);
        EXPECT_TRUE(DataFile::FinishWrites());
    };
    DataFile::Recover(game / "");
    write("owed", "0", "1");

    int ends = 0;
    BeforeRename = [&] {
        // Keeps a copy of the folder as it would be left if the game ended just before this
        // rename.
        std::filesystem::copy(game, folder.Path() / std::to_string(ends++),
                              std::filesystem::copy_options::recursive);
    };
    write("paid", "10", "2");
    // The hook refers to locals of this test, so it must not stay behind. It would also go on
    // copying at any rename during the recovery below.
    BeforeRename = {};
    EXPECT_GE(ends, 3);
    std::set<std::string> found;
    for (int i = 0; i < ends; ++i) {
        const std::string left = std::to_string(i);
        DataFile::Recover(folder.Path() / left);
        found.insert(folder.Read(left + "/prize") + folder.Read(left + "/House/coins") +
                     folder.Read(left + "/level") + folder.Read(left + "/level.unread"));
    }
    // Before the frame there is no level.unread, which gives owed, 0, 1. After it, WriteAnew has
    // left the former 1 there, which gives paid, 10, 2, 1. A half-done frame would add a third
    // text.
    EXPECT_THAT(found, testing::ElementsAre("owed01", "paid1021"));
}

TEST_F(StorageTest, DamagedListOfAFrameTouchesNothingOutside) {
    const std::string outside = (folder.Path() / "outside").string();
    // Gives a rename to the outside something to move, so that it would leave a trace.
    folder.Write("outside.new", "");
    folder.Write("game/level.new", "2");
    // In order: a path above the folder, an absolute one, an empty one, one that leaves by way of
    // House, a proper one, and one cut off before its line end.
    folder.Write("game/frame-under-way", "../outside\n" + outside + "\n\nHouse/../../outside\nlevel\nHou");
    DataFile::Recover(folder.Path() / "game");
    EXPECT_FALSE(std::filesystem::exists(outside));
    EXPECT_EQ(folder.Read("game/level"), "2");
}

TEST_F(StorageTest, TemporarilyUnreadableFileKeepsItsValue) {
    const auto file = folder.Path() / "House/switch.json", elsewhere = folder.Path() / "elsewhere";
    // Moves the good file elsewhere and puts a directory in its place. The save has to be finished
    // first, as the file is moved on the disk itself.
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
    // The same storage object tries the file again, so the default from the failed load doesn't
    // stick.
    EXPECT_EQ(storage->Load().presses, 5000);

    // A file that stays unreadable is set aside by the next save.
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

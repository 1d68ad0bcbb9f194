/*
 * Pins the binary encoding of the shared records to written-out bytes and tries the reader with
 * damaged, foreign and hostile input. Cases pairs values with their expected bytes and a function
 * that reads bytes and writes them again; the tests of compatibility and of damage both run
 * through this list. The other tests make their input with Bytes, the reverse of Hex, or from a
 * filled player, and check which members a form omits, how data of other builds is read and why
 * bad data is refused. A refusal has to be a TaggedBinaryError.
 */
#include "SharedCode/Configs/Build/GameConfigBuild.h"
#include "SharedCode/Configs/EconomyConfig.h"
#include "SharedCode/Messages.h"
#include "SharedCode/PlayerActions.h"
#include "SharedCode/PlayerModel.h"
#include "SharedCode/PlayerSegments.h"
#include "framework/records/TypeSerializer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::HasSubstr;
using testing::Not;

namespace {

std::string Hex(std::string_view bytes) {
    std::string hex;
    // char may be signed, so without the cast a byte from 80 up could be taken for a negative
    // number.
    for (const char byte : bytes) hex += fmt::format("{:02X} ", static_cast<unsigned char>(byte));
    if (!hex.empty()) hex.pop_back();
    return hex;
}

// Expects two digits and one separator per byte, so "0F 02" and "0F 02 " both give two bytes.
// Where a long text is split into several literals, each part but the last has to end with a
// space, or the pairs after it are read shifted.
std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (std::size_t i = 0; i + 1 < hex.size(); i += 3)
        bytes += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return bytes;
}

template <class T>
std::shared_ptr<const T> Shared(T value) {
    return std::make_shared<const T>(std::move(value));
}

LevelInfo SomeLevel() {
    return {.id = LevelId("l1"),
            .layout = "v1",
            .difficulty = 1,
            .restriction = Shared(LevelInfo::Restrictions{.time = 90s})};
}

// Gives a value to the members that EachFormOmitsItsExcludedMembers searches for.
PlayerModel FullPlayer() {
    PlayerModel player = PlayerModel::NewPlayer({.value = 7, .kind = 1}, "Mo");
    player.journeyState = Shared(JourneyState{.activeJourneyId = JourneyConfigId("j")});
    player.levelProgressionState = Shared(LevelProgressionState{.currentLevelNumber = 5});
    player.gameData = std::make_shared<const BrindlemoorPlayerData>();
    return player;
}

// Returned as a pointer to the base class, so the bytes have to preserve which concrete type is
// behind it.
std::shared_ptr<const GameConfigBuildParameters> BuildParameters() {
    LiveOpsGameConfigBuildParameters parameters;
    parameters.buildAds = false;
    BuildSource source;
    source.name = "D";
    parameters.defaultSource = Shared(source);
    return Shared(parameters);
}

// A record of the test itself. Its Transient member is missing from the Persisted form but part of
// the ComputeChecksum form.
struct Visit {
    int count = 0, scrolled = 0;

    RECORD(Visit, (count, 1), (scrolled, 2, Transient{}))
};

// A value with its expected bytes, which existing files, archives and the backend depend on.
struct Case {
    std::string name;
    std::string hex;
    std::string written;
    // Hides the type of the value, so that cases of different types fit in one vector.
    std::function<std::string(std::string_view)> rewrite;  // reads the bytes and writes the result again
};

// T is deduced from the argument and also used for reading. To test a derived record behind its
// base, pass a pointer to the base, as the cases with Reward or PlayerPrice do.
template <class T>
Case Is(std::string name, T value, std::string hex) {
    return {std::move(name), std::move(hex), ToTaggedBinary(value, BinaryForm::Persisted),
            [](std::string_view bytes) {
                return ToTaggedBinary(FromTaggedBinary<T>(bytes, BinaryForm::Persisted),
                                      BinaryForm::Persisted);
            }};
}

std::vector<Case> Cases() {
    InventoryData inventory;
    inventory.currencies->emplace(CurrencyId("abc"), 300);
    using Reward = std::shared_ptr<const PlayerReward>;
    return {
        Is("attribution", Shared(UaInfo{.campaign = "abc", .mediaSource = "", .isOrganic = true}),
           "0F 02 0C 02 06 61 62 63 0C 04 01 0C 06 00 02 08 01 11"),
        Is("no attribution", std::shared_ptr<const UaInfo>(), "0F 00"),
        Is("inventory", Shared(inventory), "0F 02 13 02 02 0C 02 06 61 62 63 D8 04 11"),
        Is("progress", Shared(LevelProgressionState{.currentLevelNumber = 5}), "0F 02 02 02 0A 11"),
        Is("level in a window",
           Shared(
               LevelProgressionLevelsData{.levelFromIndex = -1, .levels = {{Shared(SomeLevel()), nullptr}}}),
           "0F 02 02 02 01 12 04 04 0F "
           "02 0C 02 04 6C 31 0C CA 01 04 76 31 02 CC 01 02 0F CE 01 02 10 02 02 02 A0 FE 0A 11 11 11 "
           "00 11"),
        Is("bundle", Reward(std::make_shared<RewardBundle>(BundleId("b"), 2)),
           "0E 04 0C 02 02 62 02 04 04 11"),
        Is("list without rewards", Shared(RewardsConfigInfo{.id = RewardId("r")}),
           "0F 02 0C 02 02 72 12 04 01 11"),
        Is("free price", std::shared_ptr<const PlayerPrice>(std::make_shared<FreePrice>()), "0E 06 11"),
        Is("action", std::shared_ptr<const PlayerAction>(std::make_shared<PlayerSetActionInventory>()),
           "0E 94 4E 0F 02 00 11"),
        Is("answer without levels",
           std::shared_ptr<const Message>(std::make_shared<LevelProgressionLevelsResponse>(
               LevelProgressionLevelsResponse::Failed({.errorCode = 7}))),
           "0E 8A BA 02 0F 02 00 0F 04 02 02 02 0E 11 11"),
        Is("build parameters", BuildParameters(),
           "0E 90 03 02 02 01 02 04 01 02 06 01 02 08 01 02 0A 01 02 0C 00 02 0E 01 02 10 01 02 12 01 "
           "0E CA 01 02 0C 02 02 44 0C 04 01 11 11"),
        Is("number with fraction", 0.5, "0B 00 00 00 00 00 00 E0 3F"),
        Is("journey's dates",
           Shared(JourneyState{.startTime = DateTime::FromUnixMilliseconds(1), .coolOffPeriod = 1h}),
           "0F 02 0C 02 01 10 04 02 02 02 11 02 06 00 10 08 02 02 80 BA B7 03 11 11"),
    };
}

}  // namespace

TEST(BinaryForm, EncodingStaysCompatible) {
    for (const Case& value : Cases()) {
        EXPECT_EQ(Hex(value.written), value.hex) << value.name;
        // Reading and writing again reveals a member that is written correctly but lost or changed
        // when it is read.
        EXPECT_EQ(Hex(value.rewrite(value.written)), value.hex) << value.name;
    }
}

// Damaged bytes may only lead to an exception or to some value.
TEST(BinaryForm, DamagedBytesFailCleanly) {
    for (const Case& value : Cases()) {
        const std::string& whole = value.written;
        // Covers each shorter beginning of the data, from no bytes at all to all but the last one.
        for (std::size_t size = 0; size < whole.size(); ++size)
            EXPECT_THROW(value.rewrite(whole.substr(0, size)), TaggedBinaryError)
                << value.name << " cut at " << size;
        // Appends a single zero byte. As a character it counts, whereas the string literal "\0"
        // would add nothing.
        EXPECT_THROW(value.rewrite(whole + '\0'), TaggedBinaryError) << value.name;
        // Replaces one byte at a time with each possible value, which takes 256 reads per byte. A
        // case of 6 bytes is read 1536 times, so long cases slow this test down.
        for (std::size_t at = 0; at < whole.size(); ++at)
            for (int byte = 0; byte < 256; ++byte) {
                std::string damaged = whole;
                damaged[at] = static_cast<char>(byte);
                // A successful read is fine, too. An exception of another type isn't caught here
                // and fails the test.
                try {
                    value.rewrite(damaged);
                } catch (const TaggedBinaryError&) {
                }
            }
    }
}

TEST(BinaryForm, EachFormOmitsItsExcludedMembers) {
    const auto player = Shared(FullPlayer());
    const std::string journey = Bytes("0F A4 03 "), progress = Bytes("0F F4 03 "), name = Bytes("0C CA 01 ");
    const std::string persisted = ToTaggedBinary(player, BinaryForm::Persisted);
    const std::string network = ToTaggedBinary(player, BinaryForm::SendOverNetwork);
    const std::string checksum = ToTaggedBinary(player, BinaryForm::ComputeChecksum);

    // Shows that the three patterns do occur when the members are written. Without this, their
    // absence from the other forms would prove nothing.
    for (const std::string& member : {journey, progress, name}) EXPECT_THAT(persisted, HasSubstr(member));
    EXPECT_THAT(network, AllOf(Not(HasSubstr(journey)), Not(HasSubstr(progress)), HasSubstr(name)));
    EXPECT_THAT(checksum, AllOf(Not(HasSubstr(journey)), Not(HasSubstr(progress)), Not(HasSubstr(name))));

    const auto visit = Shared(Visit{.count = 1, .scrolled = 2});
    EXPECT_EQ(Hex(ToTaggedBinary(visit, BinaryForm::Persisted)), "0F 02 02 02 02 11");
    EXPECT_EQ(Hex(ToTaggedBinary(visit, BinaryForm::ComputeChecksum)), "0F 02 02 02 02 02 04 04 11");

    using Player = std::shared_ptr<const PlayerModel>;
    // Compares bytes instead of players, so a difference in any persisted member counts.
    EXPECT_EQ(
        ToTaggedBinary(FromTaggedBinary<Player>(persisted, BinaryForm::Persisted), BinaryForm::Persisted),
        persisted);
    // A client ignores members that belong to the backend, even if they are sent.
    EXPECT_EQ(FromTaggedBinary<Player>(persisted, BinaryForm::SendOverNetwork)->journeyState, nullptr);
}

TEST(BinaryForm, ReadsRecordsOfOtherBuilds) {
    using Bundle = std::shared_ptr<const PlayerReward>;
    // Unknown members of every type, around the one that this build knows.
    const auto reward = FromTaggedBinary<Bundle>(
        Bytes("0E 04 02 0E 05 0B 10 00 00 00 00 00 00 00 00 0C 12 02 78 0E 14 02 11 0F 16 02 11 10 18 11 "
              "12 1A 04 10 11 11 13 1C 02 0C 02 00 00 0C 02 02 62 11 "),
        BinaryForm::Persisted);
    // The cast to a reference throws if another type was read, so the lines below never use a null
    // pointer.
    const auto& bundle = dynamic_cast<const RewardBundle&>(*reward);
    EXPECT_EQ(bundle.bundle, BundleId("b"));
    EXPECT_EQ(bundle.count, 1) << "what the data doesn't say stays as the record begins";

    // A null inventory differs from one that isn't mentioned.
    using Player = std::shared_ptr<const PlayerModel>;
    EXPECT_NE(FromTaggedBinary<Player>(Bytes("0F 02 11 "), BinaryForm::Persisted)->inventory, nullptr);
    EXPECT_EQ(FromTaggedBinary<Player>(Bytes("0F 02 0F E0 03 00 11 "), BinaryForm::Persisted)->inventory,
              nullptr);
}

TEST(BinaryForm, HostileBytesAreRejectedWithAReason) {
    // Wraps the innermost property levels - 1 times. nested(1) is that property alone, and
    // nested(64) is a chain of 64 objects.
    const auto nested = [](int levels) {
        std::shared_ptr<const PlayerPropertyId> property = std::make_shared<PlayerPropertyIdCurrency>();
        for (int i = 1; i < levels; ++i)
            property =
                std::make_shared<PlayerPropertyIdStringCheck>(property, StringMatch::Contains, std::nullopt);
        return property;
    };
    // The example only supplies the type to read, so null pointers are enough. Bytes that are read
    // without an error give "accepted", which matches none of the expected messages.
    const auto refused = [](auto example, const std::string& bytes) -> std::string {
        try {
            FromTaggedBinary<decltype(example)>(bytes, BinaryForm::Persisted);
        } catch (const TaggedBinaryError& error) {
            return error.what();
        }
        return "accepted";
    };
    const std::shared_ptr<const InventoryData> inventory;
    const std::shared_ptr<const LevelProgressionState> progress;
    const std::shared_ptr<const JourneyState> journey;
    const std::shared_ptr<const PlayerPrice> price;

    std::string unknownNests = Bytes("0F 02 ");
    // The nesting lies in a member that the record doesn't know, so the limit has to apply to
    // skipped data as well. Skipping by unlimited recursion could exhaust the stack here.
    for (int i = 0; i < 100000; ++i) unknownNests += Bytes("10 20 ");
    EXPECT_EQ(refused(inventory, unknownNests), "Depth limit exceeded. Depth is at least 64.");
    // The limit also holds for writing, and these two lines mark its border: 64 objects pass and
    // 65 don't.
    EXPECT_NO_THROW(ToTaggedBinary(nested(64), BinaryForm::Persisted));
    EXPECT_THROW(ToTaggedBinary(nested(65), BinaryForm::Persisted), TaggedBinaryError);

    EXPECT_THAT(refused(inventory, Bytes("0F 02 13 02 82 80 02 0C 02 ")),
                HasSubstr("Invalid value collection size 16385 (maximum allowed is 16384)"));
    // This size passes the check of the maximum, so the comparison with the bytes that remain has
    // to refuse it.
    EXPECT_THAT(refused(inventory, Bytes("0F 02 13 02 80 80 02 0C 02 ")), HasSubstr("longer than the data"));
    EXPECT_THAT(refused(inventory, Bytes("0F 02 13 02 03 0C 02 ")),
                HasSubstr("Invalid value collection size -2"));
    EXPECT_THAT(refused(inventory, Bytes("0F 02 02 02 00 11 ")),
                AllOf(HasSubstr("While reading InventoryData.currencies"),
                      HasSubstr("Unexpected WireType VarInt when reading value of type")));
    EXPECT_THAT(refused(inventory, Bytes("0F 02 14 04 00 11 ")),
                HasSubstr("Unknown wire type at offset 2: 20"));
    EXPECT_THAT(refused(progress, Bytes("0F 02 02 02 80 80 80 80 10 11 ")),
                HasSubstr("too large for its member"));
    EXPECT_THAT(refused(progress, Bytes("0F 02 02 02 80 00 11 ")),
                HasSubstr("Invalid variable-length integer"));
    // All 1025 characters are present, so it is the limit on the size that refuses them and not an
    // early end of the data.
    EXPECT_THAT(refused(journey, Bytes("0F 02 0C 02 82 10 ") + std::string(1025, 'x') + '\x11'),
                HasSubstr("invalid stringid size 1025"));
    // Unknown members are skipped, but an unknown derived type is an error, because no object
    // could be created for it.
    EXPECT_THAT(refused(price, Bytes("0E 0A 11 ")), HasSubstr("Unknown derived type of PlayerPrice: 5"));
}

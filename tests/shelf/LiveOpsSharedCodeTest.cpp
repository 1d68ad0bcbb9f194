/*
 * Compares the tables of LiveOpsSharedCode with the types that the code knows, so that an action,
 * message or config library can't be added without its entry. The other tests check the binary
 * form at its edges: a table read as a narrower type, and server actions, of which null is the one
 * value that passes.
 */
#include "SharedCode/Configs/ConfigTable.h"
#include "SharedCode/Library.h"
#include "shelf/liveops/LiveOpsSharedCode.h"
#include "shelf/liveops/ServerActions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::UnorderedElementsAreArray;

namespace {

using CodeAndName = std::pair<int, std::string_view>;

// Collects code and name of the types listed for Base at compile time. Registered brings the
// tables into the same form, so that the two can be compared.
template <class Base>
std::vector<CodeAndName> KnownTypes() {
    std::vector<CodeAndName> types;
    TypeCodes<Base>::ForEach(
        [&]<class Code>(Code) { types.emplace_back(Code::code, TypeName<typename Code::Type>()); });
    return types;
}

std::vector<CodeAndName> Registered(const auto& infos) {
    std::vector<CodeAndName> types;
    for (const auto& info : infos) types.emplace_back(info.code, info.name);
    return types;
}

template <class Config>
void ExpectParsersForAllLibraries() {
    // Members whose value has no Item type aren't libraries and are skipped. For the others, Item
    // is a pointer type, and its element without const is the info whose name needs a parser.
    ForEachMember<Config>([]<class Member>(const Member& entry) {
        if constexpr (requires { typename Member::ValueType::Item; }) {
            using Info = std::remove_const_t<typename Member::ValueType::Item::element_type>;
            EXPECT_TRUE(std::ranges::count(LiveOpsSharedCode::ReferenceParsers, TypeName<Info>(),
                                           &LiveOpsSharedCode::ReferenceParser::item))
                << entry.jsonName;
        }
    });
}

}  // namespace

TEST(LiveOpsSharedCode, RegistersWhatClientAndBackendExchange) {
    // The order is free, but a missing, additional or doubled entry fails, as does a code that
    // differs from that of its type.
    EXPECT_THAT(Registered(LiveOpsSharedCode::Actions),
                UnorderedElementsAreArray(KnownTypes<PlayerAction>()));
    EXPECT_THAT(Registered(LiveOpsSharedCode::Messages), UnorderedElementsAreArray(KnownTypes<Message>()));
    ExpectParsersForAllLibraries<SharedGameConfig>();
    ExpectParsersForAllLibraries<ServerGameConfig>();
}

TEST(LevelInfoBase, ReadsTheKeysOfLevels) {
    TaggedBinaryWriter writer(BinaryForm::Persisted);
    // The rows are written as LevelInfo, with the level's text, and read below as LevelInfoBase.
    // The reader has to get past the text to find the second key.
    TypeSerializer::SerializeTable(
        writer, Library<LevelInfo>({{LevelId("bridge"), "v1;g=1,1"}, {LevelId("tower"), "v1;g=2,2"}}));
    const std::string bytes = writer.Take();
    TaggedBinaryReader reader(bytes, BinaryForm::Persisted);
    ConfigLibrary<LevelInfoBase> keys;
    TypeSerializer::DeserializeTable(reader, keys);
    EXPECT_EQ(keys.Size(), 2u);
    EXPECT_TRUE(keys.Contains(LevelId("tower")));
}

TEST(ServerActions, OnlyAMissingOneIsReadAndWritten) {
    using Action = std::shared_ptr<const PlayerSynchronizedServerAction>;
    const std::string none = ToTaggedBinary(Action(), BinaryForm::SendOverNetwork);
    // The length is given because a string made from the literal alone would end before the zero
    // byte.
    EXPECT_EQ(none, std::string("\x0E\x00", 2));
    EXPECT_EQ(FromTaggedBinary<Action>(none, BinaryForm::SendOverNetwork), nullptr);
    EXPECT_THROW(FromTaggedBinary<Action>("\x0E\x02\x11", BinaryForm::SendOverNetwork), TaggedBinaryError);

    // Being local to this test, the type can't be among the known ones. Writing it has to throw
    // instead of storing a null.
    struct Surprise final : PlayerSynchronizedServerAction {
        ActionResult Execute(PlayerModel&, bool) const override { return ActionResult::Success; }
    };
    EXPECT_THROW(ToTaggedBinary(Action(std::make_shared<Surprise>()), BinaryForm::SendOverNetwork),
                 TaggedBinaryError);
}

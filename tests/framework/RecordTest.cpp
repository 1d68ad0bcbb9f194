/*
 * Checks that RECORD lets ForEachMember visit the members of a struct in order with name, JSON
 * name, tag and marks, and that ENUM_NAMES turns enumerators into text and back.
 */
#include "framework/records/EnumNames.h"
#include "framework/records/Record.h"

#include <gtest/gtest.h>

namespace {

enum class Shade { Pale, Deep = 4 };
ENUM_NAMES(Shade, Pale, Deep)

struct Mark {};
struct Leaf {
    int id = 0;
    std::string text;
    Shade shade{};
    RECORD(Leaf, (id, 1), (text, "the_text", 2, Mark{}), (shade))
};

TEST(Record, ListsItsMembersOnceWithNamesTagsAndMarks) {
    std::string list;
    Leaf leaf;
    leaf.text = "here";
    ForEachMember<Leaf>([&](const auto& member) {
        list += fmt::format("{}/{}/{}{} ", member.name, member.jsonName, member.tag,
                            member.template Has<Mark> ? "!" : "");
    });
    // A member declared without a tag reports 0, and one without a text of its own uses its name
    // as the JSON name.
    EXPECT_EQ(list, "id/id/1 text/the_text/2! shade/shade/0 ");
    EXPECT_EQ(std::get<1>(Leaf::Members()).Of(leaf), "here");
    EXPECT_EQ(EnumName(Shade::Deep), "Deep");
    EXPECT_EQ(EnumValue<Shade>("Pale"), Shade::Pale);
    // 2 lies between Pale (0) and Deep (4) and belongs to no enumerator, so the text is empty.
    EXPECT_EQ(EnumName(Shade(2)), "");
}

}  // namespace

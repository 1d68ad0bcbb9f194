/*
 * Reads levels from a text catalog, writes them back and reads them again, then checks which level
 * follows when a player has finished them all.
 */
#include "shelf/levels/LegacyLevelProgressionModel.h"
#include "stage/Stage.h"

#include <gmock/gmock.h>

TEST(LevelCatalog, SurvivesARoundTrip) {
    Stage stage;
    TextLevelCatalog catalog(
        "# 1: Intro diff=2 dur=60\n"
        "# note: not a header\r\n"
        "\n"
        "v1;g=2,2;e=F;p=1:RE1@0,0;b=RE@1,1\n"
        "# 2: dur=45 Boss diff=x\n"
        "v1;g=1,1;e=1\n"
        "v1;g=what\n");
    // Undecodable levels count, too: decoding waits until GetLevel, which then names the line of
    // the text, here the seventh.
    ASSERT_EQ(catalog.Count(), 3);
    const auto first = catalog.GetLevel(0), second = catalog.GetLevel(1);
    ASSERT_TRUE(first && second);
    EXPECT_EQ(first, catalog.GetLevel(0)) << "decoded once";
    EXPECT_EQ(first->levelId, "Intro");
    EXPECT_THAT((std::array{first->difficulty, first->duration, second->difficulty, second->duration}),
                testing::ElementsAre(2, 60, 0, 45));
    stage.ExpectError("[TextLevelCatalog] Decode failed at line 7");
    EXPECT_FALSE(catalog.GetLevel(2));

    const std::string text = TextLevelCatalog::FormatCatalog({first, nullptr, second}, "test");
    // The null entry is left out but keeps its number, so the next level is the third. Its name is
    // empty, because "Boss" stands after a key, and the unreadable diff=x has become 0.
    EXPECT_THAT(text, testing::HasSubstr("# 3:  diff=0 dur=45"));
    TextLevelCatalog again(text);
    ASSERT_EQ(again.Count(), 2);
    EXPECT_EQ(again.GetLevel(0)->pieces.at(0).ballsRequired, 1);
}

TEST(LevelCatalog, RepeatsItsLaterLevels) {
    struct Case {
        int total, count, index;
    };
    // Levels from index 49 on repeat: of 100 levels, total 151 gives 49 + (151 - 100) % 51 = 49.
    // Smaller catalogs start over, so 13 of 10 gives 3.
    for (const auto& [total, count, index] :
         {Case{0, 5, 0}, {3, 0, 0}, {99, 100, 99}, {100, 100, 49}, {151, 100, 49}, {13, 10, 3}, {70, 50, 49}})
        EXPECT_EQ(LegacyLevelProgressionModel::GetLevelIndexFromTotal(total, count), index) << total;

    LevelCatalog none;
    EXPECT_EQ(LegacyLevelProgressionModel(none).GetLevelData(0).Error(), LevelError::LevelNotCached);
}

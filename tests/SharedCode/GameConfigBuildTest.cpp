/*
 * Builds game configurations from small CSV sheets and checks either what can be read back from
 * the archive or what the build reports as wrong. All tests but the one on unset libraries go
 * through Build, which lays a test's changes over the minimal sheets, parses the texts and runs
 * the build. A change replaces a whole sheet, so its text must repeat the rows and columns that
 * other sheets still rely on. FindingsOf turns the reported problems into plain texts for the
 * matchers. Archives are read back as a client, a server or the text tables would read them.
 */
#include "SharedCode/Configs/Build/GameConfigBuild.h"
#include "SharedCode/Configs/GameLocalizations.h"
#include "SharedCode/Configs/ServerGameConfig.h"
#include "SharedCode/PlayerModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The minimal sheets for a build, with a single level.
std::map<std::string, std::string> MinimalSheets() {
    // The rows depend on one another: the progression names the bank main, the bank lists l1, and
    // the reward win refers to the bundle chest. A row without a key continues the item above, so
    // win has three rewards. Languages lists only en although both text sheets also have a de
    // column: the build accepts texts in an unlisted language, but reports a listed language
    // without texts.
    return {
        {"Currencies", "Id,AssetId\ncoins,coins\n"},
        {"BundleConfig", "Id,Rewards[]\nchest,Currency coins 5\n"},
        {"RewardsConfig", "Id,Rewards[]\nwin,Currency coins 10\n,Bundle chest\n,Bundle chest 3\n"},
        {"Languages", "LanguageId\nen\n"},
        {"PlayerSegments", "SegmentId\n"},
        {"PlayerExperiments", "ExperimentId\n"},
        {"LevelsBanks", "Id,Levels[]\nmain,l1\n"},
        {"Levels", "Id,Layout,Restriction.Time\nl1,\"v1;g=1,1\",1h30m\n"},
        {"LevelProgression", "Id,Banks[],LoopFromLevel,BakedBank\nmain,main,1,main\n"},
        {"JourneySettings", "CoolOffPeriod\n1d\n"},
        {"JourneyMilestoneConfigs", "Id\n"},
        {"JourneyConfigs", "Id\n"},
        {"JourneyVisuals", "Id\n"},
        {"Localizations", "TranslationId,en,de\nplay,Play,Spielen\n"},
        {"LocalizationsNotifications",
         "TranslationId,en,de\nback,\"Come back, \"\"hero\"\"!\",Komm wieder!\n"},
    };
}

// Returns whatever the build returns, findings included, and checks nothing itself, so a test that
// needs a clean build has to assert that. The previous archive matters when the parameters leave
// something out; its contents then fill the gap.
GameConfigBuildResult Build(const std::map<std::string, std::string>& changes = {},
                            const LiveOpsGameConfigBuildParameters& parameters = {},
                            const GameConfigArchive* previous = nullptr) {
    std::map<std::string, std::string> texts = MinimalSheets();
    // Assigning by name replaces a minimal sheet as a whole and adds one that isn't among them,
    // such as General. Columns are not merged.
    for (const auto& [name, csv] : changes) texts[name] = csv;
    Sheets sheets;
    // Changes can't take a sheet away, so the text "no sheet" marks one to leave out. This is how
    // the case of a missing Levels sheet is made. Parsing happens here, before the build, so a
    // text that can't be split into cells throws instead of becoming a finding.
    for (const auto& [name, csv] : texts)
        if (csv != "no sheet") sheets.emplace(name, Sheet::Parse(name, csv));
    return BuildGameConfig(sheets, parameters, previous);
}

// Keeps the order of the findings and writes each as one text with its sheet, row, key and column,
// as far as it has them.
std::vector<std::string> FindingsOf(const GameConfigBuildResult& result) {
    std::vector<std::string> texts;
    for (const ConfigFinding& finding : result.findings) texts.push_back(finding.ToString());
    return texts;
}

}  // namespace

TEST(GameConfigBuild, SheetsSurviveARoundTripThroughTheArchive) {
    // General and LobbyConfig have no key column, so all their rows describe one object. The blank
    // line in General doesn't end it: size in row 4 becomes the second Numeric entry, after speed
    // in row 2.
    const auto result = Build({
        {"General",
         "endGameFlowWithRewards,Config.Numeric[].Name,Config.Numeric[].Value\nTRUE,speed,0.1\n\n,size,2\n"},
        {"FeaturesConfig", "Id\nShop\nMap\nNews\n"},
        {"LobbyConfig", "FeatureIcons.Left[],FeatureIcons.Right[]\nShop,Map\n,News\n"},
        {"CollectEvents",
         "Id,Tiers[].Required,Tiers[].RewardId,Cooldown\nspring,10,win,24h\n,20,win,\nautumn,5,win,\n"},
        {"PricesConfig", "Id,Price,RewardId\nmagnet,Currency coins 900,win\nad,Rewarded,win\n"},
        {"NotificationTypes", "Id,Params.JourneyEnd.MinTimeBeforeEnd,TimeWindow.Start\nlate,90s,22h\n"},
    });
    // Stops here if the build reported anything, because the checks below follow pointers into the
    // loaded configuration.
    ASSERT_THAT(FindingsOf(result), IsEmpty());
    // Going through bytes makes the checks below look at what was written and read again, not at
    // objects left over from the build.
    const auto archive = GameConfigArchive::FromBytes(result.archive.ToBytes());
    const auto config = archive.LoadShared();

    EXPECT_TRUE(config->general.endGameFlowWithRewards);
    const auto& numbers = *config->general.config->numeric;
    ASSERT_EQ(numbers.size(), 2u);
    // The comparison is exact, so a 0.1 that was narrowed to a float on its way would fail it.
    EXPECT_EQ(numbers[0]->value, 0.1);
    EXPECT_EQ(numbers[1]->name, "size");
    // The second row has an empty cell under Left and News under Right. An empty cell adds no
    // element, so the two lists end up with different lengths.
    EXPECT_THAT(*config->lobbyConfig.featureIcons->left, ElementsAre(FeatureId("Shop")));
    EXPECT_THAT(*config->lobbyConfig.featureIcons->right, ElementsAre(FeatureId("Map"), FeatureId("News")));

    const CollectEventConfigInfo& spring = config->collectEvents.At(CollectEventId("spring"));
    ASSERT_EQ(spring.tiers->size(), 2u);
    // The second tier comes from the row that has no Id, which belongs to spring above it.
    EXPECT_EQ((*spring.tiers)[1]->required, 20);
    EXPECT_EQ(spring.cooldown, 24h);
    EXPECT_EQ(spring.duration, 5 * 24h) << "an empty cell leaves the default";

    const auto price = config->pricesConfig.Find(PriceId("magnet"));
    // A cast to a reference throws if the price is of another type, so this line checks the type
    // as well as the amount.
    EXPECT_EQ(dynamic_cast<const CurrencyPrice&>(*price->price).amount, 900);
    const auto& rewards = *config->rewardsConfig.At(RewardId("win")).rewards;
    ASSERT_EQ(rewards.size(), 3u);
    // "Bundle chest" has no number and counts once, while "Bundle chest 3" counts three times.
    EXPECT_EQ(dynamic_cast<const RewardBundle&>(*rewards[1]).count, 1);
    EXPECT_EQ(dynamic_cast<const RewardBundle&>(*rewards[2]).count, 3);
    const auto late = config->notificationTypes.Find(PushNotificationTypeId("late"));
    EXPECT_EQ(late->params.journeyEnd.minTimeBeforeEnd, 90s);
    // The sheet gives only a start, 22h, and that is enough for the window to count as set.
    EXPECT_TRUE(late->timeWindow.IsSet());

    // A client gets the baked levels, but not their banks.
    const LevelProgressionConfig& progression = config->levelProgression.At(LevelProgressionId("main"));
    // The progression carries the level itself, so its time limit can be read without a lookup in
    // the levels: 1h30m in the sheet is 90 minutes here.
    EXPECT_EQ(progression.bakedLevels->front()->restriction->time, 90min);
    EXPECT_EQ(progression.banks, std::nullopt);
    // The whole library of levels is read from the server's part of the archive.
    EXPECT_TRUE(archive.LoadServer()->levels.Contains(LevelId("l1")));

    // Both text sheets end up in one table for each language: play comes from Localizations, back
    // from LocalizationsNotifications. German is there although Languages doesn't list it.
    const auto texts = archive.LoadLocalizations();
    EXPECT_EQ(*texts->languages.At(LanguageId("de")).Find(TranslationId("play")), "Spielen");
    // Quotes around a cell keep its comma from starting a new cell, and a doubled quote inside
    // them stands for a single one.
    EXPECT_EQ(*texts->languages.At(LanguageId("en")).Find(TranslationId("back")), "Come back, \"hero\"!");
    EXPECT_EQ(texts->languages.At(LanguageId("en")).Find(TranslationId("nothing")), nullptr);
}

// Rows are counted as in a spreadsheet: the header is row 1 and blank lines count too. In the
// Levels text with l1, a blank line and l1 again, the second l1 is therefore in row 4. The name in
// parentheses is the item's key, taken from a row above if the row has none of its own.
TEST(GameConfigBuild, ReportsWhereASheetIsWrong) {
    struct Case {
        // The sheet to replace and its whole new text, or "no sheet" to leave it out.
        std::string sheet, csv;
        std::string finding;
    };
    // A cell that can't be read is reported with its full header, such as Rewards[] or
    // Restriction.Time. A value that was read but doesn't fit, such as a reference to an unknown
    // bundle, is reported with the last name alone and no brackets: Left for FeatureIcons.Left[].
    // Spaces after a key don't count, so "l1 " repeats l1. In the bundle case chest only leads
    // into the loop of box and bag, and the finding names box, which is part of it.
    const std::vector<Case> cases = {
        {"Levels", "Id,Difficulty\nl1,hard\n",
         "Levels, row 2 (l1), column Difficulty: 'hard' is not a whole number"},
        {"Levels", "Id,Difficulty\nl1,3000000000\n",
         "Levels, row 2 (l1), column Difficulty: 3000000000 is too large"},
        {"Levels", "Id,Dificulty\nl1,1\n", "Levels, row 1, column Dificulty: there is no 'Dificulty'"},
        {"Levels", "Id,Restriction.Time\nl1,90\n",
         "Levels, row 2 (l1), column Restriction.Time: '90' is not a duration such as 5d, 24h, 1h30m or 90s"},
        {"Levels", "Id\nl1\n\nl1\n", "Levels, row 4 (l1), column Id: the key is already used in row 2"},
        {"Levels", "Id\nl1\nl1 \n", "Levels, row 3 (l1), column Id: the key is already used in row 2"},
        {"Levels", "Id,Difficulty\n,1\nl1,1\n", "Levels, row 2, column Id: the first item has no key"},
        {"Levels", "Id,Difficulty\nl1,1,2\n", "Levels, row 2 (l1): '2' is in a column without a name"},
        {"Levels", "no sheet", "Levels: this sheet is missing"},
        {"Level", "Id\n", "Level: nothing is built from this sheet"},
        {"FeaturesConfig", "Id,IsEnabled\nShop,yes\n",
         "FeaturesConfig, row 2 (Shop), column IsEnabled: 'yes' is not true or false"},
        {"InAppProducts", "ProductId,Type\ngems,Gift\n",
         "InAppProducts, row 2 (gems), column Type: 'Gift' is none of Consumable, NonConsumable, "
         "Subscription"},
        {"RewardsConfig", "Id,Rewards\nwin,Currency coins 1\n",
         "RewardsConfig, row 1, column Rewards: a list is written with []"},
        {"RewardsConfig", "Id,Rewards[]\nwin,currency coins 1\n",
         "RewardsConfig, row 2 (win), column Rewards[]: Unknown reward type 'currency'. Expected: Currency, "
         "Bundle"},
        {"RewardsConfig", "Id,Rewards[]\nwin,Currency coins\n",
         "RewardsConfig, row 2 (win), column Rewards[]: an amount is missing"},
        {"RewardsConfig", "Id,Rewards[]\nwin,Currency coins 1 2\n",
         "RewardsConfig, row 2 (win), column Rewards[]: unexpected '2' at the end"},
        {"RewardsConfig", "Id,Rewards[]\nlose,\nwin,Bundle purse\n",
         "RewardsConfig, row 3 (win), column Rewards: Bundle 'purse' not found in BundleConfig"},
        {"BundleConfig", "Id,Rewards[]\nchest,Bundle box\nbox,Bundle bag\nbag,Bundle box\n",
         "BundleConfig, row 3 (box), column Rewards: the bundle contains itself"},
        {"PricesConfig", "Id,Price,RewardId\ngems,InApp gems,\n",
         "PricesConfig, row 2 (gems), column Price: Product 'gems' not found in InAppProducts"},
        {"PricesConfig", "Id,Price,RewardId\ngems,InApp gems,\n",
         "PricesConfig, row 2 (gems), column RewardId: InApp prices must define a RewardId"},
        {"PricesConfig", "Id,Price,RewardId\nad,Rewarded,lose\n",
         "PricesConfig, row 2 (ad), column RewardId: RewardId 'lose' not found in RewardsConfig"},
        {"JourneyConfigs", "Id,VisualId\nsea,blue\n",
         "JourneyConfigs, row 2 (sea), column VisualId: VisualId 'blue' not found in JourneyVisuals"},
        {"LevelsBanks", "Id,Levels[]\nmain,l1\n,l2\n",
         "LevelsBanks, row 3 (main), column Levels: Level 'l2' not found in Levels"},
        {"LevelsBanks", "Id,Levels[],Levels[]\nmain,l1,l1\n",
         "LevelsBanks, row 1, column Levels[]: the column appears twice"},
        {"CollectEvents", "Id,Order,Tiers[].Required\ne,1,\n,2,5\n",
         "CollectEvents, row 3 (e), column Tiers[].Required: the list has a gap above"},
        {"LevelProgression", "Id,Banks[],BakedBank\nmain,main,main\n,more,\n",
         "LevelProgression, row 3 (main), column Banks: LevelsBank 'more' not found in LevelsBanks"},
        {"LevelProgression", "Id\nmain\n",
         "LevelProgression, row 2 (main), column BakedBank: LevelProgression 'main' has no BakedBank: a "
         "client with no connection would have nothing to play"},
        {"LevelProgression", "Id,BakedBank\nmain,more\n",
         "LevelProgression, row 2 (main), column BakedBank: LevelProgression 'main' names BakedBank 'more', "
         "which is not a bank in LevelsBanks"},
        {"Levels", "Id,Difficulty\nl1,1\n,2\n",
         "Levels, row 3 (l1), column Difficulty: the value is already set in a row above; is this row's "
         "key missing?"},
        {"General", "AlwaysShowBanner\nTRUE\nFALSE\n",
         "General, row 3, column AlwaysShowBanner: the value is already set in a row above; is this row's "
         "key missing?"},
        {"CollectEvents", "Id,Tiers[].Required,Tiers[].RewardId\nspring,10,gems\n",
         "CollectEvents, row 2 (spring), column RewardId: RewardId 'gems' not found in RewardsConfig"},
        {"PackReward", "Packs[]\nad\n\nad\n",
         "PackReward, row 4, column Packs: Price 'ad' not found in PricesConfig"},
        {"PricesConfig", "Id,Price\nmagnet,Currency coins 0\n",
         "PricesConfig, row 2 (magnet), column Price: 0 is less than 1"},
        {"RewardsConfig", "Id,Rewards[]\nwin,Currency coins 5\n,Currency coins -10\n",
         "RewardsConfig, row 3 (win), column Rewards: -10 is less than 1"},
        {"LobbyConfig", "FeatureIcons.Left[]\nLuckyWheell\n",
         "LobbyConfig, row 2, column Left: Feature 'LuckyWheell' not found in FeaturesConfig"},
        {"CollectEvents", "Id,Tiers[].Required,Tiers[].RewardId\nspring,10,win\n,0,win\n",
         "CollectEvents, row 3 (spring), column Required: 0 is less than 1"},
        {"LevelProgression", "Id,Banks[],LoopFromLevel,BakedBank\nmain,main,2,main\n",
         "LevelProgression, row 2 (main), column LoopFromLevel: there is no level 2, the last one is 1"},
        {"LevelProgression", "Id,Banks[],LoopFromLevel,BakedBank\nmain,main,-1,main\n",
         "LevelProgression, row 2 (main), column LoopFromLevel: there is no level -1, the last one is 1"},
        {"BeginnerBonus", "TargetNumberOfGames\n0\n",
         "BeginnerBonus, row 2, column TargetNumberOfGames: 0 is less than 1"},
        {"JourneyMilestoneConfigs", "Id,Milestones[].Level,Milestones[].RewardConfigId\nsea,5,gems\n",
         "JourneyMilestoneConfigs, row 2 (sea), column RewardConfigId: RewardId 'gems' not found in "
         "RewardsConfig"},
        {"PlayerSegments", "SegmentId,RequireAnySegment[]\nold,older\n",
         "PlayerSegments, row 2 (old), column RequireAnySegment: PlayerSegment 'older' not found in "
         "PlayerSegments"},
        {"Languages", "LanguageId\nen\nfr\n", "Languages, row 3 (fr): there are no texts in this language"},
        {"Localizations", "TranslationId,en,en\nplay,Play,Spielen\n",
         "Localizations, row 1, column en: the column appears twice"},
        {"Localizations", "TranslationId,en,de\nplay,Play,Spielen\nplay ,Play,Los\n",
         "Localizations, row 3 (play), column TranslationId: there is a text with this key already"},
        {"Localizations", "TranslationId,en,de\nplay,Play,\n",
         "Localizations, row 2 (play), column de: the translation is missing"},
        {"LocalizationsNotifications", "TranslationId,de,en\nback,Zurück,Back\n",
         "LocalizationsNotifications, row 1: the columns differ from those of Localizations"},
        {"LocalizationsNotifications", "TranslationId,en,de\nplay,Play,Los\n",
         "LocalizationsNotifications, row 2 (play), column TranslationId: there is a text with this key "
         "already"},
        {"PlayerSegments", "SegmentId,PropId[],PropRule[]\nold,PlayerName,equals\n,,contains\n",
         "PlayerSegments, row 2 (old): old: PropRule has more entries than PropId: 2 vs 1"},
        {"PlayerSegments", "SegmentId,PropId[],PropMin[]\nold,LastVersion,1\n",
         "PlayerSegments, row 2 (old): Invalid version '1'. Expected major.minor.patch with each component "
         "0–999 (e.g. 1.2.0)"},
        {"PlayerSegments", "SegmentId,PropId[]\nold,UA/Colour\n",
         "PlayerSegments, row 2 (old), column PropId[]: Unknown UA property: Colour. Valid: Campaign, "
         "CampaignId, MediaSource, IsOrganic"},
    };
    // One mistake can cause several findings, so each case looks for its own among them. The sheet
    // with the price "InApp gems" is listed twice for this reason: it lacks both the product and
    // the RewardId. The CSV text is printed on failure to tell the cases apart.
    for (const auto& [sheet, csv, finding] : cases)
        EXPECT_THAT(FindingsOf(Build({{sheet, csv}})), testing::Contains(finding)) << csv;
    // Called without Build because this mistake throws while the text is being split, before there
    // is a build that could report a row.
    EXPECT_THROW(Sheet::Parse("Levels", "Id,Layout\nl1,\"v1\nl2,v1\n"), std::runtime_error)
        << "a quote without an end would swallow the levels below it";
}

// The limit applies to the levels of the bank that exist, in the bank's order. Names in the bank
// without a level are left out of the baked list.
TEST(GameConfigBuild, TheFirstFiftyLevelsOfABankAreBaked) {
    // Makes levels from firstLevel to lastLevel, but a bank that starts at l1 in any case. With 4
    // and 10 the bank names ten levels, of which seven exist.
    const auto bakedOf = [](int firstLevel, int lastLevel) {
        std::string levels = "Id\n", bank = "Id,Levels[]\n";
        for (int i = firstLevel; i <= lastLevel; ++i) levels += fmt::format("l{}\n", i);
        // Only the first row carries the key main. The rows after it, such as ",l2", have an empty
        // key and so extend main's list.
        for (int i = 1; i <= lastLevel; ++i) bank += fmt::format("{},l{}\n", i == 1 ? "main" : "", i);
        // The findings are not looked at: with 4 and 10 the build reports the unknown levels l1 to
        // l3, but still delivers an archive that can be loaded.
        const auto config = Build({{"Levels", levels}, {"LevelsBanks", bank}}).archive.LoadShared();
        std::vector<std::string> baked;
        for (const auto& level : *config->levelProgression.At(LevelProgressionId("main")).bakedLevels)
            baked.push_back(level->id.ToString());
        return baked;
    };
    const auto ofEighty = bakedOf(1, 80);
    EXPECT_EQ(ofEighty.size(), 50u);
    // Checking the last name as well as the size shows that the first fifty were taken, not some
    // other fifty.
    EXPECT_EQ(ofEighty.back(), "l50");
    EXPECT_THAT(bakedOf(4, 10), ElementsAre("l4", "l5", "l6", "l7", "l8", "l9", "l10"))
        << "three aren't there";
}

// Nothing is put into either library, yet prices count as set after loading and bundles don't. A
// binary form that wrote both as a length of zero would lose this difference.
TEST(GameConfigBuild, AnUnsetLibraryDiffersFromAnEmptyOne) {
    GameConfigArchive archive;
    archive.Store(SharedGameConfig());
    const auto loaded = GameConfigArchive::FromBytes(archive.ToBytes()).LoadShared();
    EXPECT_TRUE(loaded->pricesConfig.IsSet());
    EXPECT_FALSE(loaded->bundleConfig.IsSet());
}

TEST(GameConfigBuild, OmittedEntriesComeFromThePreviousArchive) {
    // The archive to fall back on: banners from level 7, the banner always shown, and the single
    // level of the minimal sheets.
    const auto before =
        Build({{"AdsConfig", "BannerEnableFromLevelX\n7\n"}, {"General", "AlwaysShowBanner\nTRUE\n"}});
    // Differs from the first build in each part under test: another banner level, a new feature, a
    // second level, and no General sheet.
    const std::map<std::string, std::string> edited = {{"AdsConfig", "BannerEnableFromLevelX\n8\n"},
                                                       {"FeaturesConfig", "Id\nShop\n"},
                                                       {"Levels", "Id\nl1\nl2\n"}};
    LiveOpsGameConfigBuildParameters parameters;
    // With these two off, the edited Levels and AdsConfig sheets must have no effect. The rest is
    // still built from the new sheets.
    parameters.buildLevels = parameters.buildAds = false;
    const auto after = Build(edited, parameters, &before.archive);
    EXPECT_THAT(FindingsOf(after), IsEmpty());
    const auto config = after.archive.LoadShared(BinaryForm::Persisted);
    // The sheet now says 8, so a 7 can only come from the previous archive.
    EXPECT_EQ(config->adsConfig.bannerEnableFromLevelX, 7);
    EXPECT_TRUE(config->featuresConfig.Contains(FeatureId("Shop")));
    // General isn't among the omitted parts, so it is built without a sheet and gets its default.
    // The TRUE of the previous archive must not leak in.
    EXPECT_FALSE(config->general.alwaysShowBanner) << "its sheet is gone";
    // The edited sheet has l1 and l2, the previous archive only l1.
    EXPECT_EQ(after.archive.LoadServer()->levels.Size(), 1u);
    EXPECT_EQ(config->levelProgression.At(LevelProgressionId("main")).bakedLevels->size(), 1u);

    // Without a previous archive there is nothing to fill the omitted parts from, so the build
    // refuses instead of delivering an archive with gaps.
    EXPECT_THROW(Build(edited, parameters), std::invalid_argument);
}

// Each requirement is built from a sheet and then put to two players: the one set up here and a
// new one without any data.
TEST(GameConfigBuild, SegmentsMatchTheirPlayers) {
    PlayerModel player;
    // Mixes upper case in Latin, Greek and Cyrillic letters, to show where ignoring case ends:
    // summer is found in SUMMER, but the lower-case words with letters beyond ASCII are not found.
    player.uaInfo = std::make_shared<const UaInfo>(UaInfo{.campaign = "Big SUMMER sale, GRÖSSTER ЛЕТО ΈΤΟΣ"});
    player.sessionInfo =
        std::make_shared<const PlayerSessionInfo>(PlayerSessionInfo{.lastClientVersion = "1.2.3"});
    player.inventory = std::make_shared<const InventoryData>(InventoryData{{{{CurrencyId("coins"), 30}}}});
    player.statistics.createdAt = DateTime::Of(2024, 1, 1);
    // The age of the account is measured in game time: the first tick on January 5 plus one hour,
    // less the creation on January 1, gives 4d1h. The 36,000 ticks make an hour at ten ticks a
    // second.
    player.timeAtFirstTick = DateTime::Of(2024, 1, 5);
    player.currentTick = 36'000;  // one hour

    struct Case {
        std::string requirement;  // property, lower bound, upper bound, rule
        bool isMet;
        // What a default PlayerModel gets. It has no campaign, version or coins, so a missing
        // value has to be handled without a failure.
        bool isMetByNewcomer;
    };
    // An empty bound is open and both bounds are inclusive: 30 coins fit 30 to 30, and version
    // 1.2.3 lies within 1.2 and 1.3.0 but below 1.2.4. A currency the player doesn't hold counts
    // as 0, and an unset IsOrganic as false. The rule matters for texts only, so contains changes
    // nothing for AccountAge. Comparing a campaign with an empty text is met by nobody, not even
    // by a player without a campaign.
    for (const auto& [requirement, isMet, isMetByNewcomer] : std::vector<Case>{
             {"UA/Campaign,summer,,contains", true, false},
             {"UA/Campaign,summer,,startsWith", false, false},
             {"UA/Campaign,größter лето έτος,,contains", false, false},
             {"UA/Campaign,,,equals", false, false},
             {"UA/IsOrganic,,false,", true, true},
             {"LastVersion,1.2,1.3.0,", true, false},
             {"LastVersion,1.2.4,,", false, false},
             {"Currency/coins,30,30,", true, false},
             {"Currency/gems,,0,", true, true},
             {"AccountAge,4d1h,4d1h,contains", true, false},
             {"AccountCreatedAt,,2024-01-01T00:00:00Z,", true, true},
         }) {
        // The minimal sheet only knows coins, so gems is added for the requirement that names it.
        // The requirement fills the four list columns of a single row, which makes one entry.
        const auto result =
            Build({{"Currencies", "Id\ncoins\ngems\n"},
                   {"PlayerSegments",
                    "SegmentId,PropId[],PropMin[],PropMax[],PropRule[]\nsome," + requirement + "\n"}});
        // Ends the test at the first requirement that doesn't build, since front below needs one
        // to be there.
        ASSERT_THAT(FindingsOf(result), IsEmpty()) << requirement;
        const auto config = result.archive.LoadShared();
        const auto& built = config->playerSegments.At(PlayerSegmentId("some")).requirements->front();
        EXPECT_EQ(built.IsMetBy(player), isMet) << requirement;
        EXPECT_EQ(built.IsMetBy(PlayerModel()), isMetByNewcomer) << requirement;
    }
}

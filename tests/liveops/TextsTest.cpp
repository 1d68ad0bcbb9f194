/*
 * Checks that texts follow the chosen language, on screen and when asked for directly. A scene
 * object shows its fallback until the configuration has been read, then the translated text with
 * its parameters filled in. A choice of language outlasts the run; without one the device decides.
 */
#include "framework/texts/LocalText.h"

#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/ui/UIText.h"
#include "liveops/LiveOpsRun.h"
#include "stage/Stage.h"

#include <gtest/gtest.h>

// The two languages order their placeholders differently, so values have to be matched by name.
static void StoreTexts(const TemporaryFolder& folder) {
    SharedGameConfig config;
    config.languages = Library<LanguageInfo>({{LanguageId("en"), "English"}, {LanguageId("de"), "Deutsch"}});
    const auto language = [](const char* id, std::string level) {
        LocalizationLanguage texts{.languageId = LanguageId(id)};
        texts.translations->emplace(TranslationId("level"), std::move(level));
        return texts;
    };
    StoreArchive(folder, config, {},
                 {Library<LocalizationLanguage>(
                     {language("en", "Level {num} of {all}"), language("de", "{num}. Level von {all}")})});
}

TEST(TextsTest, FollowTheChosenLanguageAcrossRuns) {
    Stage stage;
    const TemporaryFolder folder;
    StoreTexts(folder);
    SceneObject& object = stage.PlayEmpty().AddChild("Text");
    // Kept inactive until its services are injected below, so that the text doesn't start without
    // them.
    object.SetActive(false);
    const UIText& shown = object.Add<UIText>();
    auto& text = object.Add<LocalText>({.term = "level", .fallback = "…", .parameters = {{"all", "{num}"}}});
    {
        LiveOpsRun run(folder);
        auto& texts = run.scope->Get<ITexts>();
        object.Inject(*run.scope);
        object.SetActive(true);
        EXPECT_EQ(shown.Text(), "…") << "nothing has been read yet";
        // Set before there is a translation, and kept for when it arrives.
        text.SetParameter("num", 8);
        run.Play(1);
        EXPECT_EQ(shown.Text(), "Level 8 of {num}") << "a value isn't searched for names";

        texts.ChooseLanguage("de");
        // Changes at once, without another frame.
        EXPECT_EQ(shown.Text(), "8. Level von {num}");
        EXPECT_EQ(texts.Languages()[1].name, "Deutsch");
        EXPECT_EQ(texts.Get("no such text"), "no such text");
        EXPECT_TRUE(stage.HasLogged("no such text"));
        // Goes before the run does, since it was injected from the run's scope.
        object.Destroy();
    }
    LiveOpsRun next(folder);
    next.Play(1);
    EXPECT_EQ(next.scope->Get<ITexts>().ChosenLanguage(), "de");
    // A placeholder without a value stays in the text as it is.
    EXPECT_EQ(next.scope->Get<ITexts>().Get("level", {{"num", "1"}}), "1. Level von {all}");
}

TEST(TextsTest, DefaultIsTheLanguageOfTheDevice) {
    Stage stage;
    const TemporaryFolder folder;
    StoreTexts(folder);
    // All passes share one folder. The second can expect "en" after "de" only because a default
    // isn't stored as the player's choice.
    for (const auto& [device, expected] : {std::pair("de", "de"), {"fi", "en"}, {"", "en"}}) {
        Device::Get().SetLanguage(device);
        LiveOpsRun run(folder);
        run.Play(1);
        EXPECT_EQ(run.scope->Get<ITexts>().ChosenLanguage(), expected) << device;
    }
}

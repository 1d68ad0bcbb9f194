/*
 * Follows deep links from their text to a listener. Links are first parsed into commands with
 * parameters, then the URL schemes of the settings are loaded, and finally links travel from the
 * device through a controller to the Router. The last test depends on order: one link arrives
 * before the controller is released, others while it works, and one after its scope is gone.
 */
#include "app/deep-links/DeepLinkCommand.h"
#include "app/deep-links/DeepLinkSettings.h"
#include "app/deep-links/DeeplinkController.h"
#include "engine/container/Container.h"
#include "engine/device/Device.h"
#include "engine/device/Resources.h"
#include "stage/Stage.h"

#include <gmock/gmock.h>

TEST(DeepLink, ValidatesItsParameters) {
    struct Case {
        std::string link, name, value;  // an empty value means that the parameter doesn't exist
    };
    // Names match in either case, and a repeated name joins its values with a comma, so a=1 and
    // A=3 give "1,3". Broken escapes such as %zz stay as they are.
    const Case cases[] = {
        {"game://play?visual=ai_animals", "visual", "ai_animals"},
        {"game://play?VISUAL=ai_animals", "visual", "ai_animals"},
        {"game://play?level_layout=v1;g=4,3;b=RE@0,1", "level_layout", "v1;g=4,3;b=RE@0,1"},
        {"game:?a=%7Cx%7c+y&b=2#a=3", "a", "|x| y"},
        {"game:?a=100%&b", "a", "100%"},
        {"game:?a=%zz%4", "a", "%zz%4"},
        {"game:?a=1&b=2&A=3", "a", "1,3"},
        {"game:?a=&b", "a", ""},
        {"game:?a=&b", "b", ""},
        {"game://play", "play", ""},
        {"game:??&&=&=x&", "x", ""},
    };
    for (const Case& test : cases) {
        const auto command = DeepLinkCommand::From(test.link);
        ASSERT_TRUE(command) << test.link;
        EXPECT_EQ(command->TryGetParamValue(test.name).value_or(""), test.value) << test.link;
    }
    // "game:" alone is refused, although "game:?a=1" would be a link: something must follow the
    // colon. A scheme can't begin with a digit, and spaces or line breaks aren't accepted.
    for (const char* text : {"", ":", "game:", "play?a=1", "1game://a", "game://a b", "../a:b", "game://a\n"})
        EXPECT_FALSE(DeepLinkCommand::From(text)) << text;
}

TEST(DeepLink, BeginsWithASchemeOfTheSettings) {
    const auto settings = DeepLinkSettings::Load(ConfigProviderFactory(&Resources::ReadText));
    ASSERT_TRUE(settings);
    EXPECT_THAT(settings->urlSchemes, testing::ElementsAre("brindlemoor"));
}

TEST(DeepLink, IsPublishedToTheRunningGame) {
    Stage stage;
    std::vector<std::string> heard;
    const Subscription listening = Router::Get().Subscribe<DeepLinkCommand>(
        [&](const DeepLinkCommand& command) { heard.push_back(command.Deeplink()); });
    auto scope =
        Scope::Build("links", nullptr, [](ContainerBuilder& builder) { builder.Add<DeeplinkController>(); });

    // Nobody hears this link yet. It is kept until the controller is released and comes first in
    // the final list.
    Device::Get().OnLink("game://while-it-starts");
    EXPECT_TRUE(heard.empty());
    scope->Get<DeeplinkController>().Release();
    stage.ExpectError("no link");
    Device::Get().OnLink("no link at all");
    Device::Get().OnLink("game://play?a=1");
    // Ends the controller, so the link after this is missing from the list.
    scope.reset();
    Device::Get().OnLink("game://too-late");
    EXPECT_EQ(heard, (std::vector<std::string>{"game://while-it-starts", "game://play?a=1"}));
}

/*
 * Checks how a provider chooses its theme: an override comes before the configured one, and a
 * theme that is missing or has nothing to offer gives way to the default. The test looks up balls
 * and records the themes reported on the way.
 */
#include "board-views/themes/BoardViewProviders.h"
#include "stage/Stage.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Names a theme that the library below doesn't have.
struct Configured final : IConfigProvider<std::string> {
    std::string GetConfig() override { return "lost"; }
};

Template Ball() {
    return {"Ball", [](SceneObject&) {}};
}

}  // namespace

TEST(BoardThemes, FallBackToTheDefaultAndReturnToTheConfiguredOne) {
    const Stage stage;
    // Red is listed twice in wood, first without a template, so the lookup must pass over the
    // empty entry.
    const BoardViewLibrary library{"Balls",
                                   {{"wood", {{"Red", {}}, {"Red", Ball()}}},
                                    {"bare", {}},
                                    {std::string(DefaultTheme), {{"Blue", Ball()}}}}};
    BoardViewBallsProvider provider(library, std::make_unique<Configured>());
    std::vector<std::string> resolved;
    const Subscription listening =
        provider.ThemeResolved.Subscribe([&](const std::string& theme) { resolved.push_back(theme); });

    EXPECT_TRUE(provider.TryGetBallPrefab(ElementColor::Blue));
    // The default theme has no red ball, and then there is nothing further to fall back to.
    EXPECT_FALSE(provider.TryGetBallPrefab(ElementColor::Red));
    EXPECT_TRUE(stage.HasLogged("Cannot find lost theme in Balls, falling back to vector_crystal"));
    provider.OverrideTheme("wood");
    EXPECT_TRUE(provider.TryGetBallPrefab(ElementColor::Red));
    provider.OverrideTheme("");
    EXPECT_TRUE(provider.TryGetBallPrefab(ElementColor::Blue));
    provider.OverrideTheme("bare");
    EXPECT_TRUE(provider.TryGetBallPrefab(ElementColor::Blue));
    // One report per choice of theme, not per lookup: the two lookups before the first override
    // share one. The last entry is bare, which exists but is empty.
    EXPECT_THAT(resolved, ElementsAre("vector_crystal", "wood", "vector_crystal", "vector_crystal"));
}

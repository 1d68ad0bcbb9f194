/*
 * Chooses the board's theme from a link, from attribution data or from the stored choice. All link
 * sources end in Choose(), which stores the theme and hands it to Apply(); a stored theme goes
 * straight to Apply(). Names that aren't known lead to no theme and leave the current choice as it
 * is. A separate reporter logs the theme that the ball provider resolves.
 */
#include "app/themes/VisualThemeDeepLinkHandler.h"

#include "ads-analytics/AnalyticEvents.h"
#include "app/deep-links/DeepLinkCommand.h"
#include "board-views/themes/BoardViewProviders.h"
#include "engine/container/Resolver.h"
#include "engine/container/Router.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "framework/analytics/IAnalytics.h"

constexpr const char* StoredThemeKey = "deeplink_visual_theme";

// Maps the names used in links to themes.
static std::optional<std::string> ThemeOf(std::string_view visual) {
    // Two link names share one theme, so the stored value is the theme's name, not the link's.
    if (visual == "cute_animals" || visual == "ai_animals") return "ai_animals";
    return std::nullopt;
}

static std::optional<std::string> ThemeOf(const DeepLinkCommand& command) {
    const auto visual = command.TryGetParamValue("visual");
    return visual ? ThemeOf(*visual) : std::nullopt;
}

static std::optional<std::string> ThemeOfLink(const std::string& link) {
    const auto command = DeepLinkCommand::From(link);
    return command ? ThemeOf(*command) : std::nullopt;
}

void VisualThemeDeepLinkHandler::Initialize() {
    // Subscribed before the start theme is picked; attribution data that arrives later can still
    // replace it.
    Listen(_conversions.OnConversionDataSuccess, &VisualThemeDeepLinkHandler::OnConversionData);
    // A theme in the launch link wins over the stored one. It is read here directly, because
    // DeeplinkController doesn't publish that link until its Release().
    if (const auto theme = ThemeOfLink(Device::Get().LaunchLink()))
        Choose(*theme);
    else if (const std::string stored = Preferences::Get().GetText(StoredThemeKey); !stored.empty())
        Apply(stored);
}

void VisualThemeDeepLinkHandler::MapRoutes(Routes& routes) {
    routes.Map(this, &VisualThemeDeepLinkHandler::OnDeepLinkCommand);
}

void VisualThemeDeepLinkHandler::OnDeepLinkCommand(const DeepLinkCommand& command) {
    if (const auto theme = ThemeOf(command)) Choose(*theme);
}

void VisualThemeDeepLinkHandler::OnConversionData(const ConversionData& data) {
    // This field holds a bare theme name, while the next one holds a whole link that must be
    // parsed. The link counts only if the name gives no theme.
    auto theme = ThemeOf(TextIn(data, "deep_link_value").value_or(""));
    if (!theme) theme = ThemeOfLink(TextIn(data, "af_dp").value_or(""));
    if (theme) Choose(*theme);
}

void VisualThemeDeepLinkHandler::Choose(const std::string& theme) {
    // Stored so that Initialize() finds it at the next start, when no link names a theme.
    Preferences::Get().SetText(StoredThemeKey, theme);
    Apply(theme);
}

// Takes effect with the next board.
void VisualThemeDeepLinkHandler::Apply(const std::string& theme) {
    // Each provider supplies its own part of the board. One left out here would keep its former
    // theme beside the new ones.
    _services.Get<BoardViewBallsProvider>().OverrideTheme(theme);
    _services.Get<BoardViewBackgroundProvider>().OverrideTheme(theme);
    _services.Get<BoardViewObstacleProvider>().OverrideTheme(theme);
    _services.Get<BoardViewDispenserProvider>().OverrideTheme(theme);
    _services.Get<BoardViewPieceProvider>().OverrideTheme(theme);
    _services.Get<BoardViewTileProvider>().OverrideTheme(theme);
    _services.Get<PiecesPaletteProvider>().OverrideTheme(theme);
}

void VisualThemeAnalyticsReporter::Initialize() {
    // Logs the theme from the provider's event, not the one passed to Choose().
    Listen(_balls.ThemeResolved, [this](const std::string& theme) {
        _analytics.LogEvent(AnalyticEvents::VisualTheme, {{"theme", theme}});
    });
}

#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "framework/analytics/IConversionDataEvents.h"

#include <string>

class BoardViewBallsProvider;
class DeepLinkCommand;
class IAnalytics;
class Resolver;

// Applies the visual theme named by a deep link or by the install's attribution, so that the board looks like
// the ad that brought the player. The choice is persistent.
class VisualThemeDeepLinkHandler final : public IRouteHandler, public IInitializable, public EventListener {
public:
    VisualThemeDeepLinkHandler(Resolver& services, IConversionDataEvents& conversions)
        : _services(services), _conversions(conversions) {}

    void Initialize() override;
    void MapRoutes(Routes& routes) override;

private:
    void OnDeepLinkCommand(const DeepLinkCommand& command);
    void OnConversionData(const ConversionData& data);
    void Choose(const std::string& theme);
    void Apply(const std::string& theme);

    Resolver& _services;
    IConversionDataEvents& _conversions;
};

// Reports the theme that is actually used for the board.
class VisualThemeAnalyticsReporter final : public IInitializable, public EventListener {
public:
    VisualThemeAnalyticsReporter(BoardViewBallsProvider& balls, IAnalytics& analytics)
        : _balls(balls), _analytics(analytics) {}

    void Initialize() override;

private:
    BoardViewBallsProvider& _balls;
    IAnalytics& _analytics;
};

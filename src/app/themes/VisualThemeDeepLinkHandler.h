#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "framework/analytics/IConversionDataEvents.h"

#include <string>

class BoardViewBallsProvider;
class DeepLinkCommand;
class IAnalytics;
class Resolver;

// Who came by a picture of another look finds the board in it, now and in every later run: a link or the
// install's attribution names it.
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

// Tells which theme the board is finally seen in.
class VisualThemeAnalyticsReporter final : public IInitializable, public EventListener {
public:
    VisualThemeAnalyticsReporter(BoardViewBallsProvider& balls, IAnalytics& analytics)
        : _balls(balls), _analytics(analytics) {}

    void Initialize() override;

private:
    BoardViewBallsProvider& _balls;
    IAnalytics& _analytics;
};

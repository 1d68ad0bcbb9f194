#pragma once

#include "engine/container/EntryPoints.h"

class DeepLinkCommand;
class GameController;
class ILevelDataDecoder;

// Plays the level that a link carries: "scheme://level?level_layout=v1;g=…". For those who make levels, so
// releases are built without it.
class CustomLevelDeepLinkHandler final : public IRouteHandler {
public:
    CustomLevelDeepLinkHandler(ILevelDataDecoder& decoder, GameController& gameController)
        : _decoder(decoder), _gameController(gameController) {}

    void MapRoutes(Routes& routes) override;

private:
    void OnDeepLinkCommand(const DeepLinkCommand& command);

    ILevelDataDecoder& _decoder;
    GameController& _gameController;
};

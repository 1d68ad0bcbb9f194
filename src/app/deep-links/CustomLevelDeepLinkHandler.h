#pragma once

#include "engine/container/EntryPoints.h"

class DeepLinkCommand;
class GameController;
class ILevelDataDecoder;

// Plays the level encoded in a link: "scheme://level?level_layout=v1;g=…". For level designers, so not part
// of release builds.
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

#pragma once

#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"

#include <vector>

class GameController;

// A card that may be shown between the loading of a level and the first move.
class ILevelStartCard {
public:
    virtual ~ILevelStartCard() = default;
    // Completes when the card is closed, or at once if there is nothing to show. The token is cancelled when
    // the level is reloaded; a card that is open then doesn't count as shown.
    virtual Task<> ShowAsync(CancellationToken token) = 0;
};

// Shows the cards of a level one after another, in registration order. Restarts with each load.
class LevelStartFlow final : public IInitializable, public IDisposable, public Kept, public EventListener {
public:
    LevelStartFlow(GameController& game, const std::vector<ILevelStartCard*>& cards)
        : _game(game), _cards(cards) {}

    void Initialize() override;
    void Dispose() override { _running.Cancel(); }

private:
    Task<> Run(CancellationToken token);

    GameController& _game;
    const std::vector<ILevelStartCard*>& _cards;
    CancellationSource _running;
};

#pragma once

#include "boosters/BoosterTargets.h"
#include "boosters/BoosterType.h"
#include "core-play/board/BoardInput.h"
#include "engine/container/EntryPoints.h"
#include "engine/core/EventListener.h"
#include "engine/core/Kept.h"
#include "engine/core/Task.h"

#include <array>
#include <memory>
#include <optional>

class AdsManager;
class AnalyticsManager;
class CurrencyConfigProvider;
class CurrencyService;
class GameController;
class IFeaturesModel;
class PriceConfigProvider;
class RewardHandler;
class RewardService;

// The three boosters of a level: who has them, what they cost, and their use, from the button that is pressed
// to the charge that is taken.
//
// One booster is in use at a time. It waits for a tap on its target; until then it can be cancelled and costs
// nothing. Magnet and hook have done their work with that tap, the blaster when it has shot.
class BoosterManager final : public IInitializable, public IDisposable, public Kept, public EventListener {
public:
    BoosterManager(GameController& game, LevelSpawner& board, BoardInput& input, CurrencyService& currencies,
                   IFeaturesModel& features, CurrencyConfigProvider& currencyConfig,
                   PriceConfigProvider& prices, RewardService& rewards, RewardHandler& rewardHandler,
                   AnalyticsManager& analytics, AdsManager& ads);
    ~BoosterManager() override;

    struct Availability {
        bool isEnabled = false;   // the game has it at all
        bool isUnlocked = false;  // and the player, too
        int unlockLevel = 0;
    };
    // As of the last level that was loaded.
    const Availability& GetAvailability(BoosterType type) const { return _availability[std::size_t(type)]; }
    int GetCount(BoosterType type) const;
    // In coins; none when it can't be bought.
    std::optional<int> GetPrice(BoosterType type) const;
    bool CanAfford(BoosterType type) const;

    // What a booster's button does: uses it, buys or earns a charge and uses that, or cancels it while it
    // waits.
    void Press(BoosterType type);
    // The one that waits for its target.
    std::optional<BoosterType> Waiting() const;
    void CancelWaiting();
    // Completed uses since the level was loaded.
    int CountUses(BoosterType type) const { return _uses[std::size_t(type)]; }

    Event<BoosterType> OnUnlocked;
    Event<BoosterType> OnActivated;  // it waits for its target
    Event<BoosterType> OnUsed;       // its charge is taken
    Event<int> OnBought;             // so many charges, for coins
    Event<> OnChanged;               // anything that a button shows

    void Initialize() override;
    void Dispose() override;

private:
    struct Use;
    struct Purchase;

    void HandleLevelLoaded();
    void GrantInitialCharges(BoosterType type);
    std::optional<Purchase> FindPurchase(BoosterType type) const;
    bool TryBuyCharge(BoosterType type);
    Task<> EarnCharge(BoosterType type);

    void Activate(BoosterType type);
    Task<> Run(std::shared_ptr<Use> use);
    std::optional<glm::vec2> FindTap() const;
    bool TryMagnet(glm::vec2 tap);
    bool TryHook(glm::vec2 tap);
    Task<bool> Shoot(std::shared_ptr<Use> use, BoosterTargets::PieceCell target);
    void End(const std::shared_ptr<Use>& use, bool isCompleted);

    GameController& _game;
    LevelSpawner& _board;
    BoardInput& _input;
    CurrencyService& _currencies;
    IFeaturesModel& _features;
    CurrencyConfigProvider& _currencyConfig;
    PriceConfigProvider& _prices;
    RewardService& _rewards;
    RewardHandler& _rewardHandler;
    AnalyticsManager& _analytics;
    AdsManager& _ads;

    std::array<Availability, AllBoosters.size()> _availability;
    std::array<int, AllBoosters.size()> _uses{};
    std::shared_ptr<Use> _use;
};

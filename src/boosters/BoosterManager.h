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

// Manages the boosters: their availability, their prices and their use, from the press of a button to the
// payment of the charge.
//
// Only one booster is in use at a time. It waits for a tap on its target; until then it can be cancelled at
// no cost. Magnet and hook complete with that tap, the blaster with its shot.
class BoosterManager final : public IInitializable, public IDisposable, public Kept, public EventListener {
public:
    BoosterManager(GameController& game, LevelSpawner& board, BoardInput& input, CurrencyService& currencies,
                   IFeaturesModel& features, CurrencyConfigProvider& currencyConfig,
                   PriceConfigProvider& prices, RewardService& rewards, RewardHandler& rewardHandler,
                   AnalyticsManager& analytics, AdsManager& ads);
    ~BoosterManager() override;

    struct BoosterAvailability {
        bool isEnabled = false;   // whether the game has it at all
        bool isUnlocked = false;  // whether the player has it, too
        int unlockLevel = 0;
    };
    // Updated by ProcessUnlocks.
    const BoosterAvailability& GetAvailability(BoosterType type) const {
        return _availability[std::size_t(type)];
    }
    int GetCount(BoosterType type) const;
    // In coins; empty when it can't be bought.
    std::optional<int> GetPrice(BoosterType type) const;
    bool CanAfford(BoosterType type) const;

    // Finds out which boosters the player has, and grants the first charges of new ones. Runs whenever a
    // level is loaded.
    void ProcessUnlocks();

    // Handles the press of a booster's button: uses a charge, buying or earning one if there is none, or
    // cancels the booster while it waits for its target.
    void Press(BoosterType type);
    // Lets the booster wait for its target, if it is unlocked, has a charge, and no other is in use.
    bool ActivateBooster(BoosterType type);
    // The same with a charge that is taken at once, and not given back.
    bool UseBooster(BoosterType type);
    void AddCharges(BoosterType type, int amount);
    // From its activation until it has completed or is cancelled.
    std::optional<BoosterType> InUse() const;
    // The booster that waits for its target.
    std::optional<BoosterType> Waiting() const;
    void CancelBooster();
    // Completed uses since the level was loaded.
    int CountUses(BoosterType type) const { return _uses[std::size_t(type)]; }

    Event<BoosterType> OnBoosterUnlocked;
    Event<BoosterType> OnBoosterUnlockPopupShown;  // for each new booster, before the first card opens
    Event<> OnBoosterUnlockSequenceComplete;       // after the last card, or if there is none
    Event<BoosterType> OnBoosterActivated;         // it waits for its target
    Event<BoosterType> OnBoosterUsed;              // its charge is taken
    Event<BoosterType, int> OnBoosterCountChanged;
    Event<int> OnBought;  // the number of charges, paid in coins
    Event<> OnChanged;    // anything that a button shows

    void Initialize() override;
    void Dispose() override;

private:
    struct Use;
    struct Purchase;

    void HandleBalanceChanged(const CurrencyId& currency, std::int64_t balance);
    void GrantInitialCharges(BoosterType type);
    std::optional<Purchase> FindPurchase(BoosterType type) const;
    bool TryBuyCharge(BoosterType type);
    Task<> EarnCharge(BoosterType type);

    bool CanBegin(BoosterType type) const;
    void Begin(BoosterType type, bool isPaid);
    void TakeCharge(BoosterType type);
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

    std::array<BoosterAvailability, AllBoosters.size()> _availability;
    std::array<int, AllBoosters.size()> _uses{};
    std::shared_ptr<Use> _use;
};

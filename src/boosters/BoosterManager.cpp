/*
 * Runs a booster from the press of its button to the taking of its charge, and keeps track of what
 * is unlocked, owned and affordable. A press may first buy a charge or earn one with an ad; Begin
 * then creates the single Use in _use, and the coroutine Run waits for a tap that hits a target.
 * Completion, cancelling and level changes all go through End, which clears _use and takes a
 * charge that is still owed. Buttons follow along through OnChanged, which fires when
 * availability, balances or the current use change.
 */
#include "boosters/BoosterManager.h"

#include "SharedCode/Configs/EconomyConfig.h"
#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "board-views/BallView.h"
#include "board-views/ColorUtilities.h"
#include "board-views/pieces/PieceView.h"
#include "boosters/BoosterEffects.h"
#include "boosters/BoosterHighlightController.h"
#include "core-play/drag/BallInFlight.h"
#include "core-play/level/GameController.h"
#include "core-play/level/LevelSpawner.h"
#include "core-play/model/PieceModel.h"
#include "engine/core/ClampedCount.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Template.h"
#include "engine/ui/UITouches.h"
#include "liveops/economy/EconomyConfigProviders.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/CurrencyService.h"
#include "rewards/RewardHandler.h"

// The share of the screen's width and height that tools keep free at the edges.
constexpr float ScreenMargin = 0.12f;

// The state of one use. _use and the coroutine share it, so that the coroutine can still read it
// after End has cleared _use.
struct BoosterManager::Use {
    BoosterType type;
    bool isPaid;  // its charge is taken already
    BoardInput::Hold hold;
    std::unique_ptr<BoosterHighlightController> highlight;  // as long as it waits for its target
    Ref<SceneObject> tool{};                                // destroyed when the use ends early
    CancellationSource ending{};
};

// What one purchase costs and brings. The charges are the part of the rewards that belongs to the
// booster itself, and are at least 1 in a purchase that FindPurchase returns.
struct BoosterManager::Purchase {
    CurrencyPrice price;
    std::vector<RewardInfo> rewards;
    int charges;
};

BoosterManager::BoosterManager(GameController& game, LevelSpawner& board, BoardInput& input,
                               CurrencyService& currencies, IFeaturesModel& features,
                               CurrencyConfigProvider& currencyConfig, PriceConfigProvider& prices,
                               RewardService& rewards, RewardHandler& rewardHandler,
                               AnalyticsManager& analytics, AdsManager& ads)
    : _game(game),
      _board(board),
      _input(input),
      _currencies(currencies),
      _features(features),
      _currencyConfig(currencyConfig),
      _prices(prices),
      _rewards(rewards),
      _rewardHandler(rewardHandler),
      _analytics(analytics),
      _ads(ads) {}

BoosterManager::~BoosterManager() = default;

void BoosterManager::Initialize() {
    Listen(_game.OnLevelLoaded, [this](int) {
        // Ends a use left from the previous level first, so that it can't carry over into the new
        // counts.
        End(_use, false);
        _uses.fill(0);
        ProcessUnlocks();
    });
    Listen(_game.OnLevelLeft, [this] { End(_use, false); });
    // Unlike End, this spares a blaster that is already shooting: only a booster that still waits
    // for its target is cancelled.
    Listen(_game.OnLevelTimerExpired, [this] { CancelBooster(); });
    Listen(_game.OnReport, [this](LevelStatModel&) { End(_use, false); });  // before the win is reported
    Listen(_currencies.OnBalanceChanged, &BoosterManager::HandleBalanceChanged);
}

void BoosterManager::Dispose() {
    StopListening();
    End(_use, false);
}

// --- BoosterAvailability

void BoosterManager::ProcessUnlocks() {
    for (const BoosterType type : AllBoosters) {
        BoosterAvailability& availability = _availability[std::size_t(type)];
        // All boosters start out locked in a new manager, so its first run also raises
        // OnBoosterUnlocked for those that the player has had for long.
        const bool wasUnlocked = availability.isUnlocked;
        const auto feature = _features.GetFeature(NamesOf(type).feature);
        if (!feature)
            Log::Warning("[BoosterManager] Feature config for {} is not available: {}", EnumName(type),
                         feature.ToString());
        // A disabled feature counts as locked even if its config says unlocked. Without a config
        // the booster is neither enabled nor unlocked.
        availability = feature ? BoosterAvailability{feature.Value().isEnabled,
                                                     feature.Value().isEnabled && feature.Value().isUnlocked,
                                                     feature.Value().unlockLevel}
                               : BoosterAvailability();
        Log::Message("[BoosterManager] {}: enabled={}, unlockAt={}, isUnlocked={}, wasUnlocked={}",
                     EnumName(type), TextOf(availability.isEnabled), availability.unlockLevel,
                     TextOf(availability.isUnlocked), TextOf(wasUnlocked));
        if (!availability.isUnlocked) continue;
        if (!wasUnlocked) OnBoosterUnlocked(type);
        GrantInitialCharges(type);
    }
    OnChanged();
}

// Runs for each unlocked booster at each level load, and credits the initial reward until the save
// says it is done. Without a currency config nothing is marked, so the next load tries again; a
// currency without an initial reward is marked at once.
void BoosterManager::GrantInitialCharges(BoosterType type) {
    if (BoosterSaveService::WereInitialChargesGranted(type)) return;
    const auto currency = _currencyConfig.GetCurrency(NamesOf(type).charges);
    if (!currency) return;
    if (const RewardId& initialReward = currency.Value()->initialReward) {
        const int before = GetCount(type);
        const auto rewards = _rewards.GetRewardsOrNone(initialReward);
        bool isGranted = !rewards.empty();
        // The &= doesn't short-circuit, so a failed reward doesn't keep the later ones from being
        // credited. If one of two fails but the count has gone from 0 to 3, the grant is marked as
        // done; trying again would credit those 3 twice.
        for (const RewardInfo& reward : rewards) isGranted &= _rewardHandler.Credit({reward}).IsSuccess();
        // Tried again with the next level, unless a part of it has been granted.
        if (!isGranted && GetCount(type) == before) return;
    }
    BoosterSaveService::MarkInitialChargesGranted(type);
}

int BoosterManager::GetCount(BoosterType type) const {
    return ClampedCount(_currencies.GetBalance(NamesOf(type).charges));
}

void BoosterManager::AddCharges(BoosterType type, int amount) {
    if (amount > 0) _currencies.Add(NamesOf(type).charges, amount);
}

// A change of a booster's own currency reports its new count. A currency that only pays for
// boosters changes no count but may change what is affordable, so it raises just OnChanged. Others
// are ignored.
void BoosterManager::HandleBalanceChanged(const CurrencyId& currency, std::int64_t balance) {
    const auto isPriceOf = [&](BoosterType type) {
        const auto purchase = FindPurchase(type);
        return purchase && purchase->price.id == currency;
    };
    if (const auto type = TryGetBoosterType(currency))
        OnBoosterCountChanged(*type, ClampedCount(balance));
    else if (std::ranges::none_of(AllBoosters, isPriceOf))
        return;
    OnChanged();
}

// --- Prices

std::optional<BoosterManager::Purchase> BoosterManager::FindPurchase(BoosterType type) const {
    // Empty unless the entry exists, is priced in a currency, and its rewards contain at least one
    // charge of this booster. Buying, the shown price and affordability all rest on this one
    // check.
    const auto entry = _prices.GetPrice(NamesOf(type).price);
    if (!entry) return std::nullopt;
    const auto* const price = dynamic_cast<const CurrencyPrice*>(entry.Value()->price.get());
    if (!price) return std::nullopt;
    Purchase purchase{*price, _rewards.GetRewardsOrNone(entry.Value()->rewardId), 0};
    purchase.charges = AmountIn(purchase.rewards, NamesOf(type).charges);
    if (purchase.charges < 1) return std::nullopt;
    return purchase;
}

std::optional<int> BoosterManager::GetPrice(BoosterType type) const {
    const auto purchase = FindPurchase(type);
    return purchase ? std::optional(purchase->price.amount) : std::nullopt;
}

bool BoosterManager::CanAfford(BoosterType type) const {
    const auto purchase = FindPurchase(type);
    return purchase && _currencies.GetBalance(purchase->price.id) >= purchase->price.amount;
}

// Takes the price before it credits the rewards, and gives it back only if crediting failed and
// the charge count didn't move. With a price of 100 and a count that stays 0, the 100 return; if
// the count has risen to 1 despite the failure, the purchase stands.
bool BoosterManager::TryBuyCharge(BoosterType type) {
    const auto purchase = FindPurchase(type);
    if (!purchase || !CanAfford(type)) return false;
    const CurrencyPrice& price = purchase->price;
    if (!_currencies.Remove(price.id, price.amount)) return false;
    const int before = GetCount(type);
    if (!_rewardHandler.Credit(purchase->rewards) && GetCount(type) == before) {
        _currencies.Add(price.id, price.amount);
        return false;
    }
    _analytics.SendCurrencySpentEvent(NamesOf(type).analytics, "booster", purchase->charges, price.amount,
                                      price.id);
    if (price.id == CurrencyIds::Coins) OnBought(purchase->charges);
    return true;
}

// The player keeps the charge, even if the level has ended meanwhile.
Task<> BoosterManager::EarnCharge(BoosterType type) {
    // Without an available ad, or if it isn't completed with success, nothing is credited and no
    // booster starts.
    if (!_ads.IsRewardedAdAvailable()) co_return;
    if (!co_await _ads.ShowRewardedAd(std::string(NamesOf(type).analytics) + "_reward")) co_return;
    AddCharges(type, 1);
    // Checks everything again, as the state may have changed during the ad. If another booster is
    // in use by now, the new charge just stays in the balance.
    ActivateBooster(type);
}

// --- Use

template <class View>
static void DismissAll(LevelSpawner& board) {
    for (View* tool : board.Object().FindAllBelow<View>()) tool->Dismiss();
}

void BoosterManager::Press(BoosterType type) {
    // Read before CancelBooster, which clears it; the comparison below needs the old value.
    const auto waiting = Waiting();
    // A booster in use that no longer waits, such as a blaster that is shooting, blocks all
    // buttons. A waiting one has its own hold on the input, so that hold must not block the press
    // that cancels or replaces it.
    if (!waiting && (_use || _input.IsHeld())) return;
    CancelBooster();
    // Pressing the waiting booster again only cancels it, while pressing another one goes on to
    // start that one.
    if (waiting == type || !GetAvailability(type).isUnlocked) return;
    if (GetCount(type) < 1) {
        if (!BoosterTargets::HasAny(_board, type)) return;  // never sells a booster without a target
        // An ad is the fallback when buying fails. EarnCharge activates the booster itself once
        // the ad is over, so the press ends here.
        if (!TryBuyCharge(type)) return EarnCharge(type).Forget();
    }
    _analytics.SendLevelEvent(NamesOf(type).clicked, _game.DisplayLevelNumber());
    ActivateBooster(type);
}

std::optional<BoosterType> BoosterManager::InUse() const {
    return _use ? std::optional(_use->type) : std::nullopt;
}

std::optional<BoosterType> BoosterManager::Waiting() const {
    // The highlight doubles as the mark for waiting: whoever resets it makes the use impossible to
    // cancel through CancelBooster.
    return _use && _use->highlight ? InUse() : std::nullopt;
}

void BoosterManager::CancelBooster() {
    const auto waiting = Waiting();
    if (!waiting) return;
    // Also ends what earlier uses still show on the board.
    if (waiting == BoosterType::Magnet) DismissAll<MagnetView>(_board);
    if (waiting == BoosterType::GrapplingHook) DismissAll<HookView>(_board);
    End(_use, false);
}

// Needs no use in progress, free input, an unlocked booster and a charge. Only the last two are
// logged, as the first two are part of normal play.
bool BoosterManager::CanBegin(BoosterType type) const {
    if (_use || _input.IsHeld()) return false;
    const bool isUnlocked = GetAvailability(type).isUnlocked, hasCharge = GetCount(type) > 0;
    if (!isUnlocked)
        Log::Warning("[BoosterManager] Booster {} is not yet unlocked.", EnumName(type));
    else if (!hasCharge)
        Log::Warning("[BoosterManager] No charges left for booster {}.", EnumName(type));
    return isUnlocked && hasCharge;
}

bool BoosterManager::ActivateBooster(BoosterType type) {
    if (!CanBegin(type)) return false;
    // Not paid yet: End takes the charge if the use completes, so cancelling costs nothing.
    Begin(type, false);
    OnBoosterActivated(type);
    return true;
}

bool BoosterManager::UseBooster(BoosterType type) {
    if (!CanBegin(type)) return false;
    // Taken after the checks but before the use exists. The true below keeps End from taking a
    // second charge.
    TakeCharge(type);
    Begin(type, true);
    return true;
}

void BoosterManager::Begin(BoosterType type, bool isPaid) {
    // This booster may need the balls behind those that hooks are about to take from dispensers.
    for (HookView* hook : _board.Object().FindAllBelow<HookView>()) hook->TakeOut();
    // Holding the pieces keeps them from being dragged while the booster is in use; End releases
    // the hold.
    _use = std::make_shared<Use>(
        Use{type, isPaid, _input.HoldPieces(), std::make_unique<BoosterHighlightController>(_board, type)});
    Run(_use).Forget();
    OnChanged();
}

void BoosterManager::TakeCharge(BoosterType type) {
    _currencies.Remove(NamesOf(type).charges, 1);
    ++_uses[std::size_t(type)];
    OnBoosterUsed(type);
}

// Looks for a tap once per frame until one hits a target, then performs the effect and ends the
// use. Cancelling the token in End stops the waiting.
Task<> BoosterManager::Run(std::shared_ptr<Use> use) {
    // Ends the use however this coroutine ends.
    struct Ending {
        BoosterManager& manager;
        std::shared_ptr<Use> use;
        // Does nothing after a regular end, since End ignores a use that is no longer the current
        // one.
        ~Ending() { manager.End(use, false); }
    };
    const Ending ending{*this, use};
    // Begins in the next frame, so that the tap on the button doesn't count as one on the board.
    while (true) {
        co_await NextFrame(use->ending.Token());
        const auto tap = FindTap();
        // A tap that hits nothing useful is treated the same way further down: the booster goes on
        // waiting and no charge is taken.
        if (!tap) continue;
        bool isCompleted = true;
        switch (use->type) {
            case BoosterType::Magnet:
                if (!TryMagnet(*tap)) continue;
                break;
            case BoosterType::GrapplingHook:
                if (!TryHook(*tap)) continue;
                break;
            case BoosterType::Blaster: {
                // Looks among all pieces first and checks the nearest afterwards, so a tap on an
                // unsuitable piece isn't passed on to a suitable neighbour. The magnet, in
                // contrast, searches only among pieces that take balls.
                const auto target = BoosterTargets::FindNearestPieceCell(
                    _board, *tap, [](const PieceModel&) { return true; });
                if (!target || !BoosterTargets::IsValidBlasterTarget(*target->piece->GetModel())) continue;
                isCompleted = co_await Shoot(use, *target);
                break;
            }
        }
        End(use, isCompleted);
        co_return;
    }
}

std::optional<glm::vec2> BoosterManager::FindTap() const {
    const Touch* touch = UITouches::Get().FindNewBeside();
    if (!touch || !Camera::Main()) return std::nullopt;
    return glm::vec2(Camera::Main()->ScreenToWorld(touch->position));
}

// Effects are siblings of the pieces, so that they are destroyed with the board.
template <class View>
static View& AddEffect(PieceView& beside, typename View::Settings settings) {
    return Instantiate<View>(
        {"Booster", [&settings](SceneObject& root) { root.Add<View>(std::move(settings)); }},
        *beside.Object().Parent());
}

bool BoosterManager::TryMagnet(glm::vec2 tap) {
    const auto target = BoosterTargets::FindNearestPieceCell(_board, tap, &BoosterTargets::TakesBalls);
    if (!target) return false;
    _use->highlight.reset();  // a segment that is filled at once must not leave its piece highlighted
    const auto color = target->piece->GetModel()->TryGetActiveColorAtLocal(target->local);
    auto& magnet = AddEffect<MagnetView>(
        *target->piece, {.cell = target->piece->CellPosition(target->local),
                         .glow = color ? ColorUtilities::GetElementTones(*color).light : White});
    // PullBalls claims the balls at once and Pull only shows their flight. Nothing waits for it,
    // so the use completes with the tap while the balls are still on their way.
    magnet.Pull(BoosterTargets::PullBalls(_board, *target)).Forget();
    return true;
}

bool BoosterManager::TryHook(glm::vec2 tap) {
    const auto hooked = BoosterTargets::HookBall(_board, tap);
    if (!hooked) return false;
    // The ball is claimed already, but one from a dispenser stays in its queue until the view
    // calls takeOut.
    const BallInFlight& flight = *hooked->flight;
    AddEffect<HookView>(*flight.Piece(),
                        {.glow = ColorUtilities::GetElementTones(flight.Ball()->GetColor()).light,
                         .takeOut = hooked->takeOut})
        .Fetch(hooked->flight)
        .Forget();
    return true;
}

// False if the shot missed, as the piece was full before it.
Task<bool> BoosterManager::Shoot(std::shared_ptr<Use> use, BoosterTargets::PieceCell target) {
    // From here on the use doesn't count as waiting, so a press can't cancel it; OnChanged lets
    // the buttons show that.
    use->highlight.reset();
    OnChanged();
    // The piece can be destroyed or get another model during the waits below. The reference and
    // the remembered model reveal both.
    const Ref<PieceView> piece(*target.piece);
    const auto model = piece->GetModel();
    const glm::vec2 place = piece->CellPosition(target.local);
    // The tool's usual place as a share of the screen. On a screen 1000 wide, x = 900 gives 0.9,
    // which is over 1 - 0.12 = 0.88, so the blaster moves to the left; the same limit on y puts it
    // below.
    const glm::vec2 corner =
        Camera::Main()->WorldToScreen(glm::vec3(place + BlasterView::Place, 0)) / Device::Get().ScreenSize();
    auto& blaster = AddEffect<BlasterView>(
        *piece,
        {.target = place, .isOnLeft = corner.x > 1 - ScreenMargin, .isBelow = corner.y > 1 - ScreenMargin});
    // Lets End destroy the blaster if the level ends during its animation.
    use->tool = blaster.Object();
    co_await blaster.Charge().Wait(use->ending.Token());
    // Decided when charging is over, not at the tap. A miss still plays the shot, but the false
    // result makes End take no charge.
    const bool hasHit = piece && piece->GetModel() == model;
    if (hasHit) BoosterTargets::ShrinkPiece(_board, target);
    co_await blaster.Shoot().Wait(use->ending.Token());
    co_return hasHit;
}

// The single exit of a use, which may be called repeatedly: a use that has ended or been replaced
// is ignored. Paying needs both completion and a charge that wasn't taken up front.
void BoosterManager::End(const std::shared_ptr<Use>& use, bool isCompleted) {
    if (!use || _use != use) return;
    // Clears _use before anything else, so that calls made from the steps below find no use to end
    // again. Callers often pass _use itself, in which case the parameter is null from here on;
    // only the local copy may be read.
    const auto ended = std::exchange(_use, nullptr);
    ended->highlight.reset();
    ended->hold.reset();
    if (ended->tool) ended->tool->Destroy();
    const BoosterIds& names = NamesOf(ended->type);
    if (isCompleted && !ended->isPaid) TakeCharge(ended->type);
    ended->ending.Cancel();
    OnChanged();
    _analytics.SendLevelEvent(isCompleted ? names.finished : names.cancelled, _game.DisplayLevelNumber());
}

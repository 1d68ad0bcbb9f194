/*
 * Turns a reward into a picture with an amount and animates both. AddRewardView picks the art from
 * the asset id, builds the layout for the style and hands the text and its label to RewardView.
 * Animate passes the reward to the scene's RewardFlights, while AnimateMultiplier counts the text
 * up in place. Both take their token from BeginAnimation, which cancels the one before;
 * _shownAmount remembers the latest target so that the next count starts there.
 */
#include "rewards/views/RewardView.h"

#include "engine/core/ClampedCount.h"
#include "engine/core/Log.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UITweens.h"
#include "rewards/CurrencyIds.h"
#include "rewards/counters/IRewardCounter.h"
#include "rewards/flights/RewardFlights.h"
#include "rewards/views/ChestView.h"
#include "rewards/views/GemView.h"
#include "rewards/views/GiftBox.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>
#include <cmath>

constexpr float MultiplyDelay = 0.2f, CountSeconds = 0.5f, PunchSeconds = 0.15f, SettleSeconds = 0.25f;
constexpr float AppearSeconds = 0.25f, ColorSeconds = 0.2f, PunchScale = 1.35f;
constexpr Color MultiplyColor{0.33f, 0.8f, 0.4f, 1};

namespace {

struct RewardArt {
    std::string_view assetId;
    const char* icon;
    const char* many;    // for the large style
    const char* flying;  // alone
};
// The box has to stay last, because ArtOf falls back to the last entry. Chests and gems are
// missing here since AddPicture builds them from parts.
constexpr RewardArt Arts[] = {
    {"coins", "rewards/coins", "rewards/coins_many", "hud/coin"},
    {"coffee_cup", "home/icon_coffee", "home/icon_coffee", "home/icon_coffee"},
    {"pu_magnet", "boosters/icon_magnet", "boosters/icon_magnet", "boosters/icon_magnet"},
    {"pu_hook", "boosters/icon_hook", "boosters/icon_hook", "boosters/icon_hook"},
    {"pu_blaster", "boosters/icon_blaster", "boosters/icon_blaster", "boosters/icon_blaster"},
    {"box", "rewards/bundle_box", "rewards/bundle_box", "rewards/bundle_box"},
};

// An unknown id is logged and gets the box, so callers can use the result without a check.
const RewardArt& ArtOf(const std::string& assetId) {
    const auto found = std::ranges::find(Arts, std::string_view(assetId), &RewardArt::assetId);
    if (found != std::end(Arts)) return *found;
    Log::Error("[RewardView] There is no art for the reward \"{}\"", assetId);
    return std::end(Arts)[-1];
}

// The ids of built pictures are tried first, and only what remains is looked up in the table. The
// box's own entry there therefore serves flights and the fallback, not this function.
void AddPicture(SceneObject& parent, const std::string& assetId, RewardStyle style, UIRect::Settings place) {
    if (ChestView::IsChest(assetId)) {
        AddChestView(parent, assetId, place);
        return;
    }
    if (assetId == "box") {
        AddGiftBox(parent, place);
        return;
    }
    if (const auto gem = GemColorOf(assetId)) {
        AddGem(parent, *gem, place);
        return;
    }
    const RewardArt& art = ArtOf(assetId);
    Kit::AddIcon(parent, style == RewardStyle::Grande ? art.many : art.icon, place);
}

std::string AmountText(int amount) {
    return "X" + std::to_string(amount);
}

}  // namespace

const RewardInfo& SomeReward() {
    static const RewardInfo coins = CurrencyRewardInfo{CurrencyIds::Coins, "coins", 50};
    return coins;
}

int GetAmount(const RewardInfo& reward) {
    return std::visit([](const auto& each) { return each.amount; }, reward);
}

int GetAmount(const RewardInfo& reward, std::int64_t times) {
    // The product is formed in 64 bits and limited afterwards. 50 times 100,000,000 is
    // 5,000,000,000, which an int couldn't hold.
    return ClampedCount(GetAmount(reward) * times);
}

const std::string& GetAssetId(const RewardInfo& reward) {
    return std::visit([](const auto& each) -> const std::string& { return each.assetId; }, reward);
}

std::string GetRewardId(const RewardInfo& reward) {
    const auto* const currency = std::get_if<CurrencyRewardInfo>(&reward);
    // What isn't a currency has to be a bundle; std::get throws for anything else.
    return currency ? currency->currencyId.ToString()
                    : std::get<BundleRewardInfo>(reward).bundleId.ToString();
}

// Gems fly as the same layered object that the view shows; other rewards use the single sprite
// from the table.
SceneObject& AddFlyingIcon(SceneObject& parent, const RewardInfo& reward, UIRect::Settings place) {
    if (const auto gem = GemColorOf(GetAssetId(reward))) return AddGem(parent, *gem, place);
    return Kit::AddIcon(parent, ArtOf(GetAssetId(reward)).flying, place)->Object();
}

RewardView& AddRewardView(SceneObject& parent, const RewardInfo& reward, RewardStyle style,
                          UIRect::Settings place) {
    SceneObject& view = parent.AddChild("Reward_" + GetAssetId(reward));
    view.Add<UIRect>(place);
    // The inner sizes derive from this value and not from the final rect, so the place needs a
    // real width even if its anchors stretch it.
    const float width = place.size.x;
    Ref<UIText> amount;
    Ref<SceneObject> label;
    if (style == RewardStyle::Grande) {
        Kit::AddGoldDisc(view);
        Kit::AddIcon(view, "hud/capsule", Kit::Middle(glm::vec2(0.87f * width)), Kit::Porcelain);
        AddPicture(view, GetAssetId(reward), style, Kit::Middle(glm::vec2(0.68f * width)));
        amount =
            Kit::AddTag(view, Kit::Middle({0.56f * width, 0.25f * width}, {0, -0.5f * width}), 0.18f * width);
        // The label is what gets scaled and hidden. Here it is the text's parent, so the whole tag
        // goes with the text; in the default style it is the text itself.
        label = amount->Object().Parent();
    } else {
        AddPicture(view, GetAssetId(reward), style, UIRect::Settings::Filling());
        // A quarter of the width but at least 34, to stay readable: a view 100 wide gets 34, one
        // 200 wide gets 50.
        const float size = std::max(0.25f * width, 34.0f);
        amount = Kit::AddText(view, {}, Kit::TextLook{.size = size}.Edged(),
                              Kit::Middle({width, 1.3f * size}, {0.24f * width, -0.37f * width}));
        label = amount->Object();
    }
    auto& made = view.Add<RewardView>(
        {.reward = reward, .amountText = amount, .amountLabel = label, .amountTint = amount->Tint()});
    made.SetInitialState();
    return made;
}

CancellationToken RewardView::BeginAnimation() {
    CancelAnimation();
    // The new source is made from the component's own token, so the animation depends on the
    // component as well as on CancelAnimation.
    _animation = CancellationSource{Token()};
    return _animation.Token();
}

void RewardView::CancelAnimation() {
    _animation.Cancel();
}

// Cancels first, so that a running count can't overwrite the restored text, tint and scale.
// AddRewardView also relies on this to fill in a new view.
void RewardView::SetInitialState() {
    CancelAnimation();
    _shownAmount = GetAmount(_settings.reward);
    _settings.amountText->SetText(AmountText(_shownAmount));
    _settings.amountText->SetTint(_settings.amountTint);
    _settings.amountLabel->SetScale(1);
    _settings.amountLabel->SetActive(_shownAmount > 1);
}

void RewardView::ForceCollected() {
    CancelAnimation();
    // A screen may have no counter for this reward, and then only the animation is cancelled.
    if (const auto counter = RewardFlights::ResolveCounter(RewardFlights::GetFlyTarget(_settings.reward)))
        counter->CompleteCollect();
}

Task<> RewardView::Animate() {
    // Comes before the search for RewardFlights, so an earlier animation ends even if there is
    // nothing to fly with. In that case the task completes at once.
    const CancellationToken token = BeginAnimation();
    auto* const flights = Scenes::Get().Find<RewardFlights>();
    if (!flights) co_return;
    co_await flights
        ->Fly(_settings.reward, GetAmount(_settings.reward),
              Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f}), FlightLooks::Reward)
        .Wait(token);
}

void RewardView::ShowAmount() {
    _settings.amountLabel->SetActive(true);
}

Task<> RewardView::AnimateMultiplier(int multiplier) {
    // Returns before BeginAnimation, so a factor below 2 leaves a running animation alone.
    if (multiplier < 2) co_return;
    const CancellationToken token = BeginAnimation();
    // The target is a multiple of the reward's own amount, but the count starts from the last
    // target. With 50 coins, a factor of 3 counts from 50 to 150, and a later 5 from 150 to 250.
    const int to = GetAmount(_settings.reward, multiplier), from = std::exchange(_shownAmount, to);
    UIText& text = *_settings.amountText;
    SceneObject& label = *_settings.amountLabel;
    const auto count = [&text, from, to](float part) {
        // Uses double because a float can't hold every int above 16,777,216, and the last step has
        // to show the exact target.
        text.SetText(AmountText(int(std::lround(std::lerp(double(from), double(to), double(part))))));
    };
    // The amount of a single reward is hidden until now. It grows from zero, and the scale is set
    // before the label is switched on so that it doesn't flash up at full size.
    const bool isNew = !label.IsSwitchedOn();
    if (isNew) label.SetScale(0);
    label.SetActive(true);
    // After a delay of 0.2 s the first group lasts 0.5 s, as long as its count, though the punch
    // is over sooner. The second group then takes 0.25 s to restore scale and tint, 0.95 s in all.
    co_await Sequence::Create()
        .Append(ScaleTo(label, glm::vec2(PunchScale), isNew ? AppearSeconds : PunchSeconds)
                    .SetEase(isNew ? Ease::OutBack : Ease::OutQuad))
        .Join(TintTo(text, MultiplyColor, ColorSeconds))
        .Join(Tween::Between(0, 1, CountSeconds, count).SetEase(Ease::Linear).LinkTo(text))
        .Append(ScaleTo(label, glm::vec2(1), SettleSeconds).SetEase(Ease::OutBack))
        .Join(TintTo(text, _settings.amountTint, ColorSeconds))
        .SetDelay(MultiplyDelay)
        .Wait(token);
}

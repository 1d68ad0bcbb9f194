#include "rewards/views/RewardView.h"

#include "engine/core/Log.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UITweens.h"
#include "rewards/CurrencyIds.h"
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
constexpr RewardArt Arts[] = {
    {"coins", "rewards/coins", "rewards/coins_many", "hud/coin"},
    {"coffee_cup", "home/icon_coffee", "home/icon_coffee", "home/icon_coffee"},
    {"pu_magnet", "boosters/icon_magnet", "boosters/icon_magnet", "boosters/icon_magnet"},
    {"pu_hook", "boosters/icon_hook", "boosters/icon_hook", "boosters/icon_hook"},
    {"pu_blaster", "boosters/icon_blaster", "boosters/icon_blaster", "boosters/icon_blaster"},
    {"box", "rewards/bundle_box", "rewards/bundle_box", "rewards/bundle_box"},
};

const RewardArt& ArtOf(const std::string& assetId) {
    const auto found = std::ranges::find(Arts, std::string_view(assetId), &RewardArt::assetId);
    if (found != std::end(Arts)) return *found;
    Log::Error("[RewardView] There is no art for the reward \"{}\"", assetId);
    return std::end(Arts)[-1];
}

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

const std::string& GetAssetId(const RewardInfo& reward) {
    return std::visit([](const auto& each) -> const std::string& { return each.assetId; }, reward);
}

SceneObject& AddFlyingIcon(SceneObject& parent, const RewardInfo& reward, UIRect::Settings place) {
    if (const auto gem = GemColorOf(GetAssetId(reward))) return AddGem(parent, *gem, place);
    return Kit::AddIcon(parent, ArtOf(GetAssetId(reward)).flying, place)->Object();
}

RewardView& AddRewardView(SceneObject& parent, const RewardInfo& reward, RewardStyle style,
                          UIRect::Settings place) {
    SceneObject& view = parent.AddChild("Reward_" + GetAssetId(reward));
    view.Add<UIRect>(place);
    const float width = place.size.x;
    Ref<UIText> amount;
    Ref<SceneObject> label;
    if (style == RewardStyle::Grande) {
        Kit::AddGoldDisc(view);
        Kit::AddIcon(view, "hud/capsule", Kit::Middle(glm::vec2(0.87f * width)), Kit::Porcelain);
        AddPicture(view, GetAssetId(reward), style, Kit::Middle(glm::vec2(0.68f * width)));
        amount =
            Kit::AddTag(view, Kit::Middle({0.56f * width, 0.25f * width}, {0, -0.5f * width}), 0.18f * width);
        label = amount->Object().Parent();
    } else {
        AddPicture(view, GetAssetId(reward), style, UIRect::Settings::Filling());
        const float size = std::max(0.25f * width, 34.0f);
        amount = Kit::AddText(view, {}, Kit::TextLook{.size = size}.Edged(),
                              Kit::Middle({width, 1.3f * size}, {0.24f * width, -0.37f * width}));
        label = amount->Object();
    }
    const int count = GetAmount(reward);
    amount->SetText(AmountText(count));
    label->SetActive(count > 1);
    return view.Add<RewardView>({.amountText = amount, .amountLabel = label, .amount = count});
}

Task<> RewardView::AnimateMultiplier(int multiplier) {
    if (multiplier < 2) co_return;
    const int from = _settings.amount, to = from * multiplier;
    _settings.amount = to;
    UIText& text = *_settings.amountText;
    SceneObject& label = *_settings.amountLabel;
    const Color color = text.Tint();
    const auto count = [&text, from, to](float part) {
        text.SetText(AmountText(from + int(std::lround(float(to - from) * part))));
    };
    const bool isNew = !label.IsSwitchedOn();
    if (isNew) label.SetScale(0);
    label.SetActive(true);
    co_await Sequence::Create()
        .Append(ScaleTo(label, glm::vec2(PunchScale), isNew ? AppearSeconds : PunchSeconds)
                    .SetEase(isNew ? Ease::OutBack : Ease::OutQuad))
        .Join(TintTo(text, MultiplyColor, ColorSeconds))
        .Join(Tween::Between(0, 1, CountSeconds, count).SetEase(Ease::Linear).LinkTo(text))
        .Append(ScaleTo(label, glm::vec2(1), SettleSeconds).SetEase(Ease::OutBack))
        .Join(TintTo(text, color, ColorSeconds))
        .SetDelay(MultiplyDelay)
        .Wait(Token());
}

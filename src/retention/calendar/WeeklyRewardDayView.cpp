#include "retention/calendar/WeeklyRewardDayView.h"

#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "framework/texts/LocalText.h"
#include "retention/calendar/DailyLoginService.h"
#include "rewards/chests/ChestStage.h"
#include "rewards/views/RewardView.h"
#include "ui-framework/animation/Curves.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>
#include <cmath>
#include <numbers>

constexpr float Corner = 50, Rim = 12, Side = 16, Head = 78;
constexpr float ClaimableIcon = 168, LockedIcon = 142, Tick = 124, IconGap = 1.5f;
constexpr Color ClaimedPlate = Rgb(0xE4F4E1), LockedPlate = Rgb(0xE3E8F8), ClaimablePlate = Rgb(0xFFF8DD);
constexpr Color Halo = Rgb(0xFFD24A, 0.55f);
constexpr float HaloDelay = 0.2f;

constexpr float TurnSeconds = 0.5f, Lift = 40, Swelling = 0.12f;
constexpr float TickSeconds = 0.3f;

std::vector<Ref<RewardView>> AddRewardRow(SceneObject& parent, const Rewards& rewards, float size,
                                          UIRect::Settings place) {
    const float count = float(rewards.size());
    const float step = std::min(size * IconGap, place.size.x / std::max(count, 1.0f));
    const float width = count > 1 ? std::min(size, step) : size;
    std::vector<Ref<RewardView>> views;
    for (const RewardInfo& reward : rewards) {
        UIRect::Settings own = place;
        own.position.x += (float(views.size()) - (count - 1) / 2) * step;
        own.size = glm::vec2(width);
        views.emplace_back(AddRewardView(parent, reward, RewardStyle::Default, own));
    }
    return views;
}

static SceneObject& AddFace(SceneObject& card, const char* name) {
    SceneObject& face = card.AddChild(name);
    face.Add<UIRect>(UIRect::Settings::Filling());
    return face;
}

static void AddDay(SceneObject& face, int day, float down, Color tint) {
    Kit::AddText(face, "calendar.day", Kit::Figures.In(tint), Kit::Down(down, {260, 54}))
        ->Object()
        .Find<LocalText>()
        ->SetParameter("num", day);
}

WeeklyRewardDayView& AddDayCard(SceneObject& parent, UIRect::Settings place, int day,
                                const Rewards& rewards) {
    SceneObject& card = parent.AddChild("Day");
    card.Add<UIRect>(place);
    const auto filling = UIRect::Settings::Filling();
    const glm::vec2 room(place.size.x - 40, 0);

    SceneObject& claimed = AddFace(card, "Claimed");
    Kit::AddPlate(claimed, filling, Corner, ClaimedPlate);
    AddDay(claimed, day, 40, Kit::Quiet);
    const auto tick = Kit::AddIcon(claimed, "ui/tick", Kit::Down(place.size.y / 2 + 24, {Tick, Tick}));

    SceneObject& locked = AddFace(card, "Locked");
    Kit::AddPlate(locked, filling, Corner, LockedPlate);
    AddDay(locked, day, 40, Kit::Quiet);
    AddRewardRow(locked, rewards, LockedIcon, Kit::Down(place.size.y / 2 + 20, room));

    // Larger than the other faces, so it stands out on all sides.
    SceneObject& claimable = AddFace(card, "Claimable");
    SceneObject& halo = claimable.AddChild("Halo");
    halo.Add<UIRect>(UIRect::Settings::Filling(-90));
    halo.Add<Image>({.sprite = "home/glow", .tint = Halo, .catchesTouches = false});
    Kit::Follows(halo, 0, HaloDelay);
    SceneObject& glass = claimable.AddChild("Glass");
    glass.Add<UIRect>(UIRect::Settings::Filling(-6));
    Kit::AddGlassPlate(glass, Kit::Gold, Corner, Side);
    Kit::AddPlate(
        glass, {.anchorMin{0}, .anchorMax{1}, .position{0, (Rim - Head) / 2}, .size{-2 * Rim, -Rim - Head}},
        Corner - Rim, ClaimablePlate);
    AddDay(claimable, day, 36, Kit::Gold.text);
    const auto views =
        AddRewardRow(claimable, rewards, ClaimableIcon, Kit::Down((place.size.y + Head - Rim) / 2, room));
    return card.Add<WeeklyRewardDayView>({.claimed = claimed,
                                          .claimable = claimable,
                                          .locked = locked,
                                          .tick = tick->Object(),
                                          .rewards = views});
}

void WeeklyRewardDayView::Show(DailyCardState state) {
    _settings.claimed->SetActive(state == DailyCardState::Collected);
    _settings.claimable->SetActive(state == DailyCardState::CurrentClaimable);
    _settings.locked->SetActive(state == DailyCardState::CurrentLocked || state == DailyCardState::Locked);
    // Drawn last, so that no other card covers its glow.
    if (state == DailyCardState::CurrentClaimable) Object().MoveToLast();
}

// Flips around the vertical axis: the width shrinks to zero halfway.
Task<> WeeklyRewardDayView::PlayClaimAsync(CancellationToken token) {
    UIRect& rect = *Object().Find<UIRect>();
    _settings.tick->SetScale(0);  // appears after the flip
    const auto turn = [this, &rect, rest = rect.Position(), ease = SoftEase()](float part) {
        const bool isBack = part >= 0.5f;
        const float raised = ease(isBack ? 2 - 2 * part : 2 * part);
        if (isBack) Show(DailyCardState::Collected);
        const float width = std::cos(raised * std::numbers::pi_v<float> / 2), size = 1 + Swelling * raised;
        Object().SetScale({size * std::max(width, 0.01f), size});
        rect.SetPosition(rest + glm::vec2(0, Lift * raised));
    };
    co_await Tween::Between(0, 1, TurnSeconds, turn)
        .SetEase(Ease::Linear)
        .Unscaled()
        .LinkTo(*this)
        .Wait(token);
    Kit::PopUp(*_settings.tick, TickSeconds);
    ThrowSparks(*_settings.claimed, {0, 0}, {.direction{0, 360}, .count = 12, .reach = 0.5f});
}

Task<> WeeklyRewardDayView::MultiplyRewards(int multiplier) {
    std::vector<AnyTask> counting;
    for (const auto& reward : _settings.rewards) counting.emplace_back(reward->AnimateMultiplier(multiplier));
    co_await All(std::move(counting));
}

/*
 * Builds a day card from three faces lying on top of each other and switches between them.
 * AddDayCard creates all faces at once and hands them to the flip component; the view keeps that
 * component and the reward row of the current day's face. Show picks the face for a state, and
 * PlayClaimAsync turns the card to the claimed face. MultiplyRewards animates the kept row, so it
 * has to run while the current day's face is showing.
 */
#include "retention/calendar/WeeklyRewardDayView.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/texts/LocalText.h"
#include "retention/calendar/DailyLoginService.h"
#include "rewards/chests/ChestStage.h"
#include "rewards/views/RewardCollectionContainer.h"
#include "ui-framework/animation/UIAnimDLFlip.h"
#include "ui-framework/animation/UIAnimDLGlow.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/kit/Kit.h"

constexpr float Corner = 50, Rim = 12, Side = 16, Head = 78;
// IconStep is a factor of the icon size, not a length: icons of 168 stand 235.2 apart.
constexpr float ClaimableIcon = 168, LockedIcon = 142, Tick = 124, IconStep = 1.4f;
constexpr Color ClaimedPlate = Rgb(0xE4F4E1), LockedPlate = Rgb(0xE3E8F8), ClaimablePlate = Rgb(0xFFF8DD);
constexpr Color Halo = Rgb(0xFFD24A, 0.55f), Rays = Rgb(0xFFD24A, 0.5f);
constexpr float RaysSize = 470, GlowDelay = 0.2f;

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

static void AddGlow(SceneObject& face) {
    SceneObject& halo = face.AddChild("Halo");
    // A negative margin makes the halo reach 90 beyond the face on each side.
    halo.Add<UIRect>(UIRect::Settings::Filling(-90));
    halo.Add<OpacityGroup>();
    // The halo extends over neighboring cards, so it must not take touches meant for them.
    halo.Add<Image>({.sprite = "home/glow", .tint = Halo, .catchesTouches = false});
    SceneObject& rays = Kit::AddIcon(face, "home/rays", Kit::Middle(glm::vec2(RaysSize)), Rays)->Object();
    rays.Add<OpacityGroup>();
    face.Add<UIAnimDLGlow>(
        {.anim{.initialDelay = GlowDelay, .useUnscaledTime = true}, .glow = rays, .outline = halo});
}

WeeklyRewardDayView& AddDayCard(SceneObject& parent, UIRect::Settings place, int day,
                                const Rewards& rewards) {
    SceneObject& card = parent.AddChild("Day");
    card.Add<UIRect>(place);
    const auto filling = UIRect::Settings::Filling();
    // Returns the row because the view needs the one on the current day's face. The width leaves
    // 40 of the card free.
    const auto addRewards = [&](SceneObject& face, float size, float down) -> RewardCollectionContainer& {
        return AddRewardRow(face, Kit::Down(down, {0, 0}), rewards,
                            {.size = size, .step = IconStep * size, .width = place.size.x - 40});
    };

    SceneObject& claimed = AddFace(card, "Claimed");
    Kit::AddPlate(claimed, filling, Corner, ClaimedPlate);
    AddDay(claimed, day, 40, Kit::Quiet);
    Kit::AddIcon(claimed, "ui/tick", Kit::Down(place.size.y / 2 + 24, {Tick, Tick}))
        ->Object()
        .Add<UITweenScale>(
            {.anim{.autoShowOnEnable = false, .useUnscaledTime = true}, .showEase = Ease::OutBack});

    SceneObject& nextDay = AddFace(card, "NextDay");
    Kit::AddPlate(nextDay, filling, Corner, LockedPlate);
    AddDay(nextDay, day, 40, Kit::Quiet);
    addRewards(nextDay, LockedIcon, place.size.y / 2 + 20);

    // Larger than the other faces, so it stands out on all sides.
    SceneObject& currentDay = AddFace(card, "CurrentDay");
    // Added before the glass, so that halo and rays lie behind the plates, the day and the
    // rewards.
    AddGlow(currentDay);
    SceneObject& glass = currentDay.AddChild("Glass");
    glass.Add<UIRect>(UIRect::Settings::Filling(-6));
    Kit::AddGlassPlate(glass, Kit::Gold, Corner, Side);
    // Leaves 12 free at the left, right and bottom and 78 at the top, where the day stands. For
    // that the plate is 24 narrower and 90 lower than the glass, and its center lies 33 below the
    // middle.
    Kit::AddPlate(
        glass, {.anchorMin{0}, .anchorMax{1}, .position{0, (Rim - Head) / 2}, .size{-2 * Rim, -Rim - Head}},
        Corner - Rim, ClaimablePlate);
    AddDay(currentDay, day, 36, Kit::Gold.text);
    // The same 33 below the middle as the plate's center: on a card 300 high the row is placed 183
    // down.
    auto& shown = addRewards(currentDay, ClaimableIcon, (place.size.y + Head - Rim) / 2);

    // The callback outlives this function. Its capture stays valid because it refers to the scene
    // object itself, not to a local copy.
    UIAnimDLFlip& flip = card.Add<UIAnimDLFlip>(
        {.faces{claimed, currentDay, nextDay}, .reveal = [&claimed] {
             ThrowSparks(claimed, {0, 0}, {.direction{0, 360}, .count = 12, .reach = 0.5f});
         }});
    return card.Add<WeeklyRewardDayView>({.flip = flip, .rewards = shown});
}

void WeeklyRewardDayView::Show(DailyCardState state) {
    const bool isCurrent = state == DailyCardState::CurrentClaimable;
    // CurrentLocked and Locked share the NextDay face, so a card locked by a missed day looks like
    // any later one.
    _settings.flip->SetFace(state == DailyCardState::Collected ? DLFace::Claimed
                            : isCurrent                        ? DLFace::CurrentDay
                                                               : DLFace::NextDay);
    if (isCurrent) Object().MoveToLast();  // so that no other card covers its glow
}

Task<> WeeklyRewardDayView::PlayClaimAsync(CancellationToken token) {
    return _settings.flip->FlipToAsync(DLFace::Claimed, std::move(token));
}

Task<> WeeklyRewardDayView::MultiplyRewards(int multiplier) {
    return _settings.rewards->AnimateMultiplyRewardsAsync(multiplier);
}

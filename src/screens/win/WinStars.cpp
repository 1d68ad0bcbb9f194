/*
 * Builds the three stars of the win screen and lets them drop in one at a time. AddWinStars puts
 * up a slot and a hidden star for each, and Appear brings one star down with sound, haptics and
 * sparks. Inject has to fill both players before the first Appear.
 */
#include "screens/win/WinStars.h"

#include "engine/container/Resolver.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "framework/haptics/HapticsEffectPlayer.h"
#include "screens/hud/Sparks.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"

constexpr float StarSeconds = 0.35f, StarFallScale = 2, StarTilt = 14;

// Indexed by the number of the star, so there must be an entry for each.
static const HapticEffect StarHaptics[] = {{.id = "star_first", .priority = 1, .track = "1"},
                                           {.id = "star_second", .priority = 1, .track = "2"},
                                           {.id = "star_third", .priority = 1, .track = "3"}};

struct Star {
    glm::vec2 at;  // from the middle
    float size, tilt;
};
static constexpr Star Stars[] = {
    {{-290, 330}, 330, StarTilt}, {{0, 430}, 470, 0}, {{290, 330}, 330, -StarTilt}};

// Returns the hidden star rather than its slot, since Appear changes only that: from opacity 0 and
// scale 2 to 1 and 1, as if it fell onto the slot.
static Ref<SceneObject> AddStar(SceneObject& root, const Star& star) {
    SceneObject& place = root.AddChild("Star");
    place.Add<UIRect>(Kit::Middle(glm::vec2(star.size), star.at));
    place.SetRotation(star.tilt);
    Kit::AddIcon(place, "win/star_slot", UIRect::Settings::Filling());
    SceneObject& earned = place.AddChild("Earned");
    earned.Add<UIRect>(UIRect::Settings::Filling());
    earned.Add<OpacityGroup>({.opacity = 0});
    earned.SetScale(StarFallScale);
    Kit::AddIcon(earned, "hud/star", UIRect::Settings::Filling());
    return earned;
}

WinStars& AddWinStars(SceneObject& screen) {
    SceneObject& group = screen.AddChild("Stars");
    group.Add<UIRect>(UIRect::Settings::Filling());
    WinStars::Settings settings;
    // Only the order of adding changes. Each star keeps its index, so number 1 is still the middle
    // one.
    for (std::size_t i : {0, 2, 1})
        settings.stars[i] = AddStar(group, Stars[i]);  // the middle one is drawn on top
    return group.Add<WinStars>(std::move(settings));
}

void WinStars::Inject(Resolver& from) {
    from.Fill(_audio);
    from.Fill(_haptics);
}

Task<> WinStars::Appear(int number, CancellationToken token) {
    _audio->PlaySound(AudioType::StarAppear);
    _haptics->Play(StarHaptics[number]);
    SceneObject& star = *_settings.stars.at(std::size_t(number));
    co_await Sequence::Create()
        .Append(FadeTo(*star.Find<OpacityGroup>(), 1, StarSeconds))
        .Join(ScaleTo(star, glm::vec2(1), StarSeconds).SetEase(Ease::InOutQuad))
        .Unscaled()
        .Wait(std::move(token));
    // Starts once the star has landed. Appear ends without waiting for the sparks.
    AddSparks(star, {.sprites{"particles/facet_1", "particles/facet_2"},
                     .duration = 0.1f,
                     .bursts{{.count = 6}},
                     .lifetime{0.4f, 0.7f},
                     .speed{3, 6},
                     .size{0.15f, 0.35f},
                     .spin{-200, 200},
                     .drag = 0.4f})
        .Play();
}

/*
 * Plays chest clips by name and keeps the timing of a presentation apart from them.
 * ChooseChestDriver picks or adds a driver for a chest, PlayDriverPhase runs one clip as a timed
 * step, and AddAnimatedChest builds a chest whose Animator holds a set of clips. Skeletal drivers
 * look up their Animator anew on each call, while the other kind holds a reference.
 */
#include "shelf/chests/RewardChestDrivers.h"

#include "engine/scene/SceneObject.h"
#include "rewards/views/ChestView.h"
#include "shelf/animation/Animator.h"

#include <algorithm>

// Lower bound for the waits, so a step of 0 or negative seconds still takes 0.02.
constexpr float MinSeconds = 0.02f;

bool RewardChestAnimatorDriver::HasRuntimeAnimatorController() const {
    return _animator && _animator->HasClips();
}

Task<> RewardChestAnimatorDriver::PlayNamed(std::string clip, float seconds) {
    if (clip.empty() || !HasRuntimeAnimatorController()) co_return;
    _animator->Play(clip);
    co_await UnscaledSeconds(std::max(seconds, MinSeconds), Token());
}

static Animator* FindArmature(SceneObject& top) {
    for (const ChestView* chest : top.FindAllBelow<ChestView>(true))
        if (auto* const armature = chest->Object().Find<Animator>()) return armature;
    return nullptr;
}

static void ActivateFromTheTop(SceneObject& object) {
    // The recursion comes before the activation, so objects are activated from the root down.
    if (object.Parent()) ActivateFromTheTop(*object.Parent());
    object.SetActive(true);
}

void RewardChestSkeletalDriver::EnsureArmatureActive() {
    ActivateFromTheTop(Object());
    if (Animator* const armature = FindArmature(Object())) ActivateFromTheTop(armature->Object());
}

Task<> RewardChestSkeletalDriver::PlayNamed(std::string clip, float seconds) {
    if (!clip.empty()) {
        EnsureArmatureActive();
        if (Animator* const armature = FindArmature(Object()))
            armature->Play(clip, clip.starts_with("idle_"));
    }
    // Waits even without a clip or an armature, unlike the other driver, which returns at once.
    co_await UnscaledSeconds(std::max(seconds, MinSeconds), Token());
}

IRewardChestAnimationDriver* ChooseChestDriver(SceneObject& overlay) {
    // Comes first, so a driver added below by an earlier call is reused instead of being added
    // again.
    if (auto* const skeletal = overlay.FindBelow<RewardChestSkeletalDriver>(true)) return skeletal;
    if (Animator* const armature = FindArmature(overlay))
        return &armature->Object().Add<RewardChestSkeletalDriver>();
    const auto drivers = overlay.FindAllBelow<RewardChestAnimatorDriver>(true);
    const auto ready =
        std::ranges::find_if(drivers, &RewardChestAnimatorDriver::HasRuntimeAnimatorController);
    if (ready != drivers.end()) return *ready;
    // Reached when no driver has clips; as long as that holds, its PlayNamed finishes without
    // playing.
    return drivers.empty() ? nullptr : drivers.front();
}

Task<> PlayDriverPhase(Ref<IRewardChestAnimationDriver> driver, std::string clip, float seconds,
                       CancellationToken token) {
    seconds = std::max(seconds, MinSeconds);
    // Not awaited, because the step's length comes from the wait below. That wait also takes the
    // caller's token, while the driver waits on its own.
    if (driver) driver->PlayNamed(std::move(clip), seconds).Forget();
    co_await UnscaledSeconds(seconds, std::move(token));
}

SceneObject& AddAnimatedChest(SceneObject& parent, std::string_view kind, UIRect::Settings place) {
    using What = AnimationTrack::What;
    // The parts of an open chest replace those of a closed one at this time.
    const auto open = [](float at, std::vector<AnimationTrack> more) {
        // With at = 0.16 these parts are inactive at 0 and active from 0.16, and the lid is the
        // reverse. With at = 0 both keys hold the same value, so the chest is open from the start.
        for (const char* part : {"lid_open", "inside", "treasure"})
            more.push_back({part, What::Active, {{0, at > 0 ? 0.0f : 1.0f}, {at, 1}}});
        more.push_back({"lid", What::Active, {{0, at > 0 ? 1.0f : 0.0f}, {at, 0}}});
        return more;
    };
    constexpr glm::vec2 Squat{1.08f, 0.92f}, Stretched{0.97f, 1.05f}, Full{1, 1};
    SceneObject& chest = AddChestView(parent, kind, place).Object();
    // The appear clip ends at 0.45, the default appearAnimationDuration. In the burst the lid is
    // squeezed to 0.35 of its height by 0.16, just when lid_open replaces it at that same scale,
    // so the exchange does not jump; changing one of these times or scales means changing the
    // others.
    chest.Add<Animator>(
        {.clips = {
             {.name = "appear_level",
              .tracks =
                  {{"", What::Scale, {{0, 0}, {0.25f, 1.08f, Ease::OutQuad}, {0.45f, 1, Ease::InOutSine}}}}},
             {.name = "idle_closed_level",
              .tracks =
                  {{"", What::Scale, {{0, 1}, {0.6f, 1.03f, Ease::InOutSine}, {1.2f, 1, Ease::InOutSine}}}}},
             {.name = "burst_open_level",
              .tracks =
                  open(0.16f, {{"",
                                What::Scale,
                                {{0, Full},
                                 {0.1f, Squat, Ease::OutQuad},
                                 {0.22f, Stretched, Ease::OutQuad},
                                 {0.5f, Full, Ease::OutBack}}},
                               {"lid", What::Scale, {{0.1f, Full}, {0.16f, {1, 0.35f}, Ease::InQuad}}},
                               {"lid_open", What::Scale, {{0.16f, {1, 0.35f}}, {0.22f, Full, Ease::OutBack}}},
                               {"lock", What::Active, {{0, 1}, {0.1f, 0}}}})},
             {.name = "idle_open_level",
              .tracks = open(0, {{"treasure",
                                  What::Scale,
                                  {{0, 1}, {0.5f, 1.03f, Ease::InOutSine}, {1, 1, Ease::InOutSine}}},
                                 {"lock", What::Active, {{0, 0}}}})},
         }});
    return chest;
}

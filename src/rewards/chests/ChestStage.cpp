/*
 * Builds the full-screen scene in which a chest opens and animates it in separate awaitable steps
 * that the caller strings together. AddChestStage creates the parts and hands references to the
 * component, whose methods then move, scale and fade those same parts. Each step starts from what
 * the last one left behind, such as the chest's scale or the glow's opacity, so the order matters:
 * fade in, bring or fly in the chest, burst it open, throw out the rewards, then hide or fade the
 * chest. The tweens run unscaled and so don't follow the game's time scale.
 */
#include "rewards/chests/ChestStage.h"

#include "engine/container/Resolver.h"
#include "engine/device/Input.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "framework/haptics/HapticsEffectPlayer.h"
#include "rewards/chests/FanLayout.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>
#include <cmath>

constexpr Color RaysColor{1, 1, 1, 0.2f}, BeamColor = Rgb(0xFFF6D6);
constexpr Color OuterGlow = Rgb(0xFFDF8C, 0.44f), InnerGlow = Rgb(0xFFF3C4), FlashColor = Rgb(0xFFF8E0),
                ShadowColor = Rgb(0x14173F, 0.4f);
constexpr float ChestSize = 640, ChestY = -260, GlowY = -100, RaysY = 50, RewardsY = 170;
// The rim lies 118/256 of the chest's height below its top edge: -260 + 320 - 295 = -235 from the
// middle of the stage. FootY is 320 - 565 = -245, but counted from the chest, because the shadow
// is a child of the chest's place.
constexpr float RimY = ChestY + ChestSize / 2 - ChestSize * 118 / 256;
constexpr float FootY = ChestSize / 2 - ChestSize * 226 / 256;  // from the chest's middle

constexpr float FadeSeconds = 0.2f, AppearSeconds = 0.3f, HideSeconds = 0.3f, HintSeconds = 0.2f;
constexpr float ClosedScale = 0.78f, OpenedScale = 1, OpenedSeconds = 0.25f, OpenDelay = 0.1f;
constexpr int Hops = 2;
constexpr float HopScale = 0.12f, HopSeconds = 0.18f, HopInterval = 0.12f, Escalation = 0.8f, Growth = 0.04f;
constexpr float HopHeight = 30, RockDegrees = 4, PauseBeforeOpening = 0.08f;

constexpr float FlightSeconds = 0.55f, FlightScale = 0.4f;
// Where a chest without a place comes from: this part of the height above the lower edge.
constexpr float FromBelow = 0.07f, MinFromBelow = 32, MaxFromBelow = 140;
constexpr float ShakeSeconds = 0.35f, ShakeStrength = 14;
constexpr float JumpSeconds = 0.4f, JumpInterval = 0.08f, JumpScale = 0.2f;
constexpr float SwellScale = 1.25f, SwellSeconds = 0.25f, WobbleDegrees = 10;
constexpr int WobblesASecond = 32;

// The three standing kinds have shares that add up to 1, so together they make up look.count. A
// token comes on top: a count of 30 gives 9 sparks, 9 facets and 12 stars, plus 9 tokens.
void ThrowSparks(SceneObject& view, glm::vec2 from, const SparksLook& look) {
    SceneObject& sparks = view.AddChild("Sparks");
    sparks.Add<UIRect>(Kit::Middle({0, 0}, from));
    // Sizes, speeds and box shapes of the particles are given in world units, and this scale
    // brings them to the art units of the canvas.
    sparks.SetScale(ArtUnitsPerWorldUnit);
    const auto add = [&](std::vector<Sprite> sprites, float share, Range size, Gradient colors) {
        sparks.AddChild("Kind").Add<ParticleSystem>(
            {.sprites = std::move(sprites),
             .duration = 0.1f,
             .bursts = {{.count = int(std::lround(share * float(look.count)))}},
             .direction = look.direction,
             .lifetime{1.8f, 3.5f},
             .speed{8 * look.reach, 23 * look.reach},
             .size = size,
             .rotation{0, 360},
             .spin{-90, 90},
             .gravity{0, -1},
             .drag = 0.97f,
             .startColor = std::move(colors),
             .colorOverLife = Gradient::FadeOut(),
             .sizeOverLife = AnimationCurve{{{0, 0.3f, 0, 6}, {0.12f, 1, 0, 0}, {1, 0.85f, 0, 0}}},
             .layer = SortingLayer::OnCanvas});
    };
    add({"particles/spark"}, 0.3f, {0.2f, 0.36f}, Rgb(0xFFF3C4));
    // Two keys at the same position make a hard step, so the facets come in three pure colours,
    // with no blends between them.
    add({"particles/facet_1", "particles/facet_2", "particles/facet_3"}, 0.3f, {0.24f, 0.36f},
        Gradient{
            {{0.5f, Rgb(0xFFC634)}, {0.5f, Rgb(0x4FD8F0)}, {0.75f, Rgb(0x4FD8F0)}, {0.75f, Rgb(0xFF84B2)}}});
    add({"particles/star"}, 0.4f, {0.3f, 0.48f}, Gradient{{{0, Rgb(0xFFD24A)}, {1, Rgb(0xFFE98A)}}});
    if (look.token) add({look.token}, 0.3f, {0.45f, 0.75f}, White);
}

// The lasting sparkle above an open chest.
static ParticleSystem& AddGlitter(SceneObject& air) {
    SceneObject& glitter = air.AddChild("Glitter");
    glitter.Add<UIRect>(Kit::Middle({0, 0}, {0, RimY}));
    glitter.SetScale(ArtUnitsPerWorldUnit);
    // Stays idle until PlayBurst starts it, then loops until DimLight stops it.
    return glitter.Add<ParticleSystem>(
        {.sprites = {"particles/spark", "particles/spark", "particles/star"},
         .playOnEnable = false,
         .looping = true,
         .rate = 7,
         .shape = ParticleSystem::Shape::Box,
         .shapeSize{1.8f, 0.2f},
         .direction{70, 110},
         .lifetime{1.5f, 2.5f},
         .speed{0.6f, 1.8f},
         .size{0.12f, 0.26f},
         .rotation{0, 360},
         .startColor = Gradient{{{0, Rgb(0xFFD24A)}, {1, Rgb(0xFFF3C4)}}},
         .colorOverLife = Gradient{{{0, WithAlpha(White, 0)}, {0.2f, White}, {1, WithAlpha(White, 0)}}},
         .layer = SortingLayer::OnCanvas});
}

// Children are drawn in the order in which they are added, so moving a block here changes what
// covers what. The component comes last because its settings need references to all the parts.
ChestStage& AddChestStage(SceneObject& view, ChestStage::Haptics haptics) {
    view.Add<UIRect>(UIRect::Settings::Filling());
    ChestStage::Settings stage{.haptics = haptics};
    SceneObject& background = view.AddChild("Background");
    background.Add<UIRect>(UIRect::Settings::Filling());
    stage.background = background.Add<OpacityGroup>({.opacity = 0});
    Kit::AddDim(background, 1);
    stage.rays = Kit::AddTurningRays(background, Kit::Middle({2300, 2300}, {0, RaysY}), RaysColor);
    stage.outerGlow = Kit::AddIcon(background, "home/glow", Kit::Middle({1180, 1180}, {0, GlowY}), OuterGlow);
    // Not a child of the background, so FadeIn and FadeOut leave it alone. It starts invisible;
    // Hop, FlyIn and PlayBurst light it and DimLight puts it out.
    stage.glow =
        Kit::AddIcon(view, "home/glow", Kit::Middle({760, 760}, {0, GlowY}), WithAlpha(InnerGlow, 0));
    SceneObject& chest = view.AddChild("ChestPlace");
    stage.chestPlace = chest.Add<UIRect>(Kit::Middle({ChestSize, ChestSize}, {0, ChestY}));
    chest.Add<OpacityGroup>();
    // As a child of the chest's place, the shadow moves, scales and fades with the chest.
    stage.shadow =
        Kit::AddIcon(chest, "chests/shadow", Kit::Middle({560, 120}, {0, FootY}), ShadowColor)->Object();
    // The beam shines out of the open chest, so it is drawn above the lid and the contents.
    stage.beam = Kit::AddIcon(view, "chests/beam", {.pivot{0.5f, 0}, .position{0, RimY}, .size{620, 1150}},
                              WithAlpha(BeamColor, 0));
    SceneObject& air = view.AddChild("Air");
    air.Add<UIRect>(UIRect::Settings::Filling());
    stage.air = air;
    stage.glitter = AddGlitter(air);
    SceneObject& rewards = view.AddChild("Rewards");
    rewards.Add<FanLayout>({.rect = Kit::Middle({1000, 600}, {0, RewardsY})});
    stage.rewards = rewards.Add<RewardCollectionContainer>();
    stage.hint = Kit::AddText(view, "tap_to_claim", Kit::Title.In(White),
                              Kit::Middle({900, 100}, {0, ChestStage::HintY}));
    stage.hint->Object().SetActive(false);
    Kit::Breathes(stage.hint->Object());
    SceneObject& flash = view.AddChild("Flash");
    flash.Add<UIRect>(UIRect::Settings::Filling());
    // Covers the whole stage even while invisible, so it must let touches through to what lies
    // below.
    stage.flash = flash.Add<Image>({.tint = WithAlpha(FlashColor, 0), .catchesTouches = false});
    return view.Add<ChestStage>(std::move(stage));
}

void ChestStage::Inject(Resolver& from) {
    from.Fill(_haptics);
}

// Call this before FlyIn, which takes the position set here as the place to land. A token that is
// set also makes PlayBurst throw its sparks in all directions from the prize instead of upwards
// from the rim. The inner glow is moved but keeps its own colour.
void ChestStage::ShineAround(float y, Sprite token, Color light) {
    _token = token;
    _settings.beam->Object().SetActive(false);
    _settings.shadow->SetActive(false);
    for (const auto& part : {_settings.rays, _settings.outerGlow, _settings.glow})
        part->Object().Find<UIRect>()->SetPosition({0, y});
    // The rays become stronger than for a chest: 0.2 * 1.5 gives an alpha of 0.3.
    _settings.rays->SetTint(WithAlpha(light, RaysColor.a * 1.5f));
    _settings.outerGlow->SetTint(WithAlpha(light, OuterGlow.a));
    _settings.chestPlace->SetPosition({0, y});
    _settings.glitter->Object().Find<UIRect>()->SetPosition({0, y});
    _settings.glitter->Configure([](ParticleSystem::Settings& glitter) {
        glitter.shape = ParticleSystem::Shape::Ring;
        glitter.shapeSize = {2.2f, 0};
        glitter.direction = {0, 360};
    });
}

Task<> ChestStage::FadeIn(CancellationToken token) {
    co_await FadeTo(*_settings.background, 1, FadeSeconds).Unscaled().Wait(token);
}

Task<> ChestStage::FadeOut(CancellationToken token) {
    co_await FadeTo(*_settings.background, 0, FadeSeconds).Unscaled().Wait(token);
}

Task<> ChestStage::BringChest(CancellationToken token) {
    SceneObject& chest = ChestPlace();
    chest.SetScale(0);
    co_await ScaleTo(chest, glm::vec2(ClosedScale), AppearSeconds)
        .SetEase(Ease(Ease::OutBack, 1))
        .Unscaled()
        .Wait(token);
    // The chest's view must already be below the chest's place, or its animation isn't found.
    // Without an animation the chest still hops, and BurstOpen simply skips the parts that need
    // one.
    auto* const opening = chest.FindBelow<IChestOpenAnimation>();
    if (opening) opening->AttachInnerGlow(_settings.glow->Object());
    if (!opening || !opening->PlaysAnticipation()) co_await Hop(token);
}

// Squash, hop, land: each time a little higher and with a stronger glow.
Task<> ChestStage::Hop(CancellationToken token) {
    SceneObject& chest = ChestPlace();
    UIRect& place = *_settings.chestPlace;
    // Each hop returns to this position, so it is read once, before anything moves.
    const glm::vec2 ground = place.Position();
    const Sequence hops = Sequence::Create();
    float at = 0;
    for (int i = 0; i < Hops; ++i) {
        // The first hop has more = 1, size = 0.78 and s = 0.12: it squashes to 1.12 by 0.91 of its
        // size and rises by 30. The second has more = 1.8, so it rises by 54 and rocks 7.2 degrees
        // to the other side.
        const float more = 1 + Escalation * float(i), size = ClosedScale * (1 + Growth * float(i)),
                    s = HopScale * more;
        const auto scale = [&](float x, float y, float seconds, Ease ease) {
            return ScaleTo(chest, size * glm::vec2(x, y), seconds).SetEase(ease);
        };
        // A hop is split into 40% squash, 35% rise and 25% fall. For the first one that means
        // leaving the ground at 0.072 seconds, turning at 0.135 and landing at 0.18.
        const float up = at + 0.4f * HopSeconds, down = at + 0.75f * HopSeconds;
        hops.InsertCall(at, [this] { _haptics->Play(_settings.haptics.hop); });
        hops.Insert(at, scale(1 + s, 1 - 0.75f * s, 0.4f * HopSeconds, Ease::InQuad));
        hops.Insert(up, scale(1 - 0.5f * s, 1 + s, 0.35f * HopSeconds, Ease::OutQuad));
        hops.Insert(up, MoveTo(place, ground + glm::vec2(0, HopHeight * more), 0.35f * HopSeconds));
        hops.Insert(up, RotateTo(chest, RockDegrees * more * (i % 2 ? -1.0f : 1.0f), 0.35f * HopSeconds));
        hops.Insert(down, MoveTo(place, ground, 0.25f * HopSeconds).SetEase(Ease::InQuad));
        // Lands at the size from which the next hop starts, 0.78 * 1.04 = 0.8112 after the first,
        // so the scale doesn't jump between hops.
        hops.Insert(down,
                    ScaleTo(chest, glm::vec2(ClosedScale * (1 + Growth * float(i + 1))), 0.25f * HopSeconds));
        hops.Insert(down, RotateTo(chest, 0, 0.25f * HopSeconds));
        hops.Insert(at, FadeTo(*_settings.glow, 0.1f * float(i + 1), 0.75f * HopSeconds));
        // The breaks get shorter: the second hop starts at 0.18 + 0.12 = 0.3 seconds, and a third
        // would follow its landing after only 0.096.
        at += HopSeconds + std::pow(0.8f, float(i)) * HopInterval;
    }
    co_await hops.AppendPause(PauseBeforeOpening).Unscaled().Wait(token);
}

Task<> ChestStage::BurstOpen(CancellationToken token) {
    auto* const chest = ChestPlace().FindBelow<IChestOpenAnimation>();
    // The chest braces itself before any light, vibration or spark, so that these coincide with
    // the opening.
    if (chest) co_await chest->Brace(token);
    // The beam takes the chest's index and thereby slips behind it, for chests that don't want the
    // beam in front.
    if (chest && !chest->BeamAboveChest())
        _settings.beam->Object().SetSiblingIndex(ChestPlace().SiblingIndex());
    _haptics->Play(_settings.haptics.open);
    PlayBurst();
    // Not awaited, so the chest grows while its own animation opens it. After BringChest it grows
    // from the closed size; after FlyIn it is already at full size.
    ScaleTo(ChestPlace(), glm::vec2(OpenedScale), OpenedSeconds).SetEase(Ease::OutBack).Unscaled();
    if (chest) co_await chest->Open(token);
    co_await UnscaledSeconds(OpenDelay, token);
}

void ChestStage::PlayBurst() {
    // The three sequences run side by side and nobody waits for them. An appended step starts when
    // the longest joined one has ended, so the glow flares within 0.08 seconds but only sinks to
    // 0.4 after 0.35. Glow and beam then stay lit until DimLight.
    SceneObject& glow = _settings.glow->Object();
    Sequence::Create()
        .Append(FadeTo(*_settings.glow, 0.8f, 0.08f))
        .Join(ScaleTo(glow, glm::vec2(1.4f), 0.35f).SetEase(Ease::OutCubic))
        .Append(FadeTo(*_settings.glow, 0.4f, 0.35f))
        .Unscaled();
    SceneObject& beam = _settings.beam->Object();
    // The beam's pivot is at its lower edge, so from a height of zero it shoots up out of the rim.
    beam.SetScale({0.5f, 0});
    Sequence::Create()
        .Append(FadeTo(*_settings.beam, 0.85f, 0.1f))
        .Join(ScaleTo(beam, glm::vec2(1), 0.28f).SetEase(Ease::OutCubic))
        .Append(FadeTo(*_settings.beam, 0.45f, 0.4f))
        .Unscaled();
    Sequence::Create()
        .Append(FadeTo(*_settings.flash, 0.3f, 0.07f))
        .Append(FadeTo(*_settings.flash, 0, 0.25f))
        .Unscaled();
    _settings.glitter->Play();
    if (_token)
        ThrowSparks(*_settings.air, _settings.chestPlace->Position(),
                    {.direction{0, 360}, .count = 30, .token = _token});
    else
        ThrowSparks(*_settings.air, {0, RimY});
}

Task<> ChestStage::FlyIn(std::optional<glm::vec2> from, CancellationToken token) {
    UIRect& place = *_settings.chestPlace;
    // The place to land must be read before the chest is moved to its start.
    const glm::vec2 rest = place.Position();
    const float height = Object().Find<UIRect>()->Size().y;
    // Measured from the middle of the stage, hence minus half the height. A height of 1920 gives
    // 134.4 - 960 = -825.6; at 2400 the upper limit applies, which gives 140 - 1200 = -1060.
    const glm::vec2 below(0, std::clamp(FromBelow * height, MinFromBelow, MaxFromBelow) - height / 2);
    place.SetPosition(from ? Object().ToLocal(*from) : below);
    ChestPlace().SetScale(FlightScale);
    auto& look = *ChestPlace().Find<OpacityGroup>();
    look.SetOpacity(0);
    // Both fades last as long as the flight, so waiting for the flight alone is enough.
    FadeTo(look, 1, FlightSeconds).Unscaled();
    FadeTo(*_settings.glow, 0.3f, FlightSeconds).Unscaled();
    co_await Sequence::Create()
        .Append(MoveTo(place, rest, FlightSeconds).SetEase(Ease::OutCubic))
        .Join(ScaleTo(ChestPlace(), glm::vec2(1), FlightSeconds).SetEase(Ease::OutCubic))
        .Unscaled()
        .Wait(token);
}

Task<> ChestStage::Shake(CancellationToken token) {
    UIRect& place = *_settings.chestPlace;
    // The callbacks hold a reference to the place, so the tween is linked to it and doesn't
    // outlive it.
    co_await Tween::Shake([&place] { return place.Position(); },
                          [&place](glm::vec2 at) { place.SetPosition(at); }, glm::vec2(ShakeStrength),
                          ShakeSeconds)
        .Unscaled()
        .LinkTo(place)
        .Wait(token);
}

Task<> ChestStage::ThrowOut(Rewards rewards, RewardStyle style, float size, CancellationToken token) {
    ThrownRewards().Show(rewards, style, {.size = size});
    const auto views = ThrownRewards().Views();
    const Sequence jumps = Sequence::Create();
    const auto& fan = *ThrownRewards().Object().Find<FanLayout>();
    // The chest's position as seen from the middle of the fan: -260 - 170 = -430 with the default
    // heights.
    const glm::vec2 chest = _settings.chestPlace->Position() - fan.Position();
    for (std::size_t i = 0; i < views.size(); ++i) {
        SceneObject& view = views[i]->Object();
        UIRect& rect = *view.Find<UIRect>();
        // FanLayout already shifts each child to its slot, so {0, 0} means the slot itself and the
        // start is the chest minus the slot. A single reward has its slot at 150 and starts at
        // -430 - 150 = -580. This needs the fan to have as many children as there are views.
        rect.SetPosition(chest - fan.SlotOf(int(i), int(views.size())));
        // Hidden until its turn; the tween then starts at JumpScale. Three rewards start at 0,
        // 0.08 and 0.16 seconds, and the last lands at 0.56.
        view.SetScale(0);
        const float at = JumpInterval * float(i);
        const auto appear = [&view](float part) { view.SetScale(JumpScale + (1 - JumpScale) * part); };
        jumps.InsertCall(at, [this] { _haptics->Play(_settings.haptics.reward); });
        jumps.Insert(at, MoveTo(rect, {0, 0}, JumpSeconds).SetEase(Ease::OutCubic));
        jumps.Insert(at, Tween::Between(0, 1, JumpSeconds, appear).SetEase(Ease::OutBack).LinkTo(view));
    }
    co_await jumps.Unscaled().Wait(token);
}

Task<> ChestStage::SwellRewards(CancellationToken token) {
    // All rewards swell and wobble at once. They keep the swollen scale afterwards.
    const Sequence swelling = Sequence::Create();
    for (const auto& reward : ThrownRewards().Views()) {
        SceneObject& view = reward->Object();
        swelling.Join(ScaleTo(view, glm::vec2(SwellScale), SwellSeconds).SetEase(Ease::InBack))
            .Join(Tween::Shake([&view] { return view.Rotation(); },
                               [&view](float degrees) { view.SetRotation(degrees); }, WobbleDegrees,
                               SwellSeconds, WobblesASecond, 90, false)
                      .LinkTo(view));
    }
    co_await swelling.Unscaled().Wait(token);
    _haptics->Play(_settings.haptics.burst);
}

void ChestStage::DimLight() {
    _settings.glitter->Stop();
    // Not awaited, so callers can let the chest vanish at the same time.
    for (const auto& light : {_settings.glow, _settings.beam}) FadeTo(*light, 0, HideSeconds).Unscaled();
}

Task<> ChestStage::HideChest(CancellationToken token) {
    DimLight();
    co_await ScaleTo(ChestPlace(), glm::vec2(0), HideSeconds).SetEase(Ease::InBack).Unscaled().Wait(token);
}

Task<> ChestStage::FadeChest(CancellationToken token) {
    // The chest is gone after 0.2 seconds, while the lights take 0.3. The opacity stays at 0 until
    // FlyIn raises it; BringChest only sets the scale.
    DimLight();
    co_await FadeTo(*ChestPlace().Find<OpacityGroup>(), 0, FadeSeconds).Unscaled().Wait(token);
}

Task<> ChestStage::WaitForTap(std::string term, CancellationToken token) {
    SceneObject& hint = _settings.hint->Object();
    Kit::SetTerm(hint, std::move(term));
    hint.SetActive(true);
    _settings.hint->SetOpacity(0);
    FadeTo(*_settings.hint, 1, HintSeconds).Unscaled();
    // Hides the hint however the wait ends, also when it is cancelled. The reference is checked
    // because the hint may be destroyed first.
    struct End {
        Ref<SceneObject> hint;
        ~End() {
            if (hint) hint->SetActive(false);
        }
    };
    const End end{hint};
    // Only the topmost stage takes taps.
    const auto isTapped = [this] {
        return std::ranges::any_of(Input::Get().Touches(),
                                   [](const Touch& touch) { return touch.phase == TouchPhase::Began; }) &&
               Scenes::Get().FindAll<ChestStage>().back() == this;
    };
    // Skips the current frame, so that a touch which began in it, such as the one that led here,
    // doesn't count as the tap.
    co_await NextFrame(token);
    co_await Until(isTapped, token);
}

/*
 * Animates the three booster tools on the board: a magnet that draws balls in, a hook that carries
 * one ball, and a blaster that fires a ray. OnCreate builds a tool's parts, then coroutines (Pull,
 * Fetch, or Charge followed by Shoot) play the steps and destroy the object at the end. Their
 * waits take the object's token, so a tool that is destroyed early doesn't go on with its steps.
 * Magnet and hook share each BallInFlight with other code: they move its ball towards a target
 * that may shift, then call Land. The ball can vanish during a wait, so it is looked up again
 * afterwards.
 */
#include "boosters/BoosterEffects.h"

#include "board-views/BallLayerController.h"
#include "board-views/BallView.h"
#include "board-views/BoardOrder.h"
#include "board-views/ColorUtilities.h"
#include "core-play/drag/BallInFlight.h"
#include "engine/container/Resolver.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TrailRenderer.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/sound/Sounds.h"
#include "sound/SoundSettings.h"
#include "ui-framework/kit/Tones.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>

// Lengths in cells, times in seconds.
constexpr int ToolOrder = BoardOrder::Effects + 20;
// Strength of the back easings, with which tools swell past full size on arrival and before they
// shrink away.
constexpr float Overshoot = 1.6f;

// Works in world space, so the object's parent doesn't matter. The lambdas hold a plain reference,
// hence the link, which ends the tween with the object.
static Tween GlideTo(SceneObject& object, glm::vec2 place, float seconds) {
    return Tween::To([&object] { return glm::vec2(object.WorldPosition()); },
                     [&object](glm::vec2 at) { object.SetWorldPosition(at); }, place, seconds)
        .LinkTo(object);
}

// Brings a ball over its cell, alone or with the claws that hold it. Players may drag the piece meanwhile.
static Tween Deliver(std::shared_ptr<BallInFlight> flight, SceneObject& carrier, float seconds) {
    const glm::vec2 start(carrier.WorldPosition());
    // Keeps the carrier's offset from the ball's visual middle, so that the middle and not the
    // carrier's origin reaches the target. A carrier at (2, 5) with the ball's middle at (2, 4.9)
    // has a grip of (0, 0.1) and ends at (4, 1.1) for the target (4, 1).
    const glm::vec2 grip = start - BallLayerController::BallVisualCenter(*flight->Ball());
    // Mixes from the fixed start to the target of the moment, so the path bends after a dragged
    // piece and still ends on it. The lambda's copy of the pointer keeps the flight alive as long
    // as the tween.
    return Tween::Between(0, 1, seconds,
                          [=, &carrier](float way) {
                              // Without its ball the carrier stays where it is until the time is
                              // up.
                              if (flight->Ball())
                                  carrier.SetWorldPosition(glm::mix(start, flight->Target() + grip, way));
                          })
        .LinkTo(carrier);
}

// A ring that spreads while the tool springs up.
static void AddArrival(SceneObject& tool, Color color) {
    // The ring has no speed, as it spreads by growing alone, and it is drawn one step behind the
    // tool.
    tool.AddChild("Arrival").Add<ParticleSystem>({.sprites = {"particles/ring"},
                                                  .bursts = {{}},
                                                  .followsObject = true,
                                                  .lifetime = 0.45f,
                                                  .speed = 0,
                                                  .size = 2.2f,
                                                  .startColor = color,
                                                  .colorOverLife = Gradient::FadeOut(0.3f),
                                                  .sizeOverLife = {{{0, 0.25f, 3, 3}, {1, 1, 0, 0}}},
                                                  .order = ToolOrder - 1});
}

// --- Magnet

constexpr glm::vec2 Hover{0, 0.55f};
constexpr float MagnetScale = 1.2f;
constexpr float MagnetInSeconds = 0.35f, MagnetOutSeconds = 0.25f;
constexpr float TrembleWay = 0.03f, TrembleSeconds = 0.25f;
constexpr int TrembleSwings = 30;
// Must stay above WobbleSeconds, which Fly subtracts. At 0.75 the first wobble begins at 0.55,
// after the magnet has grown in 0.35.
constexpr float FirstBallAfter = 0.75f, NextBallAfter = 0.15f;
constexpr float WobbleWay = 0.05f, WobbleSeconds = 0.2f;
constexpr int WobbleSwings = 25;
constexpr float FlightSeconds = 0.5f;

// The object carries the place and the fixed scale, while the body below it grows and trembles.
// The two can thus be animated at the same time without disturbing each other or the particles.
void MagnetView::OnCreate() {
    Object().SetWorldPosition(_settings.cell);
    Object().SetScale(MagnetScale);
    _body = Object().AddChild("Body");
    _body->Add<SpriteRenderer>({.sprite = "boosters/magnet", .order = ToolOrder});
    _body->SetScale(0.0f);
    // Particles are drawn to the magnet's poles, which point down.
    SceneObject& field = Object().AddChild("Field");
    field.SetPosition(glm::vec2(0, -0.35f));
    // Negative speeds send the sparks inwards from the ring. They don't play by themselves, as
    // Pull starts them once the magnet has grown.
    field.Add<ParticleSystem>({.sprites = {"particles/spark"},
                               .playOnEnable = false,
                               .looping = true,
                               .rate = 26,
                               .shape = ParticleSystem::Shape::Ring,
                               .shapeSize = {0.75f, 0},
                               .lifetime = {0.3f, 0.45f},
                               .speed = {-1.9f, -1.3f},
                               .size = {0.14f, 0.3f},
                               .startColor = _settings.glow,
                               .colorOverLife = Gradient::FadeOut(0.5f),
                               .order = ToolOrder - 1});
}

float MagnetView::LaunchSeconds(std::size_t ball) {
    // Ball 0 leaves after 0.75 seconds, ball 2 after 1.05.
    return FirstBallAfter + NextBallAfter * float(ball);
}

Task<> MagnetView::Pull(BoosterTargets::Balls balls) {
    // Keeps weak pointers, as a flight only ends when nothing holds it any more.
    const std::vector<std::weak_ptr<BallInFlight>> underWay(balls.begin(), balls.end());
    const auto haveAllLanded = [&] {
        // True for an empty list, so a magnet without balls appears and leaves again.
        return std::ranges::all_of(underWay, &std::weak_ptr<BallInFlight>::expired);
    };
    // All flights start now, each with its own delay, and none is awaited. Moving the pointers out
    // matters: one kept here would stop its flight from ever counting as landed.
    for (std::size_t i = 0; i < balls.size(); ++i) Fly(std::move(balls[i]), LaunchSeconds(i)).Forget();
    balls.clear();

    SceneObject& body = *_body;
    const auto field = Object().FindBelow<ParticleSystem>();
    // Not awaited, as it runs beside the growth and takes equally long.
    GlideTo(Object(), _settings.cell + Hover, MagnetInSeconds).SetEase(Ease::OutCubic);
    const Tween growing =
        ScaleTo(body, glm::vec2(1), MagnetInSeconds).SetEase(Ease(Ease::OutBack, Overshoot));
    co_await growing.Wait(Token());
    field->Play();
    // Loops without end, so it has to be killed before the magnet leaves.
    const Tween trembling = Tween::Shake([&body] { return glm::vec2(body.Position()); },
                                         [&body](glm::vec2 place) { body.SetPosition(place); },
                                         glm::vec2(TrembleWay), TrembleSeconds, TrembleSwings, 90, false)
                                .SetLoops(Tween::Endless)
                                .LinkTo(body);
    // A dismissal ends the pull early, but the balls under way still have to land before the
    // object may go.
    co_await Until([&] { return _isDismissed || haveAllLanded(); }, Token());
    trembling.Kill();
    field->Stop();
    GlideTo(Object(), _settings.cell, MagnetOutSeconds).SetEase(Ease::InCubic);
    co_await ScaleTo(body, glm::vec2(0), MagnetOutSeconds)
        .SetEase(Ease(Ease::InBack, Overshoot))
        .Wait(Token());
    co_await Until(haveAllLanded, Token());  // the flights would end with this object
    Object().Destroy();
}

Task<> MagnetView::Fly(std::shared_ptr<BallInFlight> flight, float delay) {
    // The wobble is part of the delay: ball 1 has a delay of 0.9, wobbles from 0.7 to 0.9 and
    // arrives at 1.4.
    co_await Seconds(delay - WobbleSeconds, Token());
    // Returning lets go of the flight, so Pull no longer waits for a ball that is gone.
    if (!flight->Ball()) co_return;
    SceneObject& object = flight->Ball()->Object();
    Tween::Shake([&object] { return glm::vec2(object.Position()); },
                 [&object](glm::vec2 place) { object.SetPosition(place); }, glm::vec2(WobbleWay),
                 WobbleSeconds, WobbleSwings)
        .LinkTo(object);
    co_await Seconds(WobbleSeconds, Token());
    // Checked again, as the ball may have vanished during the wobble.
    if (!flight->Ball()) co_return;

    BallView& ball = *flight->Ball();
    ball.SetOrder(BoardOrder::SwallowedBall);
    const Color color = ColorUtilities::GetElementTones(ball.GetColor()).base;
    ball.HighlightTransform().AddChild("Trail").Add<TrailRenderer>({.seconds = 0.25f,
                                                                    .width = 0.18f,
                                                                    .tint = WithAlpha(color, 0.85f),
                                                                    .order = BoardOrder::SwallowedBall - 1});
    // The ball is its own carrier here.
    co_await Deliver(flight, object, FlightSeconds).Wait(Token());
    // The pointer is released right after this, which is what Pull watches for.
    flight->Land();
}

// --- Hook

constexpr float HookHeight = 1.6f;
constexpr float HookInSeconds = 0.3f, HookOutSeconds = 0.3f, ClawSeconds = 0.3f;
constexpr float DescendSpeed = 6, CarrySpeed = 10, RiseSpeed = 4;  // cells per second
// Limits in seconds for a move of the hook, whatever its distance.
constexpr float ShortestMove = 0.1f, LongestMove = 1.2f;
constexpr glm::vec2 Axle{0.125f, 0.51f};  // of the right claw, from the ball's middle
constexpr float HeadUp = 0.06f;
// Degrees for the right claw; the left one mirrors them.
constexpr float OpenClaws = 22, ClosedClaws = -15;
constexpr int RopePieces = 12;

// Sets neither place nor scale of the hook itself, as Fetch does that once it knows the ball. The
// added orders put the claws over the rope and the head over both.
void HookView::OnCreate() {
    const auto add = [this](const char* sprite, glm::vec2 place, int order) -> SceneObject& {
        SceneObject& part = Object().AddChild(sprite);
        part.SetPosition(place);
        part.Add<SpriteRenderer>({.sprite = sprite, .order = ToolOrder + order});
        return part;
    };
    const glm::vec2 head(0, Axle.y + HeadUp);
    // The pieces follow at steps of one cell, from 0.7 to 11.7 above the head, so the rope runs
    // far up from the hook.
    for (int i = 0; i < RopePieces; ++i) add("boosters/hook_rope", head + glm::vec2(0, 0.7f + float(i)), 0);
    _left = add("boosters/hook_claw_left", {-Axle.x, Axle.y}, 1);
    _right = add("boosters/hook_claw_right", Axle, 1);
    add("boosters/hook_head", head, 2);
    AddArrival(Object(), Kit::IronBlue.base);
    _sparks = Object().AddChild("Sparks").Add<ParticleSystem>({.sprites = {"particles/spark"},
                                                               .playOnEnable = false,
                                                               .looping = true,
                                                               .rate = 45,
                                                               .shape = ParticleSystem::Shape::Ring,
                                                               .shapeSize = {0.4f, 0},
                                                               .followsObject = true,
                                                               .lifetime = {0.25f, 0.4f},
                                                               .speed = {0.7f, 1.3f},
                                                               .size = {0.14f, 0.3f},
                                                               .startColor = _settings.glow,
                                                               .colorOverLife = Gradient::FadeOut(0.3f),
                                                               .order = ToolOrder - 1});
}

// Both claws follow one stored angle, and each turn starts from its present value, so turns can
// follow on one another without a jump. An angle of 22 turns the right claw to 22 and the left one
// to -22.
Tween HookView::TurnClaws(float degrees, float seconds, Ease ease) {
    return Tween::To([this] { return _angle; },
                     [this](float angle) {
                         _angle = angle;
                         _left->SetRotation(-angle);
                         _right->SetRotation(angle);
                     },
                     degrees, seconds)
        .SetEase(ease)
        .LinkTo(*this);
}

float HookView::SecondsTo(glm::vec2 place, float speed) const {
    const float way = glm::distance(glm::vec2(Object().WorldPosition()), place);
    // Moving 1.6 cells at speed 6 takes about 0.27 seconds. 0.5 cells at speed 10 would take 0.05
    // and are raised to 0.1; 20 cells would take 2 and are cut to 1.2.
    return std::clamp(way / speed, ShortestMove, LongestMove);
}

Tween HookView::Move(glm::vec2 place, float speed, Ease ease) {
    return GlideTo(Object(), place, SecondsTo(place, speed)).SetEase(ease);
}

// Needs a flight whose ball still exists, as the ball is read before the first check.
Task<> HookView::Fetch(std::shared_ptr<BallInFlight> flight) {
    // Kept in the field rather than in the coroutine, so that Dismiss can drop the ball at any
    // step.
    _flight = std::move(flight);
    BallView& ball = *_flight->Ball();
    const glm::vec2 place = BallLayerController::BallVisualCenter(ball);
    ball.SetSortingLayer(SortingLayer::Default);
    ball.SetOrder(BoardOrder::SwallowedBall);
    Object().SetWorldPosition(place + glm::vec2(0, HookHeight));
    Object().SetScale(0.0f);
    co_await ScaleTo(Object(), glm::vec2(1), HookInSeconds)
        .SetEase(Ease(Ease::OutBack, Overshoot))
        .Wait(Token());
    const Tween descending = Move(place, DescendSpeed, Ease::InCubic);
    // Lasts exactly as long as the descent, so the claws are fully open when they reach the ball.
    TurnClaws(OpenClaws, descending.Duration(), Ease::OutSine);
    co_await descending.Wait(Token());
    co_await TurnClaws(ClosedClaws, ClawSeconds, Ease::InOutBack).Wait(Token());
    // Comes before the ball is attached to the hook, as it first has to leave its dispenser.
    TakeOut();
    // Dismiss may have emptied the field during the waits above, or the ball may be gone; the hook
    // then goes on without one.
    if (_flight && _flight->Ball()) {
        _sparks->Play();
        // From here on the ball moves as a child of the hook, so only the hook is animated.
        _flight->Ball()->Object().SetParent(Object());
        // The duration is fixed from the distance at the start; a target that moves later changes
        // the path but not the time.
        co_await Deliver(_flight, Object(), SecondsTo(_flight->Target(), CarrySpeed))
            .SetEase(Ease::InOutQuad)
            .Wait(Token());
    }
    Drop();
    co_await TurnClaws(OpenClaws, ClawSeconds, Ease::OutCubic).Wait(Token());
    // Runs beside the rise: the claws need 0.3 seconds and the rise of 1.6 cells at speed 4 needs
    // 0.4, so they have finished by the time the hook shrinks.
    TurnClaws(0, ClawSeconds, Ease::InOutSine);
    co_await Move(glm::vec2(Object().WorldPosition()) + glm::vec2(0, HookHeight), RiseSpeed, Ease::OutCubic)
        .Wait(Token());
    co_await ScaleTo(Object(), glm::vec2(0), HookOutSeconds)
        .SetEase(Ease(Ease::InBack, Overshoot))
        .Wait(Token());
    Object().Destroy();
}

void HookView::TakeOut() {
    // Empties the callback before calling it, so it runs once at most, however often this is
    // called. Without a callback nothing happens.
    if (const auto takeOut = std::exchange(_settings.takeOut, nullptr)) takeOut();
}

// Takes the ball out first, as a dismissal can come before the claws have closed. Fetch calls this
// too, and a second call neither takes out nor lands anything again.
void HookView::Drop() {
    TakeOut();
    _sparks->Stop();
    if (const auto flight = std::exchange(_flight, nullptr)) flight->Land();
}

void HookView::Dismiss() {
    Drop();
    ScaleTo(Object(), glm::vec2(0), HookOutSeconds).SetEase(Ease::InCubic).OnComplete([this] {
        Object().Destroy();
    });
}

// --- Blaster

constexpr float BlasterScale = 1.5f;
// The quiet time is part of the charge: sparks play for 0.7 seconds, then 0.5 pass without new
// ones. With the arrival, the blaster is ready after 1.5.
constexpr float BlasterInSeconds = 0.3f, ChargeSeconds = 1.2f, QuietBeforeShot = 0.5f;
constexpr float RecoilWay = 0.35f, RecoilSeconds = 0.08f;
constexpr float RaySeconds = 0.14f, AfterHitSeconds = 0.06f, BlasterOutSeconds = 0.3f;
constexpr float RayWidth = 0.55f, CoreShare = 0.4f;
constexpr float Muzzle = 0.36f;  // from its middle
constexpr Color RayColor = Crystal::Cyan.base, ChargeColor = Rgb(0x8DF2FF);

void BlasterView::Inject(Resolver& services) {
    services.Fill(_sounds);
}

void BlasterView::PlaySound(const char* name) {
    if (_sounds->IsEnabled()) Sounds::Get().Play(name);
}

void BlasterView::OnCreate() {
    // One sign per axis mirrors the offset into any of the four corners. For a target at (3, 5),
    // left and below give (1.8, 3.4).
    const glm::vec2 side(_settings.isOnLeft ? -1 : 1, _settings.isBelow ? -1 : 1);
    Object().SetWorldPosition(_settings.target + side * Place);
    _body = Object().AddChild("Body");
    // Two sprites and the flip cover all four corners.
    _body->Add<SpriteRenderer>({.sprite = _settings.isBelow ? "boosters/blaster_up" : "boosters/blaster_down",
                                .flipX = _settings.isOnLeft,
                                .order = ToolOrder});
    _body->SetScale(0.0f);
    AddArrival(Object(), RayColor);

    const glm::vec2 aim = -glm::normalize(side * Place);
    // The charge and the rays hang on the object, not on the scaled body, so the muzzle's distance
    // must be scaled here: 0.36 times 1.5 is 0.54 along the aim.
    const glm::vec2 muzzle = aim * Muzzle * BlasterScale;
    SceneObject& charge = Object().AddChild("Charge");
    charge.SetPosition(muzzle);
    charge.Add<ParticleSystem>({.sprites = {"particles/spark"},
                                .playOnEnable = false,
                                .looping = true,
                                .rate = 40,
                                .shape = ParticleSystem::Shape::Ring,
                                .shapeSize = {0.6f, 0},
                                .lifetime = {0.25f, 0.4f},
                                .speed = {-1.7f, -1.2f},
                                .size = {0.12f, 0.3f},
                                .startColor = ChargeColor,
                                .colorOverLife = Gradient::FadeOut(0.6f),
                                .order = ToolOrder + 1});
    // Each ray runs from the muzzle to the target, which lies at minus the offset as seen from the
    // object. It stays off and without width until Shoot.
    const auto addRay = [&](Color color, int order) {
        SceneObject& ray = Object().AddChild("Ray");
        ray.SetActive(false);
        return Ref<LineRenderer>(ray.Add<LineRenderer>(
            {.points = {muzzle, -side * Place}, .width = 0, .tint = color, .order = ToolOrder + order}));
    };
    _ray = addRay(RayColor, 2);
    _core = addRay(White, 3);
}

Task<> BlasterView::Charge() {
    co_await ScaleTo(*_body, glm::vec2(BlasterScale), BlasterInSeconds)
        .SetEase(Ease(Ease::OutBack, 2))
        .Wait(Token());
    PlaySound("blaster_charge");
    const auto charge = Object().FindChild("Charge")->Find<ParticleSystem>();
    charge->Play();
    // Sparks live 0.4 seconds at most, so the last are gone before the quiet time ends.
    co_await Seconds(ChargeSeconds - QuietBeforeShot, Token());
    charge->Stop();
    co_await Seconds(QuietBeforeShot, Token());
}

// Expects Charge to have completed, as the body has no size before it.
Task<> BlasterView::Shoot() {
    PlaySound("blaster_fire");
    // Keeps the white core at 40 percent of the ray: 0.22 when the ray is at its widest, 0.55.
    const auto setWidth = [this](float width) {
        _ray->SetWidth(width);
        _core->SetWidth(width * CoreShare);
    };
    for (const auto& ray : {_ray, _core}) ray->Object().SetActive(true);
    // Not awaited, so the ray flares up and fades while the blaster recoils: 0.056 seconds wider,
    // then 0.084 narrower.
    Sequence::Create()
        .Append(Tween::Between(0.1f, RayWidth, RaySeconds * 0.4f, setWidth).SetEase(Ease::OutCubic))
        .Append(Tween::Between(RayWidth, 0, RaySeconds * 0.6f, setWidth).SetEase(Ease::InCubic))
        .LinkTo(*this);
    // Points from the target to the blaster, so the body jerks away from its aim. It is an offset
    // within the object, hence the return to (0, 0).
    const glm::vec2 back = glm::normalize(glm::vec2(Object().WorldPosition()) - _settings.target) * RecoilWay;
    co_await MoveTo(*_body, back, RecoilSeconds / 2).SetEase(Ease::OutCubic).Wait(Token());
    co_await MoveTo(*_body, {0, 0}, RecoilSeconds / 2).SetEase(Ease::InCubic).Wait(Token());
    // With the recoil's 0.08 this makes 0.22 seconds, so the ray's 0.14 are over before it is
    // switched off.
    co_await Seconds(RaySeconds, Token());
    for (const auto& ray : {_ray, _core}) ray->Object().SetActive(false);
    co_await Seconds(AfterHitSeconds, Token());
    co_await ScaleTo(*_body, glm::vec2(0), BlasterOutSeconds).SetEase(Ease(Ease::InBack, 2)).Wait(Token());
    Object().Destroy();
}

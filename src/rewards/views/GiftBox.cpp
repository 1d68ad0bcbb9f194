/*
 * Builds a gift box and animates it on unscaled time. The lid is a child of the body, so
 * squashing, stretching and trembling the body carries the lid along, while Open moves the lid
 * alone. Brace comes before Open and returns early, so that the lid takes off while the body is
 * still stretching. ShowEmpty is the end state of Open and can also be used by itself.
 */
#include "rewards/views/GiftBox.h"

#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UITweens.h"
#include "ui-framework/animation/Curves.h"
#include "ui-framework/kit/Kit.h"

// About 0.117. As the body's pivot it keeps the foot of the box in place while the body squats and
// stretches.
constexpr float Foot = 30 / 256.0f;  // a part of the height, from below
constexpr glm::vec2 SquatScale{1.3f, 0.7f}, StretchScale{0.75f, 1.4f};
constexpr float SquatSeconds = 0.18f, ShakeSeconds = 0.25f, StretchSeconds = 0.12f, SettleSeconds = 0.45f;
constexpr float Shift = 18, ShiftsASecond = 40, Turn = 8, TurnsASecond = 60;
constexpr float LidLead = 0.05f, LidSeconds = 0.35f, LidTurn = 35;
constexpr float LidHeight = 0.41f;  // how far it rises, as a part of the box's height

GiftBox& AddGiftBox(SceneObject& parent, UIRect::Settings place) {
    SceneObject& box = parent.AddChild("GiftBox");
    box.Add<UIRect>(place);
    SceneObject& body = box.AddChild("Body");
    auto& rect = body.Add<UIRect>({.anchorMin{0}, .anchorMax{1}, .pivot{0.5f, Foot}});
    Kit::AddIcon(body, "rewards/bundle_box", UIRect::Settings::Filling());
    const auto lid = Kit::AddIcon(body, "rewards/bundle_lid", UIRect::Settings::Filling());
    return box.Add<GiftBox>({.body = rect, .lid = *lid->Object().Find<UIRect>()});
}

// Shakes position and rotation together for 0.25 s. The callbacks hold references to the body, so
// both tweens are linked to it. Shake plays this alone, Brace as its middle step.
static Tween Tremble(UIRect& body) {
    SceneObject& object = body.Object();
    return Sequence::Create()
        .Append(Tween::Shake([&body] { return body.Position(); },
                             [&body](glm::vec2 position) { body.SetPosition(position); }, glm::vec2(Shift),
                             ShakeSeconds, int(ShiftsASecond), 90, false)
                    .LinkTo(body))
        .Join(Tween::Shake([&object] { return object.Rotation(); },
                           [&object](float degrees) { object.SetRotation(degrees); }, Turn, ShakeSeconds,
                           int(TurnsASecond), 90, false)
                  .LinkTo(body));
}

Task<> GiftBox::Shake(CancellationToken token) {
    co_await Tremble(*_settings.body).Unscaled().Wait(token);
}

// Completes when the lid may fly off; the body is still stretching then.
Task<> GiftBox::Brace(CancellationToken token) {
    SceneObject& body = _settings.body->Object();
    // The sequence runs for 1 s: 0.18 squat, 0.25 tremble, 0.12 stretch and 0.45 to settle. It
    // isn't awaited and doesn't receive the token, which ends only the wait below.
    Sequence::Create()
        .Append(ScaleTo(body, SquatScale, SquatSeconds).SetEase(SoftEase()))
        .Append(Tremble(*_settings.body))
        .Append(ScaleTo(body, StretchScale, StretchSeconds).SetEase(SoftEase()))
        .Append(ScaleTo(body, glm::vec2(1), SettleSeconds).SetEase(SoftEase()))
        .Unscaled();
    // 0.18 + 0.25 + 0.12 - 0.05 = 0.5 s, which is 0.05 s before the stretch peaks. A change to the
    // steps above has to keep this sum in line.
    co_await UnscaledSeconds(SquatSeconds + ShakeSeconds + StretchSeconds - LidLead, token);
}

Task<> GiftBox::Open(CancellationToken token) {
    UIRect& lid = *_settings.lid;
    // Taken from the current height, so the flight fits any size: a box 200 high lifts its lid by
    // 82.
    const float rise = LidHeight * Object().Find<UIRect>()->Size().y;
    co_await Sequence::Create()
        .Append(MoveTo(lid, {0, rise}, LidSeconds).SetEase(Ease::OutCubic))
        .Join(RotateTo(lid.Object(), LidTurn, LidSeconds).SetEase(Ease::OutQuad))
        .Join(ScaleTo(lid.Object(), glm::vec2(0), LidSeconds).SetEase(Ease::InQuad))
        .Unscaled()
        .Wait(token);
    // The lid has shrunk to nothing by now; switching it off gives the same state as skipping the
    // animation.
    ShowEmpty();
}

void GiftBox::ShowEmpty() {
    _settings.lid->Object().SetActive(false);
}

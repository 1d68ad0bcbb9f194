/*
 * Builds an owl from layered sprites, animates it while a points text counts up, and wraps both in
 * a popup that plays by itself and then closes. When the popup's presenter starts, it derives the
 * total from before the last win, shows it, and runs Play, which waits for CountUp and a short
 * hold. The stored total must already contain the points of that win, because the old total is
 * found by subtracting them again.
 */
#include "screens/home/Wisdom.h"

#include "engine/container/Resolver.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "liveops/levels/ILevelProgressionService.h"
#include "screens/home/WisdomService.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"

#include <cmath>

// The swell, shake, count and wing movements are fractions of CountSeconds and stretch with it.
// The blink uses fixed times and doesn't.
constexpr float CountSeconds = 0.5f, SwellScale = 1.3f;
constexpr float WingDegrees = 12, BlinkSeconds = 0.12f;
// The vertical part is measured from the top and flipped, because pivots count from the bottom:
// about 0.2 across and 0.47 up. As the wing's pivot, it is the point around which the wing turns.
constexpr glm::vec2 WingJoint{76 / 384.0f, 1 - 232 / 440.0f};  // relative to the owl's sprite
constexpr float AppearSeconds = 0.25f, HoldSeconds = 0.15f, FadeSeconds = 0.25f;

// Later children are drawn in front, so the order here puts the wings over the body and the eyes
// over both.
WisdomIndicator& AddWisdomIndicator(SceneObject& parent, UIRect::Settings place, Ref<UIText> points) {
    SceneObject& owl = parent.AddChild("Owl");
    owl.Add<UIRect>(place);
    // The sprites of all parts have the same size, so each fills the whole rectangle.
    const auto add = [](SceneObject& to, const char* part,
                        glm::vec2 pivot = glm::vec2(0.5f)) -> SceneObject& {
        return Kit::AddIcon(to, part, {.anchorMin{0}, .anchorMax{1}, .pivot = pivot})->Object();
    };
    add(owl, "home/owl");
    SceneObject& left = add(owl, "home/owl_wing", WingJoint);
    // The right wing is the left sprite under a parent that is flipped horizontally. The same
    // joint and the same angle therefore give a mirrored movement, and CountUp can treat both
    // wings alike.
    SceneObject& mirror = owl.AddChild("RightWing");
    mirror.Add<UIRect>(UIRect::Settings::Filling());
    mirror.SetScale({-1, 1});
    SceneObject& right = add(mirror, "home/owl_wing", WingJoint);
    SceneObject& eyes = add(owl, "home/owl_eyes");
    SceneObject& closedEyes = add(owl, "home/owl_eyes_closed");
    // Exactly one of the two eye sprites is active at a time. The owl starts with open eyes, and
    // the blink in CountUp swaps them.
    closedEyes.SetActive(false);
    return owl.Add<WisdomIndicator>({.owl = owl,
                                     .leftWing = left,
                                     .rightWing = right,
                                     .eyes = eyes,
                                     .closedEyes = closedEyes,
                                     .points = std::move(points)});
}

void WisdomIndicator::Inject(Resolver& from) {
    from.Fill(_audio);
}

void WisdomIndicator::SetPoints(int points) {
    _settings.points->SetText(std::to_string(points));
}

// Plays one sequence of 0.5 s and returns when it has ended. The owl swells until 0.35 s while it
// shakes, then shrinks back. The wings lift until 0.2 s and fall from 0.3 s, and the eyes are
// closed from 0.1 s to 0.22 s. The text counts through the whole time.
Task<> WisdomIndicator::CountUp(int from, int to, CancellationToken token) {
    _audio->PlaySound(AudioType::WisdomGain);
    SceneObject& owl = *_settings.owl;
    UIText& points = *_settings.points;
    // Only the difference is scaled and rounded, so part 1 gives exactly `to`. From 10 to 20, a
    // part of 0.42 shows 14.
    const auto count = [&points, from, to](float part) {
        points.SetText(std::to_string(from + int(std::lround(float(to - from) * part))));
    };
    const auto blink = [this](bool isClosed) {
        _settings.eyes->SetActive(!isClosed);
        _settings.closedEyes->SetActive(isClosed);
    };
    // Needs the UIRect that AddWisdomIndicator puts on the owl. The shake moves this rectangle,
    // while the swell changes the scale, so the two don't disturb each other.
    UIRect& place = *owl.Find<UIRect>();
    const auto shake = [&place](glm::vec2 position) { place.SetPosition(position); };
    const Sequence proud =
        Sequence::Create()
            .Append(ScaleTo(owl, glm::vec2(SwellScale), 0.7f * CountSeconds).SetEase(Ease::OutQuad))
            .Join(Tween::Shake([&place] { return place.Position(); }, shake, glm::vec2(10),
                               0.7f * CountSeconds, 14)
                      .LinkTo(place))
            .Join(Tween::Between(0, 1, CountSeconds, count).SetEase(Ease::OutQuad).LinkTo(points));
    for (const auto& wing : {_settings.leftWing, _settings.rightWing}) {
        proud.Insert(0, RotateTo(*wing, -WingDegrees, 0.4f * CountSeconds));
        proud.Insert(0.6f * CountSeconds, RotateTo(*wing, 0, 0.4f * CountSeconds));
    }
    proud.InsertCall(0.1f, [blink] { blink(true); });
    proud.InsertCall(0.1f + BlinkSeconds, [blink] { blink(false); });
    proud.Insert(0.7f * CountSeconds, ScaleTo(owl, glm::vec2(1), 0.3f * CountSeconds).SetEase(Ease::OutSine));
    // Unscaled time keeps the animation at its normal speed when the game time is slowed or
    // stopped.
    co_await proud.Unscaled().LinkTo(*this).Wait(token);
}

namespace {

struct Parts {
    Ref<OpacityGroup> all;
    Ref<SceneObject> place;
    Ref<WisdomIndicator> owl;
};

Template MakePopup() {
    return {"WisdomProgress", [](SceneObject& root) {
                Kit::Fades(root, FadeSeconds);
                Kit::AddDim(root, 1);
                Kit::AddTurningRays(root, Kit::Middle({2300, 2300}, {0, 170}), Rgb(0xFFE9A8, 0.6f));
                SceneObject& place = root.AddChild("Place");
                place.Add<UIRect>(Kit::Middle({600, 900}, {0, 0}));
                SceneObject& plate = Kit::AddPanel(place, Kit::Middle({500, 190}, {0, -154}), 88, 16);
                const auto points = Kit::AddText(plate, {}, Kit::Heading, UIRect::Settings::Filling());
                auto& owl = AddWisdomIndicator(place, Kit::Middle({480, 550}, {0, 160}), points);
                // The plate has to exist before the owl, which needs the text on it, but has to be
                // drawn in front of the owl.
                plate.MoveToLast();
                Kit::AddText(root, "wisdom.title", Kit::Title.In(White), Kit::Middle({700, 90}, {0, -322}));
                root.Add<ViewOf<Parts>>({.all = *root.Find<OpacityGroup>(), .place = place, .owl = owl});
            }};
}

class WisdomProgressPresenter final : public PresenterBase<Parts> {
public:
    WisdomProgressPresenter(ViewOf<Parts>& view, ILevelProgressionService& levels, WisdomService& wisdom,
                            AudioManager& audio)
        : PresenterBase(view), _levels(levels), _wisdom(wisdom), _audio(audio) {}

private:
    void OnInitialize() override {
        // The current level is the one after the win, hence the 1 subtracted. With level 22
        // current and 100 points stored, level 21 gave 12, so the count runs from 88 to 100.
        const int start = _wisdom.PointsBefore(_levels.GetCurrentLevelNumber() - 1);
        View().owl->SetPoints(start);
        Play(start, _wisdom.WisdomPoints()).Forget();
    }

    Task<> Play(int start, int end) {
        _audio.PlaySound(AudioType::WisdomAppear);
        // Not awaited, so the count starts while the popup is still appearing. This animates the
        // parent and CountUp the owl inside it, so both can run at once.
        Kit::PopUp(*View().place, AppearSeconds);
        co_await View().owl->CountUp(start, end, Token());
        co_await UnscaledSeconds(HoldSeconds, Token());
        // From here on, touches reach what lies behind the fading popup.
        View().all->SetBlocksTouches(false);
        Close();  // the rewards fly out of it while it fades
    }

    ILevelProgressionService& _levels;
    WisdomService& _wisdom;
    AudioManager& _audio;
};

}  // namespace

ViewEntry WisdomProgressPopup() {
    return MakeView<Parts, WisdomProgressPresenter>(WisdomProgressViewId, ViewKind::Popup, MakePopup());
}

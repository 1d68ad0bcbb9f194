/*
 * Checks the values a tween writes in each frame and the calls it makes, mostly on the float x of
 * the fixture. A frame is a tenth of a second and most tweens are linear, so the expected values
 * can be worked out by hand. The later tests cover the end of a tween by its object, by a token or
 * from its own callback, then motions of vectors, and the easing functions and curves by
 * themselves.
 */
#include "engine/core/Tween.h"

#include "engine/core/FrameTest.h"
#include "engine/core/Task.h"

#include <gmock/gmock.h>

#include <vector>

namespace {

using testing::ElementsAre;
using testing::FloatNear;
using testing::Pointwise;

class TweenTest : public FrameTest {
protected:
    // Reads and writes x through callbacks. The tween therefore meets changes made by others, and
    // several tweens can compete for x.
    ValueTween<float> MoveTo(float end, float seconds) {
        return Tween::To([this] { return x; }, [this](float value) { x = value; }, end, seconds);
    }
    std::function<void()> Write(std::string text) {
        return [this, text] { log += text + " "; };
    }
    // The value after each of the next frames.
    std::vector<float> Follow(int frames) {
        std::vector<float> places;
        for (int i = 0; i < frames; ++i) {
            PlayFrames();
            places.push_back(x);
        }
        return places;
    }
    static auto Are(std::vector<float> places) { return Pointwise(FloatNear(1e-4f), std::move(places)); }

    float x = 0;
};

TEST_F(TweenTest, ReadsItsStartValueWhenItBegins) {
    Sequence::Create()
        .AppendPause(0.2f)
        .Append(MoveTo(10, 0.2f).SetEase(Ease::Linear))
        .Append(MoveTo(0, 0.2f).SetEase(Ease::Linear))
        .OnComplete(Write("done"));
    PlayFrames();
    x = 4;  // changed from outside
    // The pause ends at 0.2 s, when x is 4. Halfway through the first move x is 4 + (10 - 4) / 2 =
    // 7, then 10, and halfway through the way back 5.
    EXPECT_THAT(Follow(4), Are({4, 7, 10, 5}));
    EXPECT_EQ(log, "");
    EXPECT_THAT(Follow(1), Are({0}));
    EXPECT_EQ(log, "done ");

    MoveTo(1, 0.2f).From(-1).SetEase(Ease::Linear).SetDelay(0.1f);
    EXPECT_EQ(x, -1) << "a given start shows at once";
    // The delay takes the first frame. The way from -1 to 1 then takes two, with 0 in the middle.
    EXPECT_THAT(Follow(4), Are({-1, 0, 1, 1}));
}

TEST_F(TweenTest, CompletesOrIsKilled) {
    const auto build = [this] {
        return Sequence::Create()
            .Append(MoveTo(10, 1).OnComplete(Write("risen")))
            .AppendCall(Write("bang"))
            .OnComplete(Write("done"));
    };
    const Tween killed = build();
    PlayFrames(2);
    const float place = x;
    killed.Kill();
    // Completing a killed tween must neither move x nor call anything.
    killed.Complete();
    PlayFrames(20);
    EXPECT_EQ(x, place);
    EXPECT_EQ(log, "");

    // Jumps to the final value and calls only the sequence's own OnComplete: neither "risen" nor
    // "bang" is logged.
    build().Complete();
    EXPECT_EQ(x, 10);
    EXPECT_EQ(log, "done ") << "steps not yet reached are skipped";

    log.clear();
    Sequence::Create().OnComplete(Write("empty"));
    PlayFrames(2);
    EXPECT_EQ(log, "empty ");
}

TEST_F(TweenTest, Loops) {
    MoveTo(4, 0.4f).SetEase(Ease::Linear).SetDelay(0.1f).SetLoops(2);
    // The delay counts once, not per loop. Where two loops meet, the frame shows the start of the
    // next one, so 4 appears only at the very end.
    EXPECT_THAT(Follow(9), Are({0, 1, 2, 3, 0, 1, 2, 3, 4}));

    x = 0;
    MoveTo(2, 0.2f).SetEase(Ease::Linear).SetLoops(2, Tween::Loop::Swing).OnComplete(Write("back"));
    // Swing runs every second loop backwards, so two loops end at the start value.
    EXPECT_THAT(Follow(5), Are({1, 2, 1, 0, 0}));
    EXPECT_EQ(log, "back ");

    // A sequence repeats its parts and calls in every loop.
    log.clear();
    x = 0;
    const Tween pulse = Sequence::Create()
                            .Append(MoveTo(2, 0.2f).SetEase(Ease::Linear))
                            .AppendCall(Write("up"))
                            .Append(MoveTo(1, 0.1f).SetEase(Ease::Linear))
                            .SetLoops(Tween::Endless);
    // One loop lasts 0.3 s. The end value 1 of the second move falls on the border between loops,
    // where the start value 0 is shown instead.
    EXPECT_THAT(Follow(7), Are({1, 2, 0, 1, 2, 0, 1}));
    EXPECT_EQ(log, "up up ");
    pulse.Kill();

    log.clear();
    Sequence::Create().AppendCall(Write("tick")).SetLoops(Tween::Endless);
    PlayFrames(4);
    EXPECT_EQ(log, "tick tick tick tick ") << "a loop of no length turns once a frame";
}

TEST_F(TweenTest, EndsWithItsObjectAndFromWithinItsOwnCalls) {
    // Offers what LinkTo needs: an object whose Life ends with it. The tweens hold that Life
    // without prolonging it.
    struct Coin {
        Life GetLife() const { return life; }
        std::shared_ptr<int> life = std::make_shared<int>();
    };
    auto coin = std::make_unique<Coin>();
    MoveTo(10, 1).LinkTo(*coin).OnComplete(Write("completed"));
    const Tween paused = MoveTo(20, 1).LinkTo(*coin);
    paused.Pause();
    auto sequence = Sequence::Create().AppendCall([&] {
        log += "destroys ";
        // Destroys the linked object from within a call of the sequence that is linked to it.
        // Neither the rest of this sequence nor the other tweens may move x after that, and no
        // "completed" is logged.
        coin.reset();
    });
    sequence.Append(MoveTo(5, 1)).LinkTo(*coin).OnComplete(Write("completed"));
    PlayFrames(3);
    const float place = x;
    PlayFrames(20);
    EXPECT_EQ(x, place);
    EXPECT_EQ(log, "destroys ");
    EXPECT_FALSE(paused.IsActive()) << "waiting for it would never end";

    log.clear();
    Tween self;
    coin = std::make_unique<Coin>();
    self = MoveTo(1, 1).LinkTo(*coin).OnUpdate([&] {
        log += "update ";
        // Kills the tween whose update is running and starts another in the same call. The new one
        // isn't linked to the coin, so it lives on and brings x to 7.
        Tween::KillAll(*coin);
        MoveTo(7, 0.1f);
    });
    PlayFrames(4);
    EXPECT_FALSE(self.IsActive());
    EXPECT_EQ(x, 7);
    EXPECT_EQ(log, "update ");
    EXPECT_EQ(errors, "");
}

Task<> Play(Tween rise, std::string* log, CancellationToken token) {
    co_await rise.Wait(token);
    *log += "risen ";
}

TEST_F(TweenTest, IsAwaitedByTasks) {
    CancellationSource screen;
    Play(MoveTo(1, 0.2f), &log, screen.Token()).Forget();
    PlayFrames();
    EXPECT_EQ(log, "");
    PlayFrames();
    EXPECT_EQ(log, "risen ") << "in the frame in which the tween ends";

    const Tween endless = MoveTo(2, 1).SetLoops(Tween::Endless);
    const Task<> waiting = Play(endless, &log, screen.Token());
    PlayFrames();
    // Cancelling the wait also kills the tween. Otherwise an endless tween would go on with nobody
    // waiting for it.
    screen.Cancel();
    PlayFrames();
    EXPECT_TRUE(waiting.IsCancelled());
    EXPECT_FALSE(endless.IsActive());
}

TEST_F(TweenTest, PunchesAndShakesComeToRest) {
    glm::vec2 place(1, 2);
    const auto get = [&] { return place; };
    float furthest = 0;
    const auto set = [&](glm::vec2 value) {
        place = value;
        // Keeps the greatest distance from the resting place, to prove that the motion did happen
        // before it came to rest.
        furthest = std::max(furthest, glm::distance(value, glm::vec2(1, 2)));
    };
    Tween::Punch(get, set, {3, 0}, 1, 4);
    PlayFrames(20);
    EXPECT_EQ(place, glm::vec2(1, 2));
    EXPECT_GT(furthest, 2);
    furthest = 0;
    Tween::Shake(get, set, {3, 3}, 1);
    PlayFrames(20);
    EXPECT_EQ(place, glm::vec2(1, 2));
    EXPECT_GT(furthest, 1);
    // The strength limits the length of the offset. If each axis could reach 3 by itself, the
    // distance could grow to about 4.24.
    EXPECT_LE(furthest, 3.001f);
}

TEST_F(TweenTest, FollowsALineAtAnEvenPace) {
    glm::vec3 place(0);
    std::vector<float> steps;
    const auto set = [&](glm::vec3 value) {
        // Measures before place is overwritten, so each entry is the distance covered by one call.
        steps.push_back(glm::distance(place, value));
        place = value;
    };
    // The first stretch is about 1.4 long and the second about 7.1. Giving both the same time
    // would make the second five times as fast, far beyond the tolerance of a tenth.
    Tween::Along([&] { return place; }, set, {{1, 1, 0}, {8, 0, 0}}, 1).SetEase(Ease::Linear);
    PlayFrames(11);
    EXPECT_EQ(place, glm::vec3(8, 0, 0));
    for (std::size_t i = 2; i < steps.size(); ++i) EXPECT_NEAR(steps[i], steps[1], 0.1f * steps[1]);
}

TEST(Ease, RunsFromStartToEnd) {
    // Steps through the enumerators by number, so it relies on their being consecutive from Linear
    // to InOutBounce.
    for (int name = Ease::Linear; name <= Ease::InOutBounce; ++name) {
        const Ease ease{Ease::Name(name)};
        EXPECT_EQ(ease(0), 0) << name;
        // Just inside both ends the value must still be close to 0 or 1, which rules out a jump
        // there.
        EXPECT_NEAR(ease(0.0001f), 0, 0.02f) << name;
        EXPECT_NEAR(ease(0.9999f), 1, 0.02f) << name;
        EXPECT_EQ(ease(1), 1) << name;
    }
    EXPECT_NEAR(Ease(Ease::OutQuad)(0.5f), 0.75f, 1e-6f);
    EXPECT_NEAR(Ease(Ease::InCubic)(0.5f), 0.125f, 1e-6f);
    // This ease overshoots: halfway through the time it is already past 1.
    EXPECT_NEAR(Ease(Ease::OutBack)(0.5f), 1.0877f, 1e-4f);
    EXPECT_NEAR(Ease(Ease::OutBounce)(0.5f), 0.765625f, 1e-6f);
}

TEST(AnimationCurve, FollowsSlopesAndWeights) {
    EXPECT_NEAR(AnimationCurve::EaseInOut().At(0.25f), 0.15625f, 1e-6f);
    // The timing function cubic-bezier(0.25, 0.1, 0.25, 1), over two seconds and from 10 to 20.
    const AnimationCurve curve{{{0, 10, 0, 10 * 0.1f / 0.25f / 2, 0, 0.25f}, {2, 20, 0, 0, 0.75f, 0}}};
    EXPECT_NEAR(curve.At(1), 18.024f, 1e-2f);
    // Outside its keys the curve holds the value of the nearest one.
    EXPECT_EQ(curve.At(-1), 10);
    EXPECT_EQ(curve.At(3), 20);
}

}  // namespace

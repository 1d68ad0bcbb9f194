/*
 * Shows the result of a won level in two layers that lie over each other: first a celebration with
 * stars and the feature roadmap, then the results with wisdom points, bars and the button for the
 * next level. OnInitialize hides whatever appears later, and Play reveals it in one chain of
 * awaited steps. A step added to the chain thus delays everything after it, including the next
 * button. The interstitial and the tutorial cards have their fixed places in this chain.
 */
#include "screens/win/LevelCompleteScreen.h"

#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "framework/texts/LocalText.h"
#include "liveops/features/FeaturesModel.h"
#include "screens/home/LobbyIconsView.h"
#include "screens/home/NextLevelButton.h"
#include "screens/home/ResultBars.h"
#include "screens/home/Wisdom.h"
#include "screens/home/WisdomService.h"
#include "screens/tutorials/FeatureTutorials.h"
#include "screens/win/FeatureRoadmap.h"
#include "screens/win/WinStars.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

constexpr float FadeSeconds = 0.3f, RoadmapHoldSeconds = 0.65f;
constexpr float HandDelay = 3;

namespace {

struct Parts {
    Ref<OpacityGroup> celebration, results, features;
    Ref<WinStars> stars;
    Ref<RoadmapProgressView> roadmap;
    Ref<WisdomIndicator> wisdom;
    Ref<ResultBars> bars;
    Ref<NextLevelButton> next;
    Ref<SceneObject> level, hand;
};

// Each group has its own opacity, which lets Play fade one out while the other fades in.
SceneObject& AddGroup(SceneObject& root, const char* name) {
    SceneObject& group = root.AddChild(name);
    group.Add<SafeArea>();
    group.Add<OpacityGroup>();
    return group;
}

Template MakeScreen() {
    return {"LevelComplete", [](SceneObject& root) {
                Kit::Fades(root, FadeSeconds);
                Kit::AddBackground(root, "home/background");
                SceneObject& results = AddGroup(root, "Results");
                Kit::AddTurningRays(results, Kit::Middle({1120, 1120}, {0, 260}), WithAlpha(White, 0.7f));
                Kit::AddIcon(results, "home/pedestal", Kit::Middle({520, 238}, {0, -102}));
                const auto points =
                    Kit::AddText(results, {}, Kit::TextLook{.size = 76}, Kit::Middle({320, 100}, {0, -132}));
                auto& wisdom = AddWisdomIndicator(results, Kit::Middle({474, 543}, {0, 226}), points);
                ResultBars& bars = AddResultBars(results);
                NextLevelButton& next = AddNextLevelButton(results);
                // The hand is a child of the button, so it follows the button's position and
                // scale.
                const auto hand =
                    Kit::AddIcon(next.Object(), "hud/hint_hand", Kit::Middle({210, 210}, {230, -110}));
                // The lobby icons get an opacity group of their own inside the results. They stay
                // invisible when the results fade in, and Play shows them at the end.
                SceneObject& features = results.AddChild("Features");
                features.Add<UIRect>(UIRect::Settings::Filling());
                AddLobbyIcons(features);
                SceneObject& celebration = AddGroup(root, "Celebration");
                const auto level =
                    Kit::AddText(celebration, "level.number", Kit::Title, Kit::Middle({700, 90}, {0, 60}));
                WinStars& stars = AddWinStars(celebration);
                auto& roadmap = AddRoadmapProgress(celebration, Kit::Middle({800, 166}, {0, -120}));
                root.Add<ViewOf<Parts>>({.celebration = *celebration.Find<OpacityGroup>(),
                                         .results = *results.Find<OpacityGroup>(),
                                         .features = features.Add<OpacityGroup>({.opacity = 0}),
                                         .stars = stars,
                                         .roadmap = roadmap,
                                         .wisdom = wisdom,
                                         .bars = bars,
                                         .next = next,
                                         .level = level->Object(),
                                         .hand = hand->Object()});
            }};
}

class LevelCompletePresenter final : public PresenterBase<Parts> {
public:
    LevelCompletePresenter(ViewOf<Parts>& view, LevelCompleteModel& model, WisdomService& wisdom,
                           IFeaturesModel& features, FeatureTutorialManager& tutorials, AdsManager& ads,
                           AnalyticsManager& analytics, AudioManager& audio)
        : PresenterBase(view),
          _model(model),
          _wisdom(wisdom),
          _features(features),
          _tutorials(tutorials),
          _ads(ads),
          _analytics(analytics),
          _audio(audio) {}

private:
    void OnInitialize() override {
        View().level->Find<LocalText>()->SetParameter("num", _model.completedLevel);
        View().wisdom->SetPoints(_wisdom.WisdomPoints());
        // Kit::PopUp brings it in later; until then it must not show when the results fade in.
        View().wisdom->Object().SetScale(0);
        // The results are moved out of the model, so nothing may read _model.results after this
        // line.
        View().bars->Prepare(std::move(_model.results));
        // The button gets its level and difficulty now but stays hidden until Appear. After level
        // 8 it offers level 9.
        View().next->Show(_model.completedLevel + 1, _model.nextDifficulty);
        View().next->Hide();
        View().hand->SetActive(false);
        View().results->SetOpacity(0);
        // Zero opacity alone only makes the icons invisible, so their input is switched off as
        // well until they are shown.
        View().features->SetInteractable(false);
        Listen(View().next->OnClicked(), &LevelCompletePresenter::Close);
        // Comes last because the sequence builds on the start state set above.
        Play().Forget();
    }
    // Play hides the banner after the interstitial; this brings it back whenever the screen goes
    // away.
    void OnDispose() override { _ads.ShowBanner(); }

    Task<> Play() {
        co_await Celebrate();
        // The celebration is still on screen during this wait, so the results don't start their
        // animations behind an ad.
        co_await _ads.ShowInterstitial("end_game").Wait(Token());
        _ads.HideBanner();
        // Join runs both fades at the same time, so the change takes 0.3 s and not 0.6 s.
        co_await Sequence::Create()
            .Append(FadeTo(*View().celebration, 0, FadeSeconds))
            .Join(FadeTo(*View().results, 1, FadeSeconds))
            .Unscaled()
            .Wait(Token());

        _audio.PlaySound(AudioType::WisdomAppear);
        co_await Kit::PopUp(View().wisdom->Object()).Wait(Token());
        co_await View().bars->Appear(Token());
        // The points have to be gained before the count, because the next call reads the current
        // total as its end value. The start value comes from PointsBefore, so it doesn't depend on
        // what the indicator showed until now.
        _wisdom.Gain(_model.completedLevel);
        co_await View().wisdom->CountUp(_wisdom.PointsBefore(_model.completedLevel), _wisdom.WisdomPoints(),
                                        Token());
        co_await View().bars->CountUp(Token());
        // The next button appears only when this task has completed, so the player deals with the
        // cards first.
        co_await _tutorials.TryShowLevelCompleteTutorials(Token());

        _audio.PlaySound(AudioType::ButtonAppear);
        co_await View().next->Appear().Wait(Token());
        _analytics.SendLevelEvent(AnalyticEvents::MenuAnimationEnd, _model.completedLevel);
        // This fade isn't awaited: the icons can be used at once, and the wait for the hand starts
        // together with the fade. The hand therefore appears 3 s after the button has finished
        // appearing, as a nudge for a player who hasn't gone on.
        FadeTo(*View().features, 1, FadeSeconds).Unscaled();
        View().features->SetInteractable(true);
        co_await UnscaledSeconds(HandDelay, Token());
        View().hand->SetActive(true);
    }

    // Shows the stars one by one, then the roadmap if there is one. Play awaits all of it before
    // the interstitial.
    Task<> Celebrate() {
        _audio.PlaySound(AudioType::LevelCompleteOpen);
        SceneObject& roadmap = View().roadmap->Object();
        // Prepare sets the roadmap to its state before the win. If it returns false, the row keeps
        // the zero scale set below and is never seen.
        const bool hasRoadmap = View().roadmap->Prepare(_features, _model.completedLevel);
        roadmap.SetScale(0);
        // The clamp keeps the index within 0 to 2: 5 earned stars light three, and a negative
        // number lights none. The pause comes before each star, the first included.
        for (int i = 0; i < std::clamp(_model.earnedStars, 0, 3); ++i) {
            co_await UnscaledSeconds(WinStars::Pause, Token());
            co_await View().stars->Appear(i, Token());
        }
        _analytics.SendLevelEvent(AnalyticEvents::StarsAnimationEnd, _model.completedLevel);
        if (hasRoadmap) {
            _audio.PlaySound(AudioType::WeeklyBarAppear);
            co_await Kit::PopUp(roadmap).Wait(Token());
            // After the last unlock this also shrinks the row and switches it off, so the hold
            // below then shows the stars alone.
            co_await View().roadmap->CountUp().Unscaled().Wait(Token());
        }
        // This hold also applies without a roadmap, so the last star stays visible for a moment
        // before Play goes on.
        co_await UnscaledSeconds(RoadmapHoldSeconds, Token());
    }

    // The members are references, so the presenter owns none of these objects and each has to
    // outlive it.
    LevelCompleteModel& _model;
    WisdomService& _wisdom;
    IFeaturesModel& _features;
    FeatureTutorialManager& _tutorials;
    AdsManager& _ads;
    AnalyticsManager& _analytics;
    AudioManager& _audio;
};

}  // namespace

ViewEntry LevelCompleteScreen() {
    return MakeView<Parts, LevelCompletePresenter>(
        LevelCompleteViewId, ViewKind::Popup, MakeScreen(),
        {.layer = ViewLayer::Screen, .install = Example(LevelCompleteModel{.completedLevel = 8})});
}

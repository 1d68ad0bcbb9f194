/*
 * Shows a popup with two panels: a menu and, after a tap on its quit button, a question whether to
 * leave the level. Opening it hides the banner and cancels the booster, and OnDispose brings the
 * banner back. Resume, stay and both close buttons only close the popup, while the last quit
 * button also reports the event and goes home.
 */
#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "boosters/BoosterManager.h"
#include "engine/ui/Button.h"
#include "screens/GameScreens.h"
#include "screens/level/AttemptPresenter.h"
#include "screens/level/LevelPopups.h"
#include "ui-framework/animation/UITweenModules.h"
#include "ui-framework/kit/Kit.h"

namespace {

// The second line belongs to pausePanel, the third to quitPanel.
struct Parts {
    Ref<SceneObject> pausePanel, quitPanel;
    Ref<Button> resume, settings, quit, close;
    Ref<Button> stay, finalQuit, secondClose;
};

// Collects the controls while it builds them and puts them on the root as a view, through which
// the presenter reaches them.
Template MakePopup() {
    return {"Pause", [](SceneObject& root) {
                Parts parts;
                SceneObject& pause =
                    Kit::AddCard(root, {.title = "pause.title", .size{900, 800}, .isHeard = true});
                parts.pausePanel = pause;
                parts.resume = Kit::AddButton(pause, "pause.resume", Kit::Down(210, {640, 150}));
                parts.settings = Kit::AddButton(pause, "settings.title", Kit::Down(424, {640, 124}),
                                                {.tones = Kit::Soft, .icon = "ui/icon_gear"});
                parts.quit = Kit::AddButton(pause, "pause.quit", Kit::Down(612, {640, 124}),
                                            {.tones = Kit::Soft, .icon = "ui/icon_home", .clicks = true});
                parts.close = Kit::AddCloseButton(pause);

                // Stay is placed where Quit was, so a double tap doesn't quit.
                SceneObject& quit =
                    Kit::AddPopupPanel(root, {.title = "pause.quit_title", .size{900, 640}, .up = -82});
                parts.quitPanel = quit;
                // Runs on unscaled time, so the panel grows to full size even while game time
                // stands still.
                quit.Add<UITweenScale>(
                    {.anim{.useUnscaledTime = true}, .showFrom = 0.94f, .showEase = Ease::OutBack});
                quit.SetActive(false);
                Kit::AddText(quit, "pause.quit_text", Kit::Body, Kit::Down(170, {760, 140}));
                parts.stay = Kit::AddButton(quit, "pause.stay", Kit::Down(370, {640, 150}));
                parts.finalQuit =
                    Kit::AddButton(quit, "pause.quit", Kit::Down(546, {300, 100}), {.tones = Kit::Soft});
                parts.secondClose = Kit::AddCloseButton(quit);
                root.Add<ViewOf<Parts>>(parts);
            }};
}

class PausePresenter final : public AttemptPresenter<Parts> {
public:
    PausePresenter(ViewOf<Parts>& view, GameController& game, GameScreens& screens,
                   AnalyticsManager& analytics, AdsManager& ads, BoosterManager& boosters)
        : AttemptPresenter(view, game),
          _screens(screens),
          _analytics(analytics),
          _ads(ads),
          _boosters(boosters) {}

private:
    void OnInitialize() override {
        // The base may already close the popup in this call, if no level is left. The lines below
        // run all the same.
        AttemptPresenter::OnInitialize();
        _ads.TryHideBanner();
        _boosters.CancelBooster();
        for (const auto& button : {View().resume, View().close, View().stay, View().secondClose})
            Listen(button->OnClicked, [this] { Decide(); });
        // Opening the settings is no answer: Decide isn't called, so the pause buttons still work
        // afterwards.
        Listen(View().settings->OnClicked, [this] { _screens.HandleSettingsScreen(); });
        Listen(View().quit->OnClicked, [this] {
            // Swapping the panels doesn't decide anything either, so the end of the level can
            // still close the popup while the question is shown.
            View().pausePanel->SetActive(false);
            View().quitPanel->SetActive(true);
        });
        Listen(View().finalQuit->OnClicked, &PausePresenter::Quit);
    }
    void OnDispose() override { _ads.ShowBanner(); }
    // Decide comes first: if the attempt has already ended, neither the event nor the way home may
    // follow. The event is sent before going home, while the game still reports the number and id
    // of the level being left.
    void Quit() {
        if (!Decide(AudioType::Button)) return;
        _analytics.SendLevelEvent(AnalyticEvents::LevelQuit, Game().DisplayLevelNumber(),
                                  Game().CurrentLevelId());
        Game().HandleHomeScreen();
    }

    GameScreens& _screens;
    AnalyticsManager& _analytics;
    AdsManager& _ads;
    BoosterManager& _boosters;
};

}  // namespace

ViewEntry PausePopup() {
    return MakeView<Parts, PausePresenter>(PauseViewId, ViewKind::Popup, MakePopup());
}

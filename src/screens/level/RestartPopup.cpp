/*
 * Asks whether to restart the level and shows an MREC ad in place of the banner while it is open.
 * OnInitialize swaps the ads and OnDispose swaps them back. The restart goes through Decide, so a
 * second click or one after the end of the attempt starts nothing.
 */
#include "ads-analytics/AdsManager.h"
#include "engine/ui/Button.h"
#include "screens/level/AttemptPresenter.h"
#include "screens/level/LevelPopups.h"
#include "ui-framework/kit/Kit.h"

namespace {

struct Parts {
    Ref<Button> restart, close;
};

// Leaves space for an ad below the panel.
Template MakePopup() {
    return {
        "Restart", [](SceneObject& root) {
            SceneObject& card =
                Kit::AddCard(root, {.title = "restart.title", .size{900, 600}, .up = 370, .isHeard = true});
            Kit::AddText(card, "restart.text", Kit::Body, Kit::Down(180, {790, 140}));
            root.Add<ViewOf<Parts>>({.restart = Kit::AddButton(card, "restart", Kit::Down(410, {640, 150})),
                                     .close = Kit::AddCloseButton(card)});
        }};
}

class RestartPresenter final : public AttemptPresenter<Parts> {
public:
    RestartPresenter(ViewOf<Parts>& view, GameController& game, AdsManager& ads)
        : AttemptPresenter(view, game), _ads(ads) {}

private:
    void OnInitialize() override {
        AttemptPresenter::OnInitialize();
        _ads.TryHideBanner();
        _ads.ShowMrecView("restart_mrec");
        Listen(View().close->OnClicked, [this] { Decide(); });
        Listen(View().restart->OnClicked, [this] {
            // The task is detached, because the popup is already closing while the restart goes
            // on.
            if (Decide(AudioType::Button)) Game().RestartAfterAd().Forget();
        });
    }
    // Undoes both ad calls of OnInitialize; keep the two methods in step.
    void OnDispose() override {
        _ads.HideMrecView();
        _ads.ShowBanner();
    }

    AdsManager& _ads;
};

}  // namespace

ViewEntry RestartPopup() {
    return MakeView<Parts, RestartPresenter>(RestartViewId, ViewKind::Popup, MakePopup());
}

/*
 * Runs a tutorial that ends when the player activates the booster it is about. ShowAsync picks the
 * booster and opens the popup; the presenter locks the other boosters' buttons, puts the hand on
 * the new one and listens for its activation. An activation stores the mark, while cancelling
 * closes the popup without it, so that the tutorial can come again. Locks and hands are removed
 * when the popup is disposed of.
 */
#include "boosters/BoosterUseTutorialController.h"

#include "ads-analytics/AnalyticsManager.h"
#include "boosters/BoosterManager.h"
#include "boosters/BoosterViews.h"
#include "core-play/board/BoardInput.h"
#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"

namespace {

struct BoosterLesson {
    BoosterType type = BoosterType::Magnet;
    CancellationToken token{};  // closes the tutorial when cancelled
};

struct Parts {};

Template MakePopup() {
    return {"BoosterUse", [](SceneObject& root) {
                Kit::Fades(root);
                Kit::AddDim(root);
                if (Canvas::IsPreparing()) Kit::AddIcon(root, "hud/hint_hand_down", Kit::Middle({210, 210}));
                root.Add<ViewOf<Parts>>({});
            }};
}

class BoosterUsePresenter final : public PresenterBase<Parts> {
public:
    BoosterUsePresenter(ViewOf<Parts>& view, BoosterLesson& about, BoosterManager& boosters,
                        BoardInput& input, AnalyticsManager& analytics)
        : PresenterBase(view), _about(about), _boosters(boosters), _analytics(analytics) {
        // This short hold ends a drag in progress. After that the dimmed screen blocks all touches.
        const BoardInput::Hold hold = input.HoldPieces();
    }

private:
    void OnInitialize() override {
        // Sets both states on each button, so that nothing remains from an earlier lesson.
        for (BoosterButtonView* button : Scenes::Get().FindAll<BoosterButtonView>()) {
            const bool isNew = button->Type() == _about.type;
            button->SetTutorialLock(!isNew);
            button->SetTutorialHandActive(isNew);
        }
        Listen(_boosters.OnBoosterActivated, [this](BoosterType type) {
            // The activation of another booster must neither set the mark nor close this lesson.
            if (type != _about.type) return;
            // The mark belongs here and not in the closing code, which also runs after a
            // cancellation.
            BoosterSaveService::MarkUseTutorialShown(type);
            Log::Message("[BoosterUseTutorial] Tutorial for {} completed — booster activated.",
                         EnumName(type));
            _analytics.SendCustomEvent(NamesOf(type).tutorialFinished);
            Close();
        });
        _ending = _about.token.OnCancelled([this] { Close(); });
    }
    void OnDispose() override {
        // Needed after either ending, since the other buttons would go on ignoring presses. The
        // buttons are searched for again instead of being kept from OnInitialize, so no pointer to
        // a removed button is used.
        for (BoosterButtonView* button : Scenes::Get().FindAll<BoosterButtonView>()) {
            button->SetTutorialLock(false);
            button->SetTutorialHandActive(false);
        }
    }

    BoosterLesson& _about;
    BoosterManager& _boosters;
    AnalyticsManager& _analytics;
    Subscription _ending;
};

}  // namespace

// Explains one booster per call; of several new ones the last comes first.
Task<> BoosterUseTutorialController::ShowAsync(CancellationToken token) {
    std::optional<BoosterType> pending;
    for (const BoosterType type : AllBoosters)
        if (_boosters.GetAvailability(type).isUnlocked && !BoosterSaveService::WasUseTutorialShown(type))
            pending = type;
    // Returns without a mark, so a later call tries again once there is a charge.
    if (!pending || _boosters.GetCount(*pending) < 1) co_return;
    Log::Message("[BoosterUseTutorial] Booster {} unlocked — scheduling use tutorial.", EnumName(*pending));
    Log::Message("[BoosterUseTutorial] Tutorial shown for {}.", EnumName(*pending));
    co_await _navigation.OpenPopupAsync(BoosterUseViewId, BoosterLesson{*pending, token}, token);
}

ViewEntry BoosterUsePopup() {
    return MakeView<Parts, BoosterUsePresenter>(
        BoosterUseViewId, ViewKind::Popup, MakePopup(),
        {.layer = ViewLayer::TutorialBlocker, .install = Example(BoosterLesson())});
}

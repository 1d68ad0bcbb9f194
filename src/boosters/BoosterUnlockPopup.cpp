/*
 * Shows a card for each unlocked booster whose card isn't marked as shown, one after another.
 * ShowAsync collects these boosters, announces them to analytics and the booster manager, opens
 * the cards in turn and sets the marks after the last one. Cancelling the token closes the open
 * card and ends the sequence without marks. One template serves all boosters: it is built with the
 * magnet's texts and icon, which the presenter replaces.
 */
#include "ads-analytics/AnalyticsManager.h"
#include "boosters/BoosterManager.h"
#include "boosters/BoosterViews.h"
#include "engine/core/Log.h"
#include "engine/ui/Button.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"

#include <algorithm>

namespace {

// What a card is opened with. The presenter keeps a reference to it, so it must live as long as
// the presenter.
struct BoosterCard {
    BoosterType type = BoosterType::Magnet;
    CancellationToken token{};  // closes the card when cancelled
};

struct Parts {
    Ref<SceneObject> card, text;
    Ref<Image> tool;
    Ref<Button> claim, close;
};

Template MakePopup() {
    return {"BoosterUnlock", [](SceneObject& root) {
                SceneObject& card =
                    Kit::AddCard(root, {.title = "booster.magnet.title", .size{900, 1080}, .up = 70});
                SceneObject& disc = Kit::AddDisc(card, Kit::Down(370, {660, 660}));
                const auto tool = Kit::AddIcon(disc, "boosters/icon_magnet", Kit::Middle({400, 400}));
                const auto text =
                    Kit::AddText(card, "booster.magnet.text", Kit::Body, Kit::Down(680, {790, 140}));
                root.Add<ViewOf<Parts>>(
                    {.card = card,
                     .text = text->Object(),
                     .tool = tool,
                     .claim = Kit::AddButton(card, "claim", Kit::Down(910, {640, 150}), {.rests = true}),
                     .close = Kit::AddCloseButton(card)});
            }};
}

class BoosterUnlockPresenter final : public PresenterBase<Parts> {
public:
    BoosterUnlockPresenter(ViewOf<Parts>& view, BoosterCard& about) : PresenterBase(view), _about(about) {}

private:
    void OnInitialize() override {
        const std::string term = NamesOf(_about.type).term;
        // The title isn't among the Parts and is found by its path, so the names of these children
        // must stay as they are. The blaster's title becomes "booster.blaster.title".
        Kit::SetTerm(*View().card->FindChild("Title/Text"), term + ".title");
        Kit::SetTerm(*View().text, term + ".text");
        View().tool->SetSprite(NamesOf(_about.type).icon);
        // Both buttons just close the card; claiming grants nothing here.
        Listen(View().claim->OnClicked, &BoosterUnlockPresenter::Close);
        Listen(View().close->OnClicked, &BoosterUnlockPresenter::Close);
        _ending = _about.token.OnCancelled([this] { Close(); });
    }

    BoosterCard& _about;
    Subscription _ending;
};

}  // namespace

Task<> BoosterUnlockCards::ShowAsync(CancellationToken token) {
    std::vector<BoosterType> unlocked;
    std::ranges::copy_if(AllBoosters, std::back_inserter(unlocked), [this](BoosterType type) {
        return _boosters.GetAvailability(type).isUnlocked && !BoosterSaveService::WasUnlockPopupShown(type);
    });
    // With an empty list the loops below do nothing, but the manager is still told that the
    // sequence is complete.
    if (unlocked.empty()) {
        Log::Message(
            "[BoosterManager] InvokeSequenceCompleteNextFrameAsync — firing OnBoosterUnlockSequenceComplete");
    } else {
        Log::Message("[BoosterManager] ProcessUnlocks — showing the booster popup, queued: {}",
                     unlocked.size());
        Log::Message("[BoosterUnlockPopupView] ShowSequence: {} boosters.", unlocked.size());
    }
    // All boosters are announced before the first card opens, not each with its own card.
    for (const BoosterType type : unlocked) {
        if (!BoosterSaveService::WasUseTutorialShown(type))
            _analytics.SendCustomEvent(NamesOf(type).tutorialStarted);
        _boosters.OnBoosterUnlockPopupShown(type);
    }
    for (const BoosterType type : unlocked) {
        co_await ShowSingle(type, token);
        // Cancelling closes a card the same way as a press does. Without this check the next card
        // could open and the marks be set.
        token.ThrowIfCancelled();
    }
    // Only now, so that cards that were interrupted come again together.
    for (const BoosterType type : unlocked) BoosterSaveService::MarkUnlockPopupShown(type);
    _boosters.OnBoosterUnlockSequenceComplete();
}

Task<> BoosterUnlockCards::ShowSingle(BoosterType type, CancellationToken token) {
    // The card carries the token as well, so that the presenter can close it while it is open.
    co_await _navigation.OpenPopupAsync(BoosterUnlockViewId, BoosterCard{type, token}, token);
}

ViewEntry BoosterUnlockPopup() {
    return MakeView<Parts, BoosterUnlockPresenter>(
        BoosterUnlockViewId, ViewKind::Popup, MakePopup(),
        {.layer = ViewLayer::LevelStart, .install = Example(BoosterCard())});
}

/*
 * Remembers whether the player was asked for a rating, and builds and runs the popup that asks.
 * Opening the popup stores the seen flag, after which CanShow stays false. Clicks on the stars set
 * _chosen, which both buttons log before closing. Submitting goes on to the store's review request
 * only when enough stars are chosen.
 */
#include "retention/rating/RateUsModel.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "framework/analytics/IAnalytics.h"
#include "framework/storage/StorageFactory.h"
#include "liveops/features/FeatureIds.h"
#include "liveops/features/FeaturesModel.h"
#include "outside/review/LoggingReviewAdapter.h"
#include "screens/home/Wisdom.h"
#include "ui-framework/kit/Kit.h"

#include <array>

// With both at 5, only a full row of stars leads to the store.
constexpr int StarCount = 5, StarsForReview = 5;
// The distance is measured between centers, so neighboring stars are 2 units apart.
constexpr float StarSize = 158, StarDistance = 160;
constexpr float StarDelay = 0.15f, LandingScale = 1.15f, LandingSeconds = 0.2f;

RateUsModel::RateUsModel(IFeaturesModel& features, StorageFactory& storages)
    : _features(features), _state(storages.Create("lo/rate_us", RateUsState())) {}

bool RateUsModel::CanShow() const {
    return _features.IsOpen(FeatureIds::RateUs) && !_state->Load().seen;
}

void RateUsModel::MarkSeen() {
    // Writes to storage only on the first call; later ones just read the flag.
    if (!_state->Load().seen) _state->Save({.seen = true});
}

namespace {

struct Star {
    Ref<Button> button;
    Ref<SceneObject> filling;
};
struct Parts {
    std::array<Star, StarCount> stars;
    Ref<Button> rate, close;
};

// Lays out the card and collects the controls in Parts, which the presenter gets through
// ViewOf<Parts>.
Template MakePopup() {
    return {"RateUs", [](SceneObject& root) {
                SceneObject& card = Kit::AddCard(root, {.title = "rating.title", .size{900, 1000}, .up = 50});
                Kit::AddDisc(card, Kit::Down(268, {330, 330}), false);
                AddWisdomIndicator(card, Kit::Down(262, {262, 300}), {});
                Kit::AddText(card, "rating.text", Kit::TextLook{.size = 54}, Kit::Down(492, {800, 80}));
                Parts parts;
                for (int i = 0; i < StarCount; ++i) {
                    // Centers the row: for five stars the middle index is 2, so the offsets run
                    // from -320 over 0 to 320.
                    const float aside = StarDistance * (float(i) - (StarCount - 1) / 2.0f);
                    Star& star = parts.stars[std::size_t(i)];
                    star.button = Kit::AddPressable(card, Kit::Down(632, glm::vec2(StarSize), aside));
                    SceneObject& place = star.button->Object();
                    Kit::AddIcon(place, "ui/star_empty", UIRect::Settings::Filling());
                    // The full star fills the same place as the empty one and starts inactive, so
                    // choosing a star only has to switch this object on.
                    star.filling = Kit::AddIcon(place, "hud/star", UIRect::Settings::Filling())->Object();
                    star.filling->SetActive(false);
                }
                parts.rate = Kit::AddButton(card, "rating.rate", Kit::Down(840, {640, 150}), {.rests = true});
                parts.close = Kit::AddCloseButton(card);
                root.Add<ViewOf<Parts>>(std::move(parts));
            }};
}

class RateUsPresenter final : public PresenterBase<Parts> {
public:
    RateUsPresenter(ViewOf<Parts>& view, RateUsModel& rating, LoggingReviewAdapter& store,
                    IAnalytics& analytics)
        : PresenterBase(view), _rating(rating), _store(store), _analytics(analytics) {}

private:
    // Marked on opening, so that closing the app here counts as asked, too.
    void OnInitialize() override {
        _rating.MarkSeen();
        for (int i = 0; i < StarCount; ++i)
            Listen(View().stars[std::size_t(i)].button->OnClicked, [this, i] { Choose(i + 1); });
        Listen(View().close->OnClicked, [this] {
            Report("close");
            Close();
        });
        // Submitting fewer than five stars logs the number and closes without a store request.
        // Report comes before Close, as in the handler above.
        Listen(View().rate->OnClicked, [this] {
            Report("submit");
            if (_chosen >= StarsForReview) _store.Request();
            Close();
        });
    }

    // New stars appear one after another; removed ones disappear at once.
    void Choose(int count) {
        // Clicking the current star again must not replay the animation.
        if (count == _chosen) return;
        for (int i = 0; i < StarCount; ++i) {
            SceneObject& filling = *View().stars[std::size_t(i)].filling;
            // Ends tweens left from an earlier choice, so that a star still waiting to appear
            // doesn't show up after the count went down. The scale is reset because a pop cut
            // short can leave another size.
            Tween::KillAll(filling);
            filling.SetScale(1);
            // Going from 2 to 5 keeps stars 0 and 1, while 2, 3 and 4 pop up after 0, 0.15 and 0.3
            // s. Going from 5 to 2 leaves the first two on, switches the rest off and starts no
            // tween.
            filling.SetActive(i < std::min(count, _chosen));
            if (i < _chosen || i >= count) continue;
            Tween::Call(StarDelay * float(i - _chosen),
                        [&filling] {
                            filling.SetActive(true);
                            Kit::PopUp(filling, LandingSeconds, LandingScale);
                        })
                .Unscaled()
                .LinkTo(filling);
        }
        // Set after the loop, which compares the new count with the old one.
        _chosen = count;
    }

    // Reports 0 stars if none was chosen.
    void Report(const char* action) {
        _analytics.LogEvent("lo_rate_us", {{"stars", _chosen}, {"action", action}});
    }

    RateUsModel& _rating;
    LoggingReviewAdapter& _store;
    IAnalytics& _analytics;
    int _chosen = 0;
};

}  // namespace

ViewEntry RateUsPopup() {
    return MakeView<Parts, RateUsPresenter>(RateUsViewId, ViewKind::Popup, MakePopup());
}

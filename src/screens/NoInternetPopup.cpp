/*
 * Builds the popup that tells the player about a missing connection, and logs the event that goes
 * with it. The two are independent: opening the popup logs nothing, so a caller that wants both,
 * such as Play on the home screen, calls LogNoInternet and then opens the view.
 */
#include "screens/NoInternetPopup.h"

#include "engine/ui/Button.h"
#include "framework/analytics/IAnalytics.h"
#include "ui-framework/kit/Kit.h"

namespace {

struct Parts {
    Ref<Button> dismiss;
};

Template MakePopup() {
    return {"NoInternet", [](SceneObject& root) {
                SceneObject& card = Kit::AddCard(root, {.title = "no_internet.title", .size{900, 980}});
                Kit::AddDisc(card, Kit::Down(315, {430, 430}), false);
                Kit::AddIcon(card, "ui/no_internet", Kit::Down(315, {390, 390}));
                Kit::AddText(card, "no_internet.text", Kit::Body, Kit::Down(620, {790, 140}));
                root.Add<ViewOf<Parts>>({.dismiss = Kit::AddButton(card, "ok", Kit::Down(820, {640, 150}))});
            }};
}

class NoInternetPresenter final : public PresenterBase<Parts> {
public:
    explicit NoInternetPresenter(ViewOf<Parts>& view) : PresenterBase(view) {}

private:
    // The only button just closes the popup; the failed action isn't repeated.
    void OnInitialize() override { Listen(View().dismiss->OnClicked, &NoInternetPresenter::Close); }
};

}  // namespace

ViewEntry NoInternetPopup() {
    return MakeView<Parts, NoInternetPresenter>(NoInternetViewId, ViewKind::Popup, MakePopup());
}

void LogNoInternet(IAnalytics& analytics, std::string_view placement, int errorCode) {
    // The placement is copied into a string, so the event doesn't depend on the caller's buffer.
    analytics.LogEvent("lo_no_internet",
                       {{"placement", std::string(placement)}, {"errorCode", std::int64_t(errorCode)}});
}

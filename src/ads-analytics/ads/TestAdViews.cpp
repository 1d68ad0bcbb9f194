#include "ads-analytics/ads/TestAdViews.h"

#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/texts/LocalText.h"
#include "ui-framework/ViewLayer.h"
#include "ui-framework/kit/Kit.h"

#include <cmath>

// In canvas units, three of which make one dp.
constexpr float PerDp = 3;
// The banner is thus 1080 by 150 canvas units, and the rectangle 900 by 750.
constexpr glm::vec2 BannerSize = PerDp * glm::vec2(360, 50), RectangleSize = PerDp * glm::vec2(300, 250);
constexpr float RectangleUp = 200;
constexpr Color Ground = Kit::IronBlue.deep, Paper = Kit::RowPlate, PaperText = Kit::Quiet;

namespace {

// Shows the countdown, and the close button as soon as the ad may be closed.
class FullscreenAdView final : public Component {
public:
    // The network is a plain pointer that is not owned, so it must outlive the view.
    struct Settings {
        TestAdNetwork* network;
        Ref<SceneObject> ad;  // hidden until it opens
        Ref<LocalText> countdown;
        Ref<Button> ground, close;
    };
    explicit FullscreenAdView(Settings settings) : _settings(std::move(settings)) {}

    void OnCreate() override {
        Listen(_settings.ground->OnClicked, [this] { _settings.network->ClickFullscreen(); });
        Listen(_settings.close->OnClicked, [this] { _settings.network->Close(); });
        // Sets the state right away, so that the view does not wait for its first update with the
        // defaults of the template.
        Show();
    }
    void OnLateUpdate() override { Show(); }

private:
    void Show() {
        const TestAdNetwork& network = *_settings.network;
        // The lines below read the current ad, so without one the view is left as it is.
        if (!network.Showing()) return;
        const bool isRewarded = network.Showing()->format == AdFormat::Rewarded;
        // Rounded up, so 4.2 s left reads as 5, and 0 appears only once the time has run out.
        const int seconds = int(std::ceil(network.SecondsLeft()));
        // Repeated at each update, because the ad opens, and may become closable, some time after
        // this view was created.
        _settings.ad->SetActive(network.Showing()->isOpen);
        _settings.close->Object().SetActive(network.CanClose());
        // An interstitial's countdown vanishes at zero, while a rewarded ad keeps the line to say
        // that the reward is earned.
        _settings.countdown->Object().SetActive(isRewarded || seconds > 0);
        // The text is set only when the whole second changes. The initial -1 differs from any
        // countdown value, so the first call gets through. The switches above must stay before
        // this return, as they can change within a second.
        if (std::exchange(_seconds, seconds) == seconds) return;
        _settings.countdown->SetTerm(!isRewarded   ? "ads.close_in"
                                     : seconds > 0 ? "ads.reward_in"
                                                   : "ads.rewarded");
        _settings.countdown->SetParameter("seconds", seconds);
    }

    Settings _settings;
    int _seconds = -1;
};

// The lambda runs only when the template is instantiated, and it keeps a reference to the network,
// which must still exist then.
Template FullscreenAd(TestAdNetwork& network) {
    return {"FullscreenAd", [&network](SceneObject& root) {
                root.Add<Canvas>({.order = int(ViewLayer::Ad)});
                // Blocks all touches on the game, even before the ad opens.
                const auto ground = Kit::AddPressable(root, UIRect::Settings::Filling());
                // Everything visible hangs below this child, so it can be hidden while the ground
                // beside it goes on catching touches.
                SceneObject& ad = root.AddChild("Ad");
                ad.Add<UIRect>(UIRect::Settings::Filling());
                SceneObject& paper = ad.AddChild("Paper");
                paper.Add<UIRect>(UIRect::Settings::Filling());
                // Lets touches through to the ground, whose clicks are reported as clicks on the
                // ad.
                paper.Add<Image>({.tint = Ground, .catchesTouches = false});
                SceneObject& panel = Kit::AddPanel(ad, Kit::Middle({900, 900}));
                panel.Add<OpacityGroup>({.blocksTouches = false});  // clicks pass through to the ad
                Kit::AddIcon(Kit::AddDisc(panel, Kit::Down(330, {520, 520})), "hud/icon_ad",
                             Kit::Middle({190, 190}), Kit::Ink);
                Kit::AddText(panel, "ads.test", Kit::Heading, Kit::Down(670, {790, 130}));
                Kit::AddText(panel, "ads.text", Kit::Body, Kit::Down(780, {790, 80}));
                SceneObject& safe = ad.AddChild("SafeArea");
                safe.Add<SafeArea>();
                const auto countdown = Kit::AddText(safe, "ads.close_in", Kit::Body.In(White).Left(),
                                                    Kit::At({470, 110}, {820, 120}));
                // Anchored to the upper right corner of the safe area, 110 units in from both
                // edges.
                const auto close = Kit::AddRoundButton(
                    safe, "hud/icon_close",
                    {.anchorMin{1}, .anchorMax{1}, .position{-110, -110}, .size{112, 112}});
                // Sits on the root rather than on the Ad child. The view switches that child off,
                // and has to stay active itself to switch it on again.
                root.Add<FullscreenAdView>({.network = &network,
                                            .ad = ad,
                                            .countdown = *countdown->Object().Find<LocalText>(),
                                            .ground = ground,
                                            .close = close});
            }};
}

// Reports taps to the network; they have no visible effect.
class AdView final : public Component {
public:
    struct Settings {
        TestAdNetwork* network;
        AdFormat format;
        Ref<Button> paper;
    };
    explicit AdView(Settings settings) : _settings(std::move(settings)) {}

    void OnCreate() override {
        Listen(_settings.paper->OnClicked, [this] { _settings.network->ClickView(_settings.format); });
    }

private:
    Settings _settings;
};

// Adds a tappable sheet with the test text at the given place. The sheet goes into the room, the
// component that reports taps onto the canvas; the two may be the same object, as they are for the
// rectangle.
void AddPaper(SceneObject& canvas, SceneObject& room, TestAdNetwork& network, AdFormat format,
              const UIRect::Settings& place) {
    const auto paper = Kit::AddPressable(room, place);
    SceneObject& ground = paper->Object().AddChild("Paper");
    ground.Add<UIRect>(UIRect::Settings::Filling());
    ground.Add<Image>({.tint = Paper});
    Kit::AddText(paper->Object(), "ads.test", Kit::Body.In(PaperText), UIRect::Settings::Filling(20));
    canvas.Add<AdView>({.network = &network, .format = format, .paper = paper});
}

// The same point serves as anchor and pivot, which puts the banner flush against that edge from
// the inside. For Top it is {0.5, 1}: the middle of the banner's upper side meets the middle of
// the parent's upper side. A position not named here ends at the bottom, and the size is the same
// for all of them.
UIRect::Settings PlaceOf(BannerPosition position) {
    glm::vec2 edge{0.5f, 0};
    if (position == BannerPosition::Top) edge = {0.5f, 1};
    if (position == BannerPosition::Left) edge = {0, 0.5f};
    if (position == BannerPosition::Right) edge = {1, 0.5f};
    return {.anchorMin = edge, .anchorMax = edge, .pivot = edge, .size = BannerSize};
}

Template Banner(TestAdNetwork& network) {
    return {"Banner", [&network](SceneObject& root) {
                root.Add<Canvas>({.order = int(ViewLayer::Ad)});
                SceneObject& safe = root.AddChild("SafeArea");
                safe.Add<SafeArea>();
                // The position is read when the banner is created, so a change while it is visible
                // takes effect only after it was hidden and shown again.
                AddPaper(root, safe, network, AdFormat::Banner,
                         PlaceOf(network.PlaceOf(AdFormat::Banner).position));
            }};
}

Template Rectangle(TestAdNetwork& network) {
    return {"Rectangle", [&network](SceneObject& root) {
                root.Add<Canvas>({.order = int(ViewLayer::Ad)});
                // The coordinates are scaled to canvas units, and y is subtracted from the base
                // height. For (10, 20) that gives (30, 60), so the offset is 200 - 60 = 140 with a
                // shift of 30 in x.
                const glm::vec2 from = PerDp * glm::vec2(network.PlaceOf(AdFormat::MRec).coordinates);
                AddPaper(root, root, network, AdFormat::MRec,
                         Kit::Bottom(RectangleUp - from.y, RectangleSize, from.x));
            }};
}

class DebuggerView final : public Component {
public:
    struct Settings {
        TestAdNetwork* network;
        Ref<Button> close;
    };
    explicit DebuggerView(Settings settings) : _settings(std::move(settings)) {}

    void OnCreate() override {
        // Only tells the network. The screen goes away when a refresh finds the debugger no longer
        // seen.
        Listen(_settings.close->OnClicked, [this] { _settings.network->ShowDebugger(false); });
    }

private:
    Settings _settings;
};

Template Debugger(TestAdNetwork& network) {
    return {"MediationDebugger", [&network](SceneObject& root) {
                root.Add<Canvas>({.order = int(ViewLayer::Ad)});
                // Covers the whole screen, and nothing listens to its clicks, so the close button
                // is the only way out.
                SceneObject& paper =
                    Kit::AddPressable(root, UIRect::Settings::Filling())->Object().AddChild("Paper");
                paper.Add<UIRect>(UIRect::Settings::Filling());
                paper.Add<Image>({.tint = Paper});
                // The list of units is written once, when the screen is created, and does not
                // follow later changes.
                Kit::AddText(paper, {}, Kit::Body.In(PaperText), UIRect::Settings::Filling(60))
                    ->SetText(network.DescribeUnits());
                SceneObject& safe = root.AddChild("SafeArea");
                safe.Add<SafeArea>();
                root.Add<DebuggerView>(
                    {.network = &network,
                     .close = Kit::AddRoundButton(
                         safe, "hud/icon_close",
                         {.anchorMin{1}, .anchorMax{1}, .position{-110, -110}, .size{112, 112}})});
            }};
}

}  // namespace

void TestAdViews::Start() {
    Listen(_network.OnPictureChanged, &TestAdViews::Refresh);
    // Catches up with whatever the network was showing before the subscription.
    Refresh();
}

void TestAdViews::Dispose() {
    StopListening();
}

// Works from the current state alone, so it may run at any time and any number of times. The
// templates are built on each call, but their contents only when a picture is missing.
void TestAdViews::Refresh() {
    Show(_banner, _network.IsViewSeen(AdFormat::Banner), Banner(_network));
    Show(_rectangle, _network.IsViewSeen(AdFormat::MRec), Rectangle(_network));
    Show(_fullscreen, _network.Showing().has_value(), FullscreenAd(_network));
    Show(_debugger, _network.IsDebuggerSeen(), Debugger(_network));
}

// Does nothing when the picture already matches. The reference is not cleared after Destroy, so
// showing the ad again relies on a Ref to a destroyed object testing as false.
void TestAdViews::Show(Ref<SceneObject>& picture, bool isSeen, const Template& ad) {
    if (isSeen && !picture)
        picture = Instantiate(ad, Scenes::Get().Lasting(), {.services = &_services});
    else if (!isSeen && picture)
        picture->Destroy();
}

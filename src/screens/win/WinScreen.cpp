/*
 * Builds the popup for a won level, with or without a row of rewards, and pays out the prize.
 * MakeScreen lays out the objects and passes them on as Parts; WinScreenPresenter fills them in,
 * closes up rows it has no use for and then plays the stars, the shower and the roadmap. The
 * buttons already work during that animation, and both lead through an ad to CollectAndClose.
 * _isCollecting keeps the two button flows from overlapping, and _isPaid lets either
 * CollectAndClose or OnDispose hand over the prize, not both.
 */
#include "screens/win/WinScreen.h"

#include "SharedCode/Configs/GeneralConfig.h"
#include "ads-analytics/AdsManager.h"
#include "ads-analytics/AnalyticsManager.h"
#include "ads-analytics/RewardedAdsButton.h"
#include "board-views/BallPicture.h"
#include "board-views/ColorUtilities.h"
#include "engine/core/Guard.h"
#include "engine/device/Device.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "framework/config/IConfigProvider.h"
#include "framework/texts/LocalText.h"
#include "liveops/features/FeaturesModel.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/WinRewards.h"
#include "rewards/claims/RewardClaimFlow.h"
#include "rewards/views/RewardCollectionContainer.h"
#include "screens/win/FeatureRoadmap.h"
#include "screens/win/WinStars.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

constexpr float RoadmapPause = 0.12f, RoadmapPopSeconds = 0.45f, CloseUpSeconds = 0.25f;
constexpr float ShowerSeconds = 0.7f;
constexpr float RewardSize = 206, RewardGap = 240, RewardsWidth = 800;
// PanelUp is the height of the panel's middle relative to the screen's. RewardsRow and RoadmapRow
// are what CloseUpPanel takes off the panel when that row is missing, and AdRoom is kept free
// below it.
constexpr float PanelUp = -349, RewardsRow = 282, RoadmapRow = 190, AdRoom = 180;
constexpr const char* Placement = "game_end_double_rewards";

namespace {

// What the presenter needs of the built objects. `rewards` stays empty in the variant without a
// rewards row, and the presenter tells the variants apart by that.
struct Parts {
    Ref<UIRect> foreground;
    Ref<WinStars> stars;
    std::vector<Ref<SceneObject>> shower;
    Ref<SceneObject> panel, level;
    Ref<RewardCollectionContainer> rewards;
    Ref<RoadmapProgressView> roadmap;
    Ref<Button> next, doubled;
};

// AddShower looks up the size of a piece by this value, so Sizes must keep the same order: Bar has
// index 2 and gets 126 by 72.
enum class Shard { Ball, Square, Bar, Corner };

void AddShard(SceneObject& piece, Shard shard, ElementColor color) {
    const Tones& tones = ColorUtilities::GetElementTones(color);
    const auto filling = UIRect::Settings::Filling();
    switch (shard) {
        case Shard::Ball:
            AddBallPicture(piece, color, filling);
            break;
        case Shard::Corner:
            for (const auto& [layer, tint] : {std::pair("win/glass_deep", tones.deep),
                                              {"win/glass_base", tones.base},
                                              {"win/glass_light", tones.light}})
                Kit::AddIcon(piece, layer, filling, tint);
            break;
        default:
            Kit::AddGlassPlate(piece, {tones.base, tones.deep, tones.light}, 18, 9);
    }
}

// Small pieces and balls that fly out with the last star and keep floating.
std::vector<Ref<SceneObject>> AddShower(SceneObject& root) {
    struct Flying {
        glm::vec2 place;  // final position
        Shard shard;
        ElementColor color;
        float turn;
    };
    using enum Shard;
    using enum ElementColor;
    constexpr Flying All[] = {
        {{-70, 880}, Ball, Cyan, 0},   {{160, 835}, Square, Orange, 12}, {{-224, 775}, Square, Purple, -25},
        {{-210, 650}, Ball, Red, 0},   {{202, 670}, Ball, RoyalBlue, 0}, {{335, 690}, Corner, Cyan, 14},
        {{470, 650}, Ball, Orange, 0}, {{-450, 570}, Bar, Red, 16},      {{-330, 575}, Bar, Yellow, 76},
        {{390, 528}, Bar, Pink, -10},  {{-390, 455}, Ball, Pink, 0},     {{-460, 335}, Corner, LimeGreen, 48},
        {{462, 330}, Bar, Blue, -68}};
    constexpr glm::vec2 Sizes[] = {{84, 84}, {70, 70}, {126, 72}, {104, 104}};
    std::vector<Ref<SceneObject>> pieces;
    SceneObject& shower = root.AddChild("Shower");
    shower.Add<UIRect>(Kit::Middle({0, 0}));
    for (const Flying& flying : All) {
        SceneObject& piece = shower.AddChild("Piece");
        piece.Add<UIRect>(Kit::Middle(Sizes[std::size_t(flying.shard)], flying.place));
        piece.SetRotation(flying.turn);
        // Invisible until ShowShower scales it up, which happens only with the third star.
        piece.SetScale(0);
        AddShard(piece, flying.shard, flying.color);
        pieces.emplace_back(piece);
    }
    return pieces;
}

// The roadmap and the buttons are placed from the panel's height, so they keep their distance from
// its lower edge in both variants: the buttons are 938 down in a panel of 1118, and 626 down in
// one of 806.
Template MakeScreen(bool hasRewards) {
    return {
        "Win", [hasRewards](SceneObject& root) {
            Kit::Fades(root, 0.3f);
            Kit::AddBackground(root, "board/background");
            SceneObject& foreground = root.AddChild("Foreground");
            const float height = hasRewards ? 1118 : 806;
            // The stars stand on the panel's upper edge.
            UIRect::Settings sky = UIRect::Settings::Filling();
            // This is 0 for the tall panel, whose upper edge is at -349 + 559 = 210. The panel of
            // 806 ends at 54, so everything in the sky comes down by 156.
            sky.position.y = PanelUp + height / 2 - 210;
            SceneObject& celebration = foreground.AddChild("Celebration");
            celebration.Add<UIRect>(sky);
            Kit::AddIcon(celebration, "home/glow", Kit::Middle({1500, 1500}, {0, 450}),
                         WithAlpha(White, 0.85f));
            Kit::AddTurningRays(celebration, Kit::Middle({1700, 1700}, {0, 450}));
            Parts parts{.foreground = foreground.Add<UIRect>(UIRect::Settings::Filling())};
            parts.shower = AddShower(celebration);
            SceneObject& panel = Kit::AddPanel(foreground, Kit::Middle({920, height}, {0, PanelUp}));
            parts.panel = panel;
            // Added after the panel, so that the stars are drawn over its edge, while glow, rays
            // and shower stay behind it.
            SceneObject& above = foreground.AddChild("Above");
            above.Add<UIRect>(sky);
            parts.stars = AddWinStars(above);
            const auto title = Kit::AddText(panel, "win.title", Kit::Triumph, Kit::Down(186, {840, 150}));
            Kit::Follows(title->Object(), 1.6f, 0);
            parts.level = Kit::AddText(panel, "level.number", Kit::TextLook{.size = 60, .tint = Kit::Quiet},
                                       Kit::Down(304, {700, 76}))
                              ->Object();
            if (hasRewards) {
                SceneObject& rewards = panel.AddChild("Rewards");
                rewards.Add<UIRect>(Kit::Down(476, {RewardsWidth, RewardSize}));
                parts.rewards = rewards.Add<RewardCollectionContainer>();
                if (Canvas::IsPreparing())
                    parts.rewards->Show({SomeReward()}, RewardStyle::Grande, {.size = RewardSize});
            }
            parts.roadmap = AddRoadmapProgress(panel, Kit::Down(height - 391, {800, 166}));
            const float buttons = height - 180;
            parts.doubled = Kit::AddButton(panel, "x2", Kit::Down(buttons, {336, 152}, -232),
                                           {.tones = Kit::IronBlue, .icon = "hud/icon_ad", .rests = true});
            parts.doubled->Object().Add<RewardedAdsButton>({.placement = Placement});
            parts.next =
                Kit::AddButton(panel, "win.next", Kit::Down(buttons, {436, 152}, 182), {.rests = true});
            root.Add<ViewOf<Parts>>(std::move(parts));
        }};
}

class WinScreenPresenter final : public PresenterBase<Parts> {
public:
    // The prize is worked out once, here, so that showing, owing and paying refer to the same
    // lists. _configRewards leaves out the modifiers, and CollectAndClose uses it to tell the
    // plain prize from what they added.
    WinScreenPresenter(ViewOf<Parts>& view, WinScreenModel& model, RewardService& rewards,
                       RewardHandler& rewardHandler, RewardClaimFlow& claims, PendingWinRewards& pending,
                       AdsManager& ads, AudioManager& audio, AnalyticsManager& analytics,
                       IFeaturesModel& features, IConfigProvider<GeneralConfig>& general,
                       const std::vector<IEndScreenRewardModifier*>& modifiers)
        : PresenterBase(view),
          _model(model),
          _rewardHandler(rewardHandler),
          _claims(claims),
          _pending(pending),
          _ads(ads),
          _audio(audio),
          _analytics(analytics),
          _features(features),
          _general(general),
          _debt(PendingWinRewards::DebtOf(model.completedLevel)),
          _configRewards(PlainPrizeOfWin(rewards)),
          _rewards(PrizeOfWin(rewards, modifiers)) {}

private:
    void OnInitialize() override {
        View().level->Find<LocalText>()->SetParameter("num", _model.completedLevel);
        if (const auto row = View().rewards) {
            row->Show(_rewards, RewardStyle::Grande,
                      {.size = RewardSize, .step = RewardGap, .width = RewardsWidth});
            float delay = 0.12f;
            for (const auto& view : row->Views()) Kit::Follows(view->Object(), 0, delay += 0.08f);
        }
        const auto general = _general.GetConfig();
        // Without a config, or with the setting off, Prepare isn't called and the roadmap row is
        // closed up.
        _hasRoadmap = general && general->showNextFeatureUnlock &&
                      View().roadmap->Prepare(_features, _model.completedLevel);
        View().roadmap->Object().SetActive(_hasRoadmap);
        if (_hasRoadmap) View().roadmap->Object().SetScale(0);
        if (!_hasRoadmap) CloseUpPanel(RoadmapRow);
        if (_rewards.empty()) OfferNoPrize();
        // Has to come after the calls of CloseUpPanel, because it reads the panel's final size and
        // position.
        MakeRoomForAd();
        Listen(View().next->OnClicked, [this] { Continue().Forget(); });
        Listen(View().doubled->OnClicked, [this] { Double().Forget(); });
        Play().Forget();
    }
    // Grants the rewards even if the screen is closed before they are collected.
    void OnDispose() override {
        // Setting _isPaid also makes CollectAndClose return if an ad ends after this. The
        // multiplier is 2 if the rewarded ad has already succeeded, otherwise 1.
        if (!std::exchange(_isPaid, true)) _rewardHandler.Grant(_rewards, _multiplier, _debt);
    }

    void OfferNoPrize() {
        if (View().rewards) CloseUpPanel(RewardsRow);
        View().doubled->Object().SetActive(false);
        UIRect& next = *View().next->Object().Find<UIRect>();
        next.SetPosition({0, next.Position().y});
    }

    // Shrinks the panel by a missing row. The parts below it take its place.
    void CloseUpPanel(float height) {
        UIRect& panel = *View().panel->Find<UIRect>();
        panel.SetSize(panel.GetSettings().size - glm::vec2(0, height));
        // Half the height up keeps the upper edge in place: for a row of 190, a panel of 1118 at
        // -349 becomes one of 928 at -254, and both reach up to 210.
        panel.SetPosition(panel.Position() + glm::vec2(0, height / 2));
        for (SceneObject* part :
             {&View().roadmap->Object(), &View().next->Object(), &View().doubled->Object()}) {
            UIRect& rect = *part->Find<UIRect>();
            // The panel's lower edge rises by the whole height, so these do too and keep their
            // distance from it.
            rect.SetPosition(rect.Position() + glm::vec2(0, height));
        }
    }

    // On short screens the banner would cover the buttons of a tall panel.
    void MakeRoomForAd() {
        const Device& device = Device::Get();
        // Canvas units from the middle of the screen down to the lower end of the safe area.
        const float below = (device.ScreenSize().y / 2 - device.SafeArea().corner.y) / Canvas::Scale();
        const UIRect& panel = *View().panel->Find<UIRect>();
        // The distance that the panel and the banner take up: 559 + 349 + 180 = 1088 for the tall
        // panel.
        const float needed = panel.GetSettings().size.y / 2 - panel.Position().y + AdRoom;
        // With 960 available the foreground rises by 128. With more than enough room it stays at 0
        // rather than sinking.
        View().foreground->SetPosition({0, std::max(needed - below, 0.0f)});
    }

    Task<> Play() {
        co_await Celebrate();
        // Does the same as a press of the next button. If a button flow is already running,
        // _isCollecting makes Continue return at once.
        if (_model.closesByItself) co_await Continue();
    }

    Task<> Celebrate() {
        _audio.PlaySound(AudioType::LevelCompleteOpen);
        co_await UnscaledSeconds(0.3, Token());
        // WinStars has three stars, so a higher number is cut to 3. With 0 the loop is skipped and
        // the rest still runs.
        for (int i = 0; i < std::min(_model.earnedStars, 3); ++i) {
            co_await UnscaledSeconds(WinStars::Pause, Token());
            if (i == 2) ShowShower();
            co_await View().stars->Appear(i, Token());
        }
        _analytics.SendLevelEvent(AnalyticEvents::StarsAnimationEnd, _model.completedLevel);
        if (!_hasRoadmap) co_return;
        co_await UnscaledSeconds(RoadmapPause, Token());
        _audio.PlaySound(AudioType::WeeklyBarAppear);
        co_await Kit::PopUp(View().roadmap->Object(), RoadmapPopSeconds).Wait(Token());
        co_await View().roadmap->CountUp().Unscaled().Wait(Token());
        if (View().roadmap->Object().IsSwitchedOn()) co_return;
        // Its upper part comes down, so that the buttons stay where a finger may be about to press them.
        const glm::vec2 place = View().foreground->Position();
        const auto closeUp = [this, place, closed = 0.0f](float height) mutable {
            // The tween passes the total height so far, but CloseUpPanel wants the step: totals of
            // 50 and then 190 close 50 and 140.
            CloseUpPanel(height - std::exchange(closed, height));
            // Sinks by as much as the buttons rise within the panel, which cancels out on screen.
            // The panel's lower edge stays too, so the room for the banner is kept.
            View().foreground->SetPosition(place - glm::vec2(0, height));
        };
        co_await Tween::Between(0, RoadmapRow, CloseUpSeconds, closeUp)
            .SetEase(Ease::InOutQuad)
            .Unscaled()
            .LinkTo(*View().panel)
            .Wait(Token());
    }

    void ShowShower() {
        const auto& pieces = View().shower;
        for (std::size_t i = 0; i < pieces.size(); ++i) {
            SceneObject& piece = *pieces[i];
            UIRect& rect = *piece.Find<UIRect>();
            const glm::vec2 place = rect.Position();
            // The place of the middle star, as both groups hang on the same `sky` position.
            rect.SetPosition({0, 430});
            MoveTo(rect, place, ShowerSeconds).SetEase(Ease::OutCubic).Unscaled();
            ScaleTo(piece, glm::vec2(1), ShowerSeconds).SetEase(Ease::OutBack).Unscaled();
            // Floats 14 up and back without end. The delay lets MoveTo finish before this sets the
            // same position, and durations from 2.4 to 3.2 seconds, repeating after five pieces,
            // keep neighbours out of step.
            Tween::Between(0, 1, 2.4f + 0.2f * float(i % 5),
                           [&rect, place](float part) { rect.SetPosition(place + glm::vec2(0, 14 * part)); })
                .SetDelay(ShowerSeconds)
                .SetEase(Ease::InOutSine)
                .SetLoops(Tween::Endless, Tween::Loop::Swing)
                .Unscaled()
                .LinkTo(rect);
        }
    }

    Task<> Continue() {
        // Not reset afterwards, because this path goes on to close the screen.
        if (std::exchange(_isCollecting, true)) co_return;
        co_await _ads.ShowInterstitial("end_game");
        CollectAndClose();
    }

    // If the ad fails, both buttons work again. Once it has succeeded, the doubled reward is owed even if a
    // later step fails.
    Task<> Double() {
        if (std::exchange(_isCollecting, true)) co_return;
        if (!co_await _ads.ShowRewardedAd(Placement)) {
            _isCollecting = false;
            co_return;
        }
        // Set before the animation, so that OnDispose pays double if the screen is closed during
        // it.
        _multiplier = 2;
        if (!_isPaid) {
            _rewardHandler.Owe(_debt, _rewards, _multiplier);
            View().doubled->SetInteractable(false);
            View().doubled->Object().Find<RewardedAdsButton>()->SetEnabled(false);
        }
        // A failed animation is logged and must not keep the player from the prize.
        try {
            if (View().rewards) co_await View().rewards->AnimateMultiplyRewardsAsync(2);
        } catch (const std::exception&) {
            LogCaught("WinScreen");
        }
        CollectAndClose();
    }

    void CollectAndClose() {
        if (std::exchange(_isPaid, true)) return;  // the screen was closed while the ad ran
        Rewards rewards = _rewards;
        if (!View().rewards) {
            // Rewards that this variant doesn't show are granted at once; only those added by other features
            // fly. Each is credited on its own, so that one that fails doesn't cost the player the others.
            Rewards unseen;
            for (const RewardInfo& known : _configRewards) {
                // Matches by equality. A reward that a modifier has changed isn't found and stays
                // in the list to fly with the added ones.
                const auto found = std::ranges::find(rewards, known);
                if (found == rewards.end()) continue;
                if (_rewardHandler.Credit({known}, _multiplier)) unseen.push_back(known);
                rewards.erase(found);
            }
            _rewardHandler.Report(unseen, _multiplier);
            _rewardHandler.Owe(_debt, rewards, _multiplier);
        }
        _ads.HideBanner();
        if (rewards.empty()) return Close();
        // The multiplier and the debt travel with the rewards, since the claim goes on after this
        // screen. The place of the row is read before Close, while the view is still there.
        if (_model.leavesRewardsForHome)
            _pending.Mark({std::move(rewards), _multiplier, _debt});
        else
            _claims
                .ClaimAsync(std::move(rewards),
                            {.multiplier = _multiplier, .debt = _debt, .from = PlaceOfRewards()})
                .Forget();
        Close();
    }

    std::optional<glm::vec2> PlaceOfRewards() {
        if (!View().rewards) return std::nullopt;
        return View().rewards->Object().Find<UIRect>()->ScreenPoint({0.5f, 0.5f});
    }

    WinScreenModel& _model;
    RewardHandler& _rewardHandler;
    RewardClaimFlow& _claims;
    PendingWinRewards& _pending;
    AdsManager& _ads;
    AudioManager& _audio;
    AnalyticsManager& _analytics;
    IFeaturesModel& _features;
    IConfigProvider<GeneralConfig>& _general;
    // Names this win's prize in Owe, Grant and the claim, so that they refer to the same debt.
    std::string _debt;
    Rewards _configRewards, _rewards;
    int _multiplier = 1;
    // _isCollecting is cleared only by a failed rewarded ad. _isPaid is never cleared: once set,
    // the prize has been passed on.
    bool _isCollecting = false, _isPaid = false, _hasRoadmap = false;
};

ViewEntry MakeEntry(std::string id, bool hasRewards) {
    return MakeView<Parts, WinScreenPresenter>(std::move(id), ViewKind::Popup, MakeScreen(hasRewards),
                                               {.install = Example(WinScreenModel{.completedLevel = 8})});
}

}  // namespace

ViewEntry WinScreen() {
    return MakeEntry(WinViewId, true);
}
ViewEntry PlainWinScreen() {
    return MakeEntry(PlainWinViewId, false);
}

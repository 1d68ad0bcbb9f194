/*
 * Shows the gifts of a daily pack as a list, either in a panel fitted to them or on a full screen.
 * Both layouts share one presenter, which reads their differences from Parts. It creates one slot
 * per configured gift and derives each slot's state from the number of gifts taken. A claim only
 * calls the service, whose change event then makes Show() rebuild the slots that changed and
 * resize the rest of the layout.
 */
#include "ads-analytics/RewardedAdsButton.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIList.h"
#include "engine/ui/UITweens.h"
#include "framework/texts/LocalText.h"
#include "liveops/features/LiveOpsPackRewardConfigProvider.h"
#include "liveops/rewards/RewardService.h"
#include "retention/GiftScreen.h"
#include "retention/pack/DailyRewardService.h"
#include "retention/pack/DailyRewardViews.h"
#include "rewards/RewardHandler.h"
#include "rewards/views/RewardView.h"
#include "rewards/views/RewardViewClaimAnimation.h"
#include "screens/GameScreens.h"
#include "screens/hud/Hud.h"
#include "ui-framework/kit/Kit.h"

constexpr float SlotGap = 24;
constexpr Color PanelGround = Rgb(0xF3F5FD);
constexpr float SettleSeconds = 0.25f;
constexpr float PanelWidth = 960, PanelUp = 30, BelowSlots = 64;
// Height above the slots: empty, with the countdown, and with the text that all gifts are taken.
constexpr float HeadAlone = 167, HeadWithTime = 250, HeadWithInfo = 382;

namespace {

enum class DailyRewardState { Done, Current, Locked };

struct GiftFace {
    glm::vec2 size;
    Color ground;
    float side = 0;  // thickness; 0 is a flat face
    float opacity = 1;
};
// Faces of a gift by state. Their sizes also determine the height of the list and, in the popup,
// of the panel.
struct PackLook {
    GiftFace done, current, locked;

    const GiftFace& Of(DailyRewardState state) const {
        return state == DailyRewardState::Done ? done : state == DailyRewardState::Current ? current : locked;
    }
};
// Done and locked gifts have the same face here, and differ only in their contents: a tick, or
// rewards with a disabled button.
constexpr PackLook PopupLook{
    .done{{828, 201}, Rgb(0xDDE3F6)}, .current{{880, 232}, White, 12}, .locked{{828, 201}, Rgb(0xDDE3F6)}};
constexpr float Icon = 140, NextIcon = 190;
constexpr PackLook ScreenLook{.done{{860, 242}, Rgb(0x3F4790)},
                              .current{{940, 232}, Rgb(0x3A97F4)},
                              .locked{{860, 242}, Rgb(0x3F4790), 0, 0.65f}};

// What the presenter needs from a layout. An empty panel marks the full-screen variant, which has
// no info text either.
struct Parts {
    const PackLook* look;
    Ref<Button> close;
    Ref<UIRect> panel;  // fitted to its gifts; not in the full-screen variant
    Ref<UIRect> list;
    Ref<SceneObject> clock, time, info;
};

// The list hangs from the top centre of its parent, so it grows downwards as gifts are added. Down
// is negative y, hence -down, and Show() uses the same sign when it moves the list.
SceneObject& AddList(SceneObject& parent, float down) {
    SceneObject& list = parent.AddChild("Gifts");
    list.Add<UIList>({.rect{.anchorMin{0.5f, 1},
                            .anchorMax{0.5f, 1},
                            .pivot{0.5f, 1},
                            .position{0, -down},
                            .size{PanelWidth, 0}},
                      .gap = SlotGap});
    // The presenter creates the real gifts later, so during preparation a sample reward stands in
    // for them, at the larger of the two icon sizes.
    if (Canvas::IsPreparing())
        AddRewardView(list, SomeReward(), RewardStyle::Default, Kit::Middle(glm::vec2(NextIcon)));
    return list;
}

Template MakePopup() {
    return {"DailyReward", [](SceneObject& root) {
                SceneObject& content =
                    AddGiftScreen(root, {.seconds = 0.3f, .arrival = GiftScreenLook::Arrival::SlidesUp});
                SceneObject& safe = content.AddChild("SafeArea");
                safe.Add<SafeArea>();
                AddCoinCounter(safe);
                // The height of 1000 is provisional: the first Show() fits the panel to its gifts.
                SceneObject& panel = Kit::AddPopupPanel(
                    content,
                    {.title = "pack.title", .size{PanelWidth, 1000}, .up = PanelUp, .ground = PanelGround});
                Parts parts{.look = &PopupLook, .panel = *panel.Find<UIRect>()};
                SceneObject& clock = panel.AddChild("Time");
                clock.Add<UIRect>(Kit::Down(156, {284, 76}));
                Kit::AddPlate(clock, UIRect::Settings::Filling(), 38);
                parts.clock = clock;
                parts.time =
                    Kit::AddClockText(clock, "UI/Timer/Clock", {.size = 46}, UIRect::Settings::Filling(8))
                        ->Object();
                parts.info =
                    Kit::AddText(panel, "pack.all_taken", Kit::Body, Kit::Down(270, {860, 70}))->Object();
                parts.list = *AddList(panel, HeadAlone).Find<UIRect>();
                parts.close = Kit::AddCloseButton(panel);
                root.Add<ViewOf<Parts>>(std::move(parts));
            }};
}

Template MakeScreen() {
    return {"DailyRewardScreen", [](SceneObject& root) {
                SceneObject& content = AddGiftScreen(root, {.ground = Kit::Dim,
                                                            .rays = WithAlpha(White, 0.1f),
                                                            .seconds = 0.3f,
                                                            .arrival = GiftScreenLook::Arrival::SlidesUp});
                SceneObject& safe = content.AddChild("SafeArea");
                safe.Add<SafeArea>();
                SceneObject& title = safe.AddChild("Title");
                title.Add<UIRect>(Kit::Down(340, {560, 128}));
                Kit::AddTitlePlate(title, "pack.title", Kit::Title.In(White));
                // The panel stays unset, so Show() leaves the list at this fixed position.
                Parts parts{.look = &ScreenLook, .list = *AddList(safe, 500).Find<UIRect>()};
                parts.time = Kit::AddText(safe, "pack.next", Kit::TextLook{.size = 56}.In(White),
                                          Kit::Down(1890, {960, 80}))
                                 ->Object();
                // The text is its own clock, so hiding the clock in Show() hides the whole line.
                parts.clock = parts.time;
                parts.close = AddCloseInCorner(safe);
                root.Add<ViewOf<Parts>>(std::move(parts));
            }};
}

class PackRewardPresenter final : public PresenterBase<Parts> {
public:
    PackRewardPresenter(ViewOf<Parts>& view, DailyRewardService& pack,
                        LiveOpsPackRewardConfigProvider& config, RewardService& rewards)
        : PresenterBase(view), _pack(pack), _config(config), _rewards(rewards) {}

private:
    struct Gift {
        PackRewardSlotValues values;
        Ref<UIRect> rect;
        // Empty until the slot is first built, so it differs from any state and the first Show()
        // builds every slot.
        std::optional<DailyRewardState> state{};
    };

    void OnInitialize() override {
        const auto config = _config.GetConfig();
        // Without a configuration the popup closes before any slot, listener or timer is set up.
        if (!config) return Close();
        for (const PackRewardSlotValues& values : config.Value().packs) {
            // Slots start out empty and keep the order of the configuration, which is also the
            // order in which gifts are taken. These objects stay for the life of the popup, and
            // only their contents are replaced.
            SceneObject& gift = View().list->Object().AddChild("Gift");
            _gifts.push_back({values, gift.Add<UIRect>({})});
            gift.Add<OpacityGroup>();
        }
        Listen(View().close->OnClicked, &PackRewardPresenter::Close);
        Listen(_pack.Taken().OnChanged, [this] { Show(SettleSeconds); });
        // The first layout takes 0 seconds, so the popup opens in its final shape. Later changes
        // are animated.
        Show(0);
        KeepTime().Forget();
    }

    // Updates the text even while it is hidden, so the time is current when Show() reveals it.
    Task<> KeepTime() {
        for (;; co_await UnscaledSeconds(1, Token()))
            View().time->Find<LocalText>()->SetParameter("time", _pack.Taken().TimeLeft());
    }

    // Adds up the slots and the gaps between them to fit the popup's panel. With three gifts and
    // one taken, that is 2 * 24 + 201 + 232 + 201 = 682. The countdown needs a head of 250, so the
    // panel becomes 250 + 682 + 64 = 996 high.
    void Show(float seconds) {
        const int taken = _pack.Taken().Get(), count = int(_gifts.size());
        float height = SlotGap * float(count - 1);
        for (int i = 0; i < count; ++i) {
            // Gifts are taken in order, so at most one is current. Once taken reaches the count,
            // all are done.
            const auto state = i < taken    ? DailyRewardState::Done
                               : i == taken ? DailyRewardState::Current
                                            : DailyRewardState::Locked;
            Gift& gift = _gifts[std::size_t(i)];
            // A gift whose state is unchanged keeps its contents, but its size is still applied.
            if (gift.state != state) ShowGift(i, state);
            const glm::vec2 size = View().look->Of(state).size;
            SizeTo(*gift.rect, size, seconds).Unscaled();
            height += size.y;
        }
        const bool isOpen = !_pack.Taken().IsOver(), isAllTaken = isOpen && taken >= count;
        // The popup shows the countdown from the first gift taken, the full screen only once all
        // are taken. Neither shows it when the period is over.
        const bool hasTime = isAllTaken || (isOpen && taken > 0 && View().panel);
        View().clock->SetActive(hasTime);
        // Must come before the lines below, as info and panel are unset in the full-screen
        // variant.
        if (!View().panel) return;
        View().info->SetActive(isAllTaken);
        const float head = isAllTaken ? HeadWithInfo : hasTime ? HeadWithTime : HeadAlone;
        MoveTo(*View().list, {0, -head}, seconds).Unscaled();
        SizeTo(*View().panel, {PanelWidth, head + height + BelowSlots}, seconds).Unscaled();
    }

    void ShowGift(int index, DailyRewardState state) {
        Gift& gift = _gifts[std::size_t(index)];
        gift.state = state;
        SceneObject& object = gift.rect->Object();
        // The claim animation needs the reward views, so it starts before the children are
        // destroyed. On the first build there are none yet, which is why gifts taken earlier don't
        // play it when the popup opens.
        if (state == DailyRewardState::Done)
            for (const auto* view : object.FindAllBelow<RewardView>())
                PlayClaimAnimation(*view, *View().list->Object().Parent()->Find<UIRect>());
        object.SetActive(false);  // activated once complete
        object.DestroyChildren();
        AddContents(object, index, state);
        object.SetActive(true);
    }

    void AddContents(SceneObject& object, int index, DailyRewardState state) {
        const PackRewardSlotValues& gift = _gifts[std::size_t(index)].values;
        const bool isNext = state == DailyRewardState::Current;
        const GiftFace& face = View().look->Of(state);
        // The opacity group belongs to the slot and survives a rebuild, so it is set each time.
        // Otherwise a locked gift at 0.65 would stay faded when it becomes current.
        object.Find<OpacityGroup>()->SetOpacity(face.opacity);
        if (face.side > 0)
            Kit::AddPanel(object, UIRect::Settings::Filling(), 60, face.side, face.ground);
        else
            Kit::AddPlate(object, UIRect::Settings::Filling(), isNext ? 60 : 44, face.ground);
        if (state == DailyRewardState::Done) {
            Kit::AddIcon(object, "ui/tick", Kit::Middle({104, 108}));
            return;
        }
        // Rewards run from left to right, 35 apart: two icons of the current gift are at 150 and
        // 150 + 190 + 35 = 375.
        float x = 150;
        const float size = isNext ? NextIcon : Icon;
        // A gift without a reward id shows no icons, but still gets its button.
        for (const RewardInfo& reward :
             gift.rewardId ? _rewards.GetRewardsOrNone(gift.rewardId) : Rewards()) {
            AddRewardView(object, reward, RewardStyle::Default,
                          {.anchorMin{0, 0.5f}, .anchorMax{0, 0.5f}, .position{x, 0}, .size{size}});
            x += size + 35;
        }
        AddClaim(object, index, gift.isFree, isNext);
    }

    // Adds a button to every gift not yet taken. Only the current one can be pressed, is larger
    // and has a click handler. That matters because TakeNextAsync() gets no index and takes
    // whichever gift is next.
    void AddClaim(SceneObject& gift, int index, bool isFree, bool isNext) {
        const auto claim = Kit::AddButton(gift, isFree ? "pack.free" : "claim",
                                          {.anchorMin{1, 0.5f},
                                           .anchorMax{1, 0.5f},
                                           .position{isNext ? -190.0f : -173.0f, 4},
                                           .size = isNext ? glm::vec2(300, 134) : glm::vec2(256, 111)},
                                          {.icon = isFree ? Sprite() : "hud/icon_ad",
                                           .textSize = isFree ? 59.0f : 48.0f,
                                           .beckons = isNext});
        claim->SetInteractable(isNext);
        if (!isNext) return;
        if (!isFree)
            claim->Object().Add<RewardedAdsButton>({.placement = DailyRewardService::PlacementOf(index)});
        // Capturing the slot is fine across rebuilds, since ShowGift() destroys its children but
        // not the slot itself. The point passed on is on the left side of the slot, near the first
        // reward.
        Listen(claim->OnClicked, [this, &gift] {
            _pack.TakeNextAsync(gift.Find<UIRect>()->ScreenPoint({0.16f, 0.5f})).Forget();
        });
    }

    DailyRewardService& _pack;
    LiveOpsPackRewardConfigProvider& _config;
    RewardService& _rewards;
    std::vector<Gift> _gifts;
};

}  // namespace

// The two variants differ only in their template, so a change to the presenter affects both.
ViewEntry DailyRewardPopup() {
    return {.id = PackRewardViewId,
            .kind = ViewKind::Popup,
            .layer = ViewLayer::Overlay,
            .experimentKey = "pack_reward_view",
            .variants = {MakeVariant<Parts, PackRewardPresenter>("control", MakePopup()),
                         MakeVariant<Parts, PackRewardPresenter>("new_view", MakeScreen())}};
}

DailyRewardLobbyFeature::DailyRewardLobbyFeature(DailyRewardService& pack, GameScreens& screens)
    : _pack(pack), _screens(screens) {
    Listen(pack.Taken().OnChanged, [this] { OnChanged(); });
}

LobbyIconState DailyRewardLobbyFeature::GetState() const {
    // The badge disappears with the first gift, even if more can still be taken.
    return {.hasNews = _pack.Taken().Get() == 0};
}

void DailyRewardLobbyFeature::Open() {
    _screens.HandleDailyReward();
}

/*
 * Builds and fills the three popups of the collect events: the tier list, the start popup and the
 * instructions. A template creates the parts that do not depend on the event and puts references
 * to them on the root; a presenter then asks CollectEventModel for the current event and adds the
 * rest. The tier list and the start popup share a base that queries the model again after each run
 * or gem change and closes once its run is over. The instructions have a presenter of their own,
 * as they can also stay open without a running event.
 */
#include "board-views/BallPicture.h"
#include "board-views/ColorUtilities.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "events/collect/CollectEventModel.h"
#include "events/collect/CollectEventProgressBarView.h"
#include "events/collect/CollectEventViews.h"
#include "framework/texts/ITexts.h"
#include "framework/texts/LocalText.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/CurrencyIds.h"
#include "rewards/views/GemView.h"
#include "rewards/views/RewardView.h"
#include "ui-framework/kit/Kit.h"
#include "ui-framework/navigation/Navigation.h"

// Places are centres and y grows downwards, so the first tier is the lowest row. Rows of 150 at a
// step of 176 leave gaps of 26. The fifth tier has its middle at 1183 - 4 * 176 = 479 and its top
// at 404, below the time, which ends at 326.
constexpr float TierHeight = 150, TierStep = 176, FirstTier = 1183;
constexpr float DiscSize = 98, CurrentDiscSize = 110, DiscX = 102, RewardSize = 104;
constexpr Color ClaimedRow = Rgb(0xEAF7EA), LockedRow = Rgb(0xEDF0FD), Rail = Rgb(0xDDE3F6);

namespace {

// Base of the popups about the current event. Closes when that event ends.
template <class Parts>
class CollectEventPresenter : public PresenterBase<Parts> {
protected:
    CollectEventPresenter(ViewOf<Parts>& view, CollectEventModel& events, Navigation& navigation)
        : PresenterBase<Parts>(view), _events(events), _navigation(navigation) {}

    // Runs once on opening and again after each gem or run change while the same run is active, so
    // an override must cope with being repeated: it either replaces what it added before or skips
    // it.
    virtual void Show(const CollectEvent& event) = 0;

    // Show is reached from here and not from the constructor, where the override of the derived
    // class could not be called yet and its members would not be set.
    void OnInitialize() override {
        this->Listen(this->View().close->OnClicked, [this] { this->Close(); });
        this->Listen(this->View().info->OnClicked, [this] {
            _events.MarkInfoSeen();
            _navigation.OpenPopup(CollectEventInfoViewId);
        });
        this->Listen(_events.OnRunChanged, [this] { Follow(); });
        // Gem changes are followed for the progress, but also because asking for the current event
        // can move the model on and reveal that the run is over.
        this->Listen(_events.OnGemsChanged, [this] { Follow(); });
        Follow();
    }

private:
    // The first call accepts whichever run is active, as value_or then compares the run with
    // itself. Later calls insist on that run: a popup opened in run 3 closes when run 4 is active,
    // instead of turning into a popup about another event. A cooldown closes it too, as the event
    // is then no longer active.
    void Follow() {
        const auto event = _events.GetCurrentEvent();
        if (!event || !event->isActive || event->run != _run.value_or(event->run)) return this->Close();
        _run = event->run;
        Show(*event);
    }

    CollectEventModel& _events;
    Navigation& _navigation;
    // Empty until the first successful Follow, then the one run this popup belongs to.
    std::optional<int> _run;
};

// Colour names as they appear on screen; "LImeGreen" is the spelling of the text key.
std::string WordFor(ElementColor color, const ITexts& texts) {
    // The words differ from the enum names in places, such as Cyan with "White" and RoyalBlue with
    // "DarkBlue", so the text key cannot be derived from the enum.
    constexpr std::pair<ElementColor, std::string_view> Terms[] = {
        {ElementColor::Cyan, "White"},         {ElementColor::Red, "Red"},
        {ElementColor::Yellow, "Yellow"},      {ElementColor::Purple, "Purple"},
        {ElementColor::Orange, "Orange"},      {ElementColor::Blue, "LightBlue"},
        {ElementColor::Pink, "Pink"},          {ElementColor::DarkGreen, "DarkGreen"},
        {ElementColor::RoyalBlue, "DarkBlue"}, {ElementColor::LimeGreen, "LImeGreen"}};
    // The colour must be in the table, as the result is dereferenced directly: a new event colour
    // needs a row above. Cyan leads to the key "UI/CollectEvent/Color/White".
    const auto term = std::ranges::find(Terms, color, &std::pair<ElementColor, std::string_view>::first);
    return texts.Get(fmt::format("UI/CollectEvent/Color/{}", term->second));
}

Ref<Button> AddInfoButton(SceneObject& card) {
    return Kit::AddRoundButton(card, "ui/icon_info", Kit::At({26, 26}, {104, 104}), Kit::IronBlue);
}

// Returns the ground so that callers add their pictures as its children, with places relative to
// the ground and not to the card.
SceneObject& AddGround(SceneObject& parent, ElementColor color, UIRect::Settings place) {
    SceneObject& ground = parent.AddChild("Ground");
    ground.Add<UIRect>(place);
    Kit::AddPlate(ground, UIRect::Settings::Filling(), 44,
                  Mix(White, ColorUtilities::GetElementTones(color).base, 0.2f));
    return ground;
}

void AddArrow(SceneObject& ground, UIRect::Settings place) {
    Kit::AddIcon(ground, "ui/icon_next", place, Kit::IronBlue.base);
}

// The tiers object starts empty; the presenter owns its content and replaces it on each Show.
struct TiersParts {
    Ref<Button> close, info;
    Ref<CollectEventProgressBarView> bar;
    Ref<SceneObject> tiers;
};

Template TiersPopup() {
    return {"CollectEvent", [](SceneObject& root) {
                SceneObject& card = Kit::AddCard(root, {.title = "gems.title", .size{1000, 1370}, .up = 65});
                TiersParts parts;
                parts.bar = AddCollectEventBar(card, {.gem = Kit::At({120, 211}, {150, 150}),
                                                      .bar = Kit::At({494, 211}, {583, 72}),
                                                      .reward = Kit::At({870, 211}, {102, 102}),
                                                      .time = Kit::At({494, 296}, {340, 60}),
                                                      .countSize = 50,
                                                      .isLarge = true});
                // Fills the whole card, so the places of the rows are card coordinates like those
                // of the bar.
                SceneObject& tiers = card.AddChild("Tiers");
                tiers.Add<UIRect>(UIRect::Settings::Filling());
                parts.tiers = tiers;
                parts.info = AddInfoButton(card);
                parts.close = Kit::AddCloseButton(card);
                root.Add<ViewOf<TiersParts>>(std::move(parts));
            }};
}

class CollectEventPopupPresenter final : public CollectEventPresenter<TiersParts> {
public:
    CollectEventPopupPresenter(ViewOf<TiersParts>& view, CollectEventModel& events, Navigation& navigation,
                               RewardService& rewards)
        : CollectEventPresenter(view, events, navigation), _rewards(rewards) {}

private:
    // Tiers are listed from the bottom up.
    void Show(const CollectEvent& event) override {
        View().bar->Show(event);
        SceneObject& tiers = *View().tiers;
        // The look of a row depends on the current tier, and the connecting pieces depend on it
        // too, so the list is rebuilt as a whole instead of being patched.
        tiers.DestroyChildren();
        // The rail comes before the rows so that the discs cover its ends. Each piece is centred
        // halfway between two tiers, hence one piece fewer than tiers: the first has its middle at
        // 1183 - 88 = 1095 and spans 1007 to 1183. With event.tier at 2, pieces 0 and 1 are green
        // and the green line ends at the current disc.
        for (int tier = 0; tier + 1 < int(event.tiers.size()); ++tier)
            Kit::AddIcon(tiers, {}, Kit::At({DiscX, MiddleOf(tier) - TierStep / 2}, {16, TierStep}),
                         tier < event.tier ? Kit::Green.base : Rail);
        for (int tier = 0; tier < int(event.tiers.size()); ++tier) AddTier(tiers, event, tier);
    }

    static float MiddleOf(int tier) { return FirstTier - TierStep * float(tier); }

    // A row is claimed below event.tier, current at it and locked above it. If event.tier equals
    // the number of tiers, all rows are claimed and none is current.
    void AddTier(SceneObject& tiers, const CollectEvent& event, int tier) {
        const bool isClaimed = tier < event.tier, isCurrent = tier == event.tier;
        const float y = MiddleOf(tier);
        const Tones tones = isClaimed ? Kit::Green : isCurrent ? TonesOf(event.color) : Kit::Off;
        const UIRect::Settings row = Kit::At({570, y}, {779, TierHeight});
        if (isCurrent) {
            UIRect::Settings frame = row;
            // Places are centred, so 12 more in size gives a border of 6 on each side once the
            // row's plate covers the middle. The corner radius grows by the same 6, from 44 to 50,
            // to keep the border even around the corners.
            frame.size += 12;
            Kit::AddPlate(tiers, frame, 50, tones.base);
            Kit::AddPlate(tiers, row, 44, Mix(White, tones.light, 0.35f));
        } else {
            Kit::AddPlate(tiers, row, 44, isClaimed ? ClaimedRow : LockedRow);
        }

        SceneObject& disc = tiers.AddChild("Disc");
        disc.Add<UIRect>(Kit::At({DiscX, y}, glm::vec2(isCurrent ? CurrentDiscSize : DiscSize)));
        Kit::AddGlassDisc(disc, tones);
        if (isCurrent) Kit::Breathes(disc);
        // Locked numbers are plain and quiet, while claimed and current ones get an edge in the
        // deep tone of their disc.
        const bool isLocked = !isClaimed && !isCurrent;
        Kit::AddText(disc, {},
                     isLocked ? Kit::TextLook{.size = 50, .tint = Kit::Quiet}
                              : Kit::TextLook{.size = 50}.Edged(tones.deep),
                     UIRect::Settings::Filling())
            ->SetText(std::to_string(tier + 1));

        // The icons have a parent of their own so that one opacity group dims them together when
        // claimed. The plate, the disc and the tick are siblings of it and stay opaque.
        SceneObject& rewards = tiers.AddChild("Rewards");
        rewards.Add<UIRect>(UIRect::Settings::Filling());
        rewards.Add<OpacityGroup>({.opacity = isClaimed ? 0.45f : 1});
        float x = 277;
        for (const RewardInfo& reward :
             _rewards.GetRewardsOrNone(event.tiers[std::size_t(tier)].rewardId,
                                       "[CollectEvent] Reward id '{}' is not in the rewards config. {}")) {
            AddRewardView(rewards, reward, RewardStyle::Default, Kit::At({x, y}, glm::vec2(RewardSize)));
            // The vertical step serves as the horizontal one as well: icons stand at 277, 453 and
            // 629. The third ends at 681, well before the tick, whose left edge is at 848.
            x += TierStep;
        }
        if (isClaimed) Kit::AddIcon(tiers, "ui/tick", Kit::At({886, y}, {76, 76}));
    }

    RewardService& _rewards;
};

struct StartParts {
    Ref<Button> close, info, start;
    Ref<CollectEventProgressBarView> bar;
    Ref<SceneObject> picture, text;
};

Template StartPopup() {
    return {
        "CollectEventStart", [](SceneObject& root) {
            SceneObject& card = Kit::AddCard(root, {.title = "gems.title", .size{940, 1160}, .up = 70});
            StartParts parts;
            // Left empty here, as the picture needs the event's colour. The presenter takes the
            // absence of children as the sign that it has not been drawn yet.
            SceneObject& picture = card.AddChild("Picture");
            picture.Add<UIRect>(Kit::Down(320, {840, 380}));
            parts.picture = picture;
            parts.text = Kit::AddText(card, "gems.start", Kit::Body, Kit::Down(606, {700, 140}))->Object();
            parts.bar = AddCollectEventBar(card, {.gem = Kit::At({105, 761}, {150, 150}),
                                                  .bar = Kit::At({464, 761}, {552, 72}),
                                                  .reward = Kit::At({824, 761}, {102, 102}),
                                                  .time = Kit::At({464, 846}, {340, 60}),
                                                  .countSize = 50,
                                                  .isLarge = true});
            parts.start = Kit::AddButton(card, "gems.go", Kit::Down(1014, {560, 140}), {.rests = true});
            parts.info = AddInfoButton(card);
            parts.close = Kit::AddCloseButton(card);
            root.Add<ViewOf<StartParts>>(std::move(parts));
        }};
}

class CollectEventStartPresenter final : public CollectEventPresenter<StartParts> {
public:
    CollectEventStartPresenter(ViewOf<StartParts>& view, CollectEventModel& events, Navigation& navigation,
                               ITexts& texts)
        : CollectEventPresenter(view, events, navigation), _texts(texts) {
        // The button just closes the popup. Follow keeps the popup open only while the event is
        // active, so there is nothing left to start.
        Listen(View().start->OnClicked, &CollectEventStartPresenter::Close);
    }

private:
    void Show(const CollectEvent& event) override {
        View().bar->Show(event);
        // An event without a colour is described and drawn in blue here, while its bar takes the
        // neutral tones of TonesOf.
        const ElementColor color = event.color.value_or(ElementColor::Blue);
        View().text->Find<LocalText>()->SetParameter("color", WordFor(color, _texts));
        // Show runs again with each gem change, and a second pass would stack another ground on
        // the first. Drawing once is enough because the popup closes when the run changes.
        if (View().picture->ChildCount() > 0) return;
        SceneObject& ground = AddGround(*View().picture, color, UIRect::Settings::Filling());
        // Each entry is a centre within the 840 by 380 ground and a size. Balls fill the left
        // side, the arrow stands near the middle and the gems fill the right. The largest of each
        // group is added last and so lies in front.
        const std::tuple<glm::vec2, float> balls[] = {{{90, 143}, 132}, {{280, 157}, 156}, {{170, 238}, 178}};
        for (const auto& [place, size] : balls)
            AddBallPicture(ground, color, Kit::At(place, glm::vec2(size)));
        AddArrow(ground, Kit::At({411, 200}, {110, 110}));
        const std::tuple<glm::vec2, float, float> gems[] = {
            {{598, 109}, 128, 0}, {{694, 169}, 160, 12}, {{570, 257}, 180, -8}};
        for (const auto& [place, size, turn] : gems)
            AddGem(ground, color, Kit::At(place, glm::vec2(size))).SetRotation(turn);
    }

    ITexts& _texts;
};

struct InfoParts {
    Ref<Button> close, gotIt;
    std::array<Ref<SceneObject>, 3> steps;
};

Template InfoPopup() {
    return {"CollectEventInfo", [](SceneObject& root) {
                SceneObject& card = Kit::AddCard(root, {.title = "gems.info", .size{940, 1440}, .up = 50});
                InfoParts parts;
                for (int i = 0; i < 3; ++i) {
                    // Row middles are at 290, 636 and 982. With a height of 320 this leaves gaps
                    // of 26, as in the tier list.
                    SceneObject& row = Kit::AddRowPlate(card, Kit::Down(290 + 346 * float(i), {848, 320}));
                    Kit::AddText(row, fmt::format("gems.info_{}", i + 1), {.size = 46},
                                 Kit::At({602, 160}, {384, 260}));
                    parts.steps[std::size_t(i)] = row;
                }
                // The pictures in the rows come from the presenter, in the event's colour. These
                // blue ones are added just when the template is built while the canvas is
                // preparing.
                if (Canvas::IsPreparing()) {
                    AddBallPicture(card, ElementColor::Blue, Kit::Middle({138, 138}));
                    AddGem(card, ElementColor::Blue, Kit::Middle({160, 160}));
                }
                parts.gotIt = Kit::AddButton(card, "tutorial.got_it", Kit::Down(1302, {520, 140}));
                parts.close = Kit::AddCloseButton(card);
                root.Add<ViewOf<InfoParts>>(std::move(parts));
            }};
}

// Does not use the shared base, which would close the popup at once during a cooldown or without
// an event.
class CollectEventInfoPresenter final : public PresenterBase<InfoParts> {
public:
    CollectEventInfoPresenter(ViewOf<InfoParts>& view, CollectEventModel& events, ITexts& texts)
        : PresenterBase(view), _events(events), _texts(texts) {}

private:
    void OnInitialize() override {
        Listen(View().close->OnClicked, &CollectEventInfoPresenter::Close);
        Listen(View().gotIt->OnClicked, &CollectEventInfoPresenter::Close);
        // The info button of the other popups has marked this already; repeating it here covers
        // other ways of opening the popup.
        _events.MarkInfoSeen();
        const auto event = _events.GetCurrentEvent();
        // Opened during a run, the popup closes when that run ends or another replaces it. Opened
        // at another time, it has no run to follow and stays until the player closes it.
        if (event && event->isActive) {
            const auto follow = [this, run = event->run] {
                const auto now = _events.GetCurrentEvent();
                if (!now || !now->isActive || now->run != run) Close();
            };
            Listen(_events.OnRunChanged, follow);
            Listen(_events.OnGemsChanged, follow);
        }
        // During a cooldown the model still describes the last event, so its colour is used. Blue
        // covers both a missing event and an event without a colour.
        const ElementColor color = event ? event->color.value_or(ElementColor::Blue) : ElementColor::Blue;
        for (int i = 0; i < 3; ++i) {
            SceneObject& row = *View().steps[std::size_t(i)];
            // Done before the pictures and the number are added, while the text from the template
            // is the one text that was put into the row.
            row.FindBelow<LocalText>()->SetParameter("color", WordFor(color, _texts));
            SceneObject& ground = AddGround(row, color, Kit::At({194, 160}, {340, 272}));
            // The first two steps share the ball and the arrow and differ in what the arrow points
            // to: a piece, then a gem. The third shows a reward above a full bar.
            if (i == 0) AddPiece(ground, color);
            if (i == 1) AddGem(ground, color, Kit::At({248, 138}, {160, 160}));
            if (i == 2) {
                // A sample made up for the picture: the 40 coins are not read from the rewards and
                // nothing is granted.
                AddRewardView(ground, CurrencyRewardInfo{CurrencyIds::Coins, "coins", 40},
                              RewardStyle::Default, Kit::At({170, 98}, {120, 120}));
                Kit::AddBar(ground, Kit::At({170, 204}, {276, 58}), TonesOf(color))->SetShown(1);
            } else {
                AddBallPicture(ground, color, Kit::At({70, 136}, {138, 138}));
                AddArrow(ground, Kit::At({146, 136}, {64, 64}));
            }
            // Added after the ground, whose top left corner at (24, 24) it overlaps: the capsule
            // spans 14 to 78 both ways.
            SceneObject& number = row.AddChild("Number");
            number.Add<UIRect>(Kit::At({46, 46}, {64, 64}));
            Kit::AddIcon(number, "hud/capsule", UIRect::Settings::Filling(), Kit::Ink);
            Kit::AddText(number, {}, Kit::Figures.In(White), UIRect::Settings::Filling())
                ->SetText(std::to_string(i + 1));
        }
    }

    static void AddPiece(SceneObject& ground, ElementColor color) {
        const Tones tones = TonesOf(color);
        // Two plates of equal size, the deep one 10 lower, so that its strip below the base plate
        // looks like the thickness of the piece.
        Kit::AddPlate(ground, Kit::At({230, 142}, {110, 216}), 26, tones.deep);
        Kit::AddPlate(ground, Kit::At({230, 132}, {110, 216}), 26, tones.base);
        Kit::AddIcon(ground, "hud/capsule", Kit::At({230, 88}, {56, 56}), White);
        Kit::AddText(ground, {}, Kit::Figures.In(tones.deep), Kit::At({230, 88}, {56, 56}))->SetText("2");
    }

    CollectEventModel& _events;
    ITexts& _texts;
};

}  // namespace

// The parts type links the two halves: the template must add ViewOf of the same parts to its root
// that the presenter takes in its constructor.
ViewEntry CollectEventPopup() {
    return MakeView<TiersParts, CollectEventPopupPresenter>(CollectEventViewId, ViewKind::Popup,
                                                            TiersPopup());
}
ViewEntry CollectEventStartPopup() {
    return MakeView<StartParts, CollectEventStartPresenter>(CollectEventStartViewId, ViewKind::Popup,
                                                            StartPopup());
}
ViewEntry CollectEventInfoPopup() {
    return MakeView<InfoParts, CollectEventInfoPresenter>(CollectEventInfoViewId, ViewKind::Popup,
                                                          InfoPopup());
}

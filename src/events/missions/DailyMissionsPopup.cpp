/*
 * Builds the daily missions popup and keeps it in step with DailyMissionsService. MakePopup() lays
 * out the fixed card and passes its references on in Parts; DailyMissionsPresenter fills the card
 * with mission rows and chests. Clicks go to the service, and rows and chests then change through
 * the events it raises, not in the click handlers. _rows and _chests remember the state last
 * shown, so ShowDay() has to fill them before later events can update single rows or chests.
 */
#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UITweens.h"
#include "events/missions/DailyMissionsService.h"
#include "events/missions/DailyMissionsViews.h"
#include "rewards/chests/ChestOverlay.h"
#include "rewards/flights/RewardFlights.h"
#include "rewards/views/ChestView.h"
#include "ui-framework/navigation/Navigation.h"

#include <algorithm>
#include <array>

constexpr float MaxHeight = 1890, FreeHeight = 450;  // of the card; free space above and below it
constexpr float BarWidth = 712, BarLeft = 136, BarDown = 304;
// Indexed by chest. AddChest() gives a fourth or later chest the last size.
constexpr std::array<float, 3> ChestSizes = {150, 172, 196};
constexpr float FadeBelow = 80;
constexpr float GlideSeconds = 0.35f, FillSeconds = 0.5f;
constexpr Color ReadyRow = Rgb(0xFFF3CC), ClaimedRow = Rgb(0xE4F4E1), ReadyGlow = Rgb(0xFFD24A);

namespace {

struct Parts {
    Ref<Button> close;
    Ref<UIText> time, points;
    Ref<Bar> bar;
    Ref<SceneObject> chests, list;
};

// The number is held between 1 and 3: index 0 gives "mission_1", index 2 and higher ones give
// "mission_3".
std::string KindOf(int chest) {
    return fmt::format("mission_{}", std::clamp(chest + 1, 1, 3));
}

Template MakePopup() {
    return {"DailyMissions", [](SceneObject& root) {
                // Pixels divided by the canvas scale give layout units. 2400 pixels at scale 1.2
                // are 2000 units, so the card becomes 2000 - 450 = 1550 high; from 2340 units on
                // it stays at MaxHeight.
                const float height = Device::Get().ScreenSize().y / Canvas::Scale();
                SceneObject& card = Kit::AddCard(root, {.title = "missions.title",
                                                        .size{1000, std::min(MaxHeight, height - FreeHeight)},
                                                        .up = 0,
                                                        .isHeard = true});
                Parts parts;
                Kit::AddPlate(card, Kit::At({500, 300}, {912, 412}), 44, Kit::RowPlate);
                Kit::AddIcon(card, "hud/icon_clock", Kit::Down(148, {50, 50}, -148), Kit::Quiet);
                parts.time = Kit::AddText(card, {}, Kit::TextLook{.size = 42, .tint = Kit::Quiet},
                                          Kit::Down(148, {320, 50}, 22));
                parts.bar =
                    Kit::AddBar(card, Kit::At({BarLeft + BarWidth / 2, BarDown}, {BarWidth, 60}), Kit::Green);
                SceneObject& chests = card.AddChild("Chests");
                chests.Add<UIRect>(UIRect::Settings::Filling());
                parts.chests = chests;
                // Added only while the canvas is preparing. The presenter builds its own chests in
                // AddChest() and doesn't track these.
                if (Canvas::IsPreparing())
                    for (std::size_t i = 0; i < ChestSizes.size(); ++i)
                        AddChestView(chests, KindOf(int(i)), Kit::Middle(glm::vec2(ChestSizes[i])));
                Kit::AddIcon(card, "missions/point", Kit::At({BarLeft - 16, BarDown + 6}, {132, 132}));
                parts.points =
                    Kit::AddText(card, {}, {.size = 60}, Kit::At({BarLeft - 18, BarDown + 105}, {170, 70}));
                // Stretches with the card: 586 shorter than it and shifted down by 237, which
                // leaves 530 above the list and 56 below. The header plate ends at 300 + 206 =
                // 506, so the two don't overlap.
                const UIRect::Settings list{
                    .anchorMin{0.5f, 0}, .anchorMax{0.5f, 1}, .position{0, -237}, .size{912, -586}};
                parts.list = Kit::AddScrollingList(card, list, 18, {0, FadeBelow});
                Kit::AddListFade(card, list, 0, FadeBelow);
                parts.close = Kit::AddCloseButton(card);
                // Comes last because the view gets the references in `parts`, which have to be set
                // by then.
                root.Add<ViewOf<Parts>>(parts);
            }};
}

enum class MissionState { Ready, InProgress, Claimed };  // also the sort order of the list
enum class ChestState { Locked, Ready, Opened };

// Holds no mission data of its own: amounts, points and chest states are read from the service
// whenever something is drawn.
class DailyMissionsPresenter final : public PresenterBase<Parts> {
public:
    DailyMissionsPresenter(ViewOf<Parts>& view, DailyMissionsService& missions, Navigation& navigation,
                           RewardFlights& flights)
        : PresenterBase(view), _missions(missions), _navigation(navigation), _flights(flights) {}

private:
    // `state` is what the row was last drawn with. Sort() relies on it, so ShowMission() has to
    // run before Sort() after a change.
    struct Row {
        std::string id;
        MissionState state;
        Ref<UIRect> rect;
    };
    // `state` is the one `object` was built for; ShowPoints() compares it with the service to
    // decide whether to rebuild.
    struct Chest {
        ChestState state;
        Ref<SceneObject> object;
    };

    void OnInitialize() override {
        // Done before the listeners are attached, so a day that starts here doesn't build the rows
        // twice; the ShowDay() below fills the popup in either case.
        _missions.EnsureRolledForToday();
        Listen(View().close->OnClicked, &DailyMissionsPresenter::Close);
        Listen(_missions.OnMissionProgressChanged, [this](const std::string& id) { ShowMission(id); });
        // Sorting is enough here: when progress completes a mission, the service raises
        // OnMissionProgressChanged first, so ShowMission() has already drawn the row as ready.
        Listen(_missions.OnMissionReadyToClaim, [this](const std::string&) { Sort(true); });
        Listen(_missions.OnMissionClaimed, [this](const std::string& id) {
            ShowMission(id);
            Sort(true);
        });
        // Also raised by progress that earns no points. ShowPoints() then keeps the chests whose
        // state is the same.
        Listen(_missions.OnStateChanged, [this] {
            View().bar->ShowUpTo(Filled(), FillSeconds).Unscaled();
            ShowPoints();
        });
        Listen(_missions.OnDayRolled, &DailyMissionsPresenter::ShowDay);
        // Set without animation, so the popup opens with the bar at its current value.
        View().bar->SetShown(Filled());
        ShowDay();
        KeepTime().Forget();
    }

    Task<> KeepTime() {
        // The wait is the loop's step, so the first pass sets the text without waiting. Checking
        // the date here lets an open popup change to the new day at midnight, through OnDayRolled.
        // Unscaled time keeps the countdown going while game time is slowed or stopped.
        for (;; co_await UnscaledSeconds(1, Token())) {
            _missions.EnsureRolledForToday();
            View().time->SetText(DailyMissionsService::GetFormattedTimeUntilReset());
        }
    }

    void ShowDay() {
        for (const Row& row : _rows) row.rect->Object().Destroy();
        _rows.clear();
        for (const Chest& chest : _chests) chest.object->Destroy();
        _chests.clear();
        for (const MissionProgress& mission : _missions.Missions()) {
            // ShowMission() dereferences the definition it looks up, so a mission without one must
            // not get a row.
            if (!_missions.Config().Find(mission.id)) continue;
            // The row has to be in _rows before ShowMission() looks for it by id. The empty state
            // is a placeholder that ShowMission() overwrites.
            _rows.push_back({mission.id, {}, View().list->AddChild("Mission").Add<UIRect>(Kit::Row(0))});
            ShowMission(mission.id);
        }
        Sort(false);
        ShowPoints();
    }

    void ShowMission(const std::string& id) {
        const auto row = std::ranges::find(_rows, id, &Row::id);
        const auto mission = std::ranges::find(_missions.Missions(), id, &MissionProgress::id);
        // Ids without a row or without progress today are ignored; the code below dereferences
        // both iterators.
        if (row == _rows.end() || mission == _missions.Missions().end()) return;
        row->state = mission->claimed                            ? MissionState::Claimed
                     : _missions.IsMissionReadyToClaim(*mission) ? MissionState::Ready
                                                                 : MissionState::InProgress;
        SceneObject& object = row->rect->Object();
        object.DestroyChildren();
        object.SetActive(false);  // activated once complete
        const DailyMissionDefinition& definition = *_missions.Config().Find(id);
        // Stored progress can exceed the target if the configured target has since become smaller:
        // 8 stored with a target of 5 shows as 5/5.
        const int amount = std::min(mission->currentAmount, definition.Target());
        if (row->state == MissionState::Claimed)
            AddClaimed(*row->rect, definition, amount);
        else
            AddOpen(*row->rect, definition, amount, row->state == MissionState::Ready);
        object.SetActive(true);
    }

    static void AddPoints(SceneObject& row, int points, Kit::TextLook look, UIRect::Settings place) {
        Kit::AddText(row, {}, look, place)->SetText(fmt::format("+{}", points));
    }

    // Positions are in row units, `right` from the left edge and `barDown` from the top. `right`
    // ends both the bar and the count, so it decides how much room is left beside them.
    struct ProgressLook {
        float right, barDown, barHeight;
        Tones bar;
        Color count = Kit::Quiet;
    };
    // The task and its count, with a bar below them.
    static void AddProgress(SceneObject& row, const DailyMissionDefinition& mission, int amount,
                            const ProgressLook& look) {
        // With right = 868, barDown = 114 and barHeight = 42, the bar is 868 - 166 = 702 wide and
        // the text is centred at 114 - 21 - 37 = 56.
        const float left = 166, width = look.right - left;
        const float textDown = look.barDown - look.barHeight / 2 - 37;
        const auto count = Kit::AddText(row, {}, Kit::TextLook{.size = 38, .tint = look.count}.Right(),
                                        Kit::At({look.right - 90, textDown}, {180, 50}));
        count->SetText(fmt::format("{}/{}", amount, mission.Target()));
        // The title gets what the count leaves over, so the count's text must be set before it is
        // measured. A count 80 wide leaves 702 - 80 - 12 = 610.
        const float titleWidth = width - count->WantedSize().x - 12;
        AddMissionTitle(row, mission, Kit::Figures.Left(),
                        Kit::At({left + titleWidth / 2, textDown}, {titleWidth, 54}));
        Kit::AddBar(row, Kit::At({left + width / 2, look.barDown}, {width, look.barHeight}), look.bar)
            ->SetShown(float(amount) / float(mission.Target()));
    }

    void AddOpen(UIRect& rect, const DailyMissionDefinition& mission, int amount, bool isReady) {
        SceneObject& row = rect.Object();
        rect.SetSize({0, isReady ? 176 : 168});
        const auto filling = UIRect::Settings::Filling();
        if (isReady) {
            // The darker plate is added first and sits 9 lower, so it shows as an edge below the
            // gold one.
            UIRect::Settings side = filling;
            side.position.y = -9;
            Kit::AddPlate(row, side, 44, Mix(Kit::Gold.base, Kit::Gold.deep, 0.35f));
            Kit::AddPlate(row, filling, 44, Kit::Gold.base);
            Kit::AddPlate(row, UIRect::Settings::Filling(6), 38, ReadyRow);
        } else {
            Kit::AddPlate(row, filling, 44, Kit::RowPlate);
        }
        Kit::AddIcon(row, "missions/point", Kit::At({81, 60}, {84, 84}));
        AddPoints(row, mission.points, Kit::Figures, Kit::At({81, 129}, {150, 50}));
        // Without a button the progress may run to 868. In a ready row it stops at 660, because
        // the claim button begins at 782 - 102 = 680.
        if (!isReady) return AddProgress(row, mission, amount, {868, 114, 42, Kit::IronBlue});
        AddProgress(row, mission, amount, {660, 114, 42, Kit::Gold, Kit::Gold.text});
        const auto claim = Kit::AddButton(row, "claim", Kit::At({782, 84}, {204, 110}));
        // The result isn't needed: after a successful claim OnMissionClaimed redraws and sorts the
        // row.
        Listen(claim->OnClicked, [this, id = mission.id] { _missions.TryClaim(id); });
    }

    static void AddClaimed(UIRect& rect, const DailyMissionDefinition& mission, int amount) {
        SceneObject& row = rect.Object();
        rect.SetSize({0, 104});
        Kit::AddPlate(row, UIRect::Settings::Filling(), 44, ClaimedRow);
        SceneObject& contents = row.AddChild("Contents");
        contents.Add<UIRect>(UIRect::Settings::Filling());
        // Fades what is added to `contents`. The tick is added to `row` instead and keeps its full
        // opacity.
        contents.Add<OpacityGroup>({.opacity = 0.55f});
        Kit::AddIcon(contents, "missions/point", Kit::At({46, 52}, {52, 52}));
        AddPoints(contents, mission.points, Kit::TextLook{.size = 36}.Right(), Kit::At({98, 52}, {90, 50}));
        AddProgress(contents, mission, amount, {784, 80, 20, Kit::Green});
        Kit::AddIcon(row, "ui/tick", Kit::At({850, 52}, {68, 68}));
    }

    // Lays the list out first, then animates the rows from their old positions. A claim can make another
    // mission ready, which restarts a running animation from its current position.
    void Sort(bool glides) {
        std::vector<glm::vec2> before;
        // Ready rows come first, then those in progress, then claimed ones. The id breaks ties, so
        // rows of equal state don't swap places from one sort to the next.
        std::ranges::sort(_rows, {}, [](const Row& row) { return std::tie(row.state, row.id); });
        for (int i = 0; i < int(_rows.size()); ++i) {
            UIRect& rect = *_rows[std::size_t(i)].rect;
            // Read before the tween is stopped and the position reset, or a row in mid-glide would
            // jump. _rows is already sorted, so before[i] belongs to the row at its new index.
            before.push_back(rect.ScreenPoint({0.5f, 0.5f}));
            Tween::KillAll(rect);
            rect.SetPosition({0, 0});
            rect.Object().SetSiblingIndex(i);
        }
        if (!glides) return;
        // The new sibling order moves the rows only once the list is laid out, and the target
        // positions are measured right after this.
        Canvas::LayOutAll();
        SceneObject& list = *View().list;
        for (std::size_t i = 0; i < _rows.size(); ++i) {
            UIRect& rect = *_rows[i].rect;
            // The offset puts the row back where it was seen. A row that went from y = -100 to y =
            // -300 starts at -100 + 300 = 200 and glides to 0.
            rect.SetPosition({0, list.ToLocal(before[i]).y - list.ToLocal(rect.ScreenPoint({0.5f, 0.5f})).y});
            MoveTo(rect, {0, 0}, GlideSeconds).Unscaled();
        }
        Canvas::LayOutAll();
    }

    float Filled() const { return float(_missions.Points()) / DailyMissionsService::MaxPoints; }

    void ShowPoints() {
        View().points->SetText(std::to_string(_missions.Points()));
        for (int i = 0; i < _missions.ChestCount(); ++i) {
            const auto state = _missions.IsMilestoneOpened(i)  ? ChestState::Opened
                               : _missions.IsMilestoneReady(i) ? ChestState::Ready
                                                               : ChestState::Locked;
            // After ShowDay() has emptied _chests, this appends the chests in order, so _chests[i]
            // stays the service's milestone i. Later calls find them and rebuild only those whose
            // state differs.
            if (i == int(_chests.size())) _chests.push_back({state, AddChest(i, state)});
            Chest& chest = _chests[std::size_t(i)];
            if (chest.state == state) continue;
            chest.object->Destroy();
            chest = {state, AddChest(i, state)};
        }
    }

    SceneObject& AddChest(int index, ChestState state) {
        const int points = _missions.ChestPoints(index);
        const float size = ChestSizes[std::min(std::size_t(index), ChestSizes.size() - 1)];
        SceneObject& place = View().chests->AddChild("Place");
        // Chests stand on the bar at their share of MaxPoints: one for 50 points is centred at 136
        // + 712 * 50 / 100 = 492, where the bar's filling reaches at 50 points.
        place.Add<UIRect>(
            Kit::At({BarLeft + BarWidth * float(points) / DailyMissionsService::MaxPoints, BarDown - 6},
                    glm::vec2(size)));
        // Added before the chest so that it lies behind it.
        if (state == ChestState::Ready)
            Kit::AddIcon(place, "home/glow", Kit::Middle(glm::vec2(size * 2)), ReadyGlow);
        const auto button = Kit::AddPressable(place, UIRect::Settings::Filling());
        button->SetInteractable(state == ChestState::Ready);
        ChestView& chest = AddChestView(button->Object(), KindOf(index), UIRect::Settings::Filling());
        const bool isReady = state == ChestState::Ready;
        const auto tag = Kit::AddTag(place, Kit::Middle({isReady ? 92.0f : 106.0f, 54}, {0, -0.64f * size}),
                                     38, isReady ? Kit::Gold.base : Kit::Ink);
        tag->SetText(std::to_string(points));
        // The upper right corner, relative to the centre: a chest of size 150 has its tick or
        // badge 63 to the right and 63 up.
        const UIRect::Settings corner = Kit::Middle({54, 54}, glm::vec2(0.42f * size));
        if (state == ChestState::Opened) {
            chest.ShowEmpty();
            Kit::AddIcon(place, "ui/tick", corner);
        }
        if (!isReady) return place;
        tag->SetTint(Kit::Gold.text);
        Kit::AddBadge(place, corner).SetActive(true);
        Kit::Breathes(chest.Object(), 1.1f);
        // Captures the index rather than the object, since ShowPoints() replaces the object when
        // the state changes.
        Listen(button->OnClicked, [this, index] { Open(index).Forget(); });
        return place;
    }

    // The contents are granted at once; the counters update when the overlay has closed.
    Task<> Open(int index) {
        // Read before the chest is opened: TryOpenMilestone() raises OnStateChanged, and
        // ShowPoints() then destroys this object and builds the opened chest.
        const glm::vec2 from = _chests[std::size_t(index)].object->Find<UIRect>()->ScreenPoint({0.5f, 0.5f});
        const auto rewards = _missions.TryOpenMilestone(index);
        // nullopt means the chest couldn't be opened, an empty list that nothing was paid out.
        // Neither has anything to show in the overlay.
        if (!rewards || rewards->empty()) co_return;
        RewardFlights::Hide(*rewards);
        co_await _navigation.OpenPopupAsync(
            ChestOverlayViewId, ChestOverlay{.chest = KindOf(index), .rewards = *rewards, .from = from});
        // Flies the same rewards that were hidden above, from where the chest stood when it was
        // clicked.
        if (_flights) _flights->FlyHidden(*rewards, 1, from);
    }

    DailyMissionsService& _missions;
    Navigation& _navigation;
    Ref<RewardFlights> _flights;
    std::vector<Row> _rows;
    std::vector<Chest> _chests;
};

}  // namespace

ViewEntry DailyMissionsPopup() {
    return MakeView<Parts, DailyMissionsPresenter>(DailyMissionsViewId, ViewKind::Popup, MakePopup(),
                                                   {.layer = ViewLayer::Overlay});
}

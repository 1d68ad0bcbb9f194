/*
 * Builds the season popup and fills it from the season service. The template lays out the fixed
 * parts and passes references to them in Parts; the presenter then sets the season's look, draws
 * the progress and adds a row for each listed tier. Progress and rows both come from one pass
 * object made when the view is initialized, so they agree on what is claimed. The popup displays
 * claims and makes none itself. The free functions draw the pieces of a row, which share its fixed
 * coordinates.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UIScroll.h"
#include "events/season/SeasonService.h"
#include "events/season/SeasonViews.h"
#include "liveops/rewards/RewardService.h"
#include "rewards/RewardHandler.h"
#include "rewards/views/RewardView.h"

constexpr float RowHeight = 138, RowGap = 18;
constexpr float RewardSize = 100, RewardDistance = 170;
constexpr float FadeAbove = 60, FadeBelow = 80;
constexpr float DiscSize = 96, NextDiscSize = 108;
constexpr Color ClaimedRow = Rgb(0xEAF7EA), LockedRow = Rgb(0xEDF0FD), Rail = Rgb(0xDDE3F6);

namespace {

// The presenter uses these references without checking them, so the template has to set each one.
struct Parts {
    Ref<SceneObject> title;
    Ref<Image> picture, token, smallToken;
    Ref<SceneObject> progress;  // rebuilt from the season's state
    Ref<SceneObject> list;
    Ref<Button> close;
};

Template MakePopup() {
    return {"Season", [](SceneObject& root) {
                SceneObject& card = Kit::AddCard(root, {.title = "Season", .size{1000, 1800}, .up = -20});
                Parts parts{.title = *card.FindChild("Title/Text")};
                parts.picture = Kit::AddIcon(card, {}, Kit::Down(200, {960, 360}));
                // Takes the title's index, which puts the picture before the title in the card
                // although it was added later.
                parts.picture->Object().SetSiblingIndex(card.FindChild("Title")->SiblingIndex());
                parts.token = Kit::AddIcon(card, {}, Kit::Down(200, {264, 264}));
                SceneObject& time = card.AddChild("Time");
                time.Add<UIRect>(Kit::Down(366, {258, 62}));
                Kit::AddPlate(time, UIRect::Settings::Filling(), 31, Kit::Ink);
                AddSeasonCountdown(time, Kit::Figures.In(White), UIRect::Settings::Filling(8));

                // Gives the template sprites from a default entry while the canvas is being
                // prepared. The presenter replaces them once there is a season to show.
                if (Canvas::IsPreparing()) {
                    parts.picture->SetSprite(SeasonPresentationEntry().picture);
                    parts.token->SetSprite(SeasonPresentationEntry().token);
                }
                parts.smallToken = Kit::AddIcon(card, {}, Kit::At({105, 497}, {132, 132}));
                SceneObject& progress = card.AddChild("Progress");
                progress.Add<UIRect>(UIRect::Settings::Filling());
                parts.progress = progress;
                const UIRect::Settings list = Kit::Down(1185, {960, 1164});
                parts.list = Kit::AddScrollingList(card, list, RowGap, {FadeAbove, FadeBelow});
                Kit::AddListFade(card, list, FadeAbove, FadeBelow);
                parts.close = Kit::AddCloseButton(card);
                root.Add<ViewOf<Parts>>(parts);
            }};
}

enum class TierState { Claimed, Next, Locked };

void AddRewards(SceneObject& row, const Rewards& rewards, float opacity) {
    SceneObject& place = row.AddChild("Rewards");
    place.Add<UIRect>(UIRect::Settings::Filling());
    // The opacity applies to the rewards as a group, so the plate, disc and mark of a claimed row
    // keep their full colour.
    place.Add<OpacityGroup>({.opacity = opacity});
    // Rewards are placed at x 252, 422, 592 and so on. A fifth one, at 932, would be beyond the
    // mark at 871.
    float x = 252;
    for (const RewardInfo& reward : rewards) {
        AddRewardView(place, reward, RewardStyle::Default,
                      Kit::At({x, RowHeight / 2}, glm::vec2(RewardSize)));
        x += RewardDistance;
    }
}

void AddDisc(SceneObject& row, TierState state, int tokens, const Tones& season) {
    SceneObject& disc = row.AddChild("Disc");
    const bool isNext = state == TierState::Next;
    disc.Add<UIRect>(Kit::At({80, RowHeight / 2}, glm::vec2(isNext ? NextDiscSize : DiscSize)));
    Kit::AddGlassDisc(disc, isNext ? season : state == TierState::Claimed ? Kit::Green : Kit::Off);
    if (isNext) Kit::Breathes(disc);
    // A locked tier hides its cost behind the lock. The others show the tier's own cost, not the
    // total since the season began, and a cost of 0 leaves the disc empty.
    if (state == TierState::Locked)
        Kit::AddIcon(disc, "hud/icon_lock", UIRect::Settings::Filling(20), Kit::Off.text);
    else if (tokens > 0)
        Kit::AddText(disc, {}, Kit::Figures.Edged(isNext ? season.deep : Kit::Green.deep),
                     UIRect::Settings::Filling())
            ->SetText(std::to_string(tokens));
}

// Half of the rail between two tiers, up or down from the middle of the row.
void AddRail(SceneObject& row, bool isUp, bool isClaimed) {
    // From the middle of a row to the middle of the gap is (138 + 18) / 2 = 78. The extra 1 makes
    // the two halves overlap, so no seam is left between them.
    const float length = (RowHeight + RowGap) / 2 + 1;
    // The pivot is at the bottom for the upper half and at the top for the lower one, so both grow
    // away from the middle of the row, behind the disc's x of 80.
    Kit::AddIcon(row, {},
                 {.anchorMin{0, 0.5f},
                  .anchorMax{0, 0.5f},
                  .pivot{0.5f, isUp ? 0.0f : 1.0f},
                  .position{80, 0},
                  .size{16, length}},
                 isClaimed ? Kit::Green.base : Rail);
}

void AddMark(SceneObject& row, const char* sprite) {
    Kit::AddIcon(row, sprite, Kit::At({871, RowHeight / 2}, {68, 68}));
}

class SeasonPresenter final : public PresenterBase<Parts> {
public:
    SeasonPresenter(ViewOf<Parts>& view, SeasonService& season, RewardService& rewards)
        : PresenterBase(view), _season(season), _rewards(rewards) {}

private:
    void OnInitialize() override {
        Listen(View().close->OnClicked, &SeasonPresenter::Close);
        if (const SeasonPresentationEntry* look = _season.Presentation()) {
            Kit::SetTerm(*View().title, look->name);
            View().picture->SetSprite(look->picture);
            View().token->SetSprite(look->token);
            View().smallToken->SetSprite(look->token);
        }
        // An image without a sprite can still draw as a plain rectangle, which is how the rail is
        // made, so those without a sprite are switched off.
        for (const auto& image : {View().picture, View().token, View().smallToken})
            image->SetEnabled(bool(image->GetSprite()));
        const SeasonPassMilestoneProgress pass = _season.Pass();
        // ShowProgress and AddTier use the presentation without a check and ShowTiers divides by
        // the tiers per track. This return covers both: a pass with tiers has at least one per
        // track.
        if (!_season.Presentation() || pass.Tiers().empty()) return;
        ShowProgress(pass);
        ShowTiers(pass);
    }

    void ShowProgress(const SeasonPassMilestoneProgress& pass) {
        // The claims set the ends of the bar and the wallet fills it. With costs of 10 and 20, the
        // first tier claimed and a wallet of 18, it shows 8/20 and is filled to 0.4.
        const SeasonPassSegment segment = pass.ClaimedSegment();
        const double wallet = double(_season.Wallet());
        const auto [has, needs] = segment.CountAt(wallet);
        SceneObject& progress = *View().progress;
        Kit::AddBar(progress, Kit::At({485, 497}, {594, 68}), Kit::UnderInk(_season.Presentation()->tones))
            ->SetShown(segment.FillAt(wallet));
        // A complete segment counts as 1 of 1, which would mean nothing to the player, so the full
        // bar stands alone.
        if (!segment.isComplete)
            Kit::AddText(progress, {}, Kit::TextLook{.size = 50}, Kit::At({485, 497}, {400, 68}))
                ->SetText(fmt::format("{}/{}", has, needs));
        // Empty when no tier is left or the next one has no reward; the plate is then left out as
        // well. Of several rewards the first is shown.
        const Rewards next = RewardsOf(pass.NextReward());
        if (next.empty()) return;
        Kit::AddPlate(progress, Kit::At({881, 497}, {142, 142}), 40, Kit::RowPlate);
        AddRewardView(progress, next.front(), RewardStyle::Default, Kit::At({876, 494}, {106, 106}));
    }

    // Lists all tracks, but only the current season's can be claimed. The others show their own season's
    // token, so they don't look like missed rewards.
    void ShowTiers(const SeasonPassMilestoneProgress& pass) {
        const SeasonPassRewardsConfig& config = _season.Config().pass;
        const auto next = pass.NextTier();
        // Takes the smaller number, so a short list isn't read past its end and surplus entries
        // get no row. Three tracks of 5 tiers with 17 entries give 15 rows.
        const int count = std::min(int(config.tiers.size()), config.trackCount * config.tiersPerTrack);
        Ref<UIRect> nextRow;
        for (int i = 0; i < count; ++i) {
            // With 5 tiers a track, row 7 is tier 2 of track 1.
            const int track = i / config.tiersPerTrack, tier = i % config.tiersPerTrack;
            // When every tier is claimed, the optional is empty and equals no tier, so no row is
            // marked as next.
            const bool isNext = track == pass.Track() && tier == next;
            const auto state = pass.IsClaimed(track, tier) ? TierState::Claimed
                               : isNext                    ? TierState::Next
                                                           : TierState::Locked;
            SceneObject& row = View().list->AddChild("Tier");
            auto& rect = row.Add<UIRect>(Kit::Row(RowHeight));
            if (isNext) nextRow = rect;
            // The upper half of the rail takes its colour from the row above, so both halves of a
            // gap match. This also works across tracks: with 5 tiers each, row 5 asks for tier 4
            // of track 0.
            const bool wasClaimed =
                i > 0 && pass.IsClaimed((i - 1) / config.tiersPerTrack, (i - 1) % config.tiersPerTrack);
            // Rails go in before AddTier, so the disc at the same x comes after them in the row.
            if (i > 0) AddRail(row, true, wasClaimed);
            if (i + 1 < count) AddRail(row, false, state == TierState::Claimed);
            AddTier(row, state, config.tiers[std::size_t(i)]);
            // A claimed tier already has its tick in this place, so the token is added to locked
            // ones only.
            if (track != pass.Track() && state == TierState::Locked)
                AddMark(row, _season.Config().catalog.Get(track).token);
        }
        UIScroll& scroll = *View().list->FindAbove<UIScroll>();
        if (nextRow) return scroll.ShowInMiddle(*nextRow);
        // A complete season scrolls to its own tiers, not to the locked ones of the season before.
        Canvas::LayOutAll();
        // One row takes 138 + 18 = 156, so track 1 with 5 tiers a track starts at 780. The rows
        // have just been added, hence the layout before the offset is set.
        scroll.SetOffset(float(pass.Track() * config.tiersPerTrack) * (RowHeight + RowGap));
    }

    void AddTier(SceneObject& row, TierState state, const SeasonPassRewardTier& tier) {
        const Tones& season = _season.Presentation()->tones;
        const UIRect::Settings plate = Kit::At({552, RowHeight / 2}, {785, RowHeight});
        if (state == TierState::Next) {
            UIRect::Settings frame = plate;
            // The frame is 12 larger than the plate, with a corner radius 6 larger, and is added
            // first so that its edge shows around the plate.
            frame.size += 12;
            Kit::AddPlate(row, frame, 46, season.base);
            Kit::AddPlate(row, plate, 40, Mix(White, season.light, 0.3f));
        } else {
            Kit::AddPlate(row, plate, 44, state == TierState::Claimed ? ClaimedRow : LockedRow);
        }
        AddDisc(row, state, tier.tokens, season);
        AddRewards(row, RewardsOf(tier.reward), state == TierState::Claimed ? 0.45f : 1);
        if (state == TierState::Claimed) AddMark(row, "ui/tick");
    }

    // An empty id never reaches the service, so callers can pass a tier without a reward.
    Rewards RewardsOf(const RewardId& id) const { return id ? _rewards.GetRewardsOrNone(id) : Rewards(); }

    SeasonService& _season;
    RewardService& _rewards;
};

}  // namespace

ViewEntry SeasonPopup() {
    return MakeView<Parts, SeasonPresenter>(SeasonViewId, ViewKind::Popup, MakePopup(),
                                            {.layer = ViewLayer::Overlay});
}

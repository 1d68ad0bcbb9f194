/*
 * Works out how far the player is between the last unlocked feature and the next one, and animates
 * the step that a win adds. Prepare resolves the state for the level before the win and for the
 * completed one, and shows the earlier; CountUp then moves to the later. CountUp relies on these
 * stored states, so it may run only after Prepare has returned true.
 */
#include "screens/win/FeatureRoadmap.h"

#include "engine/scene/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "liveops/features/FeaturesModel.h"
#include "ui-framework/kit/Kit.h"

#include <algorithm>

constexpr float CountSeconds = 0.5f, FullSeconds = 0.65f, HideSeconds = 0.2f;

// Their unlock levels come from the sheet "FeaturesConfig".
const std::pair<FeatureId, std::string_view> Features[] = {
    {FeatureIds::Magnet, "boosters/icon_magnet"},
    {FeatureIds::Season, "season/token_blossom"},
    {FeatureIds::Hook, "boosters/icon_hook"},
    {FeatureIds::Blaster, "boosters/icon_blaster"},
};

// Counts the levels strictly between two unlocks. With unlocks at 5 and 10, completing level 7
// gives before = 5, of = 4 and count = 2, shown as 2/4; completing level 9 gives a full 4/4 and
// isAboutToUnlock.
std::optional<RoadmapProgressState> RoadmapProgressState::Resolve(const IFeaturesModel& features,
                                                                  int completedLevel) {
    int before = 0;
    std::optional<int> next;
    std::string_view icon;
    for (const auto& [id, picture] : Features) {
        const auto info = features.GetFeature(id);
        // Features that are missing, disabled or without a positive unlock level count neither as
        // unlocked nor as next.
        if (!info || !info.Value().isEnabled || info.Value().unlockLevel < 1) continue;
        const int level = info.Value().unlockLevel;
        if (level <= completedLevel) {
            // The table isn't required to be sorted by level, hence the maximum here and the
            // minimum below. If two features share the next level, the earlier entry gives the
            // icon.
            before = std::max(before, level);
        } else if (!next || level < *next) {
            next = level;
            icon = picture;
        }
    }
    if (!next) return std::nullopt;
    // Unlocks at neighbouring levels, such as 5 and 6, have no level between them. The minimum of
    // 1 keeps Part from dividing by zero, and the full count set below turns 0/1 into 1/1.
    const int of = std::max(*next - before - 1, 1);
    const bool isAboutToUnlock = completedLevel == *next - 1;
    return RoadmapProgressState{.count = isAboutToUnlock ? of : std::clamp(completedLevel - before, 0, of),
                                .of = of,
                                .isAboutToUnlock = isAboutToUnlock,
                                .icon = icon};
}

RoadmapProgressView& AddRoadmapProgress(SceneObject& panel, UIRect::Settings place) {
    SceneObject& row = Kit::AddRowPlate(panel, place);
    SceneObject& tile = row.AddChild("Tile");
    tile.Add<UIRect>(Kit::At({83, 83}, {124, 132}));
    SceneObject& highlight =
        Kit::AddIcon(tile, "home/glow", Kit::Middle({250, 250}), Kit::Gold.base)->Object();
    Kit::AddIcon(tile, "hud/booster_button", UIRect::Settings::Filling());
    const auto icon = Kit::AddIcon(tile, "boosters/icon_magnet", Kit::Middle({96, 96}, {0, 6}));
    const auto title = Kit::AddText(row, "win.next_feature", Kit::Figures.Left().In(Kit::Quiet),
                                    Kit::At({460, 50}, {560, 50}));
    const auto bar = Kit::AddBar(row, Kit::At({468, 111}, {580, 52}));
    SceneObject& over = bar->Object();
    const auto count = Kit::AddText(over, {}, Kit::TextLook{.size = 36}, UIRect::Settings::Filling());
    const auto unlocked =
        Kit::AddText(over, "win.unlocked", Kit::TextLook{.size = 40}, UIRect::Settings::Filling());
    unlocked->Object().SetActive(false);
    // The view is added to the row itself, so CountUp shrinks and switches off the whole plate.
    return row.Add<RoadmapProgressView>(
        {.count = count, .unlocked = unlocked->Object(), .highlight = highlight, .icon = icon, .bar = bar});
}

bool RoadmapProgressView::Prepare(const IFeaturesModel& features, int completedLevel) {
    _after = RoadmapProgressState::Resolve(features, completedLevel);
    const auto before = RoadmapProgressState::Resolve(features, completedLevel - 1);
    // After the win that unlocks the last feature only the earlier state exists. The result is
    // still true, so that CountUp can show the full bar and then remove the row.
    if (!before && !_after) return false;
    _before = before ? *before : *_after;
    Show(_before);
    return true;
}

// The count and the unlocked text share the place on the bar, so exactly one of them is active.
void RoadmapProgressView::Show(const RoadmapProgressState& state) {
    _settings.icon->SetSprite(state.icon);
    _settings.bar->SetShown(state.Part());
    _settings.count->SetText(fmt::format("{}/{}", state.count, state.of));
    _settings.count->Object().SetActive(!state.isAboutToUnlock);
    _settings.unlocked->SetActive(state.isAboutToUnlock);
    _settings.highlight->SetActive(state.isAboutToUnlock);
}

Tween RoadmapProgressView::CountUp() {
    const Sequence counting = Sequence::Create();
    if (!_after)  // no features are left
        return counting.AppendPause(FullSeconds)
            .Append(ScaleTo(Object(), glm::vec2(0), HideSeconds).SetEase(Ease::InQuad))
            .AppendCall([this] { Object().SetActive(false); })
            .LinkTo(*this);
    // If the win unlocked a feature, its full bar is shown before the next one begins.
    if (_before.icon != _after->icon)
        counting.AppendPause(FullSeconds).AppendCall([this] {
            // The count is left at 0, so the bar of the next feature starts empty. The icons serve
            // to tell the two features apart, so each entry of the table needs its own.
            Show({.of = _after->of, .icon = _after->icon});
        });
    // Only the bar moves during the tween; the numbers, the unlocked text and the glow change in
    // the final Show.
    return counting.Append(_settings.bar->ShowUpTo(_after->Part(), CountSeconds))
        .AppendCall([this] { Show(*_after); })
        .LinkTo(*this);
}

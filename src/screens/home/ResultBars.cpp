/*
 * Places the level chest and the season banner side by side and runs them as one. On a plain visit
 * PrepareForHomeScreen() shows the stored state of both. After a win the order is Prepare(),
 * Appear(), CountUp(): the first stores the results and which bars take part, and the other two
 * rely on that.
 */
#include "screens/home/ResultBars.h"

#include "engine/container/Resolver.h"
#include "engine/core/Attempt.h"
#include "engine/scene/SceneObject.h"
#include "screens/home/LevelChestResultsButton.h"
#include "screens/home/SeasonProgressResultsBanner.h"
#include "sound/AudioManager.h"
#include "ui-framework/kit/Kit.h"

constexpr float BannerDelay = 0.08f, PopSeconds = 0.2f;

ResultBars& AddResultBars(SceneObject& safe) {
    return safe.Add<ResultBars>({.chest = AddLevelChestButton(safe, Kit::Bottom(680, {188, 188}, -406)),
                                 .season = AddSeasonBanner(safe, Kit::Bottom(688, {782, 178}, 109))});
}

void ResultBars::Inject(Resolver& from) {
    from.Fill(_audio);
}

void ResultBars::PrepareForHomeScreen() {
    _settings.chest->PrepareForHomeScreen();
    _settings.season->PrepareForHomeScreen();
    CentreSingleBar();
}

void ResultBars::Prepare(LevelResults results) {
    _results = std::move(results);
    _hasChest = _settings.chest->Prepare(_results.chest);
    _hasSeason = _settings.season->Prepare(_results.seasonMilestone);
    CentreSingleBar();
}

void ResultBars::CentreSingleBar() {
    SceneObject &chest = _settings.chest->Object(), &season = _settings.season->Object();
    // With both or neither visible the bars keep their places. A single one moves to the middle
    // and keeps its height.
    if (chest.IsSwitchedOn() == season.IsSwitchedOn()) return;
    for (SceneObject* bar : {&chest, &season}) {
        UIRect& rect = *bar->Find<UIRect>();
        rect.SetPosition({0, rect.Position().y});
    }
}

Task<> ResultBars::Appear(CancellationToken token) {
    if (_hasChest) {
        _audio->PlaySound(AudioType::ChestBarAppear);
        Kit::PopUp(_settings.chest->Object(), PopSeconds);
        // The delay staggers the two bars; a lone banner appears at once.
        if (_hasSeason) co_await UnscaledSeconds(BannerDelay, token);
    }
    if (_hasSeason) {
        _audio->PlaySound(AudioType::WeeklyBarAppear);
        Kit::PopUp(_settings.season->Object(), PopSeconds);
    }
    // Lets the last pop-up finish before the caller starts counting.
    if (_hasChest || _hasSeason) co_await UnscaledSeconds(PopSeconds, token);
}

Task<> ResultBars::CountUp(CancellationToken token) {
    co_await Attempt("ResultBars", Count(std::move(token)));
    // Shows what the player has now and enables the banner's button, which Prepare() left
    // disabled. A hidden banner ignores the call.
    _settings.season->ShowCounted();
}

Task<> ResultBars::Count(CancellationToken token) {
    // One after the other, so that the chest's popup is over before the season starts to count.
    if (_hasChest) co_await _settings.chest->CountUp(_results.chest, token);
    if (_hasSeason) co_await _settings.season->CountUp(token);
}

/*
 * Decides which journey a player can start next, and starts it on request. Both Answer overloads
 * rely on NextAfter, so asking and activating follow the same rules, but only activating changes
 * the player. The new journey state is in turn what NextAfter checks at the following request.
 */
#include "outside/liveops/BackendJourneys.h"

#include "SharedCode/Configs/ServerGameConfig.h"
#include "SharedCode/PlayerModel.h"

JourneyCanActivateResponse BackendJourneys::Answer(const JourneyCanActivateRequest& request,
                                                   const PlayerModel& player) const {
    const Next next = NextAfter(request.activeJourneyId, player);
    return next ? JourneyCanActivateResponse::Success() : JourneyCanActivateResponse::Failed(next.Error());
}

JourneyActivateResponse BackendJourneys::Answer(const JourneyActivateRequest& request,
                                                PlayerModel& player) const {
    const Next next = NextAfter(request.activeJourneyId, player);
    if (!next) return JourneyActivateResponse::Failed(next.Error());
    // One time serves both the stored state and the answer, so client and backend agree on the
    // start.
    const DateTime now = DateTime::UtcNow();
    const int played = player.journeyState ? player.journeyState->playedJourneyCount : 0;
    // The cool-off period is copied into the state, and NextAfter reads it from there. Later
    // changes to the settings therefore don't affect a journey that has started.
    player.journeyState = std::make_shared<const JourneyState>(
        JourneyState{next.Value()->id, now, played + 1, _config->journeySettings.coolOffPeriod});
    return JourneyActivateResponse::Success(DataOf(*next.Value(), now));
}

// Without a journey state, as after a restart, the backend trusts the journey that the client names.
BackendJourneys::Next BackendJourneys::NextAfter(const JourneyConfigId& active,
                                                 const PlayerModel& player) const {
    auto journeys = std::vector(_config->journeyConfigs.begin(), _config->journeyConfigs.end());
    if (journeys.empty()) return Next::Failure({JourneyActivationFailure::NoJourneyConfigs});
    // Journeys with equal order keep their configured sequence, so "the next one" is the same at
    // every request.
    std::ranges::stable_sort(journeys, {}, &JourneyConfigInfo::order);

    // This also rejects a request that names no journey although the player has one.
    if (player.journeyState && player.journeyState->activeJourneyId != active)
        return Next::Failure({JourneyActivationFailure::JourneyIdMismatch});
    auto next = journeys.begin();
    if (active) {
        const auto current = std::ranges::find(journeys, active, &JourneyConfigInfo::id);
        if (current == journeys.end()) return Next::Failure({JourneyActivationFailure::JourneyIdMismatch});
        // With a duration of 7 days and a cool-off of 2, a journey started on day 0 blocks the
        // next until day 9, when the comparison first fails.
        if (const auto& state = player.journeyState;
            state && DateTime::UtcNow() < state->startTime + (*current)->duration + state->coolOffPeriod)
            return Next::Failure({JourneyActivationFailure::CoolOffNotElapsed});
        next = current + 1;
    }
    // Checked after the cool-off, so a player in the last journey first gets CoolOffNotElapsed and
    // only later PlayedLastJourney.
    if (next == journeys.end()) return Next::Failure({JourneyActivationFailure::PlayedLastJourney});
    return Next::Success(*next);
}

JourneyData BackendJourneys::DataOf(const JourneyConfigInfo& journey, DateTime start) const {
    JourneyData data{.id = journey.id.ToString(),
                     .startTimeMeta = start,
                     .endTimeMeta = start + journey.duration,
                     .levels = LevelInfos(),
                     .coolOffPeriod = _config->journeySettings.coolOffPeriod,
                     .visual = _config->journeyVisuals.Find(journey.visualId)};
    // An unknown bank leaves the list empty but present, because it was set above.
    if (const auto bank = _config->levelsBanks.Find(journey.levelsBank); bank && bank->levels)
        for (const LevelId& level : *bank->levels) data.levels->push_back(_config->levels.Find(level));
    if (const auto config = _config->journeyMilestoneConfigs.Find(journey.milestoneConfig))
        data.milestones = config->milestones;
    return data;
}

#include "SharedCode/Messages.h"

#include <fmt/format.h>

std::string LevelProgressionLevelsFailure::ToString() const {
    return fmt::format("{} ({})", errorCode == NoMoreLevels ? "No more levels" : "Unknown error", errorCode);
}

std::string JourneyActivationFailure::ToString() const {
    switch (errorCode) {
        case NoJourneyConfigs:
            return "No journey configs available";
        case JourneyIdMismatch:
            return "Journey ID mismatch";
        case CoolOffNotElapsed:
            return "CoolOff period not elapsed";
        case Cancelled:
            return "Request cancelled";
        case PlayedLastJourney:
            return "No more journeys available";
        case NoConnectionEstablished:
            return "No connection established";
        default:
            return fmt::format("Unknown error ({})", errorCode);
    }
}

LevelProgressionLevelsResponse LevelProgressionLevelsResponse::Success(LevelProgressionLevelsData data) {
    LevelProgressionLevelsResponse response;
    response.data = std::make_shared<const LevelProgressionLevelsData>(std::move(data));
    return response;
}

LevelProgressionLevelsResponse LevelProgressionLevelsResponse::Failed(LevelProgressionLevelsFailure failure) {
    LevelProgressionLevelsResponse response;
    response.failure = std::make_shared<const LevelProgressionLevelsFailure>(failure);
    return response;
}

JourneyActivateResponse JourneyActivateResponse::Success(JourneyData data) {
    JourneyActivateResponse response;
    response.data = std::make_shared<const JourneyData>(std::move(data));
    return response;
}

JourneyActivateResponse JourneyActivateResponse::Failed(JourneyActivationFailure failure) {
    JourneyActivateResponse response;
    response.failure = std::make_shared<const JourneyActivationFailure>(failure);
    return response;
}

JourneyCanActivateResponse JourneyCanActivateResponse::Failed(JourneyActivationFailure failure) {
    JourneyCanActivateResponse response;
    response.failure = std::make_shared<const JourneyActivationFailure>(failure);
    return response;
}

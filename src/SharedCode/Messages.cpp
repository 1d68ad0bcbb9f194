/*
 * Turns failure codes into readable text and builds responses for both outcomes of a request. The
 * factories here go through With, which sets one member of an otherwise default response, so what
 * they return carries either its data or its failure and leaves the other pointer null.
 */
#include "SharedCode/Messages.h"

#include <fmt/format.h>

std::string LevelProgressionLevelsFailure::ToString() const {
    // The code is appended for the known failure too: 1 gives "No more levels (1)", while a code
    // this client doesn't know, such as 7, gives "Unknown error (7)".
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

// A response with only this member set.
template <class Response, class Part>
static Response With(std::shared_ptr<const Part> Response::*part, Part value) {
    Response response;
    // Part is deduced from both the member pointer and the value, so passing a value that doesn't
    // belong to the member fails to compile.
    response.*part = std::make_shared<const Part>(std::move(value));
    return response;
}

LevelProgressionLevelsResponse LevelProgressionLevelsResponse::Success(LevelProgressionLevelsData data) {
    return With(&LevelProgressionLevelsResponse::data, std::move(data));
}

LevelProgressionLevelsResponse LevelProgressionLevelsResponse::Failed(LevelProgressionLevelsFailure failure) {
    return With(&LevelProgressionLevelsResponse::failure, failure);
}

JourneyActivateResponse JourneyActivateResponse::Success(JourneyData data) {
    return With(&JourneyActivateResponse::data, std::move(data));
}

JourneyActivateResponse JourneyActivateResponse::Failed(JourneyActivationFailure failure) {
    return With(&JourneyActivateResponse::failure, failure);
}

JourneyCanActivateResponse JourneyCanActivateResponse::Failed(JourneyActivationFailure failure) {
    return With(&JourneyCanActivateResponse::failure, failure);
}

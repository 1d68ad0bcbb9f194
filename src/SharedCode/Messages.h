#pragma once

#include "SharedCode/Journey.h"
#include "SharedCode/LevelProgression.h"
#include "framework/records/TypeCodes.h"

// Base of all messages between client and backend. A message is identified by its code, which must never be
// reused for another one.
struct Message {
    virtual ~Message() = default;
};

namespace MessageCodes {
constexpr int JourneyActivateRequest = 20000;
constexpr int JourneyActivateResponse = 20001;
constexpr int JourneyCanActivateRequest = 20002;
constexpr int JourneyCanActivateResponse = 20003;
constexpr int ProgressionLevelsRequest = 20100;
constexpr int ProgressionLevelsResponse = 20101;
}  // namespace MessageCodes

// Why no levels were sent. Unknown codes of a newer backend are preserved.
struct LevelProgressionLevelsFailure {
    static constexpr int Unknown = 0;
    static constexpr int NoMoreLevels = 1;

    int errorCode = Unknown;

    std::string ToString() const;

    RECORD(LevelProgressionLevelsFailure, (errorCode, 1))
};

// Why a journey didn't start. Cancelled and NoConnectionEstablished come from the client itself.
struct JourneyActivationFailure {
    static constexpr int Unknown = 0;
    static constexpr int NoJourneyConfigs = 1;
    static constexpr int JourneyIdMismatch = 2;
    static constexpr int CoolOffNotElapsed = 3;
    static constexpr int Cancelled = 4;
    static constexpr int PlayedLastJourney = 5;
    static constexpr int NoConnectionEstablished = 6;

    int errorCode = Unknown;

    std::string ToString() const;

    RECORD(JourneyActivationFailure, (errorCode, 1))
};

// Requests the levels around the current one. The cached range tells the backend what the client has already.
struct LevelProgressionLevelsRequest final : Message {
    std::shared_ptr<const LevelProgressionState> levelProgressionState;
    int cachedLevelFromIndex = 0;
    int cachedLevelCount = 0;

    RECORD(LevelProgressionLevelsRequest, (levelProgressionState, 1), (cachedLevelFromIndex, 2),
           (cachedLevelCount, 3))
};

// Responses hold either the requested data or the failure.
struct LevelProgressionLevelsResponse final : Message {
    std::shared_ptr<const LevelProgressionLevelsData> data;
    std::shared_ptr<const LevelProgressionLevelsFailure> failure;

    static LevelProgressionLevelsResponse Success(LevelProgressionLevelsData data);
    static LevelProgressionLevelsResponse Failed(LevelProgressionLevelsFailure failure);

    RECORD(LevelProgressionLevelsResponse, (data, 1), (failure, 2))
};

struct JourneyActivateRequest final : Message {
    JourneyConfigId activeJourneyId;

    RECORD(JourneyActivateRequest, (activeJourneyId, 1))
};

struct JourneyActivateResponse final : Message {
    std::shared_ptr<const JourneyData> data;
    std::shared_ptr<const JourneyActivationFailure> failure;

    static JourneyActivateResponse Success(JourneyData data);
    static JourneyActivateResponse Failed(JourneyActivationFailure failure);

    RECORD(JourneyActivateResponse, (data, 1), (failure, 2))
};

struct JourneyCanActivateRequest final : Message {
    JourneyConfigId activeJourneyId;

    RECORD(JourneyCanActivateRequest, (activeJourneyId, 1))
};

// No failure means that the journey can start.
struct JourneyCanActivateResponse final : Message {
    std::shared_ptr<const JourneyActivationFailure> failure;

    static JourneyCanActivateResponse Success() { return {}; }
    static JourneyCanActivateResponse Failed(JourneyActivationFailure failure);

    RECORD(JourneyCanActivateResponse, (failure, 1))
};

template <>
struct TypeCodes<Message>
    : TypeCodeList<TypeCode<MessageCodes::JourneyActivateRequest, JourneyActivateRequest>,
                   TypeCode<MessageCodes::JourneyActivateResponse, JourneyActivateResponse>,
                   TypeCode<MessageCodes::JourneyCanActivateRequest, JourneyCanActivateRequest>,
                   TypeCode<MessageCodes::JourneyCanActivateResponse, JourneyCanActivateResponse>,
                   TypeCode<MessageCodes::ProgressionLevelsRequest, LevelProgressionLevelsRequest>,
                   TypeCode<MessageCodes::ProgressionLevelsResponse, LevelProgressionLevelsResponse>> {};

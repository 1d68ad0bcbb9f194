#pragma once

#include "SharedCode/Messages.h"
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "framework/Result.h"
#include "framework/storage/IStorage.h"

class StorageFactory;
class VantricClient;

// Requests journeys from the backend and stores the active one on the device.
class JourneyService final : public Kept {
public:
    JourneyService(std::string_view path, StorageFactory& storages, VantricClient& client);

    // `current` is the latest journey, if any. A new request cancels a pending one of the same kind.
    Task<Result<JourneyData, JourneyActivationFailure>> TryActivateJourney(JourneyConfigId current,
                                                                           CancellationToken token = {});
    Task<Result<JourneyActivationFailure>> CanActivateJourney(JourneyConfigId current,
                                                              CancellationToken token = {});

    // Null before the first journey.
    std::shared_ptr<const JourneyData> GetActiveJourneyData() const { return _journey->Load(); }

private:
    // Returns the response, or the reason why there is none.
    template <class Request, class Response>
    Task<Result<Response, JourneyActivationFailure>> Ask(Request request,
                                                         Completion<Response> JourneyService::*pending,
                                                         CancellationToken token);
    void OnActivateResponse(const JourneyActivateResponse& response);
    void OnCanActivateResponse(const JourneyCanActivateResponse& response);

    std::unique_ptr<IStorage<std::shared_ptr<const JourneyData>>> _journey;
    VantricClient& _client;
    Completion<JourneyActivateResponse> _pendingActivation;
    Completion<JourneyCanActivateResponse> _pendingCanActivate;
    Subscription _activated, _canActivate, _disconnected;
};

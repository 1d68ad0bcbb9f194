#pragma once

#include "SharedCode/Messages.h"
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "framework/Result.h"
#include "framework/storage/IStorage.h"

class StorageFactory;
class VantricClient;

// Asks the backend to start the next journey, and keeps the active one on the device.
class JourneyService final : public Kept {
public:
    JourneyService(std::string_view path, StorageFactory& storages, VantricClient& client);

    // Both name the journey that was active until now, or none. A new question of the same kind cancels the
    // one that still waits.
    Task<Result<JourneyData, JourneyActivationFailure>> TryActivateJourney(JourneyConfigId current,
                                                                           CancellationToken token = {});
    Task<Result<JourneyActivationFailure>> CanActivateJourney(JourneyConfigId current,
                                                              CancellationToken token = {});

    // None before the first journey.
    std::shared_ptr<const JourneyData> GetActiveJourneyData() const { return _journey->Load(); }

private:
    // The response, or why none has come.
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

/*
 * Turns the backend's request and response messages into awaitable calls. Both public calls go
 * through Ask, which parks a completion in a member, sends the request and waits. The response
 * handlers complete that member, while a disconnection or a newer request of the same kind cancels
 * it. A received journey is stored before the caller gets it.
 */
#include "liveops/journeys/JourneyService.h"

#include "SharedCode/StoredRecords.h"
#include "outside/liveops/VantricClient.h"

JourneyService::JourneyService(std::string_view path, StorageFactory& storages, VantricClient& client)
    : _journey(storages.Create(path, std::shared_ptr<const JourneyData>())),
      _client(client),
      _activated(client.Listen(this, &JourneyService::OnActivateResponse)),
      _canActivate(client.Listen(this, &JourneyService::OnCanActivateResponse)),
      _disconnected(client.OnDisconnected.Subscribe([this] {
          // Without this, requests sent before the connection broke would keep waiting for a
          // response.
          _pendingActivation.Cancel();
          _pendingCanActivate.Cancel();
      })) {}

void JourneyService::OnActivateResponse(const JourneyActivateResponse& response) {
    _pendingActivation.Complete(response);
}

void JourneyService::OnCanActivateResponse(const JourneyCanActivateResponse& response) {
    _pendingCanActivate.Complete(response);
}

// The member pointer selects the slot to wait on. Activation and the check have separate slots, so
// one can run without cancelling the other.
template <class Request, class Response>
Task<Result<Response, JourneyActivationFailure>> JourneyService::Ask(
    Request request, Completion<Response> JourneyService::*pending, CancellationToken token) {
    using Answer = Result<Response, JourneyActivationFailure>;
    (this->*pending).Cancel();
    // The local handle stays tied to this request even after a newer one has replaced the member.
    // The member is set before sending, so that a response finds it however soon it arrives.
    const Completion<Response> response;
    this->*pending = response;
    if (!_client.SendMessage(std::move(request)))
        co_return Answer::Failure({JourneyActivationFailure::NoConnectionEstablished});
    try {
        co_return Answer::Success(co_await response.Wait(token));
    } catch (const Cancelled&) {
        // Reached through the token, a disconnection or a newer request; the caller can't tell
        // which.
        co_return Answer::Failure({JourneyActivationFailure::Cancelled});
    }
}

Task<Result<JourneyData, JourneyActivationFailure>> JourneyService::TryActivateJourney(
    JourneyConfigId current, CancellationToken token) {
    using Activation = Result<JourneyData, JourneyActivationFailure>;
    JourneyActivateRequest request;
    request.activeJourneyId = std::move(current);
    const auto response = co_await Ask(std::move(request), &JourneyService::_pendingActivation, token);
    if (!response) co_return Activation::Failure(response.Error());
    const JourneyActivateResponse& answer = response.Value();
    // A failure takes precedence over data, and nothing is stored in that case. A response with
    // neither is reported as Unknown.
    if (answer.failure) co_return Activation::Failure(*answer.failure);
    if (!answer.data) co_return Activation::Failure({JourneyActivationFailure::Unknown});
    _journey->Save(answer.data);
    co_return Activation::Success(*answer.data);
}

Task<Result<JourneyActivationFailure>> JourneyService::CanActivateJourney(JourneyConfigId current,
                                                                          CancellationToken token) {
    using Answer = Result<JourneyActivationFailure>;
    JourneyCanActivateRequest request;
    request.activeJourneyId = std::move(current);
    const auto response = co_await Ask(std::move(request), &JourneyService::_pendingCanActivate, token);
    if (!response) co_return Answer::Failure(response.Error());
    const auto failure = response.Value().failure;
    co_return failure ? Answer::Failure(*failure) : Answer::Success();
}

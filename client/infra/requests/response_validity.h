// Checks whether an answer of the engine may be used. Neither function throws.
//
//   if (!IsValidResponse(response->Result)) co_return false;
#pragma once

#include <span>

#include "engine/dto/responses/response.h"

namespace client {

class IToastProvider;

enum class OnRefusal { ReportCrash, LogError, KeepQuiet };

// Ok and OkSameInputState are always valid.
bool IsValidResponse(engine::ResponseResultType response, OnRefusal onRefusal = OnRefusal::ReportCrash,
                     std::span<const engine::ResponseResultType> validResponses = {});

// Tells the player that a request to a server has failed. That is so for a status of 400 or more.
void ShowInternetIssue(std::int32_t statusCode, IToastProvider& toastProvider);

template <class TResponse>
bool IsValidAndWithoutInternetIssue(const engine::BaseUserFacingWebResponse<TResponse>& response,
                                    platform::Ptr<IToastProvider> toastProvider,
                                    OnRefusal onRefusal = OnRefusal::LogError) {
  if (IsValidResponse(response.Result, onRefusal)) return true;
  if (toastProvider) ShowInternetIssue(response.StatusCode, *toastProvider);
  return false;
}

}  // namespace client

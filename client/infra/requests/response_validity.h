// Whether an answer of the engine may be applied. Neither check throws.
//
//   if (IsValidResponse(response->Result)) _playerDataController.SetNewPlayerData(response->Player, true);
#pragma once

#include <span>

#include "engine/dto/responses/response.h"

namespace client {

class IToastProvider;

enum class OnRefusal { ReportCrash, LogError, KeepQuiet };

// Ok and OkSameInputState always are.
bool IsValidResponse(engine::ResponseResultType response, OnRefusal onRefusal = OnRefusal::ReportCrash,
                     std::span<const engine::ResponseResultType> validResponses = {});

// Tells the player of a call to a server that has ended with a status from 400 on.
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

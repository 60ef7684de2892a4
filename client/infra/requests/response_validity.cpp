/*
 * Accepts an answer if it is a success or one of the results that the caller also allows. Any
 * other is refused, and `onRefusal` selects where that is reported; KeepQuiet matches neither
 * check, so nothing is written.
 */
#include "client/infra/requests/response_validity.h"

#include <fmt/format.h>

#include <algorithm>

#include "client/contracts/notices.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/log.h"

namespace client {

bool IsValidResponse(engine::ResponseResultType response, OnRefusal onRefusal,
                     std::span<const engine::ResponseResultType> validResponses) {
  if (engine::IsSuccess(response)) return true;
  if (std::ranges::find(validResponses, response) != validResponses.end()) return true;

  const std::string message = fmt::format("received Invalid Response {}", platform::ToString(response));
  if (onRefusal == OnRefusal::ReportCrash) CrashlyticsBridge::LogException(message);
  if (onRefusal == OnRefusal::LogError) platform::Log::Error(message);
  return false;
}

void ShowInternetIssue(std::int32_t statusCode, IToastProvider& toastProvider) {
  // A status of 404 shows the message, while 200 or 0 shows nothing.
  if (statusCode >= 400) toastProvider.RequestToShowConnectionError();
}

}  // namespace client

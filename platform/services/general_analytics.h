// The external service that counts sessions and events, and stores properties of users. Each call may throw.
#pragma once

#include <string>
#include <string_view>

#include "platform/async/task.h"
#include "platform/services/typed_parameters.h"

namespace platform {

class IGeneralAnalytics {
 public:
  virtual ~IGeneralAnalytics() = default;

  virtual Task<std::string> GetAppInstanceId() = 0;
  virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
  virtual void LogEvent(std::string_view name, const TypedParameters& parameters) = 0;
  // If the player is away for longer, a new session starts.
  virtual void SetSessionTimeout(float seconds) = 0;
};

}  // namespace platform

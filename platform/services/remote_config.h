// The external service that gives different settings to groups of players. Each call may throw. Tasks always end, on
// any thread.
#pragma once

#include <string_view>

#include "platform/async/task.h"
#include "platform/services/typed_parameters.h"

namespace platform {

class IRemoteConfig {
 public:
  virtual ~IRemoteConfig() = default;

  // The defaults are used for keys that the server doesn't set.
  virtual Task<> SetDefaults(TypedParameters defaults) = 0;
  virtual Task<> FetchAndActivate() = 0;
  // Returns an empty text for an unknown key.
  virtual TypedValue GetValue(std::string_view key) = 0;
};

}  // namespace platform

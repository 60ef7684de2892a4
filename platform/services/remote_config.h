// The outside service that gives groups of players different settings. Any call may throw; tasks always end, on any
// thread.
#pragma once

#include <string_view>

#include "platform/async/task.h"
#include "platform/services/typed_parameters.h"

namespace platform {

class IRemoteConfig {
 public:
  virtual ~IRemoteConfig() = default;

  // What is answered for keys that the server says nothing about.
  virtual Task<> SetDefaults(TypedParameters defaults) = 0;
  virtual Task<> FetchAndActivate() = 0;
  // An empty text for an unknown key.
  virtual TypedValue GetValue(std::string_view key) = 0;
};

}  // namespace platform

// The outside service that knows which campaign brought a player, and counts what came of it. Any call may throw.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/core/ordered_map.h"
#include "platform/reactive/event.h"

namespace platform {

class IAttribution {
 public:
  using Values = OrderedMap<std::string, std::string>;

  virtual ~IAttribution() = default;

  virtual void SendEvent(std::string_view name, const Values& values) = 0;
  // What the service calls this installation; absent until it has started.
  virtual std::optional<std::string> InstallationId() const = 0;

  // On the main loop, whenever the service has learnt where the installation came from.
  Event<const Values&> ConversionDataReceived;
};

}  // namespace platform

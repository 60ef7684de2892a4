// The external service that determines which campaign a player comes from, and measures its success. Each call may
// throw.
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
  // The service's id for this installation. Absent until the service has started.
  virtual std::optional<std::string> InstallationId() const = 0;

  // Raised on the main loop whenever the service has new data about the origin of the installation.
  Event<const Values&> ConversionDataReceived;
};

}  // namespace platform

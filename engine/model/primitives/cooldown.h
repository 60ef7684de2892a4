#pragma once

#include <optional>

#include "platform/core/date_time.h"
#include "platform/core/described.h"

namespace engine {

// Something that is not offered again before a certain time.
class Cooldown {
 public:
  bool IsInCooldown(platform::DateTime utcNow) const { return _cooldownEndTime && *_cooldownEndTime > utcNow; }
  // Replaces a cooldown that is still running.
  void TriggerCooldown(platform::DateTime utcNow, platform::TimeSpan cooldownDuration) {
    _cooldownEndTime = utcNow + cooldownDuration;
  }
  // Returns false and changes nothing while a cooldown is running.
  bool TryStartCooldown(platform::DateTime utcNow, platform::TimeSpan cooldownDuration);

  static void Describe(platform::Description<Cooldown>& type);

 private:
  std::optional<platform::DateTime> _cooldownEndTime;
};

}  // namespace engine

/*
 * Starts a cooldown only if none is running, and describes the end time, which is the only state.
 */
#include "engine/model/primitives/cooldown.h"

#include "platform/core/description.h"

namespace engine {

bool Cooldown::TryStartCooldown(platform::DateTime utcNow, platform::TimeSpan cooldownDuration) {
  // An end equal to utcNow no longer blocks: a cooldown until 12:00 can be restarted at 12:00.
  if (IsInCooldown(utcNow)) return false;
  TriggerCooldown(utcNow, cooldownDuration);
  return true;
}

void Cooldown::Describe(platform::Description<Cooldown>& type) {
  type.Named("Varnhold.Core.Data.Primitives.Cooldown", "Varnhold.Core.Data")
      .Member<&Cooldown::_cooldownEndTime>("_cooldownEndTime");
}

}  // namespace engine

/*
 * Turns relative cooldowns from content into absolute end points and later tests these against the
 * player's counters and the clock. SetCooldown adds each limit to the current counter or time and
 * keeps the sum under the item's id. IsOnCooldown looks the id up and returns true while at least
 * one limit is still ahead. The functions here only read the counters, so a cooldown in spins,
 * stages or games ends only after the matching public counter has been raised.
 */
#include "engine/model/player/cooldowns.h"

#include "engine/contracts/context.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/player/player.h"
#include "platform/core/description.h"

namespace engine {

void CooldownMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                           platform::Ptr<const platform::Object> source) const {
  // Tests whether a limit is present, not its value: Spins set to 0 passes here and fails its own
  // check below.
  assert.IsTrue(Spins || Stages || Games || Time, "At least one cooldown type must be set", source);
  // An unset limit passes, and testing for that first keeps the code from dereferencing an empty
  // optional.
  assert.IsTrue(!Time || *Time > platform::TimeSpan(), "Time cooldown must be greater than 0", source);
  assert.IsTrue(!Spins || *Spins > 0, "Spins cooldown must be greater than 0", source);
  assert.IsTrue(!Stages || *Stages > 0, "Stages cooldown must be greater than 0", source);
  assert.IsTrue(!Games || *Games > 0, "Games cooldown must be greater than 0", source);
}

bool CooldownData::IsOnCooldown(const IGameContext& context) const {
  // SetCooldown counts from its own object's counters, so that object has to be the Cooldown of
  // this context's player.
  const PlayerCooldownData& reached = context.Player()->Cooldown;
  // A number is never less than an empty optional, so an unset limit doesn't block. With Spins at
  // 45, the item is blocked at a count of 44 and free at 45. The clock is read only if Time is set
  // and no counter blocks already.
  return reached.SpinCounter < Spins || reached.StageCounter < Stages || reached.GameCounter < Games ||
         (Time && *Time > context.Container().GetInstance<ITimeUtils>().GetCurrentUtcDateTime());
}

bool PlayerCooldownData::IsOnCooldown(const IGameContext& context, const platform::Guid& id) const {
  // An id without an entry has had no cooldown set, so it counts as free.
  const CooldownData* const cooldown = _cooldownData.Find(id);
  return cooldown && cooldown->IsOnCooldown(context);
}

void PlayerCooldownData::SetCooldown(const IGameContext& context, const platform::Guid& id,
                                     const CooldownMetadata& cooldown) {
  CooldownData& until = _cooldownData[id];
  // At a count of 40, a cooldown of 5 spins stores 45.
  if (cooldown.Spins) until.Spins = SpinCounter + *cooldown.Spins;
  if (cooldown.Stages) until.Stages = StageCounter + *cooldown.Stages;
  if (cooldown.Games) until.Games = GameCounter + *cooldown.Games;
  if (cooldown.Time) {
    until.Time = context.Container().GetInstance<ITimeUtils>().GetCurrentUtcDateTime() + *cooldown.Time;
  }
}

void CooldownMetadata::Describe(platform::Description<CooldownMetadata>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.Cooldown.CooldownMetadata", "Varnhold.Core.Data")
      .Member<&CooldownMetadata::Spins>("Spins")
      .Member<&CooldownMetadata::Stages>("Stages")
      .Member<&CooldownMetadata::Games>("Games")
      .Member<&CooldownMetadata::Time>("Time");
}

void CooldownData::Describe(platform::Description<CooldownData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.Cooldown.CooldownData", "Varnhold.Core.Data")
      .Member<&CooldownData::Spins>("Spins")
      .Member<&CooldownData::Stages>("Stages")
      .Member<&CooldownData::Games>("Games")
      .Member<&CooldownData::Time>("Time");
}

void PlayerCooldownData::Describe(platform::Description<PlayerCooldownData>& type) {
  type.Named("Varnhold.Core.Data.Game.Meta.Data.Cooldown.PlayerCooldownData", "Varnhold.Core.Data")
      .Member<&PlayerCooldownData::SpinCounter>("SpinCounter")
      .Member<&PlayerCooldownData::GameCounter>("GameCounter")
      .Member<&PlayerCooldownData::StageCounter>("StageCounter")
      .Member<&PlayerCooldownData::_cooldownData>("_cooldownData");
}

}  // namespace engine

/*
 * Decides whether a player satisfies a locker. Entities, boosters and references are reduced to
 * the conditions in their LockedContentComponent, which then go through the same method as any
 * other locker. Combined lockers ask their members recursively, and numeric ones compare progress
 * with a target in IsReached. Kinds are told apart by their runtime type, so a new kind stays
 * closed until it has a branch here.
 */
#include "engine/config/lockers/content_locker_handler.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/lockers/hero_lockers.h"
#include "engine/contracts/content.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/entity/metadata_references.h"
#include "engine/model/player/player.h"
#include "platform/core/type_name.h"

namespace engine {

using platform::As;
using platform::Is;

bool ContentLockerHandler::IsUnlocked(platform::Ptr<const IContentLocker> contentLocker, const Player& player) const {
  if (!contentLocker) {
    _debug.Log("IsUnlocked: contentLocker is null, returning true", DebugMessageType::Warning);
    return true;
  }
  const IContentLocker& locker = *contentLocker;
  if (Is<UnlockedContentLocker>(locker)) return true;
  if (const auto numeric = As<const NumericContentLocker>(locker)) return IsReached(*numeric, player);

  // Members go through the full check, so combinations can be nested. An empty And is open and an
  // empty Or is closed. A null member counts as open, which is enough to open an Or.
  const auto isUnlocked = [&](const auto& member) { return IsUnlocked(member, player); };
  if (const auto all = As<const AndContentLocker>(locker)) return std::ranges::all_of(all->ContentLockers, isUnlocked);
  if (const auto any = As<const OrContentLocker>(locker)) return std::ranges::any_of(any->ContentLockers, isUnlocked);

  _debug.Log(
      fmt::format("ContentLockerHandler: No handler for {}, returning false", platform::ShortTypeName(typeid(locker))),
      DebugMessageType::Error);
  return false;
}

bool ContentLockerHandler::IsUnlocked(const IEntityMetadata& entity, const Player& player) const {
  return HasNoShutLock(entity.GetComponents(false), player);
}

bool ContentLockerHandler::IsUnlocked(const EntityBoosterMetadata& booster, const Player& player) const {
  return !booster.Components || HasNoShutLock(*booster.Components, player);
}

bool ContentLockerHandler::IsUnlocked(const IEntityMetadataReferences& references, const Player& player) const {
  const auto entity = _metadataController.GetAnyEntityById(references.EntityId());
  return entity && IsUnlocked(*entity, player);
}

bool ContentLockerHandler::IsReached(const NumericContentLocker& locker, const Player& player) const {
  if (const auto place = As<const WorldNumberCompletedContentLocker>(locker)) return place->IsReachedBy(player);
  // Counts elapsed time, not calendar days: with a target of 1, a player created at 23:00 gets
  // through at 23:00 the next day, not at midnight. CreationTime is in seconds since the Unix
  // epoch.
  if (Is<DaysSinceInstallContentLocker>(locker)) {
    const platform::TimeSpan now = _timeUtils.GetCurrentUtcDateTime() - platform::DateTime::UnixEpoch();
    const auto created = platform::TimeSpan::FromSeconds(static_cast<double>(player.CreationTime));
    return (now - created).TotalDays() >= static_cast<double>(locker.Target);
  }
  return locker.GetCurrentProgress(player, _metadataController) >= locker.Target;
}

// Without a lock component the content is open. A component with null conditions is open as well,
// but IsUnlocked logs a warning.
bool ContentLockerHandler::HasNoShutLock(const EntityGameComponentController& components, const Player& player) const {
  const auto lock = components.Get<LockedContentComponent>(true);
  return !lock || IsUnlocked(lock->LockConditions, player);
}

}  // namespace engine

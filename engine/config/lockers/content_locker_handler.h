// Checks what a player has unlocked. It changes nothing and never fails. A missing locker counts as open, and a locker
// of an unknown kind as closed; both are logged.
#pragma once

#include "engine/foundations/debug.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/lockers/content_locker.h"

namespace engine {

class EntityBoosterMetadata;
class EntityGameComponentController;
class IEntityMetadata;
class IEntityMetadataReferences;

class ContentLockerHandler {
 public:
  ContentLockerHandler(IDebug& debug, const ITimeUtils& timeUtils, const IGameMetadataController& metadataController)
      : _debug(debug), _timeUtils(timeUtils), _metadataController(metadataController) {}

  bool IsUnlocked(platform::Ptr<const IContentLocker> contentLocker, const Player& player) const;

  // Symbols, relics and boosters are locked by a LockedContentComponent. A component that only the upgrade has doesn't
  // count.
  bool IsUnlocked(const IEntityMetadata& entity, const Player& player) const;
  bool IsUnlocked(const EntityBoosterMetadata& booster, const Player& player) const;
  // Something that is missing in content counts as locked.
  bool IsUnlocked(const IEntityMetadataReferences& references, const Player& player) const;

 private:
  bool IsReached(const NumericContentLocker& locker, const Player& player) const;
  bool HasNoShutLock(const EntityGameComponentController& components, const Player& player) const;

  IDebug& _debug;
  const ITimeUtils& _timeUtils;
  const IGameMetadataController& _metadataController;
};

}  // namespace engine

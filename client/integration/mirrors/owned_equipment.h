// The relics that the player owns between runs, for all screens. client/state/equipment updates them.
#pragma once

#include <cstdint>

#include "platform/core/guid.h"
#include "platform/reactive/dictionary.h"

namespace client {

class EquipmentInstance;

// The relic's id in content. It also identifies the player's relic, because each exists only once.
using EquipmentMetaGuidId = platform::Guid;
using OwnedEquipment = platform::ReactiveDictionary<EquipmentMetaGuidId, platform::Ref<const EquipmentInstance>>;

class IEquipmentContext {
 public:
  // An entry is replaced only if its level or its replicas change, or whether it is in effect.
  virtual const OwnedEquipment& Owned() const = 0;
  // The number of relics with enough replicas for their next level. Florins don't matter.
  virtual const platform::ReadOnlyReactiveProperty<std::int32_t>& TotalUpgradeableEquipmentAmount() const = 0;
  // Whether the relics' tab is unlocked. It is never locked again.
  virtual const platform::ReadOnlyReactiveProperty<bool>& IsFeatureUnlocked() const = 0;

  bool HasEquipment(const platform::Guid& equipmentId) const { return Owned().Contains(equipmentId); }

 protected:
  virtual ~IEquipmentContext() = default;
};

}  // namespace client

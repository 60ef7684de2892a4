// The relics that the player owns between runs, as every screen reads them. client/state/equipment keeps them up to
// date.
#pragma once

#include <cstdint>

#include "platform/core/guid.h"
#include "platform/reactive/dictionary.h"

namespace client {

class EquipmentInstance;

// A relic's id in content, which is also how the player's own is known.
using EquipmentMetaGuidId = platform::Guid;
using OwnedEquipment = platform::ReactiveDictionary<EquipmentMetaGuidId, platform::Ref<const EquipmentInstance>>;

class IEquipmentContext {
 public:
  // An entry is replaced only when its level, its replicas or its being in effect have changed.
  virtual const OwnedEquipment& Owned() const = 0;
  // Of those with replicas enough for their next level, whatever the coins.
  virtual const platform::ReadOnlyReactiveProperty<std::int32_t>& TotalUpgradeableEquipmentAmount() const = 0;
  // The relics' tab. Once true, it stays so.
  virtual const platform::ReadOnlyReactiveProperty<bool>& IsFeatureUnlocked() const = 0;

  bool HasEquipment(const platform::Guid& equipmentId) const { return Owned().Contains(equipmentId); }

 protected:
  virtual ~IEquipmentContext() = default;
};

}  // namespace client

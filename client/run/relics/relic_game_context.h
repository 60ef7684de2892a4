#pragma once

#include <vector>

#include "client/integration/mirrors/entity_instances.h"

namespace client {

class SpinContext;

// The run's relics, by the kind of their slots and in the order in which the run got them: the n-th relic is in slot n.
class RelicGameContext {
 public:
  using Relics = std::vector<platform::Ref<const EquipmentInstance>>;

  explicit RelicGameContext(const SpinContext& spinContext) : _spinContext(spinContext) {}

  Relics RelicSlotEquipped(bool isHeroSpecific) const;

 private:
  const SpinContext& _spinContext;
};

}  // namespace client

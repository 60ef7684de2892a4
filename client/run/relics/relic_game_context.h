#pragma once

#include <vector>

#include "client/integration/mirrors/entity_instances.h"

namespace client {

class SpinContext;

// The relics of the run by the kind of their slots, in the order in which they came: the n-th stands in slot n.
class RelicGameContext {
 public:
  using Relics = std::vector<platform::Ref<const EquipmentInstance>>;

  explicit RelicGameContext(const SpinContext& spinContext) : _spinContext(spinContext) {}

  Relics RelicSlotEquipped(bool isHeroSpecific) const;

 private:
  const SpinContext& _spinContext;
};

}  // namespace client

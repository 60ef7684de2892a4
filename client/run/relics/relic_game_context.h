#pragma once

#include <vector>

#include "client/integration/mirrors/entity_instances.h"

namespace client {

class SpinContext;

// The run's relics, by the kind of their slots and in the order in which the run got them: the n-th relic is in slot n.
class RelicGameContext {
 public:
  struct Needs {
    const SpinContext& Spin;
  };

  using Relics = std::vector<platform::Ref<const EquipmentInstance>>;

  explicit RelicGameContext(const Needs& needs) : _needs(needs) {}

  Relics RelicSlotEquipped(bool isHeroSpecific) const;

 private:
  const Needs _needs;
};

}  // namespace client

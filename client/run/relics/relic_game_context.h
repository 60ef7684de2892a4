#pragma once

#include <vector>

#include "client/integration/mirrors/entity_instances.h"

namespace client {

class GameDataController;
class RelicMetaContext;
class SpinContext;

// The run's relics, by the kind of their slots and in the order in which the run got them: the n-th relic is in slot n.
class RelicGameContext {
 public:
  struct Needs {
    const SpinContext& Spin;
    const RelicMetaContext& Slots;
    const GameDataController& GameData;
  };

  using Relics = std::vector<platform::Ref<const EquipmentInstance>>;

  explicit RelicGameContext(const Needs& needs) : _needs(needs) {}

  Relics RelicSlotEquipped(bool isHeroSpecific) const;
  // False for the last slot in a race, which has too few stages to fill it.
  bool HasSlot(std::int32_t position) const;

 private:
  const Needs _needs;
};

}  // namespace client

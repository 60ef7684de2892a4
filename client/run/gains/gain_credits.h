// Who has paid a gain, and who has raised it, as the board shows them.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/contracts/run/board_surroundings.h"
#include "client/run/gains/gains_display_model.h"
#include "engine/dto/payments.h"

namespace client {

class BaseItem;
class SpinContext;
class SymbolInstance;
class VarnholdResourceProvider;

class GainCredits final {
 public:
  struct Helper {
    engine::InstanceId Id;
    platform::Vector2 Position;
    platform::Ptr<BaseItem> Item = nullptr;  // absent for one that has gone
  };

  GainCredits(const SlotMachine& slotMachine, const SpinContext& spinContext, const VarnholdResourceProvider& resources)
      : _slotMachine(slotMachine), _spinContext(spinContext), _resources(resources) {}

  // Absent while the cell has a symbol, or if nothing has paid in it.
  platform::Ref<const SymbolInstance> GonePayer(engine::SimpleVector2Int cell) const;
  // Absent for a rule.
  std::optional<Helper> Find(engine::InstanceId id) const;
  // Each once, and nobody for a relic's gain.
  std::vector<Helper> HelpersOf(const GainsDisplayModel& gain) const;
  std::string PictureOf(const GainsDisplayModel& gain) const;

 private:
  // What others have added to it, the greatest first.
  std::vector<engine::Deed> HelpIn(const GainsDisplayModel& gain) const;

  const SlotMachine& _slotMachine;
  const SpinContext& _spinContext;
  const VarnholdResourceProvider& _resources;
};

}  // namespace client

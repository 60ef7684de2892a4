// Who has paid a gain, and who has raised it.
#pragma once

#include <string>
#include <vector>

#include "client/contracts/run/board_surroundings.h"
#include "client/run/gains/gains_display_model.h"
#include "client/run/gains/payments.h"

namespace client {

class SlotItem;
class SpinContext;
class SymbolInstance;

class GainCredits final {
 public:
  struct Helper {
    engine::InstanceId Id;
    platform::Vector2 Position;
    platform::Ptr<SlotItem> Symbol;  // absent for a relic, and for one that has gone
  };

  GainCredits(const SlotMachine& slotMachine, const SpinContext& spinContext)
      : _slotMachine(slotMachine), _spinContext(spinContext) {}

  // Absent while the cell has a symbol, or if nothing has paid in it.
  platform::Ref<const SymbolInstance> GonePayer(engine::SimpleVector2Int cell) const;
  // Each once, and nobody for a relic's gain.
  std::vector<Helper> HelpersOf(const GainsDisplayModel& gain) const;
  std::vector<Payment> Payments() const { return PaymentsOf(_spinContext); }
  // All that look alike together, and who has paid most comes first.
  std::vector<SpinPayer> PayersOf(const GainGroups& gains) const;

 private:
  // Whose doing it is that the cell is empty.
  platform::Ref<const SymbolInstance> EaterAt(engine::SimpleVector2Int cell) const;
  std::string PictureOf(const GainsDisplayModel& gain) const;

  const SlotMachine& _slotMachine;
  const SpinContext& _spinContext;
};

}  // namespace client

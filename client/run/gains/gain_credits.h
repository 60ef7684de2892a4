// Who has paid a gain, and who has raised it.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/contracts/run/board_surroundings.h"
#include "client/run/gains/gains_display_model.h"
#include "client/run/gains/headlines.h"
#include "client/run/gains/payments.h"

namespace client {

class BaseItem;
class SpinContext;
class SymbolInstance;

class GainCredits final {
 public:
  struct Helper {
    engine::InstanceId Id;
    platform::Vector2 Position;
    platform::Ptr<BaseItem> Item = nullptr;  // absent for one that has gone
    float Added = 0;
    float Multiplied = 1;  // the pay of whoever it has multiplied last
    engine::InstanceId Last = engine::InstanceId::EmptyId;
  };

  GainCredits(const SlotMachine& slotMachine, const SpinContext& spinContext)
      : _slotMachine(slotMachine), _spinContext(spinContext) {}

  // Absent while the cell has a symbol, or if nothing has paid in it.
  platform::Ref<const SymbolInstance> GonePayer(engine::SimpleVector2Int cell) const;
  // Each once, and nobody for a relic's gain.
  std::vector<Helper> HelpersOf(const GainsDisplayModel& gain) const;
  // Those to whom it owes most, with what they have done for it.
  std::vector<Headline> ReasonsOf(const GainsDisplayModel& gain) const;
  std::vector<Payment> Payments() const { return PaymentsOf(_spinContext); }
  // All that look alike together, and who has paid most comes first.
  std::vector<SpinPayer> PayersOf(const GainGroups& gains) const;
  // Of whoever has paid it, or whose doing it is that nobody is left there.
  std::string PictureOf(const GainsDisplayModel& gain) const;

 private:
  // Absent for one that the run has lost without a trace.
  std::optional<Helper> FindHelper(engine::InstanceId id) const;
  // Whose doing it is that the cell is empty.
  platform::Ref<const SymbolInstance> EaterAt(engine::SimpleVector2Int cell) const;

  const SlotMachine& _slotMachine;
  const SpinContext& _spinContext;
};

}  // namespace client

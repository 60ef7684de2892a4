// Compares the number of the player's symbols with the number of cells in a spin. It has a colour for the screen's
// counter, and a window that explains it. templates/information/symbol_count_warning.yaml.
#pragma once

#include <cstdint>
#include <string>

#include "client/ui/windows/task_window.h"
#include "engine/model/primitives/vector2.h"
#include "platform/drawing/color.h"

namespace platform {
class Label;
}

namespace client {

struct SymbolCountWarningModel {
  std::int32_t SymbolCount = 0;
  engine::SimpleVector2Int SlotMachineSize;
  std::int32_t SlotMachineExtraEmptyItems = 0;

  std::int32_t Places() const { return SlotMachineSize.x * SlotMachineSize.y + SlotMachineExtraEmptyItems; }
};

enum class SymbolCountVerdict { VeryLow, Low, Exact, Over, FarOver };
SymbolCountVerdict JudgeSymbolCount(const SymbolCountWarningModel& model);

class SymbolCountWarningController final : public TaskWindow {
 public:
  void SetData(const SymbolCountWarningModel& model);
  // In the form for <color=#…>, for text on a dark background.
  std::string WarningColor() const;

  static void Describe(platform::Description<SymbolCountWarningController>& type);

 private:
  platform::Weak<platform::Label> _text;
  SymbolCountVerdict _verdict = SymbolCountVerdict::Exact;
};

}  // namespace client

// Slots for relics that the player taps in the scene's list, and a preview of merging them: market/merge_panel.yaml.
// The engine can't merge relics, so the button does nothing, and no scene uses this panel.
#pragma once

#include <vector>

#include "client/integration/mirrors/owned_equipment.h"
#include "platform/scene/component.h"

namespace platform {
class Button;
}

namespace client {

class EquipmentItemController;
class EquipmentItemsWindow;

class EquipmentMerge final : public platform::Component {
 public:
  static void Describe(platform::Description<EquipmentMerge>& type);

 private:
  using Relic = platform::Ref<const EquipmentInstance>;

  void OnEnable() override;
  void OnDisable() override;
  bool IsValidSelection(const EquipmentInstance& relic) const;
  // The relic with the highest level. If there are several, the last of them. Absent if all slots are empty.
  Relic GetBestPreviouslyAddedItem() const;
  void InsertNewModel(Relic relic);
  void Show();

  std::vector<platform::Weak<EquipmentItemController>> _equipmentItemControllers;
  platform::Weak<EquipmentItemController> _result;
  platform::Weak<platform::Button> _mergeButton;

  platform::Weak<EquipmentItemsWindow> _equipmentItemsWindow;
  std::vector<Relic> _placed;  // one for each slot; absent if the slot is empty
};

}  // namespace client

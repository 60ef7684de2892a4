// Slots that fill with the relics tapped in its scene's list, and what they would merge into: market/merge_panel.yaml.
// It only previews. The engine cannot merge, so its button does nothing and no scene has it.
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
  // Of the highest level, and the last of those. Absent while the slots are empty.
  Relic GetBestPreviouslyAddedItem() const;
  void InsertNewModel(Relic relic);
  void Show();

  std::vector<platform::Weak<EquipmentItemController>> _equipmentItemControllers;
  platform::Weak<EquipmentItemController> _result;
  platform::Weak<platform::Button> _mergeButton;

  platform::Weak<EquipmentItemsWindow> _equipmentItemsWindow;
  std::vector<Relic> _placed;  // one for each slot, absent where that is empty
};

}  // namespace client

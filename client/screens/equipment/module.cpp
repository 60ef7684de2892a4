#include "client/screens/equipment/module.h"

#include "client/screens/equipment/equipment_tab.h"
#include "client/screens/equipment/items_window.h"
#include "client/screens/equipment/merge_panel.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

void RegisterEquipmentScreen() {
  platform::RegisterComponents<EquipmentInstaller, EquipmentTabWindowController, EquipmentItemsWindow,
                               EquipmentMerge>();
}

void InstallEquipmentScreen(platform::Scope& global) { global.Append<INavigationTab, EquipmentTab>(); }

}  // namespace client

/*
 * Offers the equipment screen as one `Module` value. One callback registers its component types,
 * the other appends the tab to the global scope, among the other navigation tabs.
 */
#include "client/utils/module.h"

#include "client/screens/equipment/equipment_tab.h"
#include "client/screens/equipment/items_window.h"
#include "platform/container/scope.h"
#include "platform/scene/component_type.h"

namespace client {

extern const Module ScreensEquipmentModule = {
    .RegisterTypes{
        [] { platform::RegisterComponents<EquipmentInstaller, EquipmentTabWindowController, EquipmentItemsWindow>(); }},
    .InstallGlobal{[](platform::Scope& global) { global.Append<INavigationTab, EquipmentTab>(); }},
};

}  // namespace client

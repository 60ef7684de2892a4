/*
 * Describes three plain notifications about chests and the equipment shop, giving each a name and
 * at most one field. None of them needs Base, since INotification declares neither fields nor a
 * Describe.
 */
#include "engine/model/notifications/equipment.h"

#include "platform/core/description.h"

namespace engine {

// Neither the C++ name nor the string ends in Notification here, unlike the other two types.
void FirstPermaItemChestOpened::Describe(platform::Description<FirstPermaItemChestOpened>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Equipment.FirstPermaItemChestOpened", "Varnhold.Core.Data")
      .Member<&FirstPermaItemChestOpened::FreePermaItemUpgradeGuid>("FreePermaItemUpgradeGuid");
}

void NewFreeChestNotification::Describe(platform::Description<NewFreeChestNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Equipment.NewFreeChestNotification", "Varnhold.Core.Data")
      .Member<&NewFreeChestNotification::CurrentAmount>("CurrentAmount");
}

void NewIndividualEquipmentsAvailableInShopNotification::Describe(
    platform::Description<NewIndividualEquipmentsAvailableInShopNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Equipment.NewIndividualEquipmentsAvailableInShopNotification",
             "Varnhold.Core.Data");
}

}  // namespace engine

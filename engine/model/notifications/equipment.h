/*
 * Holds the data of three plain notifications about chests and the equipment shop. Two of them
 * carry one value, set by the constructor and listed again in Describe; the third has no fields,
 * so its type is the whole message.
 */
#pragma once

#include <cstdint>

#include "engine/model/notifications/notification.h"

namespace engine {

struct FirstPermaItemChestOpened final : INotification {
  explicit FirstPermaItemChestOpened(const platform::Guid& freePermaItemUpgradeGuid = {})
      : FreePermaItemUpgradeGuid(freePermaItemUpgradeGuid) {}

  platform::Guid FreePermaItemUpgradeGuid;  // the relic whose next upgrade is free

  static void Describe(platform::Description<FirstPermaItemChestOpened>& type);
};

struct NewFreeChestNotification final : INotification {
  // Takes the total and not the increase: with two free chests waiting and one added, pass 3.
  explicit NewFreeChestNotification(std::int64_t currentAmount = 0) : CurrentAmount(currentAmount) {}

  std::int64_t CurrentAmount;  // the number of free chests, including the new one

  static void Describe(platform::Description<NewFreeChestNotification>& type);
};

struct NewIndividualEquipmentsAvailableInShopNotification final : INotification {
  static void Describe(platform::Description<NewIndividualEquipmentsAvailableInShopNotification>& type);
};

}  // namespace engine

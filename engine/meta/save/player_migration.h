// Converts a save of an older version to Player::LatestPlayerVersion, with one step for each version. If a step throws,
// that is logged and the conversion stops: the save keeps the version of that step, and the next login continues from
// there.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/model/notifications/notification.h"
#include "engine/model/primitives/append_only_list.h"
#include "platform/core/ref.h"

namespace engine {

class IGameContainer;
class Player;

class PlayerMigrationController {
 public:
  // Notifications about gems that the player gets for something that a step has removed.
  using NotificationList = AppendOnlyList<platform::Ref<INotification>>;

  explicit PlayerMigrationController(IGameContainer& container) : _container(container) {}

  // Converts the stored player and returns it, even if a step has failed. Returns nothing, and logs it, if there is no
  // stored player. When the save is up to date, it is stored, and runs that the steps have made invalid are deleted.
  platform::Ref<Player> TryMigratePlayerData(NotificationList& notifications) const;

  // Converts a copy of a save that is not stored here. Returns nothing if a step has failed.
  platform::Ref<Player> TryMigratePlayerSaveData(const Player& player, NotificationList& notifications) const;

  // The versions that can be converted, oldest first.
  static std::vector<std::int32_t> GetAllFromVersions();

 private:
  // Returns whether the stored runs must be deleted.
  bool TryMigratePlayerDataInternal(Player& player, NotificationList& notifications) const;

  IGameContainer& _container;
};

}  // namespace engine

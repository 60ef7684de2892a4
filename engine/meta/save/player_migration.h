// Brings a save of an older version up to Player::LatestPlayerVersion, a step for each version. A step that throws is
// logged and ends the chain: the save keeps that step's version, and the next login tries again from there.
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
  // Tell the player of gems paid for what a step has taken away.
  using NotificationList = AppendOnlyList<platform::Ref<INotification>>;

  explicit PlayerMigrationController(IGameContainer& container) : _container(container) {}

  // The stored player, as far as the steps got; absent, and logged, when there is none. Once the save is up to date it
  // is stored, and runs that the steps have made invalid are deleted.
  platform::Ref<Player> TryMigratePlayerData(NotificationList& notifications) const;

  // A copy of a save from elsewhere; absent unless it could be brought all the way.
  platform::Ref<Player> TryMigratePlayerSaveData(const Player& player, NotificationList& notifications) const;

  // The versions that a step leads on from, oldest first.
  static std::vector<std::int32_t> GetAllFromVersions();

 private:
  // Whether the stored runs have to go.
  bool TryMigratePlayerDataInternal(Player& player, NotificationList& notifications) const;

  IGameContainer& _container;
};

}  // namespace engine

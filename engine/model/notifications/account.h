// Changes of the player's save and identity.
#pragma once

#include <cstdint>

#include "engine/contracts/rewards.h"
#include "engine/model/notifications/notification.h"

namespace engine {

class Player;

// The player has received gems for something in an old save, when that save was converted.
struct GemCompensationNotification : INotification {
  explicit GemCompensationNotification(std::int64_t gemCompensationAmount = 0)
      : GemCompensationAmount(gemCompensationAmount) {}

  std::int64_t GemCompensationAmount;

  static void Describe(platform::Description<GemCompensationNotification>& type);
};

struct PermaItemCompensationNotification final : GemCompensationNotification {
  using GemCompensationNotification::GemCompensationNotification;
  static void Describe(platform::Description<PermaItemCompensationNotification>& type);
};

struct MigrationFromPlayerV5EquipmentCompensationNotification final : GemCompensationNotification {
  using GemCompensationNotification::GemCompensationNotification;
  static void Describe(platform::Description<MigrationFromPlayerV5EquipmentCompensationNotification>& type);
};

struct MigrationFromPlayerV6EndlessWorldUpdate final : GemCompensationNotification {
  using GemCompensationNotification::GemCompensationNotification;
  static void Describe(platform::Description<MigrationFromPlayerV6EndlessWorldUpdate>& type);
};

struct FacebookLoginRewardsNotification final : IClaimableNotification {
  explicit FacebookLoginRewardsNotification(ConcreteRewards rewards = {}) : Rewards(std::move(rewards)) {}

  ConcreteRewards Rewards;

  static void Describe(platform::Description<FacebookLoginRewardsNotification>& type);
};

struct SyncedWithServerNotification final : INotification {
  static void Describe(platform::Description<SyncedWithServerNotification>& type);
};

struct OutOfSyncNotification final : INotification {
  static void Describe(platform::Description<OutOfSyncNotification>& type);
};

// The server has another save of this player, and the player must choose between the two.
struct RemoteSaveSyncRequiredNotification final : platform::Object, IEngineMessage {
  RemoteSaveSyncRequiredNotification(platform::Ref<Player> remotePlayer, std::int32_t version)
      : RemotePlayer(std::move(remotePlayer)), Version(version) {}

  platform::Ref<Player> RemotePlayer;
  std::int32_t Version;  // the version number of that save
};

}  // namespace engine

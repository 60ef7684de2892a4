// Notifications about a run, besides its events.
#pragma once

#include <cstdint>

#include "engine/contracts/rewards.h"
#include "engine/model/entity/instance_id.h"
#include "engine/model/notifications/notification.h"

namespace engine {

// The client must reload the run, because its view is out of date.
struct RefreshStateNotification final : INotification {
  static void Describe(platform::Description<RefreshStateNotification>& type);
};

struct NewStageStartedNotification final : INotification {
  explicit NewStageStartedNotification(std::int32_t stageIndex = 0) : StageIndex(stageIndex) {}

  std::int32_t StageIndex;  // in the world's list of stages

  static void Describe(platform::Description<NewStageStartedNotification>& type);
};

struct LootGoblinAppearedNotification final : INotification {
  explicit LootGoblinAppearedNotification(const platform::Guid& metaGoblinId = {}, InstanceId instanceGoblinId = {})
      : InstanceGoblinId(instanceGoblinId), MetaGoblinId(metaGoblinId) {}

  InstanceId InstanceGoblinId;  // on the board
  platform::Guid MetaGoblinId;  // in content

  static void Describe(platform::Description<LootGoblinAppearedNotification>& type);
};

struct LootGoblinCaughtNotification final : INotification {
  explicit LootGoblinCaughtNotification(ConcreteRewards rewards = {}) : Rewards(std::move(rewards)) {}

  ConcreteRewards Rewards;

  static void Describe(platform::Description<LootGoblinCaughtNotification>& type);
};

}  // namespace engine

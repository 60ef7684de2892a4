/*
 * Describes four plain notifications about a run: a request to reload it, the start of a stage,
 * and the appearance and capture of a loot goblin. Where a type has fields, each is listed by
 * member pointer and string. None of them uses Base.
 */
#include "engine/model/notifications/run.h"

#include "platform/core/description.h"

namespace engine {

void RefreshStateNotification::Describe(platform::Description<RefreshStateNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.RefreshStateNotification", "Varnhold.Core.Data");
}

void NewStageStartedNotification::Describe(platform::Description<NewStageStartedNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Game.NewStageStartedNotification", "Varnhold.Core.Data")
      .Member<&NewStageStartedNotification::StageIndex>("StageIndex");
}

// Describes both the id on the board and the id in content, in the order of the fields; the
// constructor takes the two in the opposite order.
void LootGoblinAppearedNotification::Describe(platform::Description<LootGoblinAppearedNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.LootGoblin.LootGoblinAppearedNotification",
             "Varnhold.Core.Data")
      .Member<&LootGoblinAppearedNotification::InstanceGoblinId>("InstanceGoblinId")
      .Member<&LootGoblinAppearedNotification::MetaGoblinId>("MetaGoblinId");
}

void LootGoblinCaughtNotification::Describe(platform::Description<LootGoblinCaughtNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.LootGoblin.LootGoblinCaughtNotification", "Varnhold.Core.Data")
      .Member<&LootGoblinCaughtNotification::Rewards>("Rewards");
}

}  // namespace engine

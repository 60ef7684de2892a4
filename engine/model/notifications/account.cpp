/*
 * Tells the platform layer which names and fields represent each account notification. The
 * Describe functions are static: they fill in the `type` they receive and touch no notification
 * object. The three concrete gem compensations name themselves and take their one field through
 * Base from GemCompensationNotification, and the login rewards take their claim id in the same
 * way. RemoteSaveSyncRequiredNotification declares no Describe and so does not appear here.
 */
#include "engine/model/notifications/account.h"

#include "platform/core/description.h"

namespace engine {

// Describes the shared amount but sets no name; the concrete compensation types call Named
// themselves and reach this through Base.
void GemCompensationNotification::Describe(platform::Description<GemCompensationNotification>& type) {
  type.Member<&GemCompensationNotification::GemCompensationAmount>("GemCompensationAmount");
}

void PermaItemCompensationNotification::Describe(platform::Description<PermaItemCompensationNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Migration.PermaItemCompensationNotification",
             "Varnhold.Core.Data")
      .Base<GemCompensationNotification>();
}

void MigrationFromPlayerV5EquipmentCompensationNotification::Describe(
    platform::Description<MigrationFromPlayerV5EquipmentCompensationNotification>& type) {
  type.Named(
          "Varnhold.Core.Data.Contracts.Notifications.Migration.MigrationFromPlayerV5EquipmentCompensationNotification",
          "Varnhold.Core.Data")
      .Base<GemCompensationNotification>();
}

void MigrationFromPlayerV6EndlessWorldUpdate::Describe(
    platform::Description<MigrationFromPlayerV6EndlessWorldUpdate>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Migration.MigrationFromPlayerV6EndlessWorldUpdate",
             "Varnhold.Core.Data")
      .Base<GemCompensationNotification>();
}

void FacebookLoginRewardsNotification::Describe(platform::Description<FacebookLoginRewardsNotification>& type) {
  // Base brings in the Id by which the player claims these rewards; without it only Rewards would
  // be described.
  type.Named("Varnhold.Core.Data.Contracts.Notifications.Identity.FacebookLoginRewardsNotification",
             "Varnhold.Core.Data")
      .Base<IClaimableNotification>()
      .Member<&FacebookLoginRewardsNotification::Rewards>("Rewards");
}

void SyncedWithServerNotification::Describe(platform::Description<SyncedWithServerNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.ClientSyncState.SyncedWithServerNotification",
             "Varnhold.Core.Data");
}

void OutOfSyncNotification::Describe(platform::Description<OutOfSyncNotification>& type) {
  type.Named("Varnhold.Core.Data.Contracts.Notifications.ClientSyncState.OutOfSyncNotification", "Varnhold.Core.Data");
}

}  // namespace engine

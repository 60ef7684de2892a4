/*
 * Describes the claim id once, for the claimable types that call Base<IClaimableNotification>().
 */
#include "engine/model/notifications/notification.h"

#include "platform/core/description.h"

namespace engine {

void IClaimableNotification::Describe(platform::Description<IClaimableNotification>& type) {
  type.Member<&IClaimableNotification::Id>("Id");
}

}  // namespace engine

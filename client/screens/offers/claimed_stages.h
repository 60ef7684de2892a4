// How many rewards of a message the player has claimed. This is stored in the inbox on the service, so that all devices
// of the player know it.
#pragma once

#include <cstdint>

#include "platform/async/task.h"
#include "platform/core/ref.h"
#include "platform/services/live_ops.h"

namespace client {

class IKinoaMessagesController;
class KinoaMessageWrapper;

// Returns the newest version of the message, because it comes again with each change of its score. Absent if it has
// left the inbox. A message without an end may never have been in the inbox.
platform::Ref<KinoaMessageWrapper> LatestOf(const platform::Ref<KinoaMessageWrapper>& message,
                                            const IKinoaMessagesController& messages);

std::int32_t GetNextUnclaimedStageIndex(const platform::LiveOpsMessage& message);
platform::Task<platform::LiveOpsResponse> TellOfClaimedStages(platform::ILiveOps& service,
                                                              const IKinoaMessagesController& messages,
                                                              platform::Ref<KinoaMessageWrapper> message,
                                                              std::int32_t count);

}  // namespace client

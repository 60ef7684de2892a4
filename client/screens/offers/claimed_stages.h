// How many of a message's prizes the player has had. The inbox keeps that, so it holds on each of their devices.
#pragma once

#include <cstdint>

#include "platform/async/task.h"
#include "platform/core/ref.h"
#include "platform/services/live_ops.h"

namespace client {

class IKinoaMessagesController;
class KinoaMessageWrapper;

// Every change of its score brings a message anew. Absent once it has left the inbox, which one without an end may
// never have entered.
platform::Ref<KinoaMessageWrapper> LatestOf(const platform::Ref<KinoaMessageWrapper>& message,
                                            const IKinoaMessagesController& messages);

std::int32_t GetNextUnclaimedStageIndex(const platform::LiveOpsMessage& message);
platform::Task<platform::LiveOpsResponse> TellOfClaimedStages(platform::ILiveOps& service,
                                                              const IKinoaMessagesController& messages,
                                                              platform::Ref<KinoaMessageWrapper> message,
                                                              std::int32_t count);

}  // namespace client

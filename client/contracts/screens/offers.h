// The popups of live operations' offers that go on over several steps. Each ends when it has closed.
#pragma once

#include "platform/async/task.h"

namespace client {

class IKinoaMessagesController;
class KinoaMessageWrapper;
class ScenesController;
class ShopContext;

// Of the inbox's first such message.
platform::Task<> ShowRollingOffer(ScenesController& scenes);
// As it stands by now; nothing, if it has no stage left to claim.
platform::Task<> ShowProgression(ScenesController& scenes, const IKinoaMessagesController& messages,
                                 const ShopContext& shop, platform::Ref<KinoaMessageWrapper> message);

}  // namespace client

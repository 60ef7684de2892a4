// The popups of live operations' offers with several steps. Each call ends when its popup has closed.
#pragma once

#include "platform/async/task.h"

namespace client {

class IKinoaMessagesController;
class ILoadingScreen;
class KinoaMessageWrapper;
class ScenesController;
class ShopContext;

// Shows the first rolling offer in the inbox.
platform::Task<> ShowRollingOffer(ScenesController& scenes);
// Shows the offer's present state. Does nothing if all of its steps have been claimed.
platform::Task<> ShowProgression(ScenesController& scenes, const IKinoaMessagesController& messages,
                                 const ShopContext& shop, ILoadingScreen& loadingScreen,
                                 platform::Ref<KinoaMessageWrapper> message);

}  // namespace client

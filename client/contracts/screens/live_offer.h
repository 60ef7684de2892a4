// The popup of a live-operations message that has one picture and one button.
#pragma once

#include "platform/async/task.h"

namespace client {

class IAPManager;
class ILoadingScreen;
class IToastProvider;
class KinoaMessageWrapper;
class ScenesController;
class ShopContext;

// Returns true if the player has accepted the offer. A faulty message is reported, and a toast replaces its popup.
platform::Task<bool> ShowOneButtonOneImage(ScenesController& scenes, IAPManager& store, const ShopContext& shop,
                                           IToastProvider& toasts, ILoadingScreen& loadingScreen,
                                           platform::Ref<KinoaMessageWrapper> message);

}  // namespace client

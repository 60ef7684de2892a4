// Handles messages that aren't shown, but change a setting. Whenever the inbox gets a message, the handlers search the
// whole inbox.
#pragma once

#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/reactive/subscription.h"

namespace client {

class IInterstitialAdsContext;
class IKinoaMessagesController;
class IMetaEngineBridge;

// Changes the time between adverts that the player must watch, and the offer to remove adverts. A faulty message is
// reported and stays in the inbox.
class KinoaInterstitialAdsSetHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  KinoaInterstitialAdsSetHandler(IKinoaMessagesController& messages, IInterstitialAdsContext& interstitialAdsContext)
      : _kinoaMessagesController(messages), _interstitialAdsContext(interstitialAdsContext) {}
  void Initialize() override;
  void Dispose() override { _additions.Dispose(); }

 private:
  void OnInboxMessageAdded();

  IKinoaMessagesController& _kinoaMessagesController;
  IInterstitialAdsContext& _interstitialAdsContext;
  platform::Subscription _additions;
};

// Changes the address of the loot goblin's settings. The engine stores the address and loads them.
class LootGoblinRemoteConfigHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  LootGoblinRemoteConfigHandler(IKinoaMessagesController& messages, IMetaEngineBridge& metaEngineBridge)
      : _kinoaMessagesController(messages), _metaEngineBridge(metaEngineBridge) {}
  void Initialize() override;
  void Dispose() override { _additions.Dispose(); }

 private:
  platform::Task<> OnInboxMessageAdded();

  IKinoaMessagesController& _kinoaMessagesController;
  IMetaEngineBridge& _metaEngineBridge;
  platform::Subscription _additions;
};

}  // namespace client

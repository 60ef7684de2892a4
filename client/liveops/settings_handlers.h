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
class KinoaMessageWrapper;

// Changes the time between adverts that the player must watch, and the offer to remove adverts. A faulty message is
// reported and stays in the inbox, but doesn't keep a correct one from being applied.
class KinoaInterstitialAdsSetHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    IKinoaMessagesController& Messages;
    IInterstitialAdsContext& Interstitials;
  };
  explicit KinoaInterstitialAdsSetHandler(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _additions.Dispose(); }

 private:
  void OnInboxMessageAdded();
  bool TryApply(const platform::Ref<KinoaMessageWrapper>& message);

  const Needs _needs;
  platform::Subscription _additions;
};

// Changes the address of the loot goblin's settings. The engine stores the address and loads them.
class LootGoblinRemoteConfigHandler final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    IKinoaMessagesController& Messages;
    IMetaEngineBridge& MetaBridge;
  };
  explicit LootGoblinRemoteConfigHandler(const Needs& needs) : _needs(needs) {}
  void Initialize() override;
  void Dispose() override { _additions.Dispose(); }

 private:
  platform::Task<> OnInboxMessageAdded();

  const Needs _needs;
  platform::Subscription _additions;
};

}  // namespace client

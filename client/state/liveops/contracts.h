// The interfaces of live operations for screens: the player's inbox, and functions that give the rewards of a message.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "client/state/liveops/keys.h"
#include "platform/async/task.h"
#include "platform/reactive/dictionary.h"
#include "platform/services/store.h"

namespace client {

class AnalyticsOffersExposurePrepare;
class IImmediateNotification;
class KinoaMessageWrapper;
struct KinoaRewardsModel;

class IKinoaController {
 public:
  using Rewards = platform::Ref<const KinoaRewardsModel>;

  virtual ~IKinoaController() = default;

  // True when the session has started. Never becomes false again.
  virtual platform::ReadOnlyReactiveProperty<bool> IsReady() const = 0;
  // These return true when the player has the rewards. If a screen has to give a part of them, it redeems their
  // voucher. If the engine refuses, the rewards come later. Callers that have shown the rewards already don't need to
  // wait.
  virtual platform::Task<bool> GiveRewardsFromKinoa(Rewards model) = 0;
  // For rewards that must first be claimed from the service. Returns false if the service refuses.
  virtual platform::Task<bool> GiveRewardsOnceClaimed(Rewards model, std::function<platform::Task<bool>()> claim) = 0;
  virtual platform::Task<bool> TryBuyProduct(platform::StoreProduct product, Rewards model,
                                             platform::Ref<AnalyticsOffersExposurePrepare> prepare) = 0;
  // If the placement is empty, the default one is used.
  virtual platform::Task<bool> TryWatchAdFromKinoa(std::string placementId, Rewards model) = 0;
};

class IKinoaMessagesController {
 public:
  using Message = platform::Ref<KinoaMessageWrapper>;
  using Inbox = platform::ReactiveDictionary<std::string, Message>;

  virtual ~IKinoaMessagesController() = default;

  // By UUID. A message is added when its content has loaded.
  virtual const Inbox& InboxMessages() const = 0;
  // For messages whose popup had to wait. False if the message has been used, has expired or was taken back by the
  // service.
  virtual bool IsStillThere(const std::string& uuid) const = 0;
  // Deletes the message on the device, and also on the service, if its template says so. Never fails.
  virtual platform::Task<> DeleteInboxMessage(Message wrapper) = 0;
  // Returns the first message with that template, if there is one.
  Message TryGetKinoaMessage(std::string_view templateKey) const;
  // Returns all of them, for callers that pass over faulty messages.
  std::vector<Message> GetKinoaMessages(std::string_view templateKey) const;
};

// Creates one kind of popup. Sources are appended to the application's scope. They are called for each pushed message
// with one of their templates, after it has loaded and entered the inbox.
class IKinoaPopupSource {
 public:
  virtual ~IKinoaPopupSource() = default;

  virtual KinoaPopup Popup() const = 0;
  // Returns nothing if there is nothing to show. Failures are reported.
  virtual platform::Task<platform::Ref<IImmediateNotification>> CreateNotification(
      platform::Ref<KinoaMessageWrapper> message) = 0;
};

}  // namespace client

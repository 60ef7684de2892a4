// All that screens ask of live operations: the player's inbox, and the ways in which a message pays out.
#pragma once

#include <functional>
#include <string>
#include <string_view>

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

  // From when the session has started, for good.
  virtual platform::ReadOnlyReactiveProperty<bool> IsReady() const = 0;
  // These answer true when the player has the rewards; the screen that has to give the rest redeems their voucher. What
  // the engine refuses comes later. Callers that have shown it already need not wait.
  virtual platform::Task<bool> GiveRewardsFromKinoa(Rewards model) = 0;
  // For those that have to be claimed from the service first. False if it refuses.
  virtual platform::Task<bool> GiveRewardsOnceClaimed(Rewards model, std::function<platform::Task<bool>()> claim) = 0;
  virtual platform::Task<bool> TryBuyProduct(platform::StoreProduct product, Rewards model,
                                             platform::Ref<AnalyticsOffersExposurePrepare> prepare) = 0;
  // An empty placement is the default.
  virtual platform::Task<bool> TryWatchAdFromKinoa(std::string placementId, Rewards model) = 0;
};

class IKinoaMessagesController {
 public:
  using Message = platform::Ref<KinoaMessageWrapper>;
  using Inbox = platform::ReactiveDictionary<std::string, Message>;

  virtual ~IKinoaMessagesController() = default;

  // By their UUIDs. A message comes in when its content has loaded.
  virtual const Inbox& InboxMessages() const = 0;
  // For one whose popup has had to wait: it has neither been used up nor expired, nor has the service taken it back.
  virtual bool IsStillThere(const std::string& uuid) const = 0;
  // As far as its template's rule says. Never fails.
  virtual platform::Task<> DeleteInboxMessage(Message wrapper) = 0;
  // The first of that template, if there is one.
  Message TryGetKinoaMessage(std::string_view templateKey) const;
};

// The screen of one kind of popup, appended to the application's scope. It is asked about each message of its
// templates that is pushed, when that has loaded and is in the inbox.
class IKinoaPopupSource {
 public:
  virtual ~IKinoaPopupSource() = default;

  virtual KinoaPopup Popup() const = 0;
  // Absent if there is nothing to show. A failure is reported.
  virtual platform::Task<platform::Ref<IImmediateNotification>> CreateNotification(
      platform::Ref<KinoaMessageWrapper> message) = 0;
};

}  // namespace client

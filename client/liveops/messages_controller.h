// The player's inbox. A message enters it after its pictures and products have loaded. It leaves when the player has
// used it, when it expires, or when the service takes it back. Messages that the service pushes may also open a popup.
// Messages that the game fetches never do.
//
// The device remembers which messages have been used, because the service may not get that information and may send a
// message twice. Such a message is dropped when it arrives, and is deleted on the service as soon as possible.
//
// A faulty message is reported and ignored. The others aren't affected.
#pragma once

#include <span>
#include <vector>

#include "client/state/liveops/contracts.h"
#include "platform/container/container.h"

namespace platform {
class ILiveOps;
class IWebClient;
struct LiveOpsCommand;
struct LiveOpsMessage;
}  // namespace platform

namespace client {

class ClientTimeProvider;
class EngineNotificationsContainer;
class IAPManager;
class IInterstitialAdsContext;
class OrderBook;

class KinoaMessagesController final : public IKinoaMessagesController, public platform::IDisposable {
 public:
  struct Needs {
    platform::ILiveOps& LiveOps;
    platform::IWebClient& Web;
    IAPManager& Store;
    OrderBook& Orders;
    EngineNotificationsContainer& Notifications;
    const ClientTimeProvider& Clock;
    IInterstitialAdsContext& Interstitials;
    std::span<IKinoaPopupSource* const> PopupSources;
  };

  // Injected after construction, because the sources of popups may use the inbox.
  void Inject(const Needs& needs) { _needs = needs; }
  void Dispose() override;

  const Inbox& InboxMessages() const override { return _inboxMessages; }
  bool IsStillThere(const std::string& uuid) const override {
    return _inboxMessages.Contains(uuid) || _shownOnly.Contains(uuid);
  }
  platform::Task<> DeleteInboxMessage(Message wrapper) override;
  platform::Task<> DeleteInboxMessageAsync(Message wrapper, KinoaMessageRemovalActionType removalActionType);
  // Also drops messages that are still loading.
  void DeleteAllLocalInboxMessages();

  // Ends when the service has answered. Its messages may still be loading. Never fails.
  platform::Task<> GetInboxMessagesAsync();
  void OnInnAppReceived(const std::vector<platform::LiveOpsMessage>& messages);
  void OnCommandReceived(const platform::LiveOpsCommand& command);

 private:
  platform::Task<> Fetch();
  platform::Task<> AddFetched(platform::LiveOpsMessage message);
  platform::Task<> CreateMessageWrapperFromInnApp(platform::LiveOpsMessage message);
  void QueuePopup(const std::string& uuid, platform::Ref<IImmediateNotification> popup);
  // Absent if the message isn't needed any more when it has loaded.
  platform::Task<Message> Load(platform::LiveOpsMessage message);
  void AddInbox(const Message& wrapper);
  bool IsUsedUp(const platform::LiveOpsMessage& message);
  platform::Ptr<IKinoaPopupSource> PopupSourceOf(const KinoaMessageWrapper& wrapper) const;
  void RemoveLocally(std::string uuid);
  platform::Task<> DeleteRemotely(Message wrapper);

  platform::Late<Needs> _needs;
  Inbox _inboxMessages;
  // Pushed messages that have been shown. They enter the inbox only at the next start.
  platform::OrderedSet<std::string> _shownOnly;
  // Messages that the service has taken back, some of them while they were loading.
  platform::OrderedSet<std::string> _recalled;
  platform::OrderedMap<std::string, platform::Ref<IImmediateNotification>> _queuedPopups;
  int _clearings = 0;
};

}  // namespace client

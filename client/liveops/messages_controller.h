// The player's inbox. A message enters when its pictures and products have loaded, and leaves when it has been acted
// on, its time is up or the service takes it back. One that is pushed may also become a popup; a fetched one never
// does.
//
// One that has been used up is noted on the device, since the service may not hear of it, and may send a message twice.
// It is then dropped as it comes, and deleted there at the next occasion.
//
// A faulty message is reported and passed over, and costs the others nothing.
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
  KinoaMessagesController(platform::ILiveOps& service, platform::IWebClient& web, IAPManager& store, OrderBook& orders,
                          EngineNotificationsContainer& notificationsContainer,
                          const ClientTimeProvider& clientTimeProvider, IInterstitialAdsContext& interstitialAdsContext)
      : _service(service),
        _web(web),
        _store(store),
        _orders(orders),
        _notificationsContainer(notificationsContainer),
        _clientTimeProvider(clientTimeProvider),
        _interstitialAdsContext(interstitialAdsContext) {}
  // Not by constructor, since they may read the inbox.
  void Inject(std::span<IKinoaPopupSource* const> popupSources) { _popupSources = popupSources; }
  void Dispose() override;

  const Inbox& InboxMessages() const override { return _inboxMessages; }
  bool IsStillThere(const std::string& uuid) const override {
    return _inboxMessages.Contains(uuid) || _shownOnly.Contains(uuid);
  }
  platform::Task<> DeleteInboxMessage(Message wrapper) override;
  platform::Task<> DeleteInboxMessageAsync(Message wrapper, KinoaMessageRemovalActionType removalActionType);
  // Those that are still loading are dropped too.
  void DeleteAllLocalInboxMessages();

  // Ends with the service's answer, before its messages have loaded. Never fails.
  platform::Task<> GetInboxMessagesAsync();
  void OnInnAppReceived(const std::vector<platform::LiveOpsMessage>& messages);
  void OnCommandReceived(const platform::LiveOpsCommand& command);

 private:
  platform::Task<> Fetch();
  platform::Task<> AddFetched(platform::LiveOpsMessage message);
  platform::Task<> CreateMessageWrapperFromInnApp(platform::LiveOpsMessage message);
  void QueuePopup(const std::string& uuid, platform::Ref<IImmediateNotification> popup);
  // Absent for one that is no use any more by then.
  platform::Task<Message> Load(platform::LiveOpsMessage message);
  void AddInbox(const Message& wrapper);
  bool IsUsedUp(const platform::LiveOpsMessage& message);
  platform::Ptr<IKinoaPopupSource> PopupSourceOf(const KinoaMessageWrapper& wrapper) const;
  void RemoveLocally(std::string uuid);
  platform::Task<> DeleteRemotely(Message wrapper);

  platform::ILiveOps& _service;
  platform::IWebClient& _web;
  IAPManager& _store;
  OrderBook& _orders;
  EngineNotificationsContainer& _notificationsContainer;
  const ClientTimeProvider& _clientTimeProvider;
  IInterstitialAdsContext& _interstitialAdsContext;
  std::span<IKinoaPopupSource* const> _popupSources;
  Inbox _inboxMessages;
  // Pushed ones that are shown, but enter the inbox only at the next start.
  platform::OrderedSet<std::string> _shownOnly;
  // Some while they were still loading.
  platform::OrderedSet<std::string> _recalled;
  platform::OrderedMap<std::string, platform::Ref<IImmediateNotification>> _queuedPopups;
  int _clearings = 0;
};

}  // namespace client

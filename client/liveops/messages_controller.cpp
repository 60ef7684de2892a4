/*
 * Takes messages from two sources, the fetched inbox and the service's pushes, and sends both
 * through Load, which decides whether a message is still wanted. Since loading is asynchronous,
 * _clearings and _recalled record what happened meanwhile, and Load checks them before it lets a
 * message through. The order book remembers used messages, so one that arrives again is dropped
 * even if its deletion on the service failed. Removal from the inbox goes through RemoveLocally,
 * whether the message was used, expired or taken back.
 */
#include "client/liveops/messages_controller.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "client/contracts/interstitial_ads.h"
#include "client/infra/time/client_time_provider.h"
#include "client/integration/mirrors/notifications.h"
#include "client/state/liveops/message_helpers.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/liveops/reported.h"
#include "client/state/liveops/rewards_model.h"
#include "client/state/store/order_book.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/log.h"
#include "platform/services/live_ops.h"
#include "platform/text/localization.h"

namespace client {

using platform::LiveOpsMessage;
using platform::Log;
using platform::Task;

namespace {

// A message without a language filter suits every player. A mismatch is reported without a crash
// report, and prevents the popup but not the entry into the inbox.
bool IsInThePlayersLanguage(const LiveOpsMessage& message) {
  const std::string* const language = message.Filters.Find("Language code");
  const std::string& current = platform::TheLocalization().Current().Code;
  if (!language || *language == current) return true;
  CrashlyticsBridge::LogException("Message is in different language than game language " + *language + " != " + current,
                                  {}, /*sendCrashReport=*/false);
  return false;
}

}  // namespace

void KinoaMessagesController::Dispose() {
  // Makes each Load that is still waiting return nothing, so that it can't add a message after
  // disposal.
  ++_clearings;
  for (const auto& [uuid, wrapper] : _inboxMessages) wrapper->Dispose();
}

// ---- Messages come

Task<> KinoaMessagesController::GetInboxMessagesAsync() { return ReportingFailure(Fetch()); }

Task<> KinoaMessagesController::Fetch() {
  const auto answer = co_await _needs->LiveOps.GetInboxMessages();
  if (!answer.IsSuccessful()) {
    const std::string text = "Get inbox messages request status: " + platform::ToString(answer.Status) + ".";
    if (answer.Status != platform::LiveOpsStatus::ConnectionError) CrashlyticsBridge::LogException(text);
    co_return Log::Info(text);
  }
  std::vector<std::string> uuids;
  for (const LiveOpsMessage& message : answer.Data) uuids.push_back(message.Uuid);
  // Reached only after a successful answer. Doing this after a failed request, with no uuids to
  // keep, would erase the memory of used messages, and they could then be accepted again.
  _needs->Orders.ForgetMessagesExcept(uuids);
  for (const LiveOpsMessage& message : answer.Data) {
    Log::Info("Inbox messages received successfully of type: " + message.Name);
    // Each message loads in its own task, so a slow or faulty one doesn't hold up the others.
    ReportingFailure(AddFetched(message)).Forget();
  }
  const auto isCustom = [](const LiveOpsMessage& message) { return message.Data.has_value(); };
  Log::Info(fmt::format("Inbox messages received successfully: ({}).\nCustom In-app messages ({})", answer.Data.size(),
                        std::ranges::count_if(answer.Data, isCustom)));
}

// Takes the message by value, because the task may outlive the answer that the message came from.
Task<> KinoaMessagesController::AddFetched(LiveOpsMessage message) {
  if (const Message wrapper = co_await Load(std::move(message))) AddInbox(wrapper);
}

void KinoaMessagesController::OnInnAppReceived(const std::vector<LiveOpsMessage>& messages) {
  std::vector<std::string> uuids;
  for (const LiveOpsMessage& message : messages) uuids.push_back(message.Uuid);
  // The name is left blank for an empty batch, since front() needs at least one element.
  CrashlyticsBridge::Info(fmt::format("Messages type of {0} are received ({1}):\n{2}.",
                                      messages.empty() ? "" : messages.front().Name, messages.size(),
                                      fmt::join(uuids, ",\n")));
  for (const LiveOpsMessage& message : messages) ReportingFailure(CreateMessageWrapperFromInnApp(message)).Forget();
}

Task<> KinoaMessagesController::CreateMessageWrapperFromInnApp(LiveOpsMessage message) {
  Log::Info("InnApp message received: " + message.Name);
  // Load gets a copy, because the message is read again below.
  const Message wrapper = co_await Load(message);
  if (!wrapper) co_return;
  // A pushed inbox message without a countdown is only noted in _shownOnly, so IsStillThere is
  // true for it although InboxMessages doesn't contain it. One with a countdown, or one that isn't
  // an inbox message, enters the inbox at once.
  if (message.Countdown || !message.IsInboxMessage) {
    AddInbox(wrapper);
  } else {
    _shownOnly.Add(wrapper->Uuid());
  }

  const platform::Ptr<IKinoaPopupSource> source = PopupSourceOf(*wrapper);
  if (!source) co_return;
  if (const auto popup = co_await source->CreateNotification(wrapper)) QueuePopup(wrapper->Uuid(), popup);
}

// If the message already has a popup, replaces it, because messages come again with each change of their score.
void KinoaMessagesController::QueuePopup(const std::string& uuid, platform::Ref<IImmediateNotification> popup) {
  // The former popup must be taken out of the notifications before Set overwrites the only
  // reference to it kept here.
  if (const auto* const former = _queuedPopups.Find(uuid)) _needs->Notifications.RemoveImmediateNotification(*former);
  _queuedPopups.Set(uuid, popup);
  _needs->Notifications.AddImmediateNotification(std::move(popup));
}

auto KinoaMessagesController::Load(LiveOpsMessage message) -> Task<Message> {
  // Remembers the count before any await. If it is 2 now and DeleteAllLocalInboxMessages makes it
  // 3 during loading, the check below drops the message, which may belong to the former player.
  const int clearings = _clearings;
  // A new arrival cancels an earlier recall of the same uuid. Only a recall that comes from here
  // on counts against this load.
  _recalled.Remove(message.Uuid);
  const auto wrapper =
      platform::Make<KinoaMessageWrapper>(std::move(message), _needs->Interstitials.RemoveAdsWasPurchased().Value());
  // An already used message isn't loaded. If its removal type includes the service, the deletion
  // is tried again here, which makes up for one that failed earlier.
  if (IsUsedUp(wrapper->Message)) {
    if (wrapper->RemovalActionType() == KinoaMessageRemovalActionType::RemoveLocallyAndRemotely)
      co_await DeleteRemotely(wrapper);
    co_return nullptr;
  }
  co_await wrapper->Load(_needs->Web, _needs->Store);
  // Asked again because the player may have used the message, or the service may have taken it
  // back, while this was waiting.
  if (clearings != _clearings || _recalled.Contains(wrapper->Uuid()) || IsUsedUp(wrapper->Message)) co_return nullptr;

  const std::optional<platform::DateTime> end = GetEndTime(wrapper->Message);
  // A message without an end is kept. Otherwise at least one second must remain: with 0.5 seconds
  // left it is dropped, with 1 second it is kept.
  if (!end || (*end - _needs->Clock.GetCurrentDateTimeForKinoa()).TotalSeconds() >= 1) co_return wrapper;
  Log::Info("KinoaMessage " + wrapper->Message.Name + " has expired");
  // An earlier copy with the same uuid may still be in the inbox and has to go as well.
  RemoveLocally(wrapper->Uuid());
  co_return nullptr;
}

void KinoaMessagesController::AddInbox(const Message& wrapper) {
  // A message that comes again replaces its former wrapper, which is disposed first because the
  // map is about to drop it.
  if (const Message* const replaced = _inboxMessages.Find(wrapper->Uuid())) (*replaced)->Dispose();
  // Expiry removes the message only on the device. It isn't marked as used and isn't deleted on
  // the service.
  wrapper->StartCountdown(_needs->Clock, [this](Message expired) { RemoveLocally(expired->Uuid()); });
  _inboxMessages.Set(wrapper->Uuid(), wrapper);
}

// Either record is enough: the use, which DeleteInboxMessageAsync marks, or the grant.
bool KinoaMessagesController::IsUsedUp(const LiveOpsMessage& message) {
  return _needs->Orders.IsServed(UseOf(message)) || _needs->Orders.IsServed(GrantOf(message));
}

platform::Ptr<IKinoaPopupSource> KinoaMessagesController::PopupSourceOf(const KinoaMessageWrapper& wrapper) const {
  if (!wrapper.Message.Data || !IsInThePlayersLanguage(wrapper.Message)) return nullptr;
  const std::string key(wrapper.TemplateKey());
  const platform::Ptr<const KinoaTemplate> known = FindKinoaTemplate(key);
  if (!known)
    CrashlyticsBridge::Log("Template key " + key + " not found in KinoaTemplateToScene, feature wont be shown.");
  // An unknown template and one that has no popup both end here, but only the unknown one is
  // logged.
  if (!known || known->Popup == KinoaPopup::None) return nullptr;

  const auto source = std::ranges::find(_needs->PopupSources, known->Popup, &IKinoaPopupSource::Popup);
  if (source != _needs->PopupSources.end()) return *source;
  CrashlyticsBridge::LogException(
      fmt::format("Unknown template scene for {0} {1}", key, static_cast<int>(known->Popup)));
  return nullptr;
}

// ---- Messages go

Task<> KinoaMessagesController::DeleteInboxMessage(Message wrapper) {
  return DeleteInboxMessageAsync(wrapper, wrapper->RemovalActionType());
}

Task<> KinoaMessagesController::DeleteInboxMessageAsync(Message wrapper,
                                                        KinoaMessageRemovalActionType removalActionType) {
  using enum KinoaMessageRemovalActionType;
  // Marked before the check below and before any await, so the use is remembered even if the
  // message has already expired or the request to the service fails.
  if (removalActionType == RemoveLocallyAndRemotely) _needs->Orders.MarkServed(UseOf(wrapper->Message));
  if (removalActionType == None || !IsStillThere(wrapper->Uuid())) co_return;
  RemoveLocally(wrapper->Uuid());
  if (removalActionType == RemoveLocallyAndRemotely) co_await ReportingFailure(DeleteRemotely(wrapper));
}

// Takes the uuid by value, because a reference could point into the wrapper or the map entry that
// is removed here.
void KinoaMessagesController::RemoveLocally(std::string uuid) {
  _shownOnly.Remove(uuid);
  if (!_inboxMessages.Contains(uuid)) return;
  // This reference keeps the wrapper alive until it is disposed, after the map has let go of it.
  // Observers of the removal thus find the inbox without it.
  const Message removed = _inboxMessages.At(uuid);
  _inboxMessages.Remove(uuid);
  removed->Dispose();
}

// An unsuccessful status is only logged. The next try comes when the message arrives again and
// Load finds it used up.
Task<> KinoaMessagesController::DeleteRemotely(Message wrapper) {
  const platform::LiveOpsResponse response = co_await _needs->LiveOps.DeleteInboxMessage(wrapper->Uuid());
  Log::Info(fmt::format("DeleteInboxMessage request status: {} for template \"{}\".", platform::NameOf(response.Status),
                        wrapper->TemplateKey()));
}

void KinoaMessagesController::DeleteAllLocalInboxMessages() {
  ++_clearings;
  // Loops over a copy of the entries, since RemoveLocally changes the map.
  for (const auto& entry : platform::OrderedMap(_inboxMessages.Entries())) RemoveLocally(entry.first);
  _inboxMessages.Clear();
  _shownOnly.Clear();
}

void KinoaMessagesController::OnCommandReceived(const platform::LiveOpsCommand& command) {
  Log::Info(fmt::format("Message type of {0} is received.\nID: {1}", platform::NameOf(command.Is), command.Uuid));
  if (command.Is != platform::LiveOpsCommand::Kind::RemovedInboxMessages) return;
  for (const std::string& uuid : command.RemovedUuids) {
    Log::Info("Inbox UUID: " + uuid);
    // Not being in the inbox doesn't end the handling, because the message may still be loading or
    // be in _shownOnly.
    if (!_inboxMessages.Contains(uuid))
      CrashlyticsBridge::Log("Tried to remove a kinoa message that was not found in the inbox: " + uuid);
    // Stops a load in progress from adding the message later, which RemoveLocally alone can't do.
    _recalled.Add(uuid);
    RemoveLocally(uuid);
  }
}

}  // namespace client

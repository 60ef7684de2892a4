/*
 * Applies settings that arrive as inbox messages. Both handlers subscribe to additions, but take
 * an addition only as a signal and then look up their own messages by key. The one for adverts
 * applies a message first and deletes it afterwards, so a faulty one stays. The one for the loot
 * goblin deletes first and then passes the address to the engine.
 */
#include "client/liveops/settings_handlers.h"

#include "client/contracts/interstitial_ads.h"
#include "client/contracts/meta_engine_bridge.h"
#include "client/infra/requests/response_validity.h"
#include "client/state/liveops/contracts.h"
#include "client/state/liveops/message_helpers.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/core/log.h"

namespace client {
namespace {

constexpr const char* InterstitialIntervalTimeInSecondsKey = "interstitialintervaltimeinsecondskey";
constexpr const char* RemoveInterstitialPreviousPriceBundleIdKey = "removeinterstitialpreviouspricebundleidkey";
constexpr const char* RemoveInterstitialNewPriceBundleIdKey = "removeinterstitialnewpricebundleidkey";
constexpr const char* RemoveAdsPreviousPriceBundleIdKey = "removeadspreviouspricebundleidkey";
constexpr const char* RemoveAdsNewPriceBundleIdKey = "removeadsnewpricebundleidkey";
constexpr const char* RemoveBothPreviousPriceBundleIdKey = "removebothpreviouspricebundleidkey";
constexpr const char* RemoveBothNewPriceBundleIdKey = "RemoveBothNewPriceBundleIdKey";
constexpr const char* RemoveInterstitialGemsAmountKey = "removeInterstitialGemsAmountKey";
constexpr const char* RemoveInterstitialBundleTextKey = "removeInterstitialBundleTextKey";

InterstitialOverride ReadInterstitialOverride(const KinoaMessageWrapper& message) {
  using enum RemoveAdsType;
  const auto text = [&](const char* key) { return message.TextOrEmpty(key); };
  // Read beforehand so that an empty text gives no amount at all, instead of being parsed as a
  // number.
  const std::string gems = text(RemoveInterstitialGemsAmountKey);
  return {platform::TimeSpan::FromSeconds(ParseMessageNumber(text(InterstitialIntervalTimeInSecondsKey))),
          {text(RemoveInterstitialPreviousPriceBundleIdKey), text(RemoveInterstitialNewPriceBundleIdKey),
           RemoveInterstitial},
          {text(RemoveAdsPreviousPriceBundleIdKey), text(RemoveAdsNewPriceBundleIdKey), RemoveRewardedVideo},
          {text(RemoveBothPreviousPriceBundleIdKey), text(RemoveBothNewPriceBundleIdKey), RemoveBoth},
          gems.empty() ? std::nullopt : std::optional(ParseMessageNumber(gems)),
          text(RemoveInterstitialBundleTextKey)};
}

}  // namespace

// Only subscribes. A message that is already in the inbox is considered at the next addition.
void KinoaInterstitialAdsSetHandler::Initialize() {
  _additions = _needs.Messages.InboxMessages().ObserveAdd().Subscribe([this] { OnInboxMessageAdded(); });
}

void KinoaInterstitialAdsSetHandler::OnInboxMessageAdded() {
  using namespace KinoaExternalConst;
  IKinoaMessagesController& inbox = _needs.Messages;
  // A message with the old key is deleted without being applied.
  if (const auto retired = inbox.TryGetKinoaMessage(OldKinoaInterstitialAdsSetKey))
    inbox.DeleteInboxMessage(retired).Forget();

  // Messages with the first key are tried before those with the second, and the first success ends
  // the search. One addition thus applies at most one override, and further messages wait for the
  // next addition. With a faulty message followed by a correct one, the faulty one gives false and
  // the correct one is applied.
  for (const char* const key : {KinoaInterstitialAdsSetKey_4, KinoaInterstitialAdsSetKey_5}) {
    for (const auto& message : inbox.GetKinoaMessages(key)) {
      if (TryApply(message)) return;
    }
  }
}

bool KinoaInterstitialAdsSetHandler::TryApply(const platform::Ref<KinoaMessageWrapper>& message) {
  try {
    // The message is read before the setting is handed over, so a failure in reading it skips the
    // deletion below and ends in the catch. A failure that arises later inside the forgotten task
    // doesn't come back here.
    _needs.Interstitials.SetInterstitialDataFromKinoa(ReadInterstitialOverride(*message)).Forget();
    _needs.Messages.DeleteInboxMessage(message).Forget();
    return true;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  return false;
}

void LootGoblinRemoteConfigHandler::Initialize() {
  _additions = _needs.Messages.InboxMessages().ObserveAdd().Subscribe([this] { OnInboxMessageAdded().Forget(); });
  OnInboxMessageAdded().Forget();  // a message may have come before the run opened
}

platform::Task<> LootGoblinRemoteConfigHandler::OnInboxMessageAdded() {
  const auto message = _needs.Messages.TryGetKinoaMessage(KinoaExternalConst::RemoteLootGoblinConfigKey);
  if (!message) co_return;
  // Deleted before its address is read, so a message without an address is reported once and not
  // at each addition. It also keeps an addition that comes during the engine's answer from
  // applying the same message again, unless its removal type is None.
  co_await _needs.Messages.DeleteInboxMessage(message);
  // The message variable still holds a reference after the removal, which also keeps the address
  // valid during the await below.
  const std::string* const address = message->Texts().Find(KinoaExternalConst::LootGoblinConfigURLKey);
  if (!address) {
    co_return CrashlyticsBridge::LogException(
        "LootGoblinRemoteConfigHandler: LootGoblinConfigURLKey not found in message, Cannot override LootGoblin "
        "config");
  }
  // A result that isn't valid gets no log line here, and the handler doesn't repeat the request.
  if (IsValidResponse((co_await _needs.MetaBridge.OverrideLootGoblinConfig(*address))->Result))
    platform::Log::Info(" LootGoblinRemoteConfigHandler: LootGoblin config overridden successfully");
}

}  // namespace client

// A live-operations message as the game uses it: its texts and pictures by key, its rule of removal and its countdown.
#pragma once

#include <functional>

#include "client/state/liveops/keys.h"
#include "client/utils/time/timer.h"
#include "platform/async/task.h"
#include "platform/core/date_time.h"
#include "platform/reactive/property.h"
#include "platform/services/live_ops_message.h"

namespace platform {
class IWebClient;
class Picture;
}  // namespace platform

namespace client {

class ClientTimeProvider;
class IAPManager;

class KinoaMessageWrapper final : public platform::Object {
 public:
  using Expired = std::function<void(platform::Ref<KinoaMessageWrapper>)>;

  KinoaMessageWrapper(platform::LiveOpsMessage message, bool removeAdsWasPurchased);

  // Fetches its pictures and its buttons' products. A picture that cannot be had is absent, and no failure.
  platform::Task<> Load(platform::IWebClient& web, IAPManager& store);
  // If it has one. For a message whose time is up already, `onExpired` runs inside the call.
  void StartCountdown(const ClientTimeProvider& timeProvider, Expired onExpired);
  void Dispose() { _timer.Dispose(); }

  // Only its custom parameters ever change.
  platform::LiveOpsMessage Message;
  // Its buttons then show no advert's symbol.
  const bool RemoveAdsWasPurchased;

  const std::string& Uuid() const { return Message.Uuid; }
  // Empty for a message that isn't made from one of our templates.
  std::string_view TemplateKey() const { return Message.Data ? Message.Data->TemplateKey : std::string_view(); }
  KinoaMessageRemovalActionType RemovalActionType() const { return _removalActionType; }
  // A text's custom field "color" is "title_color" beside "title".
  const platform::OrderedMap<std::string, std::string>& Texts() const { return _texts; }
  const platform::OrderedMap<std::string, platform::Ref<const platform::Picture>>& Images() const { return _images; }
  // For what a message may do without.
  std::string TextOrEmpty(const std::string& key) const;
  platform::Ref<const platform::Picture> ImageOrNone(const std::string& key) const;
  // The time that is left; empty without a countdown.
  platform::ReadOnlyReactiveProperty<std::optional<platform::TimeSpan>> ActiveTimer() const { return _activeTimer; }

 private:
  platform::Task<> LoadImage(platform::IWebClient& web, std::string key, std::string url);

  KinoaMessageRemovalActionType _removalActionType = KinoaMessageRemovalActionType::None;
  platform::OrderedMap<std::string, std::string> _texts;
  platform::OrderedMap<std::string, platform::Ref<const platform::Picture>> _images;
  platform::ReactiveProperty<std::optional<platform::TimeSpan>> _activeTimer;
  Timer _timer;
};

}  // namespace client

// A message of live operations, with its texts and pictures by key, the rule for deleting it, and its countdown.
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

  // Loads the pictures and the products of the buttons. If a picture can't be loaded, it is absent, but this doesn't
  // fail.
  platform::Task<> Load(platform::IWebClient& web, IAPManager& store);
  // To be called before the message is shown, because pictures that couldn't be loaded at first may come now. Ends
  // after three seconds at most.
  platform::Task<> LoadMissingImages();
  // Starts the countdown, if the message has one. If its time is over already, `onExpired` is called before this
  // returns.
  void StartCountdown(const ClientTimeProvider& timeProvider, Expired onExpired);
  void Dispose() { _timer.Dispose(); }

  // Only the message's custom parameters ever change.
  platform::LiveOpsMessage Message;
  // If true, the buttons don't show the symbol for an advert.
  const bool RemoveAdsWasPurchased;

  const std::string& Uuid() const { return Message.Uuid; }
  // Empty if the message uses none of our templates.
  std::string_view TemplateKey() const { return Message.Data ? Message.Data->TemplateKey : std::string_view(); }
  KinoaMessageRemovalActionType RemovalActionType() const { return _removalActionType; }
  // A text's custom field "color" has the key "title_color", if the text's key is "title".
  const platform::OrderedMap<std::string, std::string>& Texts() const { return _texts; }
  const platform::OrderedMap<std::string, platform::Ref<const platform::Picture>>& Images() const { return _images; }
  // For optional texts and pictures.
  std::string TextOrEmpty(const std::string& key) const;
  platform::Ref<const platform::Picture> ImageOrNone(const std::string& key) const;
  // The remaining time. Absent if there is no countdown.
  platform::ReadOnlyReactiveProperty<std::optional<platform::TimeSpan>> ActiveTimer() const { return _activeTimer; }

 private:
  platform::Task<> LoadImage(std::string key);

  KinoaMessageRemovalActionType _removalActionType = KinoaMessageRemovalActionType::None;
  platform::OrderedMap<std::string, std::string> _texts;
  platform::OrderedMap<std::string, platform::Ref<const platform::Picture>> _images;
  platform::ReactiveProperty<std::optional<platform::TimeSpan>> _activeTimer;
  Timer _timer;
  platform::Ptr<platform::IWebClient> _web;
};

}  // namespace client

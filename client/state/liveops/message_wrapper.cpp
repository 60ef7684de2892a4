/*
 * Prepares a message for screens and counts down to its end. The constructor flattens the texts
 * into one map and looks up the removal rule; Load then downloads the pictures and fetches the
 * buttons' products. A picture that fails stays in the map as null, which is how LoadMissingImages
 * knows what to try again. The countdown is independent of loading and publishes the remaining
 * time through _activeTimer.
 */
#include "client/state/liveops/message_wrapper.h"

#include <fmt/format.h>

#include "client/infra/time/client_time_provider.h"
#include "client/state/liveops/message_helpers.h"
#include "client/utils/async/async_task_utils.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/async/task_extensions.h"
#include "platform/drawing/picture.h"

namespace client {

using platform::Task;
using platform::TimeSpan;

namespace {

constexpr float Patience = 3;  // seconds

std::string WithFreeButtons(std::string url) {
  // The dot at the end matters: the replacement doesn't contain this text, so the loop, which
  // searches again from the same position, can't match its own result and ends.
  constexpr std::string_view Paid = "btn_green_watch_ad.";
  for (std::size_t at = url.find(Paid); at != url.npos; at = url.find(Paid, at))
    url.replace(at, Paid.size(), "btn_green_watch_ad_free.");
  return url;
}

}  // namespace

KinoaMessageWrapper::KinoaMessageWrapper(platform::LiveOpsMessage message, bool removeAdsWasPurchased)
    : Message(std::move(message)), RemoveAdsWasPurchased(removeAdsWasPurchased) {
  // Without data the maps stay empty, the removal action stays None, and Load returns at once.
  if (!Message.Data) return;
  for (const auto& [key, text] : Message.Data->Texts) {
    _texts.TryAdd(key, text.Content);
    for (const auto& [field, value] : text.CustomFields) _texts.TryAdd(key + "_" + field, value);
  }
  if (const auto known = FindKinoaTemplate(TemplateKey())) {
    _removalActionType = known->RemovalAction;
  } else {
    // The message stays usable, with the removal action None.
    CrashlyticsBridge::LogException("Unable to find removal action type for KinoaMessage " + Message.Data->TemplateKey);
  }
}

std::string KinoaMessageWrapper::TextOrEmpty(const std::string& key) const {
  return _texts.Contains(key) ? _texts.At(key) : std::string();
}

platform::Ref<const platform::Picture> KinoaMessageWrapper::ImageOrNone(const std::string& key) const {
  // Null has two meanings here: the message has no such picture, or its download failed.
  return _images.Contains(key) ? _images.At(key) : nullptr;
}

Task<> KinoaMessageWrapper::Load(platform::IWebClient& web, IAPManager& store) {
  if (!Message.Data) co_return;
  // Kept because LoadMissingImages calls LoadImage again later and receives no client of its own.
  _web = web;
  std::vector<Task<>> loads;
  for (const auto& [key, image] : Message.Data->Images) {
    if (image.ContentKind == platform::MessageImage::Kind::WebUrl) {
      loads.push_back(LoadImage(key));
    } else {
      // Such a picture gets no entry in _images, so LoadMissingImages won't try it either.
      CrashlyticsBridge::LogException(fmt::format("Unable to load KinoaMessage {0} image type: {1}", Message.Name,
                                                  platform::ToString(image.ContentKind)));
    }
  }
  // The products are not kept here; the tasks are only awaited together with the pictures.
  for (const auto& [key, button] : Message.Data->Buttons) loads.push_back(GetStoreProductIfApplicable(store, button));
  try {
    co_await platform::WhenAllSucceed(std::move(loads));
  } catch (const platform::CancelledException&) {
    // Cancelling is no fault, so it passes on unreported. Other errors are reported and also
    // thrown, so the caller still learns that loading failed.
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error, "Unable to download KinoaMessage " + Message.Name);
    throw;
  }
}

Task<> KinoaMessageWrapper::LoadMissingImages() {
  std::vector<Task<>> loads;
  for (const auto& [key, image] : _images) {
    if (!image) loads.push_back(LoadImage(key));
  }
  if (!loads.empty())
    co_await AwaitWithTimeLimit(platform::WhenAll(std::move(loads)), Patience, /*logIfTimeout=*/false);
}

Task<> KinoaMessageWrapper::LoadImage(std::string key) {
  // Keeps the message alive while the download is suspended, even if everyone else has let go of
  // it.
  const platform::Ref<KinoaMessageWrapper> alive(this);
  const std::string& url = Message.Data->Images.At(key).Content;
  // The button's name is changed before GetRemoteTexture adds the language, so
  // "btn_green_watch_ad.png" is requested in Spanish as "btn_green_watch_ad_free_es.png".
  const platform::Ref<const platform::Picture> picture =
      co_await GetRemoteTexture(*_web, RemoveAdsWasPurchased ? WithFreeButtons(url) : url);
  _images.Set(key, picture);
}

void KinoaMessageWrapper::StartCountdown(const ClientTimeProvider& timeProvider, Expired onExpired) {
  const std::optional<platform::DateTime> end = GetEndTime(Message);
  if (!end) return;
  const TimeSpan remaining = *end - timeProvider.GetCurrentDateTimeForKinoa();
  // Shows the time before the timer's first tick. The timer itself takes whole seconds: 90.7
  // becomes 90, and a negative rest becomes 0. The upper limit is needed because an end in the
  // year 9999 is more seconds away than an int32_t can hold.
  _activeTimer.Set(remaining);
  // The handlers may use `this`, because the timer ends when the message is destroyed.
  _timer = Timer::StartNewTimer(
      static_cast<std::int32_t>(std::clamp<double>(remaining.TotalSeconds(), 0, INT32_MAX)),
      [this](std::int32_t seconds) { _activeTimer.Set(TimeSpan::FromSeconds(seconds)); }, /*ignoreTimescale=*/true,
      [this, onExpired] { onExpired(platform::Ref(this)); });
}

}  // namespace client

/*
 * Turns the raw content of a live-operations message into store products, dates, numbers and
 * pictures. The functions share no state, and KinoaMessageWrapper calls several of them while it
 * loads and counts down. They treat bad content differently: a missing package or picture is
 * reported and leaves the result empty, an end time out of range is clamped, and a malformed
 * number throws.
 */
#include "client/state/liveops/message_helpers.h"

#include <charconv>

#include "client/state/store/iap_manager.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/time_texts.h"
#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/drawing/picture.h"
#include "platform/text/localization.h"
#include "platform/web/web_client.h"

namespace client {

using platform::Picture;
using platform::Ref;
using platform::Task;

namespace {

// SVG isn't allowed, because such a file could refer to files on the device. Decoding a large picture takes several
// frames.
Task<Ref<const Picture>> PictureIn(platform::WebResponse response) {
  if (!response.IsSuccessful()) co_return nullptr;
  // The bytes are moved into the function for the worker, which thus owns them while it decodes.
  const Ref<const platform::Surface> bitmap = co_await platform::Application::Loop().RunOnWorker(
      [bytes = std::move(response.Body)] { return platform::Surface::DecodePng(bytes); });
  co_return bitmap ? platform::Make<Picture>(bitmap) : nullptr;
}

}  // namespace

Task<ButtonProducts> GetStoreProductIfApplicable(IAPManager& store, platform::MessageButton button) {
  if (!IsButtonIAP(button)) co_return {};
  // A button that should sell but names no package is reported. The caller gets the same empty
  // result as for a button that sells nothing.
  if (!button.Packages) {
    CrashlyticsBridge::LogException("Cannot get product from InAppMessageButton: " + button.Label);
    co_return {};
  }
  const auto product = store.TryFetchProduct(button.Packages->ProductId);
  if (button.Packages->DiscountProductId.empty()) co_return {co_await product, std::nullopt};
  const auto discount = store.TryFetchProduct(button.Packages->DiscountProductId);
  co_return {co_await product, co_await discount};
}

std::optional<platform::DateTime> GetEndTime(const platform::LiveOpsMessage& message) {
  if (!message.Countdown) return std::nullopt;
  constexpr std::int64_t EndOfTheCalendar = 253402300799;
  // Clamping keeps the date within the calendar: -5 becomes 0, the start of 1970, and anything
  // larger than the limit becomes the last second of the year 9999.
  return FromUnixEpochToDateTime(std::clamp<std::int64_t>(message.Countdown->EndTimestamp, 0, EndOfTheCalendar),
                                 /*isUtc=*/true);
}

std::optional<platform::DateTime> GetVisibleEndTime(const platform::LiveOpsMessage& message) {
  // A hidden countdown still ends the message, because StartCountdown uses GetEndTime, which
  // ignores IsVisible.
  return message.Countdown && message.Countdown->IsVisible ? GetEndTime(message) : std::nullopt;
}

std::int32_t ParseMessageNumber(std::string_view text) {
  const char* const first = text.data() + std::min(text.find_first_not_of(' '), text.size());
  // If the text is empty or all spaces, find_last_not_of gives npos and adding 1 wraps to 0.
  // `first` is then the end of the text, and std::max keeps the range from running backwards;
  // from_chars refuses the empty range.
  const char* const last = std::max(first, text.data() + (text.find_last_not_of(' ') + 1));
  std::int32_t number = 0;
  const auto [end, error] = std::from_chars(first, last, number);
  // from_chars stops at the first character that doesn't fit, so the end must be checked too: " 12
  // " gives 12, but "12a" stops at the "a" and throws. "+5" throws as well, because from_chars
  // takes no plus sign.
  if (error != std::errc() || end != last)
    throw platform::Exception("A message has \"" + std::string(text) + "\" where a number belongs");
  return number;
}

std::optional<std::string> GetLanguageReplaceUrl(const std::string& url, const std::string& languageCode) {
  if (languageCode == "en") return std::nullopt;
  // Searching for both characters tells an extension from a dot in a folder: "v1.2/banner" finds
  // the slash last, so the suffix goes to the end and gives "v1.2/banner_es".
  const std::size_t last = url.find_last_of("./");
  const bool hasExtension = last != url.npos && url[last] == '.';
  return std::string(url).insert(hasExtension ? last : url.size(), "_" + languageCode);
}

Task<Ref<const Picture>> GetRemoteTexture(platform::IWebClient& web, std::string url) {
  const std::string language = platform::TheLocalization().Current().Code;
  if (const auto translated = GetLanguageReplaceUrl(url, language)) {
    const platform::WebResponse response = co_await web.Send({.Url = *translated});
    if (const Ref<const Picture> picture = co_await PictureIn(response)) co_return picture;
    // These two codes are taken to mean that there is no translation, which is normal. Any other
    // failure, even a successful response that isn't a PNG, is reported. Both cases go on to the
    // untranslated picture.
    if (response.StatusCode == 403 || response.StatusCode == 404) {
      platform::Log::Warning("No Translation for " + language + " " + url);
    } else {
      CrashlyticsBridge::LogException("Unable to download translated KinoaMessage image " + language + " " + url);
    }
  }
  const Ref<const Picture> picture = co_await PictureIn(co_await web.Send({.Url = url}));
  if (!picture) CrashlyticsBridge::LogException("Unable to download KinoaMessage image " + url);
  co_return picture;
}

}  // namespace client

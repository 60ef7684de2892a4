// What a message's button sells, when the message ends, and its pictures.
#pragma once

#include <optional>
#include <string>

#include "platform/async/task.h"
#include "platform/core/date_time.h"
#include "platform/services/live_ops_message.h"
#include "platform/services/store.h"

namespace platform {
class IWebClient;
class Picture;
}  // namespace platform

namespace client {

class IAPManager;

struct ButtonProducts {
  std::optional<platform::StoreProduct> Product;
  std::optional<platform::StoreProduct> DiscountProduct;
};

inline bool IsButtonIAP(const platform::MessageButton& button) {
  return button.OnClick == platform::MessageButton::Click::Billing;
}
// Neither, for a button that sells nothing.
platform::Task<ButtonProducts> GetStoreProductIfApplicable(IAPManager& store, platform::MessageButton button);

std::optional<platform::DateTime> GetEndTime(const platform::LiveOpsMessage& message);
// Only if the player is to see the countdown.
std::optional<platform::DateTime> GetVisibleEndTime(const platform::LiveOpsMessage& message);

// Of a message's text. Throws for anything but a whole number of 32 bits, with or without spaces around it.
std::int32_t ParseMessageNumber(std::string_view text);

// "…/banner_es.png" for "…/banner.png"; absent for English, which the picture itself is in.
std::optional<std::string> GetLanguageReplaceUrl(const std::string& url, const std::string& languageCode);
// In the player's language if the server has that. Absent, and reported, unless a PNG comes.
platform::Task<platform::Ref<const platform::Picture>> GetRemoteTexture(platform::IWebClient& web, std::string url);

}  // namespace client

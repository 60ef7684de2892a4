// Functions for the products of a message's button, the end of a message, and its pictures.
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
// Both products are absent if the button sells nothing.
platform::Task<ButtonProducts> GetStoreProductIfApplicable(IAPManager& store, platform::MessageButton button);

std::optional<platform::DateTime> GetEndTime(const platform::LiveOpsMessage& message);
// Absent if the player shouldn't see the countdown.
std::optional<platform::DateTime> GetVisibleEndTime(const platform::LiveOpsMessage& message);

// Throws if the text isn't a whole number of 32 bits. Spaces before and after the number are allowed.
std::int32_t ParseMessageNumber(std::string_view text);

// "…/banner.png" becomes "…/banner_es.png". Absent for English, because the picture itself is in English.
std::optional<std::string> GetLanguageReplaceUrl(const std::string& url, const std::string& languageCode);
// Downloads the picture in the player's language, or in English if there is no other. If the server doesn't send a PNG,
// reports that and returns nothing.
platform::Task<platform::Ref<const platform::Picture>> GetRemoteTexture(platform::IWebClient& web, std::string url);

}  // namespace client

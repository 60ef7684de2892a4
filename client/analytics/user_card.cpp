/*
 * Collects the user properties in a reactive dictionary, and fills in the campaign when
 * attribution data arrives.
 */
#include "client/analytics/user_card.h"

#include "client/analytics/events/analytics_event.h"
#include "client/utils/serialization/json_util.h"
#include "platform/core/description.h"
#include "platform/services/attribution.h"

namespace client {

void UserCardAnalyticContext::AddToUserCard(UserCardInfoType type, std::optional<std::string> value) {
  if (value) SafeSendAnalytics([&] { _userCardData.Set(type, std::move(*value)); });
}

void UserCardAnalyticContext::Initialize() {
  // The data is stored as one JSON text, because the card holds only texts. The subscription
  // captures this and lasts until Dispose.
  _conversions = _needs.Attribution.ConversionDataReceived.Add([this](const platform::IAttribution::Values& data) {
    AddToUserCard(UserCardInfoType::Campaign, JsonUtil::Serialize(data));
  });
}

}  // namespace client

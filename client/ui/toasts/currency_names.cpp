/*
 * Looks up the purpose text, falls back to the name and then to an empty text, and formats the
 * result with the amount.
 */
#include "client/ui/toasts/currency_names.h"

#include "platform/text/format.h"
#include "platform/text/localization.h"

namespace client {

std::string PurposeOfCurrency(ClientRewardType type, std::int64_t amount) {
  const std::string name = "Currencies/" + platform::ToString(type);
  const auto purpose = platform::TheLocalization().Find(name + " For");
  return platform::Format(purpose ? *purpose : platform::TheLocalization().Find(name).value_or(""), amount);
}

}  // namespace client

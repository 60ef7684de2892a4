#include "client/ui/toasts/currency_names.h"

#include <array>

#include "client/ui/reward_icons/reward_icon_provider.h"
#include "client/ui/toasts/toast_provider.h"
#include "platform/text/format.h"
#include "platform/text/localization.h"

namespace client {

std::string TermOfCurrency(ClientRewardType type) { return "Currencies/" + platform::ToString(type); }

std::string NameOfCurrency(ClientRewardType type, std::int64_t amount) {
  return platform::Format(platform::TheLocalization().Find(TermOfCurrency(type)).value_or(""), amount);
}

std::string PurposeOfCurrency(ClientRewardType type, std::int64_t amount) {
  const auto purpose = platform::TheLocalization().Find(TermOfCurrency(type) + " For");
  return purpose ? platform::Format(*purpose, amount) : NameOfCurrency(type, amount);
}

bool IsCurrencyExplained(ClientRewardType type) {
  return platform::TheLocalization().Find(TermOfCurrency(type) + " Use").has_value();
}

void ExplainCurrency(ClientRewardType type, ToastProvider& toasts, const RewardIconResourceProvider& icons) {
  const std::array reward{ClientRewardData{type, 1}};
  constexpr std::int64_t Many = 2;
  toasts.RequestToShowToast(ToastModel::CreateNotice(
      NameOfCurrency(type, Many), platform::TheLocalization().Translate(TermOfCurrency(type) + " Use"),
      icons.ProvideVisualModel(reward)->IconData.Sprite));
}

}  // namespace client

/*
 * Explains a currency with a notice made of two translated texts and the icon of the matching
 * reward.
 */
#include "client/ui/toasts/currency_counter.h"

#include <array>

#include "client/ui/reward_icons/reward_icon_provider.h"
#include "client/ui/toasts/toast_provider.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"

namespace client {

using platform::Description;

std::string TermOfCurrency(ClientRewardType type) { return "Currencies/" + platform::ToString(type); }

void ExplainCurrency(ClientRewardType type, ToastProvider& toasts, const RewardIconResourceProvider& icons) {
  // The icon lookup takes rewards, not types, so the type is wrapped in a reward of amount 1. The
  // amount isn't shown.
  const std::array reward{ClientRewardData{type, 1}};
  const auto text = [](const std::string& term) { return platform::TheLocalization().Translate(term); };
  // The name and its explanation differ only by the suffix: "Currencies/X" and "Currencies/X Use".
  const std::string term = TermOfCurrency(type);
  toasts.RequestToShowToast(
      ToastModel::CreateNotice(text(term), text(term + " Use"), icons.ProvideVisualModel(reward)->IconData.Sprite));
}

void CurrencyCounter::Describe(Description<CurrencyCounter>& type) {
  type.Members<&CurrencyCounter::_currency>().Tagged(platform::Operation::Of<&CurrencyCounter::Explain>());
}

}  // namespace client

/*
 * Tells the player about a currency through a toast, either on request or once per player.
 * `TellOnce` passes a type through its conditions, records it in the stored set and then hands
 * over to `Tell`, which itself checks and records nothing. A counter's `Explain` goes to `Tell`
 * directly, so it works again for a type already told.
 */
#include "client/ui/toasts/currency_guide.h"

#include <array>

#include "client/state/shop/currency_uses.h"
#include "client/ui/reward_icons/reward_icon_provider.h"
#include "client/ui/toasts/toast_provider.h"
#include "platform/scene/component_type.h"
#include "platform/text/localization.h"

namespace client {

using platform::Description;

std::string TermOfCurrency(ClientRewardType type) { return "Currencies/" + platform::ToString(type); }

void ToldCurrencies::Describe(Description<ToldCurrencies>& type) { type.Members<&ToldCurrencies::Types>(); }

void CurrencyGuide::Tell(ClientRewardType type) {
  const std::array reward{ClientRewardData{type, 1}};
  const auto text = [](const std::string& term) { return platform::TheLocalization().Translate(term); };
  _toasts.RequestToShowToast(ToastModel::CreateNotice(text(TermOfCurrency(type)), text(TermOfCurrency(type) + " Use"),
                                                      _icons.ProvideVisualModel(reward)->IconData.Sprite));
}

void CurrencyGuide::TellOnce(ClientRewardType type) {
  // These are better explained by where they are first of use: the level-up, the stall, the picks, a full satchel.
  using enum ClientRewardType;
  if (type == Experience || type == MidRunShopCurrency || type == RerollToken || type == RemoveToken) return;
  if (_toasts.IsShowingAny() || !_uses.IsOpen(type).Value()) return;
  if (!platform::TheLocalization().Find(TermOfCurrency(type))) return;
  // Comes last of the checks, since it changes the set: a type turned away above stays untold and
  // can be told another time. `Add` is false for a type already in it.
  if (!_told.Value()->Types.Add(type)) return;
  _told.SaveChanges();
  Tell(type);
}

void CurrencyCounter::Describe(Description<CurrencyCounter>& type) {
  type.Members<&CurrencyCounter::_currency>().Tagged(platform::Operation::Of<&CurrencyCounter::Explain>());
}

}  // namespace client

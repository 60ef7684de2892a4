/*
 * Turns a list of currencies into requests that keep their counters shown, held from enabling
 * until disabling.
 */
#include "client/ui/flights/asks_for.h"

#include "platform/scene/component_type.h"

namespace client {

void AsksFor::Describe(platform::Description<AsksFor>& type) {
  type.Members<&AsksFor::_currencies>().Tagged(platform::Shorthand{"_currencies"});
}

void AsksFor::SetCurrencies(std::vector<ClientRewardType> currencies) {
  _currencies = std::move(currencies);
  if (IsActiveAndEnabled()) ShowCounters();
}

void AsksFor::ShowCounters() {
  platform::DisposalList shown;
  for (const ClientRewardType currency : _currencies) {
    if (const auto counter = GetTargetableType(currency)) _needs->Targets.AskFor(*counter).AddTo(shown);
  }
  // The new requests are made before the old ones are replaced, so a counter in both lists stays
  // requested throughout.
  _shown = std::move(shown).AsSubscription();
}

}  // namespace client

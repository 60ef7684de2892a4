/*
 * Switches nodes on and off as selling for gems or for money opens to the player, following flags
 * that CurrencyUses supplies.
 */
#include "client/ui/unlocks/for_gems.h"

#include "client/contracts/client_reward_data.h"
#include "client/state/shop/currency_uses.h"
#include "platform/scene/component_type.h"

namespace client {

namespace {

// The sign's node is active while the flag equals isOpen, so with false, as for BeforeGems, it
// disappears on opening. The subscription lasts until the sign is destroyed, not just deactivated,
// or a hidden sign could never come back.
void ShowWhile(platform::Component& sign, const platform::ReadOnlyReactiveProperty<bool>& opening, bool isOpen) {
  opening.Subscribe([&sign, isOpen](bool isOpenNow) { sign.GetNode().SetActive(isOpenNow == isOpen); })
      .AddTo(sign.UntilDestroyed());
}

}  // namespace

void ForGems::Inject(const CurrencyUses& currencies) {
  ShowWhile(*this, currencies.IsOpen(ClientRewardType::HardCurrency), true);
}

void BeforeGems::Inject(const CurrencyUses& currencies) {
  ShowWhile(*this, currencies.IsOpen(ClientRewardType::HardCurrency), false);
}

void ForMoney::Inject(const CurrencyUses& currencies) { ShowWhile(*this, currencies.AreOffersOpen(), true); }

}  // namespace client

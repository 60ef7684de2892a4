#include "client/ui/unlocks/for_gems.h"

#include "client/contracts/client_reward_data.h"
#include "client/state/shop/currency_uses.h"
#include "platform/scene/component_type.h"

namespace client {

void ForGems::Describe(platform::Description<ForGems>& type) { type.Members<&ForGems::_invert>(); }

void ForGems::Inject(const CurrencyUses& currencies) {
  currencies.IsOpen(ClientRewardType::HardCurrency)
      .Subscribe([this](bool isOpen) { GetNode().SetActive(isOpen != _invert); })
      .AddTo(UntilDestroyed());
}

}  // namespace client

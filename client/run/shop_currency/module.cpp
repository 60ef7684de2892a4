#include "client/run/shop_currency/module.h"

#include "client/run/shop_currency/gain_display.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

void RegisterShopCurrency() {
  platform::RegisterComponents<MidRunShopGainDisplayController, MidRunShopCurrencyGainAnimatorState>();
}

void InstallShopCurrency(platform::Scope& run) {
  auto& counter = run.Get<platform::Scene>().Find<MidRunShopGainDisplayController>();
  run.RegisterInstance(counter);
  run.RegisterInstance<IMidRunShopGainDisplayController>(counter);
}

}  // namespace client

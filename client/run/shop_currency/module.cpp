#include "client/utils/module.h"

#include "client/run/shop_currency/gain_display.h"
#include "platform/scene/component_type.h"
#include "platform/scene/scenes.h"

namespace client {

extern const Module RunShopCurrencyModule = {
    .RegisterTypes{
        [] { platform::RegisterComponents<MidRunShopGainDisplayController, MidRunShopCurrencyGainAnimatorState>(); }},
    .InstallRun{[](platform::Scope& run) {
      auto& counter = run.Get<platform::Scene>().Find<MidRunShopGainDisplayController>();
      run.RegisterInstance(counter);
      run.RegisterInstance<IMidRunShopGainDisplayController>(counter);
    }},
};

}  // namespace client

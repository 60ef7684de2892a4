// A banner below a relic. Shows how many more relics of its kind unlock the next slot.
#pragma once

#include "client/state/equipment/relic_slots.h"
#include "platform/scene/component.h"

namespace client {

class RelicSlotInfoBannerController;
class ShopContext;

class NextSlotBanner final : public platform::Component {
 public:
  void Inject(const RelicMetaContext& slots, const ShopContext& shopContext,
              const VarnholdResourceProvider& resourceProvider);

  // Hides its node if all slots of that hero are unlocked.
  platform::Task<> Show(HeroKey hero);
  platform::Observable<> ShopClicked() const;

  static void Describe(platform::Description<NextSlotBanner>& type);

 private:
  platform::Weak<RelicSlotInfoBannerController> _banner;

  platform::Ptr<const RelicMetaContext> _slots;
  platform::Ptr<const ShopContext> _shopContext;
  platform::Ptr<const VarnholdResourceProvider> _resourceProvider;
};

}  // namespace client

// A banner below a relic. Shows how many more relics of its kind unlock the next slot.
#pragma once

#include "client/state/equipment/relic_slots.h"
#include "platform/scene/component.h"

namespace client {

class RelicSlotInfoBannerController;
class ShopContext;

class NextSlotBanner final : public platform::Component {
 public:
  struct Needs {
    const RelicMetaContext& Slots;
    const ShopContext& Shop;
    const VarnholdResourceProvider& Resources;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Hides its node if all slots of that hero are unlocked. `canLeave` is false if the shop would open behind a popup.
  platform::Task<> Show(HeroKey hero, bool canLeave = true);
  platform::Observable<> ShopClicked() const;

  static void Describe(platform::Description<NextSlotBanner>& type);

 private:
  platform::Weak<RelicSlotInfoBannerController> _banner;

  platform::Late<Needs> _needs;
};

}  // namespace client

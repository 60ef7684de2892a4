#include "client/screens/item_info/next_slot_banner.h"

#include "client/state/shop/shop_context.h"
#include "client/ui/relic_slots/info_banner.h"
#include "platform/scene/component_type.h"

namespace client {

void NextSlotBanner::Inject(const RelicMetaContext& slots, const ShopContext& shopContext,
                            const VarnholdResourceProvider& resourceProvider) {
  _slots = slots;
  _shopContext = shopContext;
  _resourceProvider = resourceProvider;
}

platform::Task<> NextSlotBanner::Show(HeroKey hero) {
  if (_banner->IsActive()) co_await _banner->Deactivate();
  const RelicMetaContext::Slot slot = _slots->TryGetNextToUnlock(hero);
  GetNode().SetActive(static_cast<bool>(slot));
  if (!slot) co_return;
  const bool canGoToShop = _shopContext->IsFeatureUnlocked().Value();
  co_await _banner->SetData(RelicSlotInfoBannerModel::Create(*_slots, hero, *_resourceProvider, *slot, canGoToShop),
                            /*andActivate=*/true);
}

platform::Observable<> NextSlotBanner::ShopClicked() const { return _banner->CTAButtonClicked(); }

void NextSlotBanner::Describe(platform::Description<NextSlotBanner>& type) { type.Members<&NextSlotBanner::_banner>(); }

}  // namespace client

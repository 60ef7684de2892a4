/*
 * Shows what is missing for a hero's next relic slot, hides the node if there is no such slot, and
 * passes on taps on the banner's button through ShopClicked.
 */
#include "client/screens/item_info/next_slot_banner.h"

#include "client/state/shop/shop_context.h"
#include "client/ui/relic_slots/info_banner.h"
#include "platform/scene/component_type.h"

namespace client {

platform::Task<> NextSlotBanner::Show(HeroKey hero, bool canLeave) {
  // A banner from an earlier call is taken down first, so its data doesn't change in full view.
  if (_banner->IsActive()) co_await _banner->Deactivate();
  const RelicMetaContext::Slot slot = _needs->Slots.TryGetNextToUnlock(hero);
  GetNode().SetActive(static_cast<bool>(slot));
  if (!slot) co_return;
  // The way to the shop is offered only if the caller allows leaving and the shop is already
  // unlocked.
  const bool canGoToShop = canLeave && _needs->Shop.IsFeatureUnlocked().Value();
  co_await _banner->SetData(
      RelicSlotInfoBannerModel::Create(_needs->Slots, hero, _needs->Resources, *slot, canGoToShop),
      /*andActivate=*/true);
}

platform::Observable<> NextSlotBanner::ShopClicked() const { return _banner->CTAButtonClicked(); }

void NextSlotBanner::Describe(platform::Description<NextSlotBanner>& type) { type.Members<&NextSlotBanner::_banner>(); }

}  // namespace client

/*
 * Describes a product's three fields under fixed text names, so a member can be renamed without
 * changing the data's format.
 */
#include "client/contracts/interstitial_ads.h"

#include "platform/core/description.h"

namespace client {

void ProductOption::Describe(platform::Description<ProductOption>& type) {
  type.Member<&ProductOption::ProductId>("ProductId")
      .Member<&ProductOption::DiscountedProductId>("DiscountedProductId")
      .Member<&ProductOption::ExtraInfo>("ExtraInfo");
}

}  // namespace client

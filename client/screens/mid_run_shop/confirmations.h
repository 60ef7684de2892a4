#pragma once

#include "client/screens/mid_run_shop/model.h"
#include "client/ui/confirmation/shop_confirm_popup.h"

namespace client {

class DescriptionParser;

// What the player is told before they buy that offer.
ShopConfirmPopupModel CreateMidRunShopConfirmation(const MidRunShopOfferModel& item, DescriptionParser& parser);

}  // namespace client

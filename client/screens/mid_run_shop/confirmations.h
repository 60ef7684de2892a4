#pragma once

#include "client/screens/mid_run_shop/model.h"
#include "client/ui/confirmation/shop_confirm_popup.h"

namespace client {

class DescriptionParser;

// The text and the price that the player sees before buying the offer.
ShopConfirmPopupModel CreateMidRunShopConfirmation(const MidRunShopOfferModel& item, DescriptionParser& parser);

}  // namespace client

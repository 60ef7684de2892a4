// The data that the popups of offers show, read from messages. A message has no model if a key or its product is
// missing, or if its link isn't a web address. That is reported. A main picture that can't be loaded may be absent, but
// not if the offer costs money or an advert.
#pragma once

#include <optional>
#include <string>

#include "client/state/liveops/message_helpers.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/liveops/rewards_model.h"

namespace client {

class ShopContext;

struct KinoaOfferModel : platform::Object {
  using Message = platform::Ref<client::KinoaMessageWrapper>;

  Message KinoaMessageWrapper;
  platform::Ref<const platform::Picture> MainImage;    // may be absent
  platform::Ref<const platform::Picture> ButtonImage;  // may be absent
  std::optional<platform::MessageButton::Click> ButtonClickConfiguration;
  std::string ButtonText;  // not shown; the placement of an advert
  std::string LinkURL;
  std::optional<platform::StoreProduct> StoreProduct;
  std::optional<platform::StoreProduct> DiscountedStoreProduct;  // its price is shown as the old one
  std::optional<platform::DateTime> EndTime;
  platform::Ref<const client::KinoaRewardsModel> KinoaRewardsModel;
  std::optional<platform::Guid> BoosterPackId;  // sold in addition to the product

  // Empty if the button opens a link, because that gives no rewards.
  std::vector<ClientRewardData> Rewards() const;
  std::string ToString() const;
};

// It has no texts, because its pictures contain them.
struct CustomOneButtonOneImageTemplateModel final : KinoaOfferModel {
  static constexpr const char* MainImageKey = "MainImage";
  static constexpr const char* MainButtonImageKey = "ButtonImage";
  static constexpr const char* MainButtonKey = "MainButton";

  static platform::Task<platform::Ref<const CustomOneButtonOneImageTemplateModel>> Create(
      IAPManager& store, const ShopContext& shop, Message message, std::optional<platform::DateTime> endTime,
      std::optional<std::int32_t> midRunShopCurrency = {});
};

// The texts are in the player's language. Each may be empty.
struct KinoaLocalizationTemplateModel final : KinoaOfferModel {
  std::string MainTitleText;
  std::string SecondaryText;
  std::string BottomText;
  std::string DisclaimerText;
  std::string StickerText;
  std::string CTAText;  // not shown
  platform::Ref<const platform::Picture> StickerSprite;

  // If true, the popup has neither a title nor a speech bubble.
  bool IsInApp() const;

  static platform::Task<platform::Ref<const KinoaLocalizationTemplateModel>> Create(
      IAPManager& store, const ShopContext& shop, Message message, std::optional<platform::DateTime> endTime);
};

}  // namespace client

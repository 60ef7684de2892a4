// What the popups of offers show, read from their messages. A message that could not be shown honestly gives no model,
// and is reported: one that lacks a key, its main picture or its product, or whose link leads off the web.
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
  platform::Ref<const platform::Picture> MainImage;
  platform::Ref<const platform::Picture> ButtonImage;  // may be absent
  std::optional<platform::MessageButton::Click> ButtonClickConfiguration;
  std::string ButtonText;  // never shown; an advert's placement
  std::string LinkURL;
  std::optional<platform::StoreProduct> StoreProduct;
  std::optional<platform::StoreProduct> DiscountedStoreProduct;  // its price is shown as the former one
  std::optional<platform::DateTime> EndTime;
  platform::Ref<const client::KinoaRewardsModel> KinoaRewardsModel;
  std::optional<platform::Guid> BoosterPackId;  // what it sells besides

  // None for a link, which gives nothing.
  std::vector<ClientRewardData> Rewards() const;
  std::string ToString() const;
};

// All of its words are in its pictures.
struct CustomOneButtonOneImageTemplateModel final : KinoaOfferModel {
  static constexpr const char* MainImageKey = "MainImage";
  static constexpr const char* MainButtonImageKey = "ButtonImage";
  static constexpr const char* MainButtonKey = "MainButton";

  static platform::Task<platform::Ref<const CustomOneButtonOneImageTemplateModel>> Create(
      IAPManager& store, const ShopContext& shop, Message message, std::optional<platform::DateTime> endTime,
      std::optional<std::int32_t> midRunShopCurrency = {});
};

// Its texts come in the player's language; any may be empty.
struct KinoaLocalizationTemplateModel final : KinoaOfferModel {
  std::string MainTitleText;
  std::string SecondaryText;
  std::string BottomText;
  std::string DisclaimerText;
  std::string StickerText;
  std::string CTAText;  // shown nowhere
  platform::Ref<const platform::Picture> StickerSprite;

  // It then has neither a title nor a speech bubble.
  bool IsInApp() const;

  static platform::Task<platform::Ref<const KinoaLocalizationTemplateModel>> Create(
      IAPManager& store, const ShopContext& shop, Message message, std::optional<platform::DateTime> endTime);
};

}  // namespace client

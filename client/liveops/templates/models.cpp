/*
 * Reads a message and its main button into the model that a popup shows. Each Create loads the
 * pictures, fills in the parts that may be absent, and leaves to ReadOffer what both templates
 * share: the main picture, the button, the product and the rewards. ReadOffer throws at the first
 * part that is missing. Create catches that, reports it and returns null, so callers have to test
 * the model before they use it.
 */
#include "client/liveops/templates/models.h"

#include <fmt/format.h>

#include "client/analytics/events/data_movement.h"
#include "client/state/shop/shop_context.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "platform/drawing/picture.h"

namespace client {

using platform::Ref;
using platform::Task;
using Click = platform::MessageButton::Click;

namespace {

// The names under which a message keeps its parts. The pointers aren't owned, so they must point
// to constants.
struct OfferKeys {
  const char* MainImage;
  const char* MainButton;
  const char* ButtonImage;
};

// Two templates have names of their own. All others, including those for packs and tokens during a
// run, use the names in the model.
OfferKeys OneButtonKeysOf(std::string_view templateKey) {
  using namespace KinoaExternalConst;
  using Model = CustomOneButtonOneImageTemplateModel;
  if (templateKey == KinoaSpecialOfferKey) {
    return {SpecialOffer_OneButtonOneImage_BackgroundKey, SpecialOffer_OneButtonOneImage_MainButtonKey,
            SpecialOffer_OneButtonOneImage_ButtonImageKey};
  }
  if (templateKey == ObjectiveToPopupKey) {
    return {ObjectiveToPopup_OneButtonOneImage_MainImageKey, ObjectiveToPopup_OneButtonOneImage_MainButtonKey,
            ObjectiveToPopup_OneButtonOneImage_ButtonImageKey};
  }
  return {Model::MainImageKey, Model::MainButtonKey, Model::MainButtonImageKey};
}

// The last argument completes the sentence in the report, so a key can be passed as it is:
// "KinoaMessage Spring has no MainButton".
void RequireOf(const KinoaMessageWrapper& message, bool condition, std::string_view what) {
  if (!condition) throw platform::Exception(fmt::format("KinoaMessage {} has no {}", message.Message.Name, what));
}

// Allows only web addresses, because others could start a program or open a file on the device.
bool IsWebLink(std::string link) {
  for (char& letter : link) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  return link.starts_with("http://") || link.starts_with("https://");
}

// Fills the model in place. If it throws, the model is half filled, and Create must not return it.
Task<> ReadOffer(Ref<KinoaOfferModel> model, IAPManager& store, const ShopContext& shop, const char* mainImageKey,
                 const char* buttonKey, std::optional<std::int32_t> midRunShopCurrency) {
  const KinoaMessageWrapper& wrapper = *model->KinoaMessageWrapper;
  const platform::LiveOpsMessage& message = wrapper.Message;
  // Asks only whether the message has the key. Whether its picture was loaded matters further
  // down.
  RequireOf(wrapper, wrapper.Images().Contains(mainImageKey), mainImageKey);
  RequireOf(wrapper, message.Data->Buttons.Contains(buttonKey), buttonKey);

  // The reference stays valid across the wait for the store, because the model holds the message.
  const platform::MessageButton& button = message.Data->Buttons.At(buttonKey);
  model->MainImage = wrapper.ImageOrNone(mainImageKey);
  // Players must see what they pay for. If the picture didn't load, an offer for money or an
  // advert is refused, but a gift or a link goes on without it.
  const bool isFree = button.OnClick != Click::Billing && button.OnClick != Click::ShowAd;
  RequireOf(wrapper, model->MainImage || isFree, mainImageKey);
  model->ButtonClickConfiguration = button.OnClick;
  model->ButtonText = button.Label;
  // Other kinds of button leave the link empty, and an empty link passes the check below. OpenLink
  // reports it if the button needed one.
  if (button.OnClick == Click::WebLink) model->LinkURL = button.Link;
  RequireOf(wrapper, model->LinkURL.empty() || IsWebLink(model->LinkURL), "link of http or https");

  // A button that sells is refused without its product. Others may have none, and the discounted
  // product may be absent in both cases.
  const ButtonProducts products = co_await GetStoreProductIfApplicable(store, button);
  RequireOf(wrapper, products.Product || !IsButtonIAP(button), "product in the store");
  model->StoreProduct = products.Product;
  model->DiscountedStoreProduct = products.DiscountProduct;
  const auto rewards = KinoaRewardsModel::Create(shop.ShopOrderedPurchasableChestModels(),
                                                 {AnalyticPlayerDataMovementSourceType::KinoaPopupOffer, message},
                                                 button.Resources, midRunShopCurrency);
  // The voucher tells what a run still has to deliver after payment. Its text must be written just
  // as KinoaEngineDelayedManager writes it when it searches the order book. If there were both a
  // pack and an amount, the amount would replace the pack.
  if (model->BoosterPackId) rewards->Voucher = {Voucher::Kind::BoosterPack, model->BoosterPackId->ToString()};
  if (midRunShopCurrency) rewards->Voucher = {Voucher::Kind::ShopTokens, std::to_string(*midRunShopCurrency)};
  model->KinoaRewardsModel = rewards;
}

// The first key wins if its picture is there. The result is null if neither has one.
Ref<const platform::Picture> EitherImage(const KinoaMessageWrapper& message, const char* key, const char* secondKey) {
  const Ref<const platform::Picture> image = message.ImageOrNone(key);
  return image ? image : message.ImageOrNone(secondKey);
}

}  // namespace

std::vector<ClientRewardData> KinoaOfferModel::Rewards() const {
  if (ButtonClickConfiguration == Click::WebLink) return {};
  return KinoaRewardsModel->GetRewards();
}

std::string KinoaOfferModel::ToString() const {
  return fmt::format("Kinoa Template {} {}", KinoaMessageWrapper->TemplateKey(), KinoaMessageWrapper->Message.Name);
}

Task<Ref<const CustomOneButtonOneImageTemplateModel>> CustomOneButtonOneImageTemplateModel::Create(
    IAPManager& store, const ShopContext& shop, Message message, std::optional<platform::DateTime> endTime,
    std::optional<std::int32_t> midRunShopCurrency) {
  // Must come before any picture is read, or those not yet loaded would count as absent.
  co_await message->LoadMissingImages();
  const OfferKeys keys = OneButtonKeysOf(message->TemplateKey());
  const auto model = platform::Make<CustomOneButtonOneImageTemplateModel>();
  model->KinoaMessageWrapper = message;
  model->EndTime = endTime;
  model->ButtonImage = message->ImageOrNone(keys.ButtonImage);
  // Set before ReadOffer, which makes the voucher from it. An id that can't be parsed leaves it
  // empty, and then there is no voucher for a pack.
  if (message->TemplateKey() == KinoaExternalConst::KinoaOneButtonOneImageWithBoosterKey)
    model->BoosterPackId = platform::Guid::Parse(message->TextOrEmpty(KinoaExternalConst::BoosterIdKey));
  try {
    // The key of the button's picture is required, but the picture itself may have failed to load.
    // The button then shows its own look.
    RequireOf(*message, message->Images().Contains(keys.ButtonImage), keys.ButtonImage);
    co_await ReadOffer(model, store, shop, keys.MainImage, keys.MainButton, midRunShopCurrency);
    co_return model;
  } catch (const std::exception& error) {
    // The error ends here. The half-filled model is dropped, and the caller gets null.
    CrashlyticsBridge::LogException(error);
  }
  co_return nullptr;
}

// Depends on the template alone, not on which texts the message has.
bool KinoaLocalizationTemplateModel::IsInApp() const {
  const std::string_view key = KinoaMessageWrapper->TemplateKey();
  return key == KinoaExternalConst::KinoaLocalizationInappTemplateKey ||
         key == KinoaExternalConst::LocalizationSpecialOfferKey;
}

Task<Ref<const KinoaLocalizationTemplateModel>> KinoaLocalizationTemplateModel::Create(
    IAPManager& store, const ShopContext& shop, Message message, std::optional<platform::DateTime> endTime) {
  using namespace KinoaExternalConst;
  co_await message->LoadMissingImages();
  const auto model = platform::Make<KinoaLocalizationTemplateModel>();
  model->KinoaMessageWrapper = message;
  model->EndTime = endTime;
  // Pictures of the button and the sticker may be under either of two keys. Neither is required
  // here, unlike the button's picture in the other template.
  model->ButtonImage = EitherImage(*message, LocalizationTemplate_ButtonImage, LocalizationTemplate_ButtonImageOpt2);
  model->StickerSprite =
      EitherImage(*message, LocalizationTemplate_StickerImg, LocalizationTemplate_StickerImg_Option_2);
  // A missing text becomes an empty one and doesn't prevent the offer. The popup hides some of its
  // labels when they are empty.
  model->MainTitleText = message->TextOrEmpty(LocalizationTemplate_MainTitle);
  model->SecondaryText = message->TextOrEmpty(LocalizationTemplate_SecondaryText);
  model->BottomText = message->TextOrEmpty(LocalizationTemplate_BottomText);
  model->DisclaimerText = message->TextOrEmpty(LocalizationTemplate_Disclaimer);
  model->StickerText = message->TextOrEmpty(LocalizationTemplate_StickerText);
  model->CTAText = message->TextOrEmpty(LocalizationTemplate_CTAText);
  try {
    // There is no amount, and BoosterPackId is never set here, so these offers carry no voucher.
    co_await ReadOffer(model, store, shop, LocalizationTemplate_BackgroundImage, LocalizationTemplate_MainCTA,
                       std::nullopt);
    co_return model;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  co_return nullptr;
}

}  // namespace client

/*
 * Builds the model of a special offer from one of two sources and draws it. The factory joins the
 * engine's current offer with its bundle asset, store product and player data, or it reads a live
 * operations message once that message's images have loaded. Both ways end in the same
 * SpecialOfferViewModel, so SpecialOfferGenericView::SetData needs no separate path for either. It
 * passes the rewards on to TwoLinesRewardView, which splits them over two rows and can later let
 * the tiles fly away. The countdown is the one part that keeps updating after SetData, through a
 * subscription that the view holds.
 */
#include "client/screens/offers/special_offer_view.h"

#include "client/analytics/events/data_movement.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/screens/offers/special_offer_data.h"
#include "client/state/liveops/message_helpers.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/liveops/rewards_model.h"
#include "client/state/shop/shop_context.h"
#include "client/state/store/catalogue.h"
#include "client/state/store/iap_manager.h"
#include "client/ui/rewards/reward_item_display.h"
#include "client/ui/states/optional_picture.h"
#include "client/ui/text/text.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/scene/node_extensions.h"
#include "client/utils/time/time_texts.h"
#include "platform/core/log.h"
#include "platform/scene/component_type.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"
#include "platform/ui/theme.h"

namespace client {

using namespace platform;
using OfferModelFactory = SpecialOfferViewModelFactory;

namespace {

// Returns a reference into config, so config must outlive the result. A placement without a case
// of its own gets the shop's look.
const SpecialOfferPlacementClientConfig& LookAt(SpecialOfferViewModel::Placement placement,
                                                const SpecialOfferClientConfig& config) {
  using enum SpecialOfferViewModel::Placement;
  if (placement == LobbyFloatingItem) return config.LobbyFloatingItemConfig;
  return placement == Popup ? config.PopupConfig : config.ShopConfig;
}

// An empty name stands for no picture, so the theme isn't searched for it.
Ref<const Picture> PictureCalled(const std::string& name) {
  return name.empty() ? nullptr : TheTheme().Pictures.Find(name);
}

}  // namespace

// Follows a chain of ids: the offer names the bundle, and the bundle's asset gives both the look
// and the id of the store product. The flag only decides whether a missing offer is reported; the
// result is nullopt either way.
auto OfferModelFactory::Create(SpecialOfferViewModel::Placement placement,
                               bool logErrorIfNoSpecialOfferFromEngine) const -> Model {
  const SpecialOfferData::Offer offer = _needs.SpecialOffer.CurrentSpecialOffer().Value();
  if (!offer) {
    if (logErrorIfNoSpecialOfferFromEngine)
      CrashlyticsBridge::LogException("Tried to fetch special offer with no special offer ID");
    return std::nullopt;
  }
  const PremiumBundleAsset& asset = *_needs.Resources.GetPremiumBundle(*offer->SpecialOfferId);
  const IAPManager::Product product = _needs.Store.GetExistingProduct(StoreIdOf(asset), /*logError=*/true);
  // The price text comes from the metadata, so a product without metadata can't be offered either.
  if (!product || !product->Metadata) return std::nullopt;

  const SpecialOfferPlacementClientConfig& look = LookAt(placement, asset.ClientConfig());
  // KinoaMessageWrapper stays empty, which makes IsKinoaOffer() false for this model. ShowRewards
  // keeps its default, so the rewards are listed.
  return SpecialOfferViewModel{.SaleName = asset.PlayerFacingName(),
                               .Image = PictureCalled(look.Image),
                               .SaleLogo = PictureCalled(asset.ClientConfig().GeneralLogo),
                               .SaleValue = look.SaleValue,
                               .Price = product->Metadata->PriceText,
                               .OldPrice = look.ShowOldPrice ? GetOldPrice(asset) : "",
                               .ShowTimeLeft = look.ShowTimeLeft,
                               .TimeLeft = _needs.SpecialOffer.TimeLeft(),
                               .ShowPurchaseLimitAmount = look.ShowPurchaseLimitAmount,
                               .AmountPurchased = offer->AmountPurchased,
                               .PurchaseLimit = offer->PurchaseLimit,
                               .Rewards = RewardsOf(*offer->SpecialOfferId),
                               .RegularPriceProduct = *product};
}

// The old price is the price text of a second store product, which the bundle's config names. If
// that product or its metadata is missing, the empty result hides the old price, and the offer
// itself still appears.
std::string OfferModelFactory::GetOldPrice(const PremiumBundleAsset& asset) const {
  const std::string& id = asset.ClientConfig().OldPriceId;
  const IAPManager::Product product = _needs.Store.GetExistingProduct(id, /*logError=*/true);
  if (product && product->Metadata) return product->Metadata->PriceText;
  Log::Error("Unable to show old price, product " + id + " not found");
  return "";
}

// Takes the rewards from the player's shop data, not from the bundle's asset. An unknown id is
// reported and gives an empty list, with which the offer still appears but both reward rows are
// hidden.
ClientRewards OfferModelFactory::RewardsOf(const Guid& bundleId) const {
  for (const engine::PremiumShopBundleDTO& bundle : _needs.PlayerData.PremiumShopDto().Value()->BundleDtos) {
    if (bundle.Id == bundleId) return Aggregate(ToClientRewards(bundle.Rewards, _needs.Resources));
  }
  CrashlyticsBridge::LogException("Bundle is null for " + bundleId.ToString());
  return {};
}

// Read throws when something it needs is missing. This wrapper logs the exception and turns it
// into nullopt, so callers only have to check for an absent model.
auto OfferModelFactory::Create(Ref<KinoaMessageWrapper> wrapper) -> Task<Model> {
  try {
    co_return co_await Read(std::move(wrapper));
  } catch (const CancelledException&) {
    // A cancellation goes on to the caller unreported. Keep this handler above the general one,
    // which could otherwise take the cancellation for a failed message.
    throw;
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error, "Unable to create special offer model from kinoa message");
  }
  co_return std::nullopt;
}

Task<SpecialOfferViewModel> OfferModelFactory::Read(Ref<KinoaMessageWrapper> wrapper) {
  using namespace KinoaExternalConst;
  // Must come before the images are read below, because the model takes the pictures as they are
  // at that moment.
  co_await wrapper->LoadMissingImages();
  // Decides three things: which button is the main one, whether the rewards are listed and whether
  // there is a sticker. Any key but the localized one is read as the template with one button and
  // one image.
  const bool isLocalized = wrapper->TemplateKey() == LocalizationSpecialOfferKey;
  const MessageButton& button = wrapper->Message.Data.value().Buttons.At(
      isLocalized ? LocalizationTemplate_MainCTA : SpecialOffer_OneButtonOneImage_MainButtonKey);
  SpecialOfferViewModel model{.SaleName = wrapper->TextOrEmpty("SpecialOffer_ObjectiveItem_NameKey"),
                              .Image = wrapper->Images().At("SpecialOffer_OfferArea_BackgroundKey"),
                              .TimeLeft = wrapper->ActiveTimer(),
                              .ShowRewards = isLocalized,
                              .KinoaMessageWrapper = wrapper};
  // The rewards belong to the main button's resources. The list is filled even if ShowRewards is
  // false, because that flag only affects what the view draws.
  model.KinoaRewardsModel = KinoaRewardsModel::Create(
      _needs.Shop.ShopOrderedPurchasableChestModels(),
      {AnalyticPlayerDataMovementSourceType::KinoaSpecialOffer, wrapper->Message}, button.Resources);
  model.Rewards = model.KinoaRewardsModel->GetRewards();
  if (isLocalized) {
    model.StickerLocalizedText = wrapper->Texts().At(LocalizationTemplate_StickerText);
    model.StickerImage = wrapper->ImageOrNone(LocalizationTemplate_StickerImg);
    // The second key is a fallback for a message that has no picture under the first.
    if (!model.StickerImage) model.StickerImage = wrapper->ImageOrNone(LocalizationTemplate_StickerImg_Option_2);
  }
  // The regular product is required, and the price shown is always its own. The discounted one is
  // only handed on in the model.
  const auto [product, discounted] = co_await GetStoreProductIfApplicable(_needs.Store, button);
  if (!product || !product->Metadata) throw Exception("The store has nothing to sell for " + wrapper->Message.Name);
  model.RegularPriceProduct = *product;
  model.DiscountedPriceProduct = discounted;
  model.Price = product->Metadata->PriceText;
  co_return model;
}

// Integer division decides the split: of 5 rewards, 5 / 2 = 2 go to the top and 3 to the bottom. A
// single reward goes to the bottom, and the top row is hidden.
void TwoLinesRewardView::SetData(std::span<const ClientRewardData> rewards) const {
  Fill(*_topRow, rewards.first(rewards.size() / 2));
  Fill(*_bottomRow, rewards.subspan(rewards.size() / 2));
}

void TwoLinesRewardView::Fill(Node& row, std::span<const ClientRewardData> rewards) const {
  // Removes the tiles of an earlier call, so that SetData can be repeated without piling them up.
  DestroyAllChildren(row);
  row.SetActive(!rewards.empty());
  _needs->RewardTiles.CreateRewardItems(rewards, row, {}, /*alreadySetInData=*/false);
}

// Collects the flights first and awaits them together, so the task ends when the last tile has
// arrived.
Task<> TwoLinesRewardView::FlyRewards(Node& holder) const {
  std::vector<Task<>> flights;
  for (const auto tile : GetNode().GetAllInChildren<RewardItemDisplay>())
    flights.push_back(tile->FlyAndDestroy({.HolderDuringFlight = holder}));
  return WhenAll(std::move(flights));
}

void TwoLinesRewardView::Describe(Description<TwoLinesRewardView>& type) {
  type.Members<&TwoLinesRewardView::_topRow, &TwoLinesRewardView::_bottomRow>();
}

Subscription ShowTimeLeftOn(Label& label, const SpecialOfferViewModel& model) {
  // Captures the label weakly and the flag by value, so the callback relies neither on the label
  // nor on the model staying alive.
  return model.TimeLeft.Subscribe(
      [label = Weak<Label>(label), isShown = model.ShowTimeLeft](std::optional<TimeSpan> left) {
        if (!label) return;
        // Needs both the flag and a time. If the flag is false, the label stays hidden whatever
        // time arrives.
        label->GetNode().SetActive(isShown && left);
        if (left) label->SetText(GetTimeSpanString(*left));
      });
}

// Sets or hides each element on every call, so nothing of an earlier model remains when the view
// is reused.
void SpecialOfferGenericView::SetData(const SpecialOfferViewModel& model) {
  ShowPicture(*_mainImage, model.Image);
  _name->SetText(model.SaleName);
  ShowPicture(*_saleLogo, model.SaleLogo);
  _priceText->SetText(model.Price);
  _oldPrice->GetNode().SetActive(!model.OldPrice.empty());
  _oldPrice->SetText(model.OldPrice);
  _valueContainer->SetActive(!model.SaleValue.empty());
  _valueText->SetText(model.SaleValue);
  // Replaces the subscription to the earlier model's time, so that only the present offer drives
  // the label.
  _timerDisposable = ShowTimeLeftOn(*_timerText, model);
  ShowPurchaseLimit(model);
  // The sticker's picture depends on its text: without a text, the picture is left out even if the
  // model has one.
  ShowPicture(*_stickerImage, model.StickerLocalizedText.empty() ? nullptr : model.StickerImage);
  _stickerText->SetText(model.StickerLocalizedText);
  // Passes an empty list instead of skipping the call, because that also clears old tiles and
  // hides both rows.
  _rewardsView->SetData(model.ShowRewards ? model.Rewards : ClientRewards());
}

void SpecialOfferGenericView::ShowPurchaseLimit(const SpecialOfferViewModel& model) const {
  // Comes before the early returns, so that neither of them leaves an old amount visible.
  _purchaseLimitText->GetNode().SetActive(model.ShowPurchaseLimitAmount && model.PurchaseLimit);
  if (!model.ShowPurchaseLimitAmount) return;
  if (!model.PurchaseLimit) return Log::Error("Unable to show PurchaseLimitAmount when amountAvailable is null");
  // The first number is what remains: with a limit of 3 and 1 purchased, the parameters are 2 and
  // 3.
  _purchaseLimitText->SetParams(*model.PurchaseLimit - model.AmountPurchased, *model.PurchaseLimit);
}

void SpecialOfferGenericView::Describe(Description<SpecialOfferGenericView>& type) {
  using Self = SpecialOfferGenericView;
  type.Members<&Self::_purchaseButton, &Self::_priceText, &Self::_oldPrice, &Self::_mainImage, &Self::_name,
               &Self::_saleLogo, &Self::_valueContainer, &Self::_valueText, &Self::_timerText,
               &Self::_purchaseLimitText, &Self::_rewardsView, &Self::_stickerImage, &Self::_stickerText>();
}

}  // namespace client

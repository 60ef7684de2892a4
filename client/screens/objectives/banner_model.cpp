#include "client/screens/objectives/banner_model.h"

#include <fmt/format.h>

#include "client/analytics/events/data_movement.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/rewards/client_rewards.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/liveops/rewards_model.h"
#include "client/state/quests/daily_bonus.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/season_pass_context.h"
#include "client/state/shop/shop_context.h"
#include "client/ui/text/currency.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "client/utils/time/time_texts.h"
#include "platform/drawing/picture.h"

namespace client {

using namespace platform;
using namespace KinoaExternalConst;

namespace {

// Shows the banner only while the amount isn't 0.
void ShowCount(ObjectiveBannerModel& model, const Observable<std::int32_t>& amount) {
  model.AmountText = amount.Select([](std::int32_t count) { return std::to_string(count); });
  model.IsClientVerified = amount.Select([](std::int32_t count) { return count > 0; });
}

void ShowCount(ObjectiveBannerModel& model, const Observable<std::optional<std::int32_t>>& amount) {
  ShowCount(model, amount.Select([](std::optional<std::int32_t> count) { return count.value_or(0); }));
}

void ShowAsOffer(ObjectiveBannerModel& model, const KinoaMessageWrapper& message, const char* imageKey) {
  model.BannerImage = message.ImageOrNone(imageKey);
  model.TimerText = message.ActiveTimer().Select([](std::optional<TimeSpan> left) {
    return left ? GetTimeSpanString(*left, {.HideZeroValues = true}) : std::string();
  });
}

}  // namespace

std::string ObjectiveBannerModel::GetRewardTextFromKinoa() const {
  if (!KinoaRewardsModel) return {};
  std::string text;
  for (const auto& [currency, amount] : KinoaRewardsModel->MetaGameResources) {
    if (amount > 0)
      text += fmt::format("{}{} ", amount, GetCurrencyIcon(*VisualResourceTypeOf(ToClientRewardType(currency))));
  }
  using enum VisualResourceType;
  constexpr std::array ChestsByRarity{CommonChest, RareChest, EpicChest, LegendaryChest};
  for (const auto& [chest, count] : KinoaRewardsModel->Chests) {
    const auto rarity = static_cast<std::size_t>(chest->FakeClientRarity());
    if (count > 0) text += fmt::format("{}{} ", count, GetChestIcon(ChestsByRarity.at(rarity)));
  }
  return text;
}

auto ObjectiveBannerModelFactory::Create(const Message& message) const -> Model {
  using enum ObjectiveBannerType;
  const std::string_view key = message->TemplateKey();
  if (key == KinoaObjectiveItemTemplateKey) return CreateOfObjectiveItem(message);
  if (key == LocalizationSpecialOfferKey || key == KinoaSpecialOfferKey)
    return Create(SpecialOffer, message, SpecialOffer_ObjectiveItem_TextKey);
  if (key == ObjectiveToPopupKey) return Create(ObjectiveToPopUpOffer, message);
  if (key == RollingOfferKey) return Create(RollingOffer, message);
  if (key == KinoaProgressionTemplateKey) return Create(ProgressionsTemplate, message);
  return nullptr;
}

auto ObjectiveBannerModelFactory::CreateOfObjectiveItem(const Message& message) const -> Model {
  if (const std::string* const kind = message->Texts().Find(KinoaObjectiveItemKey))
    return Create(ObjectiveBannerTypeOf(*kind).value_or(ObjectiveBannerType::Message), message, ObjectiveItemTextKey);
  CrashlyticsBridge::LogException(
      fmt::format("ObjectiveBannerModel.TryCreate: KinoaObjectiveItemKey is null. Message: {}, TemplateKey: {}",
                  message->Uuid(), message->TemplateKey()));
  return nullptr;
}

auto ObjectiveBannerModelFactory::Create(ObjectiveBannerType type, const Message& message,
                                         const char* descriptionKey) const -> Model {
  using Kind = ObjectiveBannerType;
  const Model model = Make<ObjectiveBannerModel>(type);
  model->KinoaMessageWrapper = message;
  switch (type) {
    case Kind::SeasonPass:
      ShowCount(*model, _needs.SeasonPass.ClaimableCount());
      return model;
    case Kind::UpgradePermaItems:
      ShowCount(*model, _needs.Equipment.TotalUpgradeableEquipmentAmount());
      return model;
    case Kind::Quests:
      ShowCount(*model, _needs.Quests.ClaimableRewardAmount());
      return model;
    case Kind::ClaimableChestsInShop:
      ShowCount(*model, _needs.Shop.TotalClaimableChestsAmount());
      return model;
    case Kind::DailyGift:
      ShowCount(*model, _needs.DailyBonus.ClaimAmount());
      return model;
    case Kind::HourlyGift:
      ShowCount(*model, _needs.Shop.HourlyGiftsAmount());
      return model;
    case Kind::Evolve:
      model->IsClientVerified = ReactiveProperty(false);
      return model;
    case Kind::RewardVideoGift:
      model->IsClientVerified = _needs.Ads.ObserveReady(AdsManager::ObjectiveCenterRewardVideoPlacement);
      [[fallthrough]];
    case Kind::Message:
      model->KinoaRewardsModel = PrizeOf(*message);
      break;
    case Kind::SpecialOffer:
      ShowAsOffer(*model, *message, SpecialOffer_ObjectiveItem_ImageKey);
      model->StickerImage = message->ImageOrNone(SpecialOffer_Objective_Sticker_Item_ImageKey);
      model->StickerText = message->TextOrEmpty(SpecialOffer_Objective_Sticker_Item_TextKey);
      break;
    case Kind::ObjectiveToPopUpOffer:
      ShowAsOffer(*model, *message, ObjectiveToPopup_ObjectiveItem_ImageKey);
      break;
    case Kind::RollingOffer:
      ShowAsOffer(*model, *message, RollingOffer_ObjectiveItem_BackgroundImageKey);
      break;
    case Kind::ProgressionsTemplate:
      ShowAsOffer(*model, *message, "ObjectiveItemImage");
      break;
    default:
      throw Exception("ObjectiveBannerModel.TryCreate: ObjectiveBannerType not implemented: " + ToString(type));
  }
  model->DescriptionText = message->TextOrEmpty(descriptionKey);
  return model;
}

Ref<const KinoaRewardsModel> ObjectiveBannerModelFactory::PrizeOf(const KinoaMessageWrapper& message) const {
  const MessageButton* const prize = message.Message.Data->Buttons.Find(KinoaObjectiveItemPrizeKey);
  return KinoaRewardsModel::Create(_needs.Shop.ShopOrderedPurchasableChestModels(),
                                   {AnalyticPlayerDataMovementSourceType::KinoaObjectiveBanner, message.Message},
                                   prize ? prize->Resources : std::vector<MessageResource>());
}

}  // namespace client

/*
 * Prepares what a player without spins can be offered to continue the run. GameOverData::Create
 * collects the engine's terms and the messages of live operations, and GetRewards turns an engine
 * reward into a list for display. KinoaReviveOfferViewModel::Create checks one message against the
 * store and gives either a complete offer or nothing.
 */
#include "client/screens/revive/game_over_data.h"

#include "client/analytics/events/data_movement.h"
#include "client/state/liveops/keys.h"
#include "client/state/liveops/message_helpers.h"
#include "client/state/liveops/message_wrapper.h"
#include "client/state/shop/shop_context.h"
#include "client/utils/logs/crashlytics_bridge.h"

namespace client {
namespace {

// A message without data throws here, so the call belongs inside the try block of Create.
const platform::MessageButton& ReviveButtonOf(const KinoaMessageWrapper& message) {
  return message.Message.Data.value().Buttons.At(KinoaExternalConst::ReviveOfferButtonKey);
}

}  // namespace

GameOverData GameOverData::Create(const std::optional<engine::ReviveData>& reviveDto,
                                  std::vector<IKinoaMessagesController::Message> reviveOffers) {
  // The default result has no price in gems, so HasAnyRevive returns false.
  if (!reviveDto) return {};
  // The values follow the order of the fields in GameOverData, so reordering those fields changes
  // their meaning here.
  return {reviveDto->GemPrice, reviveDto->ReviveRewardData, reviveDto->IsAdReviveAvailable,
          reviveDto->ReviveRewardDataFromAd, std::move(reviveOffers)};
}

ClientRewards GetRewards(const engine::ReviveRewardData& data) {
  ClientRewards rewards;
  if (data.AmountOfSpins >= 1) {
    rewards.push_back({ClientRewardType::SpinToken, data.AmountOfSpins});
  } else {
    // Only reported: the picker and the resources are still added, and the list is returned
    // without spins.
    CrashlyticsBridge::LogException(" ReviveOfferViewModel: No spins to present, not suppose to happen");
  }
  if (data.GuaranteedRarityType) {
    rewards.push_back(
        {.ClientRewardType = ClientRewardType::GuaranteedPicker, .Amount = 1, .Rarity = data.GuaranteedRarityType});
  }
  for (const auto& [resource, amount] : data.ResourcesToAdd) rewards.push_back({ToClientRewardType(resource), amount});
  return rewards;
}

platform::Task<std::optional<KinoaReviveOfferViewModel>> KinoaReviveOfferViewModel::Create(
    IAPManager& store, const ShopContext& shop, IKinoaMessagesController::Message message) {
  // Any standard exception, including the one thrown below, is logged and becomes an empty result,
  // so a faulty message doesn't disturb its caller.
  try {
    const auto rewards = client::KinoaRewardsModel::Create(
        shop.ShopOrderedPurchasableChestModels(),
        {AnalyticPlayerDataMovementSourceType::KinoaReviveOffer, message->Message}, ReviveButtonOf(*message).Resources);
    const ButtonProducts products = co_await GetStoreProductIfApplicable(store, ReviveButtonOf(*message));
    // An absent number of spins counts as 0 and makes the offer faulty, just as a missing product
    // does.
    if (!products.Product || rewards->SpinsAmount.value_or(0) < 1) {
      throw platform::Exception("The revive offer " + message->Message.Name + " lacks a product or spins");
    }
    // Set before the rewards go into the result, so that whoever receives the offer finds the
    // voucher in place.
    rewards->Voucher = rewards->ToReviveVoucher();
    co_return KinoaReviveOfferViewModel{
        {products.Product->Metadata.value().PriceText, rewards->GetRewards()}, *products.Product, rewards};
  } catch (const std::exception& error) {
    CrashlyticsBridge::LogException(error);
  }
  co_return std::nullopt;
}

}  // namespace client

// Single relics in the shop. Each offer is sold once. Once a day the player can ask for other relics.
#include "engine/api/command_utils.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/config/shop/relic_shop.h"
#include "engine/dto/game_dto.h"
#include "engine/logic/run/game_dto_factory.h"
#include "engine/meta/equipment/individual_equipment_shop_service.h"
#include "engine/model/player/player.h"
#include "engine/model/rewards/reward_dto.h"

namespace engine {

using platform::Make;
using platform::Ref;

namespace {

// The player's flag decides whether the offers may be replaced. It is only set here, never
// cleared, so further requests are refused until something else clears it.
Ref<RefreshIndividualEquipmentsInShopResponse> ForceRefreshEquipmentsInShop(
    IGameContainer& container, Player& player, const RefreshIndividualEquipmentsInShopRequest&) {
  // std::exchange returns the old flag and sets it in one step: the first request reads false and
  // goes on, the second reads true and is refused.
  if (std::exchange(player.PremiumShopData.DidForceIndividualEquipmentsRefresh, true)) {
    return Refusal<RefreshIndividualEquipmentsInShopResponse>();
  }
  container.GetInstance<IndividualEquipmentShopService>().ForceRefreshEquipmentsInShop(player);
  return Make<RefreshIndividualEquipmentsInShopResponse>();
}

// An id that is not among the current offers is refused before a price is worked out. After the
// payment no step refuses any more.
Reply<BuyEquipmentResponse> BuyIndividualEquipments(IGameContainer& container, Player& player,
                                                    const BuyEquipmentRequest& request) {
  const platform::Guid& id = request.EquipmentId;
  PlayerPremiumShopData& shop = player.PremiumShopData;
  if (!shop.IndividualEquipments.Contains(id)) co_return Refusal<BuyEquipmentResponse>();

  const auto& content = container.GetInstance<GameMetadataController>();
  const auto& terms = content.GameConfig().PremiumShopConfig->RelicShopConfig->DirectPurchaseConfig;
  const RelicsUpgradeConfig& upgrades = *content.GameConfig().RelicsUpgradeConfig;
  const RelicEntityMetadata& relic = *content.GetRelicById(id);
  // Null if the player does not have this relic yet. That is no reason to refuse: the price and
  // the number of replicas are both worked out with the null.
  const PlayerRelicData* const owned = player.RelicData.Relics.Find(id);
  if (!player.Resources.TryToConsume(MetaGameResourceType::HardCurrency, terms.GetPrice(owned, relic, upgrades))) {
    co_return Refusal<BuyEquipmentResponse>(ResponseResultType::NotEnoughCurrency);
  }
  // Once the id has left the offers, the check at the top refuses a second purchase of it.
  shop.IndividualEquipments.Remove(id);
  shop.BoughtIndividualEquipments.Add(id);

  const GameContext context = ContextOfLastRun(container, player);
  // The amount is worked out before the reward is given, so it rests on the same state of the
  // relic as the price that was paid.
  const auto replicas = Make<ExtendedRewardDTO<RelicInstanceRewardData>>(
      RewardType::Relic, terms.GetReplicasAmount(owned, relic, upgrades), RelicInstanceRewardData{id});
  // The amount was fixed by the purchase terms, so it is given without a multiplier.
  container.GetInstance<IRewardLogicController>().GiveRewardsToPlayer(context, {replicas}, /*shouldMultiply=*/false);

  const auto response = Make<BuyEquipmentResponse>();
  // Comes after the reward, so that the reply includes the new replicas.
  response->GameDto = co_await container.GetInstance<GameDtoFactory>().Create(context);
  co_return response;
}

}  // namespace

Reply<RefreshIndividualEquipmentsInShopResponse> GameApi::RefreshIndividualEquipmentsInShop(
    RefreshIndividualEquipmentsInShopRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, ForceRefreshEquipmentsInShop, SyncRemotely::Yes);
}

Reply<BuyEquipmentResponse> GameApi::BuyIndividualEquipment(BuyEquipmentRequest request) {
  return NonGameCommandWrapper(_gameContainer, request, BuyIndividualEquipments, SyncRemotely::Yes);
}

}  // namespace engine

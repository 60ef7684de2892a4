// The ways to continue a run that has no spins left.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/integration/rewards/client_rewards.h"
#include "client/state/liveops/contracts.h"
#include "client/state/liveops/rewards_model.h"
#include "engine/model/run/input_states.h"

namespace client {

class IAPManager;
class ShopContext;

enum class GameOverInputResultType : std::int32_t {
  AdWatched,
  PayWithGemsRequest,
  GameOverRequest,
  BoughtReviveSpecialOffer
};

struct GameOverData {
  // If the engine doesn't allow a revive, the offers of live operations are ignored, too.
  static GameOverData Create(const std::optional<engine::ReviveData>& reviveDto,
                             std::vector<IKinoaMessagesController::Message> reviveOffers);

  bool HasAnyRevive() const { return GemsRevivedCost.has_value(); }

  std::optional<std::int32_t> GemsRevivedCost = {};
  engine::ReviveRewardData ReviveOfferFromHardCurrency = {};
  bool AllowAds = false;
  engine::ReviveRewardData ReviveOfferFromAds = {};
  // Those of live operations. The first that isn't faulty is shown.
  std::vector<IKinoaMessagesController::Message> ReviveOfferFromKinoa = {};
};

// The spins, the picker and the currencies of a revive. If it has no spins, that is reported.
ClientRewards GetRewards(const engine::ReviveRewardData& data);

struct ReviveOfferViewModel {
  std::string Price;
  ClientRewards Rewards;
};

// A revive that the store sells.
struct KinoaReviveOfferViewModel : ReviveOfferViewModel {
  // If the message sells nothing or gives no spins, reports that and returns nothing.
  static platform::Task<std::optional<KinoaReviveOfferViewModel>> Create(IAPManager& store, const ShopContext& shop,
                                                                         IKinoaMessagesController::Message message);

  platform::StoreProduct StoreProduct;
  IKinoaController::Rewards KinoaRewardsModel;
};

}  // namespace client

// The ways in which a run that is out of spins may go on.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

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
  // Where the engine allows no revive, an offer of live operations counts for nothing either.
  static GameOverData Create(const std::optional<engine::ReviveData>& reviveDto,
                             IKinoaMessagesController::Message reviveOffer);

  bool HasAnyRevive() const { return GemsRevivedCost.has_value(); }

  std::optional<std::int32_t> GemsRevivedCost = {};
  engine::ReviveRewardData ReviveOfferFromHardCurrency = {};
  bool AllowAds = false;
  engine::ReviveRewardData ReviveOfferFromAds = {};
  IKinoaMessagesController::Message ReviveOfferFromKinoa = {};
};

// Spins, a picker, currencies. A revive without spins is reported.
ClientRewards GetRewards(const engine::ReviveRewardData& data);

struct ReviveOfferViewModel {
  std::string Price;
  ClientRewards Rewards;
};

// A revive that is sold in the store.
struct KinoaReviveOfferViewModel : ReviveOfferViewModel {
  // Empty, and reported, for a message that sells nothing or gives no spins.
  static platform::Task<std::optional<KinoaReviveOfferViewModel>> Create(IAPManager& store, const ShopContext& shop,
                                                                         IKinoaMessagesController::Message message);

  platform::StoreProduct StoreProduct;
  IKinoaController::Rewards KinoaRewardsModel;
};

}  // namespace client

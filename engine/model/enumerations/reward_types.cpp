/*
 * Maps currencies to the rewards that pay them out and sorts rewards into those for the meta game
 * and those for a run.
 */
#include "engine/model/enumerations/reward_types.h"

#include "platform/core/exception.h"

namespace engine {

RewardType ToRewardType(MetaGameResourceType type) {
  switch (type) {
    case MetaGameResourceType::HardCurrency:
      return RewardType::HardCurrency;
    case MetaGameResourceType::SoftCurrency:
      return RewardType::SoftCurrency;
  }
  // Reached by a value without a case, such as a number cast to the enum.
  throw platform::ArgumentException("missing mapping from type: " + platform::ToString(type), "type");
}

bool IsMetaReward(RewardType type) {
  switch (type) {
    case RewardType::SoftCurrency:
    case RewardType::HardCurrency:
    case RewardType::RelicChest:
    case RewardType::Relic:
    case RewardType::SeasonPassCurrency:
    case RewardType::InGameResourceGainBooster:
    case RewardType::PiggyBankCurrency:
      return true;
    // EntityPick and the two rewards that remove ads end here. The latter are not in-game rewards
    // either, so the two tests don't complement each other.
    default:
      return false;
  }
}

bool IsInGameReward(RewardType type) { return type == RewardType::EntityPick; }

}  // namespace engine

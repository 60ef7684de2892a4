/*
 * Works out what a player gained or lost by reading the same amount from two snapshots and
 * subtracting. GuessReward goes through the named values of ClientRewardType, and AmountHeld maps
 * each to a field of the player or of the run, or to nothing if the type can't be compared. A type
 * is reported only if both snapshots give an amount and the two differ: 120 before and 90 after
 * become -30.
 */
#include "client/integration/bridge/reward_guesser.h"

#include "engine/dto/game_dto.h"
#include "engine/dto/player_dto.h"

namespace client {

namespace {

// The amount that the player has. Absent if this type has no simple amount, or if it needs the run and there is none.
std::optional<std::int64_t> AmountHeld(ClientRewardType type, const engine::PlayerDTO& player,
                                       platform::Ptr<const engine::GameDTO> game) {
  // Takes a pointer to a member of the run's inventory, so that the check for an absent run stands
  // in one place.
  const auto inRun = [&](std::int32_t engine::InventoryDTO::* tokens) {
    return game ? std::optional<std::int64_t>(game->Inventory.*tokens) : std::nullopt;
  };
  switch (type) {
    using enum ClientRewardType;
    case HardCurrency:
      return player.Resources.Resources.At(engine::MetaGameResourceType::HardCurrency);
    case SoftCurrency:
      return player.Resources.Resources.At(engine::MetaGameResourceType::SoftCurrency);
    case SeasonPassCurrency:
      // Without a season pass this is 0 and not absent, so a pass that appears between the
      // snapshots counts as a gain of its whole amount.
      return player.SeasonPass ? player.SeasonPass->CurrentSeasonPassCurrencyAmount : 0;
    case PiggyBankCurrency:
      return player.PremiumShopDTO.PiggyBank ? player.PremiumShopDTO.PiggyBank->CurrentAmount : 0;
    case Experience:
      return player.Progress.PlayerXpData.Xp;
    case MidRunShopCurrency:
      return inRun(&engine::InventoryDTO::InGameCurrency);
    case RemoveToken:
      return inRun(&engine::InventoryDTO::RemoveTokens);
    case RerollToken:
      return inRun(&engine::InventoryDTO::RerollTokens);
    default:
      // Types that have no case above end here and never appear in the result.
      return std::nullopt;
  }
}

}  // namespace

std::vector<ClientRewardData> GuessReward(platform::Ptr<const engine::PlayerDTO> playerBefore,
                                          platform::Ptr<const engine::PlayerDTO> playerAfter,
                                          platform::Ptr<const engine::GameDTO> gameBefore,
                                          platform::Ptr<const engine::GameDTO> gameAfter) {
  if (!playerBefore || !playerAfter || !gameBefore) return {};
  std::vector<ClientRewardData> rewards;
  for (const auto& type : platform::NamedValues<ClientRewardType>()) {
    const auto before = AmountHeld(type.Value, *playerBefore, gameBefore);
    const auto after = AmountHeld(type.Value, *playerAfter, gameAfter);
    if (before && after && *before != *after) rewards.push_back({type.Value, *after - *before});
  }
  return rewards;
}

}  // namespace client

/*
 * Gives a list of rewards one by one. Each is multiplied if it qualifies, then passed by its type
 * to the function that changes the player's save or, for an entity pick, the input queue of the
 * run. A reward with the wrong extended data, or whose target is not available, is logged and
 * skipped, and the ones after it are still given. One signal for the whole list follows at the
 * end.
 */
#include "engine/meta/rewards/reward_logic_controller.h"

#include <fmt/format.h>

#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/rewards/reward_booster.h"
#include "engine/config/shop/premium_shop.h"
#include "engine/contracts/entity_picks.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/math_utils.h"
#include "engine/foundations/signals.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/player/player.h"
#include "engine/model/rewards/reward_dto.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"
#include "platform/core/type_name.h"

namespace engine {

namespace {

// Returns null if the reward doesn't carry a `T`. The pointer leads into the reward itself, so it
// must not be kept longer than the reward.
template <class T>
platform::Ptr<const T> ExtendedDataOf(const IConcreteRewardData& reward) {
  const auto extended = platform::As<const ExtendedRewardDTO<T>>(reward);
  return extended ? &extended->ExtendedData : nullptr;
}

// The limits are shifted by the balance and compared in 64 bits, so the sum always fits. With a
// balance of 2147483000 and an amount of 1000, the amount is cut to 647 and the result is
// 2147483647.
std::int32_t SaturatedSum(std::int32_t balance, std::int64_t amount) {
  using Limits = std::numeric_limits<std::int32_t>;
  return static_cast<std::int32_t>(
      balance + Clamp(amount, std::int64_t{Limits::min()} - balance, std::int64_t{Limits::max()} - balance));
}

// If the player cannot pay a negative amount, nothing is taken.
void ChangeBalance(Player& player, MetaGameResourceType currency, std::int64_t amount) {
  // The sign is turned for the second call, so an amount of -50 becomes a request to consume 50.
  if (!player.Resources.TryToAdd(currency, amount)) player.Resources.TryToConsume(currency, -amount);
}

}  // namespace

void RewardLogicController::GiveRewardsToPlayer(const IGameContext& context, const ConcreteRewards& rewards,
                                                bool shouldMultiply) {
  const auto& multiplied = _content.GameConfig().InGameBoosterConfig->RewardToMultiply;
  for (const auto& reward : rewards) {
    if (shouldMultiply && context.Game() && multiplied.Contains(reward->Type())) {
      // This changes the reward itself and not a copy, so the signal below and the caller's list
      // hold the multiplied amount.
      reward->MultiplyRewardAmount(context.Game()->GameSessionData.RewardsMultiplier);
    }
    GiveReward(context, *reward);
  }
  // Sent after the loop, so that receivers find the save with the whole list already handled.
  _signals.SendSignal(NewRewardWasAddedSignal{context, rewards});
}

void RewardLogicController::GiveReward(const IGameContext& context, const IConcreteRewardData& reward) {
  Player& player = *context.Player();
  // Each case returns, so the log after the switch is reached only by a type that has no case
  // here.
  switch (reward.Type()) {
    case RewardType::HardCurrency:
      return ChangeBalance(player, MetaGameResourceType::HardCurrency, reward.Amount());
    case RewardType::SoftCurrency:
      return ChangeBalance(player, MetaGameResourceType::SoftCurrency, reward.Amount());
    case RewardType::EntityPick:
      return QueuePicker(context, reward);
    case RewardType::RelicChest:
      return GiveChests(player, reward);
    case RewardType::Relic:
      return GiveRelic(player, reward);
    case RewardType::SeasonPassCurrency:
      return GiveSeasonPassCurrency(player, reward.Amount());
    case RewardType::InGameResourceGainBooster:
      return ExtendBooster(player, reward);
    case RewardType::PiggyBankCurrency:
      return FillPiggyBank(player, reward.Amount());
    case RewardType::RemoveInterstitialAds:
      return RemoveAds(player.PremiumShopData.DidRemoveInterstitialAds, "remove interstitial ads");
    case RewardType::RemoveRewardAds:
      return RemoveAds(player.PremiumShopData.DidRemoveRewardAds, "\"remove reward ads\"");
  }
  LogError(fmt::format("type: {} doesn't have a reward logic", platform::ToString(reward.Type())));
}

void RewardLogicController::QueuePicker(const IGameContext& context, const IConcreteRewardData& reward) {
  const auto picker = ExtendedDataOf<platform::Ref<const EntityPickEventMetadata>>(reward);
  if (!picker) {
    return LogError(
        "EntityPick reward: Received event of type EntityPick, while expecting a extended reward with entity pick "
        "metadata");
  }
  if (!context.Game()) return LogError("tried to give an entity pick outside of a run");
  // Nothing is added to the save here. The pick joins the queue without priority over the input
  // states that already wait.
  context.Game()->InputQueue.AddNewInputState(_pickers.Create(context, *picker), /*isFirst=*/false);
}

void RewardLogicController::GiveChests(Player& player, const IConcreteRewardData& reward) {
  const auto chestId = ExtendedDataOf<platform::Guid>(reward);
  if (!chestId) {
    return LogError(
        "chest reward: Received event of type RelicChest, while expecting a extended reward with RarityType");
  }
  // The id in the extended data selects the counter, so chests with different ids are counted
  // apart.
  std::int64_t& chests = player.PremiumShopData.ChestAmountByType[*chestId];
  chests = SafeLongAddition(chests, reward.Amount());
}

void RewardLogicController::GiveRelic(Player& player, const IConcreteRewardData& reward) {
  const auto relic = ExtendedDataOf<RelicInstanceRewardData>(reward);
  if (!relic) {
    return LogError(fmt::format("Received event of type {}, while expecting a EquipmentRewardData",
                                platform::ShortTypeName(typeid(reward))));
  }
  // `TryAdd` leaves a relic that the player already owns as it is. Either way the entry exists
  // afterwards, which `At` relies on, and the amount goes to its replicas.
  player.RelicData.Relics.TryAdd(relic->TypeId, {.TypeId = relic->TypeId});
  std::int64_t& replicas = player.RelicData.Relics.At(relic->TypeId).ReplicasAmount;
  replicas = SafeLongAddition(replicas, reward.Amount());
}

void RewardLogicController::GiveSeasonPassCurrency(Player& player, std::int64_t amount) {
  if (!player.SeasonPass) return LogError("tried to give season pass rewards while season pass is locked for player");
  player.SeasonPass->SeasonPassCurrencyAmount = SaturatedSum(player.SeasonPass->SeasonPassCurrencyAmount, amount);
}

void RewardLogicController::ExtendBooster(Player& player, const IConcreteRewardData& reward) {
  const auto duration = ExtendedDataOf<platform::TimeSpan>(reward);
  if (!duration) {
    return LogError(
        "ProgressionBooster reward: Received event of type InGameResourceGainBooster, while expecting a extended "
        "reward with TimeSpan");
  }
  // If the old booster has ended, the new one starts now.
  const platform::DateTime now = _time.GetCurrentUtcDateTime();
  auto& until = player.BoostersData.HasInGameRewardBoosterUntil;
  // Remaining time is kept: with 30 minutes left, a reward of 60 minutes ends 90 minutes from now.
  // If no end is stored, `value_or` supplies the current time and the booster ends after 60
  // minutes.
  until = std::max(until.value_or(now), now) + *duration;
}

void RewardLogicController::FillPiggyBank(Player& player, std::int64_t amount) {
  auto& piggyBank = player.PremiumShopData.PiggyBank.PiggyBankInstance;
  if (!piggyBank) return LogError("tried to give piggy bank currency while piggy bank is inactive");
  // The sum is saturated before it is compared with the limit, so it cannot overflow first. With
  // 90 saved, a limit of 100 and an amount of 25, the result is 100.
  piggyBank->CurrentAmount =
      std::min(SaturatedSum(piggyBank->CurrentAmount, amount), _content.GameConfig().PiggyBankConfig->SavingLimit);
}

void RewardLogicController::RemoveAds(bool& areRemoved, std::string_view name) {
  // A duplicate is logged but does no harm, because the flag is simply set again.
  if (areRemoved) LogError(fmt::format("tried to give {} reward while player already has it", name));
  areRemoved = true;
}

void RewardLogicController::LogError(std::string_view message) { _debug.Log(message, DebugMessageType::Error); }

}  // namespace engine

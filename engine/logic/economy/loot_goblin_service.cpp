/*
 * Decides at random whether an eligible run gets a goblin, and records its reward and instance id
 * in the run and the time of its appearance in the player. After each spin it uses that record to
 * see whether the goblin is still in the inventory once no spins are left, and if so extends the
 * input queue. The two halves share no state but this record, so the second does nothing in a run
 * without a goblin.
 */
#include "engine/logic/economy/loot_goblin_service.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/config/worlds/world.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/time_utils.h"
#include "engine/logic/spin/entity_factory.h"
#include "engine/model/board/entity_decorator.h"
#include "engine/model/notifications/run.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "engine/model/run/input_states.h"

namespace engine {

using platform::DateTime;
using platform::TimeSpan;

void LootGoblinService::TryAddLootGoblin(const IGameContext& context) {
  Game& game = *context.Game();
  if (game.IsEventGame(_content)) return;
  const LootGoblinConfig& config = _configProvider.GetConfig(*context.Player());
  // The chance is drawn only for eligible runs, so the others use up no random number here.
  if (!IsEligibleForLootGoblin(context, config) || !_random.Chance01(config.ChanceToAppear)) return;

  const platform::Guid id = config.LootGoblinId->Get(context);
  const auto goblin = _entityFactory.Create(context, SymbolMetadataReferences(id));
  if (!goblin) {
    _debug.Log("Failed to create loot goblin with id " + id.ToString(), DebugMessageType::Error);
    return;
  }
  game.LootGoblinData = {config.CapturingReward->CreateConcreteRewards(context), id, goblin->InstanceId()};

  Player& player = *context.Player();
  // Set only once the goblin exists, so a failed creation doesn't start the waiting time until the
  // next one.
  player.LootGoblinData.LastAppearanceTimeUtc = _timeUtils.GetCurrentUtcDateTime();
  _notifications.Add(platform::Make<LootGoblinAppearedNotification>(goblin->TypeId(), goblin->InstanceId()));
  // A player's personal settings are used for one goblin only.
  player.PersonalConfigOverrides.LootGoblinRemoteConfigUri.reset();
}

bool LootGoblinService::IsEligibleForLootGoblin(const IGameContext& context, const LootGoblinConfig& config) const {
  const Player& player = *context.Player();
  if (!_lockers.IsUnlocked(config.ContentLocker, player)) return false;

  const DateTime now = _timeUtils.GetCurrentUtcDateTime();
  const DateTime created = DateTime::UnixEpoch() + TimeSpan::FromSeconds(static_cast<double>(player.CreationTime));
  // A player who is exactly old enough passes: with a minimum of 24 hours, 23:59 is too early and
  // 24:00 is not. The time between appearances works the same way, but is skipped for a player who
  // has had no goblin yet.
  if (now - created < config.MinimalTimeSincePlayerCreation) return false;
  const std::optional<DateTime>& lastAppearance = player.LootGoblinData.LastAppearanceTimeUtc;
  if (lastAppearance && now - *lastAppearance < config.MinimalTimeBetweenAppearances) return false;

  const Game& game = *context.Game();
  if (game.StageData.StageMetaDataIndex < config.MinimalStageIndexToAppear->Get(context)) return false;
  // The inventory can have empty slots, so only the filled ones are counted.
  const auto symbolCount =
      std::ranges::count_if(game.Inventory.Symbols(), [](const auto& slot) { return static_cast<bool>(slot); });
  if (symbolCount < config.MinimalAmountOfSymbolsInInInventoryToAppear->Get(context)) return false;
  if (GetStageMetadata(context)->GetModifiedSpinAmount(context) <
      config.MinimalAmountOfSpinsInStageToAppear->Get(context))
    return false;

  // A goblin still in the inventory keeps a second one from joining it.
  for (const Symbol& symbol : game.Inventory.GetSymbols()) {
    if (symbol.TypeId() == config.LootGoblinId->Get(context)) return false;
  }
  return true;
}

void LootGoblinService::TryAddLootGoblinEscapingInputState(const IGameContext& context) const {
  Game& game = *context.Game();
  if (game.StageData.RemainingStageSpins != 0 || !game.LootGoblinData) return;
  // Looks for that very instance and not for its type. Whatever has removed it from the inventory
  // counts as catching it.
  const bool wasCaught = !game.Inventory.GetEntityByInstanceId(game.LootGoblinData->LootGoblinInstanceId);
  if (wasCaught) return;

  const LootGoblinConfig& config = _configProvider.GetConfig(*context.Player());
  game.InputQueue.ExtendCurrentInputState(LootGoblinEscapingInputState::TryCreateLootGoblinEscapingInputState(
      game, config.ExtendStageBundleId, config.AmountOfSpinsToAdd->Get(context)));
}

}  // namespace engine

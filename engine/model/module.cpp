#include "engine/module.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/entity.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/notifications/account.h"
#include "engine/model/notifications/equipment.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/notifications/run.h"
#include "engine/model/notifications/tournament.h"
#include "engine/model/player/player.h"
#include "engine/model/rewards/reward_dto.h"
#include "engine/model/run/game.h"
#include "platform/description.h"

namespace engine {

void RegisterModelTypes() {
  // Entities
  platform::RegisterTypes<Symbol, Relic, SymbolMetadataReferences, RelicMetadataReferences,
                          EntityGameComponentController, IdentifierWildCardComponent>();
  // Rewards
  platform::RegisterTypes<RewardDTO, ExtendedRewardDTO<platform::Guid>, ExtendedRewardDTO<platform::TimeSpan>,
                          ExtendedRewardDTO<RelicInstanceRewardData>>();
  // The run
  platform::RegisterTypes<Game>();
  // The player
  platform::RegisterTypes<Player, PlaceholderQuestState, ActiveQuestState, ClaimableQuestState, ClaimedQuestState>();
  // Notifications that wait to be claimed
  platform::RegisterTypes<HeroLevelUpNotification, SeasonPassEndedNotification, FacebookLoginRewardsNotification,
                          UnclaimedTournamentRewardsNotification>();
  // Notifications that wait for the next answer
  platform::RegisterTypes<
      EntityUnlockedNotification, QuestCompletedNotification, QuestProgressNotification, QuestsRefreshedNotification,
      AchievementCompletedNotification, RefreshStateNotification, NewStageStartedNotification,
      LootGoblinAppearedNotification, LootGoblinCaughtNotification, FirstPermaItemChestOpened, NewFreeChestNotification,
      NewIndividualEquipmentsAvailableInShopNotification, PermaItemCompensationNotification,
      MigrationFromPlayerV5EquipmentCompensationNotification, MigrationFromPlayerV6EndlessWorldUpdate,
      SyncedWithServerNotification, OutOfSyncNotification>();
}

}  // namespace engine

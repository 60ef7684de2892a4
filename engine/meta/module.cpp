// Registers the services for progress between runs, and the order in which they receive signals.
#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/contracts/entity_picks.h"
#include "engine/contracts/relic_picks.h"
#include "engine/foundations/random_provider.h"
#include "engine/foundations/signals.h"
#include "engine/foundations/time_utils.h"
#include "engine/meta/equipment/first_chest.h"
#include "engine/meta/equipment/individual_equipment_shop_service.h"
#include "engine/meta/equipment/relic_picker_catch_up.h"
#include "engine/meta/equipment/relic_service.h"
#include "engine/meta/notification_service.h"
#include "engine/meta/online/client_message_queue.h"
#include "engine/meta/online/connectivity.h"
#include "engine/meta/online/loot_goblin_config_provider.h"
#include "engine/meta/online/module.h"
#include "engine/meta/online/tournaments/life_cycle.h"
#include "engine/meta/online/tournaments/score.h"
#include "engine/meta/player_dto_factory.h"
#include "engine/meta/player_factory.h"
#include "engine/meta/progress/hero_progress.h"
#include "engine/meta/progress/play_time.h"
#include "engine/meta/progress/player_xp_service.h"
#include "engine/meta/progress/returning_players.h"
#include "engine/meta/progress/statistics_tracker.h"
#include "engine/meta/quests/achievements_init_service.h"
#include "engine/meta/quests/progress_trackers.h"
#include "engine/meta/quests/quest_service.h"
#include "engine/meta/rewards/premium_bundle_service.h"
#include "engine/meta/rewards/reward_booster.h"
#include "engine/meta/rewards/reward_logic_controller.h"
#include "engine/meta/save/player_migration.h"
#include "engine/meta/save/save_sync_service.h"
#include "engine/meta/tournament_modifier_provider.h"
#include "engine/model/context/context_providers.h"
#include "engine/model/data_access/game_data_access.h"
#include "platform/async/main_loop.h"
#include "platform/container/container.h"
#include "platform/core/description.h"

namespace engine {

namespace {

// Receivers get a signal in this order, after those of the API and before those of the run's rules.
void RegisterMetaReceivers(platform::Container& container) {
  // clang-format off
  // Tournaments
  AppendReceivers<
      TournamentLifeCycleService,
      TournamentScoreService>(container);

  // Services that unlock something at a login or a level-up. They come first, so that the same signal already counts
  // for what they unlock.
  AppendReceivers<
      RetentionMilestonesService,
      AchievementsInitService,
      HeroService>(container);

  // Quests and achievements
  AppendReceivers<
      ClaimDailyRewardProgressTrackerService,
      BoostSymbolsProgressTrackerService,
      UpgradeSymbolsProgressTrackerService,
      StageCompletionCountProgressTrackerService,
      DestroyCountProgressTrackerService,
      GainInGameCurrencyProgressTrackerService,
      LevelUpPermaItemsProgressTrackerService,
      OpenChestsProgressTrackerService,
      PickEntitiesByRarityProgressTrackerService,
      PlayerLevelProgressTrackerService,
      QuestCompletionCountProgressTrackerService,
      ReachStageProgressTrackerService,
      RemoveCountProgressTrackerService,
      RerollCountProgressTrackerService,
      SpinTotalTimeProgressTrackerService,
      SymbolCountProgressTrackerService,
      WorldCompletedProgressTrackerService>(container);

  // The rest of the save
  AppendReceivers<
      LootGoblinConfigProvider,
      ConsecutiveLoginsService,
      GameProgressController,
      IndividualEquipmentShopService,
      PermaItemFtueController,
      PlayTImeTrackerService,
      QuestService,
      RelicPickerInGamePickerCatchUpDispatcher,
      RewardBoosterController,
      StatisticsTrackerController>(container);
  // clang-format on
}

}  // namespace

// All types of this part that need registering belong to its online services, so the call is just
// passed on. Unlike the services below, types are registered without a container.
void RegisterMetaTypes() { RegisterOnlineTypes(); }

// Fills the container with the services for progress between runs. A class is registered under its
// own name where it is asked for directly, and under an interface where its users know only that,
// as with IRelicService. A service that also reacts to signals needs a place in
// RegisterMetaReceivers too, as QuestService has.
void RegisterMetaServices(platform::Container& container) {
  container.Register<PlayerFactory>();
  container.Register<PlayerMigrationController>();
  container.Register<SaveSyncService>();
  container.Register<PlayerDtoFactory>();
  container.Register<ClientMessageQueueService>();
  // The service is registered under two names. Classes such as PermaItemFtueController know only
  // the interface and add notifications through it. The open scope is a member of the service, so
  // a notification added through one name reaches a scope opened through the other only if both
  // lead to the same object.
  container.Register<NotificationService>();
  container.Register<INotificationService, NotificationService>();
  container.Register<IRewardLogicController, RewardLogicController>();
  container.Register<PremiumBundleService>();
  container.Register<PlayerXpService>();
  container.Register<IRelicService, RelicService>();
  // This class and the next two are also in the lists of receivers. The entries here are for code
  // that calls them directly, as for ForceRefreshEquipmentsInShop, which refills the shop without
  // waiting for a signal.
  container.Register<IndividualEquipmentShopService>();
  container.Register<QuestService>();
  container.Register<AchievementsInitService>();
  container.Register<ITournamentModifierProvider, TournamentModifierProvider>();
  // The online part adds its own services to the same container.
  RegisterOnlineServices(container);

  container.Register<ProgressTrackerUpdateServiceProvider>();
  // Both classes implement the same interface, so they are appended side by side instead of being
  // registered as its single implementation. Achievements come before quests.
  container.Append<IProgressTrackerUpdateService, AchievementsProgressTrackerUpdateService>();
  container.Append<IProgressTrackerUpdateService, QuestProgressTrackerUpdateService>();

  // The order of the lists in there is the order of receipt. HeroService, for instance, gets a
  // signal before the progress trackers do, and those get it before QuestService. Moving an entry
  // changes what later receivers find in the player's data.
  RegisterMetaReceivers(container);
  // The same request is answered through two interfaces, by one class each. PlayerXpService is
  // also registered under its own name above, so a change to how it answers this request doesn't
  // touch its direct users.
  container.Append<ICollectHandler<CollectXpMultiplierDetailsDtoRequest>, InGameResourceGainBoosterService>();
  container.Append<ICollectEnumerableHandler<CollectXpMultiplierDetailsDtoRequest>, PlayerXpService>();
}

}  // namespace engine

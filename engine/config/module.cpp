/*
 * Two functions make the config layer known to the rest of the program: one hands the config
 * classes to the platform's type registry, the other enters the services that read and check
 * config into a container. The first deals in types only and needs no container, while the second
 * works on the container it is given. Neither builds a config object or reads config data itself.
 */
#include "engine/module.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/loading/game_metadata_validator.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/lockers/entity_unlocks.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/lockers/hero_lockers.h"
#include "engine/config/lockers/relic_filter_locker.h"
#include "engine/config/pickers/luck.h"
#include "engine/config/pickers/post_picker_offers.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/daily_returns.h"
#include "engine/config/progress/player_levels.h"
#include "engine/config/progress/quests_config.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/rewards/atomic_rewards.h"
#include "engine/config/rewards/reward_booster.h"
#include "engine/config/rewards/reward_containers.h"
#include "engine/config/run/dynamic_difficulty_config.h"
#include "engine/config/run/in_game_shop_config.h"
#include "engine/config/run/loot_goblin_config.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/run/question_mark_actions.h"
#include "engine/config/run/question_mark_options.h"
#include "engine/config/run/revive_config.h"
#include "engine/config/run/spin_investment_config.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/stage_events.h"
#include "engine/config/worlds/world.h"
#include "engine/model/assert_tool.h"
#include "engine/spare/upgrade_costs.h"
#include "platform/core/description.h"

namespace engine {

// The types are passed as template arguments, so each one must be declared by an include above. A
// new config class has to be added to one of these lists as well as getting its own Describe
// method. No type appears in two lists, so look through the other groups before adding one. Shared
// bases such as NumericContentLocker are not listed here; the lockers refer to theirs through Base
// in their own descriptions.
void RegisterConfigTypes() {
  // These two come first without a group of their own: the config as a whole and the heroes, whose
  // metadata the locker checks use to find the worlds of a HeroType.
  platform::RegisterTypes<GameConfigMetadata, HeroMetadata>();
  // Rewards
  platform::RegisterTypes<PlayerMetaCurrencyRewardLogic, PlayerSeasonPassCurrencyRewardLogic, RelicChestRewardLogic,
                          ProgressionBoosterRewardLogic, RelicInstanceRewardLogic, RemoveInterstitialAdsRewardLogic,
                          RemoveRewardAdsLogic, AndPlayerRewardContainerLogic, WeightedPlayerRewardContainerLogic,
                          BatchedPlayerRewardContainerLogic>();
  // The premium shop
  platform::RegisterTypes<PremiumShopHardCurrencyBundleMetadata, PremiumShopIAPBundleMetadata,
                          PremiumShopSpecialOfferIAPBundleMetadata>();
  // Lockers
  platform::RegisterTypes<AllHeroAboveStageNumberCompletedContentLocker, AnyHeroAboveStageNumberCompletedContentLocker,
                          WorldNumberCompletedContentLocker, RelicFilterContentLocker,
                          InGameFeaturesContentLockersConfig, ClientOnlyNavBarContentLockersConfig>();
  // Progress between runs
  platform::RegisterTypes<PlayerLevelsMetadata, DailyRewardMetadata, ConsecutiveLogInModifiersConfig,
                          RetentionMilestonesConfig, DailyChallengeMetadata, SeasonPassConfig, SeasonPassMetadata>();
  // Daily quests
  platform::RegisterTypes<QuestsConfig, QuestRewardTrackEntry, CyclicRewardTrackEntry, SpinTotalTimesQuestMetadata,
                          StageCompletionCountQuestMetadata, ReachStageQuestMetadata, RerollCountQuestMetadata,
                          UpgradeSymbolsQuestMetadata, BoostSymbolsQuestMetadata, ClaimDailyRewardQuest,
                          LevelUpRelicsQuest, OpenChestsQuest, PickEntitiesOfRarityQuest, QuestsCompletionCountQuest,
                          DestroyCountQuest, RemoveCountQuestMetadata, SymbolCountQuestMetadata,
                          GainInGameCurrencyQuest>();
  // Achievements
  platform::RegisterTypes<
      AchievementsConfig, SpinTotalTimesAchievementMetadata, ClaimDailyRewardAchievementMetadata,
      OpenChestsAchievementMetadata, PickEntitiesByRarityAchievementMetadata, GainInGameCurrencyAchievementMetadata,
      DestroyCountAchievementMetadata, RemoveCountAchievementMetadata, SymbolCountAchievementMetadata,
      LevelUpRelicAchievementMetadata, QuestCompletionAchievementMetadata, ReachStageAchievementMetadata,
      RerollCountAchievementMetadata, PlayerLevelAchievementMetadata, WorldCompletedAchievementMetadata>();
  // Worlds
  platform::RegisterTypes<WorldMetadata, TournamentWorldMetadata, StageMetadata, ChallengeStageMetadata,
                          StageMilestoneMetadata>();
  // Each kind of stage end event is a separate class, so adding a kind means extending this list.
  // The same goes for the other families here, such as quests, achievements and question mark
  // options.
  platform::RegisterTypes<RelicPickStageEndEventMetadata, SymbolPickStageEndEventMetadata,
                          InGameShopStageEndEventMetadata, QuestionMarkStageEndEventMetadata,
                          ReplaceSymbolsStageEndEventMetadata>();
  // Pickers
  platform::RegisterTypes<EntityPickConfig, PickerEntityBoosterConfig, UpgradedSymbolInPickerConfig,
                          EntityLuckModifiersConfig, NewPlayerLuckConfig, BoosterInPickerLuckConfig,
                          PostPickerUpgradeRvOfferConfig, PostPickerBoostRvOfferConfig, RelicPickerConfig>();
  // Boosters and upgrades
  platform::RegisterTypes<BoosterPackMetadata, InGameBoosterConfig, EntitiesUpgradeConfig>();
  // Question marks
  platform::RegisterTypes<
      QuestionMarkConfig, QuestionMarkMetadata, QuestionMarkOptionMetadata, QuestionMarkAndOptionMetadata,
      QuestionMarkOrOptionMetadata, QuestionMarkDuplicateOptionMetadata, QuestionMarkReplaceSymbolsOptionMetadata,
      QuestionMarkSelectableBoostSymbolsOptionsMetadata, QuestionMarkSkipOptionMetadata, GameActionQuestionMarkAction,
      CompoundQuestionMarkAction, RemoveRandomSymbolsQuestionMarkAction>();

  // What a run can be offered
  platform::RegisterTypes<ReviveConfig, EscalatingReviveConfig, ReviveConfigEntry, SpinInvestmentConfig,
                          InGameShopConfig, LootGoblinConfig>();

  // The tutorial and dynamic difficulty
  platform::RegisterTypes<TutorialConfig, DynamicDifficultyConfig, DynamicDifficultyScoreSelectorConfig>();
  // Entities
  platform::RegisterTypes<SymbolEntityMetadata, AdditiveUpgradeSymbolComponent, ReplacingUpgradeSymbolComponent,
                          EntityBoosterMetadata, RelicEntityMetadata, IntRelicParameter, FloatRelicParameter,
                          IntSetRelicParameter, EntityGuidRelicParameter, EntityGroupGuidRelicParameter>();
}

// The container learns here which class answers to which requested type. A class registered
// without an interface is requested by its own name, and one registered with an interface by the
// first template argument.
void RegisterConfigServices(platform::Container& container) {
  // The concrete class needs its own entry because some code asks for it directly: the hero
  // lockers and the tournament checks call GetInstance with GameMetadataController, not with the
  // interface.
  container.Register<GameMetadataController>();
  // The interface is for code that needs only the lookups it offers, such as the
  // GetCurrentProgress methods of the lockers, which take an IGameMetadataController.
  container.Register<IGameMetadataController, GameMetadataController>();
  // Registered under the interface alone. The AssertSetupValidity methods take an IAssertTool, so
  // the implementation can be replaced here without touching them.
  container.Register<IAssertTool, AssertTool>();
  // This service and the two after it have no interface entry, so a change of class name here also
  // affects the code that requests them.
  container.Register<GameMetadataValidator>();
  container.Register<ContentLockerHandler>();
  container.Register<EntityUnlockedController>();
}

}  // namespace engine

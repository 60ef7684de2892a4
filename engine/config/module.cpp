#include "engine/module.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/game_metadata_controller.h"
#include "engine/config/hero_metadata.h"
#include "engine/config/lockers/content_locker_handler.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/lockers/hero_lockers.h"
#include "engine/config/lockers/relic_filter_locker.h"
#include "engine/config/rewards/atomic_rewards.h"
#include "engine/config/rewards/reward_containers.h"
#include "engine/config/worlds/stage.h"
#include "engine/config/worlds/world.h"
#include "engine/model/assert_tool.h"
#include "platform/description.h"

namespace engine {

void RegisterConfigTypes() {
  platform::RegisterTypes<GameConfigMetadata, HeroMetadata>();
  // Rewards
  platform::RegisterTypes<PlayerMetaCurrencyRewardLogic, PlayerSeasonPassCurrencyRewardLogic, RelicChestRewardLogic,
                          ProgressionBoosterRewardLogic, RelicInstanceRewardLogic, RemoveInterstitialAdsRewardLogic,
                          RemoveRewardAdsLogic, AndPlayerRewardContainerLogic, WeightedPlayerRewardContainerLogic,
                          BatchedPlayerRewardContainerLogic>();
  // Lockers
  platform::RegisterTypes<AllHeroAboveStageNumberCompletedContentLocker, AnyHeroAboveStageNumberCompletedContentLocker,
                          WorldNumberCompletedContentLocker, RelicFilterContentLocker,
                          InGameFeaturesContentLockersConfig, ClientOnlyNavBarContentLockersConfig>();
  // Worlds
  platform::RegisterTypes<WorldMetadata, TournamentWorldMetadata, StageMetadata, ChallengeStageMetadata,
                          StageMilestoneMetadata>();
  // Entities
  platform::RegisterTypes<SymbolEntityMetadata, AdditiveUpgradeSymbolComponent, ReplacingUpgradeSymbolComponent,
                          EntityBoosterMetadata, RelicEntityMetadata, IntRelicParameter, FloatRelicParameter,
                          IntSetRelicParameter, EntityGuidRelicParameter, EntityGroupGuidRelicParameter>();
}

void RegisterConfigServices(platform::Container& container) {
  container.Register<GameMetadataController>();
  container.Register<IGameMetadataController, GameMetadataController>();
  container.Register<IAssertTool, AssertTool>();
  container.Register<ContentLockerHandler>();
}

}  // namespace engine

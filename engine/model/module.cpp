/*
 * Tells the platform layer which concrete types the model has, and offers a binding for data
 * access. Nothing here finds types by itself: RegisterModelTypes names them one by one, so a new
 * class has to be added to its list as well as written. The two functions don't depend on each
 * other. One takes no container and binds nothing, the other changes only the container that it is
 * given.
 */
#include "engine/module.h"
#include "engine/contracts/content.h"
#include "engine/foundations/game_container.h"
#include "engine/foundations/time_utils.h"
#include "engine/model/data_access/memory_data_access.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/component_kinds.h"
#include "engine/model/entity/entity.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/entity/meta_components.h"
#include "engine/model/lockers/statistics_lockers.h"
#include "engine/model/notifications/account.h"
#include "engine/model/notifications/daily.h"
#include "engine/model/notifications/equipment.h"
#include "engine/model/notifications/progress.h"
#include "engine/model/notifications/run.h"
#include "engine/model/notifications/tournament.h"
#include "engine/model/player/player.h"
#include "engine/model/primitives/constant_providers.h"
#include "engine/model/rewards/reward_dto.h"
#include "engine/model/run/conditionals.h"
#include "engine/model/run/entity_pick.h"
#include "engine/model/run/game.h"
#include "engine/model/run/in_game_shop.h"
#include "engine/model/run/input_states.h"
#include "platform/core/description.h"

namespace engine {

// Each type is a template argument, so a header that declares it has to be included above. A class
// template needs one entry per instance: ExtendedRewardDTO is listed for Guid, TimeSpan and
// RelicInstanceRewardData, and another type of data would need a further entry. The statistic
// lockers are instances too, listed by their aliases. NumericContentLocker and
// IdAwareContentLocker are left out because they are abstract, so no object is exactly of these
// types.
void RegisterModelTypes() {
  // Entities
  platform::RegisterTypes<Symbol, Relic, SymbolMetadataReferences, RelicMetadataReferences,
                          EntityGameComponentController, EntityGroup>();
  // Components that describe them
  platform::RegisterTypes<NonDuplicatableComponent, ExcludeFromInGameShopComponent, IdentifierWildCardComponent,
                          LockedContentComponent, SharedPoolLimitedComponent, BaseOutsideOfSpinComponent>();
  // Constant values
  platform::RegisterTypes<ConstantBoolValueProvider, ConstantIntValueProvider, ConstantFloatValueProvider>();
  // Rewards
  platform::RegisterTypes<RewardDTO, ExtendedRewardDTO<platform::Guid>, ExtendedRewardDTO<platform::TimeSpan>,
                          ExtendedRewardDTO<RelicInstanceRewardData>>();
  // The run
  platform::RegisterTypes<Game, InGameShopPriceDiscountModule, SeasonPassCurrencyBonusGameModule, XpBonusGameModule,
                          TournamentGameModule>();
  // Input states of a run
  platform::RegisterTypes<PreSpinInputState, GameOverInputState, PreRelicPickInputState, EntityPickInputState,
                          PostPickerBoostRvOfferInputState, PostPickerUpgradeRvOfferInputState,
                          BoostSymbolInstancesInputState, DuplicateSymbolInstanceInputState, ReplaceSymbolsInputState,
                          QuestionMarkInputState, LootGoblinEscapingInputState, InGameShopTokensRvInputState,
                          BoosterPackIAPOfferInputState, InGameShopInputState, InGameEntityShopOffer,
                          InGameBoosterPackShopOffer, BoughtInGameShopOffer>();
  // Picks of symbols and of relics have separate metadata types, so each needs its own entry.
  platform::RegisterTypes<SymbolPickEventMetadata, RelicPickEventMetadata>();
  // Conditions on a run
  platform::RegisterTypes<StageGameConditional, PlayerLevelGameConditional, MetaCurrencyGameConditional,
                          CoinsToStageRelativeGameConditional, HeroExclusiveConditional, CompoundGameConditional>();
  // Conditions on the player
  platform::RegisterTypes<UnlockedContentLocker, AndContentLocker, OrContentLocker, PlayerLevelContentLocker,
                          DaysSinceInstallContentLocker, EntityRemovedAmountContentLocker, MaxSpinGainContentLocker,
                          NumberOfGamesStartedContentLocker, NumberOfTournamentGamesStartedContentLocker,
                          RerollAmountContentLocker, SpinAmountContentLocker, EntityLifetimeGainContentLocker,
                          EntityMaxCounterContentLocker, EntityMaxGameGainContentLocker,
                          EntityMaxInstancesContentLocker, EntityMaxSpinGainContentLocker,
                          GroupLifetimeGainContentLocker, GroupMaxCounterContentLocker, GroupMaxGameGainContentLocker,
                          GroupMaxInstancesContentLocker, GroupMaxSpinGainContentLocker>();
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
      SyncedWithServerNotification, OutOfSyncNotification, TournamentUnlockedNotification, TournamentEndedNotification,
      EnergyChangedNotification, NewDailyChallengeStartedNotification, DailyChallengeSessionOutOfDateNotification>();
}

// Binds the interface to one class, so code that asks this container for IGameDataAccess doesn't
// have to name MemoryDataAccess. It is separate from RegisterModelTypes, so a program can register
// the types without choosing this kind of data access.
void RegisterInMemoryDataAccess(IGameContainer& container) {
  container.Container().Register<IGameDataAccess, MemoryDataAccess>();
}

}  // namespace engine

// The questions that a run can wait for, except for the mid-run shop (in_game_shop.h).
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/contracts/rewards.h"
#include "engine/model/entity/instance_id.h"
#include "engine/model/enumerations/run_types.h"
#include "engine/model/run/input_queue.h"
#include "engine/model/run/revive.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {

class EntityPickEventMetadata;
class Game;
class IEntityMetadataReferences;

struct PreSpinInputState final : IGameInputState {
  // How many spins may be staked on the next one.
  std::vector<std::int32_t> SpinInvestmentOptions{1};

  PreSpinInputState() = default;
  explicit PreSpinInputState(std::vector<std::int32_t> options) : SpinInvestmentOptions(std::move(options)) {}
  static void Describe(platform::Description<PreSpinInputState>& type);
};

struct GameOverInputState final : IGameInputState {
  bool DidWin = false;
  std::optional<engine::ReviveData> ReviveData;  // where the run may go on after all

  static void Describe(platform::Description<GameOverInputState>& type);
};

// ---- Picks

// The picker itself is made when this is answered.
struct PreRelicPickInputState final : IGameInputState {
  std::optional<HeroType> RelicPickHeroType;  // whose relics; empty for those of no hero

  static void Describe(platform::Description<PreRelicPickInputState>& type);
};

struct EntityPickInputState final : IGameInputState {
  platform::Ref<const EntityPickEventMetadata> PickMetadata;
  std::vector<platform::Ref<IEntityMetadataReferences>> EntityMetadataReferencesList;  // what is on offer
  std::int32_t RerollCounter = 0;
  std::optional<std::int32_t> RerollPrice;
  bool HasRvReroll = false;                       // a rewarded advert pays for a reroll too
  platform::OrderedSet<platform::Guid> NewPicks;  // offered entities that the picker's luck favours

  static void Describe(platform::Description<EntityPickInputState>& type);
};

// After a symbol was picked, an advert improves it.
struct BasePostPickerRvOfferInputState : IGameInputState {
  std::int32_t TargetSymbolInstanceId = 0;

  static void Describe(platform::Description<BasePostPickerRvOfferInputState>& type);
};
struct PostPickerBoostRvOfferInputState final : BasePostPickerRvOfferInputState {
  platform::Guid PickedBoosterId;

  static void Describe(platform::Description<PostPickerBoostRvOfferInputState>& type);
};
struct PostPickerUpgradeRvOfferInputState final : BasePostPickerRvOfferInputState {
  static void Describe(platform::Description<PostPickerUpgradeRvOfferInputState>& type);
};

// ---- Choices among the symbols that the player has

struct BoostSymbolInstancesInputState final : IGameInputState {
  std::int32_t AmountToBoost = 0;
  std::vector<platform::Guid> BoosterIds;
  std::vector<InstanceId> BoostRandomSymbols;  // chosen already; empty when the player chooses

  static void Describe(platform::Description<BoostSymbolInstancesInputState>& type);
};

struct DuplicateSymbolInstanceInputState final : IGameInputState {
  std::vector<InstanceId> EntityIds;

  static void Describe(platform::Description<DuplicateSymbolInstanceInputState>& type);
};

struct ReplaceSymbolsInputState final : IGameInputState {
  platform::OrderedSet<InstanceId> SupportedEntityIds;
  std::int32_t AmountToReplace = 0;
  engine::ReplacementStrategyType ReplacementStrategyType{};

  ReplaceSymbolsInputState() = default;
  ReplaceSymbolsInputState(const std::vector<InstanceId>& supportedEntityIds, std::int32_t amountToReplace,
                           engine::ReplacementStrategyType replacementStrategyType);

  static void Describe(platform::Description<ReplaceSymbolsInputState>& type);
};

// ---- Events and offers

struct QuestionMarkInputState final : IGameInputState {
  platform::Guid QuestionMarkMetadataId;
  bool HasRvOption = false;

  static void Describe(platform::Description<QuestionMarkInputState>& type);
};

// More spins for real money would catch the goblin after all.
struct LootGoblinEscapingInputState final : IGameInputState {
  ConcreteRewards Rewards;
  std::int32_t AmountOfSpinsToAdd = 0;
  platform::Guid ExtendStageBundleId;
  platform::Guid LootGoblinMetaId;
  InstanceId LootGoblinInstanceId;

  // Absent when no goblin is in the run.
  static platform::Ref<LootGoblinEscapingInputState> TryCreateLootGoblinEscapingInputState(
      platform::Ptr<const Game> game, const platform::Guid& extendStageBundleId, std::int32_t amountOfSpinsToAdd);

  static void Describe(platform::Description<LootGoblinEscapingInputState>& type);
};

struct InGameShopTokensRvInputState final : IGameInputState {
  platform::Guid ClientOfferId;
  std::int32_t AmountOfInGameCurrency = 0;

  static void Describe(platform::Description<InGameShopTokensRvInputState>& type);
};

struct BoosterPackIAPOfferInputState final : IGameInputState {
  platform::Guid ClientOfferId;
  platform::Guid PackId;

  static void Describe(platform::Description<BoosterPackIAPOfferInputState>& type);
};

}  // namespace engine

// All input states of a run, except for its shop (in_game_shop.h).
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
  // The possible stakes for the next spin.
  std::vector<std::int32_t> SpinInvestmentOptions{1};

  PreSpinInputState() = default;
  explicit PreSpinInputState(std::vector<std::int32_t> options) : SpinInvestmentOptions(std::move(options)) {}
  static void Describe(platform::Description<PreSpinInputState>& type);
};

struct GameOverInputState final : IGameInputState {
  bool DidWin = false;
  std::optional<engine::ReviveData> ReviveData;  // absent if the run cannot be revived

  static void Describe(platform::Description<GameOverInputState>& type);
};

// ---- Picks

// The picker itself is created when the player answers this.
struct PreRelicPickInputState final : IGameInputState {
  std::optional<HeroType> RelicPickHeroType;  // the hero whose relics are offered; absent for relics without a hero

  static void Describe(platform::Description<PreRelicPickInputState>& type);
};

struct EntityPickInputState final : IGameInputState {
  platform::Ref<const EntityPickEventMetadata> PickMetadata;
  std::vector<platform::Ref<IEntityMetadataReferences>> EntityMetadataReferencesList;  // what is on offer
  std::int32_t RerollCounter = 0;
  std::optional<std::int32_t> RerollPrice;
  bool HasRvReroll = false;  // the player can also reroll by watching an advert
  // Offered entities that are more likely because they are new to the player.
  platform::OrderedSet<platform::Guid> NewPicks;

  static void Describe(platform::Description<EntityPickInputState>& type);
};

// Offers to improve the picked symbol for watching an advert.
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

// ---- Choices among the player's symbols

struct BoostSymbolInstancesInputState final : IGameInputState {
  std::int32_t AmountToBoost = 0;
  std::vector<platform::Guid> BoosterIds;
  std::vector<InstanceId> BoostRandomSymbols;  // symbols that were chosen at random; empty if the player chooses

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

// Offers more spins for real money, so that the player can still catch the goblin.
struct LootGoblinEscapingInputState final : IGameInputState {
  ConcreteRewards Rewards;
  std::int32_t AmountOfSpinsToAdd = 0;
  platform::Guid ExtendStageBundleId;
  platform::Guid LootGoblinMetaId;
  InstanceId LootGoblinInstanceId;

  // Returns nothing if there is no goblin in the run.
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

// One run of a hero in a world, with its stages and spins. All its data are members, so a run can be saved and loaded
// as one value. Two runs never share any records.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/contracts/rewards.h"
#include "engine/foundations/past.h"
#include "engine/foundations/sliding_window_average.h"
#include "engine/model/enumerations/reward_types.h"
#include "engine/model/primitives/cooldown.h"
#include "engine/model/primitives/vector2.h"
#include "engine/model/run/input_queue.h"
#include "engine/model/run/inventory.h"
#include "engine/model/run/modifiers.h"
#include "engine/model/run/modules.h"
#include "engine/model/run/picker_data.h"
#include "engine/model/run/session_data.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"
#include "platform/core/value.h"

namespace engine {

class IGameMetadataController;
class IWorldMetadata;

struct GameStageData {
  std::int32_t StageMetaDataIndex = 0;  // the index in the world's list of stages
  std::int64_t Balance = 0;             // coins earned in this stage
  std::int32_t RemainingStageSpins = 0;
  std::int32_t CurrentStageSpinNumber = 0;
  bool IsCurrentBestStageNumber = false;
  bool WasAwarded = false;  // the stage is completed and paid, and only its end event must still be answered

  // The number of the stage whose cost must still be paid, starting at 1. Once this stage is completed, that is the
  // next one. Changes for a single stage apply to it.
  std::int32_t NumberToPay() const { return StageMetaDataIndex + (WasAwarded ? 2 : 1); }

  static void Describe(platform::Description<GameStageData>& type);
};

struct GameWorldData {
  bool IsEndlessMode = false;  // the world is completed, but the run goes on

  static void Describe(platform::Description<GameWorldData>& type);
};

struct GameParameters {
  std::int32_t ReviveCount = 0;
  // Data that handlers of modifiers store, by the modifier's id, and the variables that modifiers set.
  platform::OrderedMap<platform::Guid, platform::Value> ModifierValues;
  platform::OrderedMap<platform::Guid, float> ModifierDefinedVariables;

  static void Describe(platform::Description<GameParameters>& type);
};

struct InGameConsecutiveLoginData {
  platform::OrderedSet<platform::Guid> ActiveConsecutiveLoginModifiers;

  static void Describe(platform::Description<InGameConsecutiveLoginData>& type);
};

struct DynamicDifficultyData {
  std::optional<float> LastSpinDdaModifier;
  SlidingWindowAverage AverageCoinsPerSpinSlidingWindow{8};

  static void Describe(platform::Description<DynamicDifficultyData>& type);
};

// The number of rewarded adverts that were watched in this run, and when the next one may be offered.
struct InGameRvData {
  std::int32_t AmountOfRerollTokensRvWatched = 0;
  std::int32_t AmountOfRemoveTokensRvWatched = 0;
  std::int32_t AmountOExtraItemPickerRvsWatched = 0;  // the misspelled name is the one in saves
  Past<platform::DateTime> LastRerollTokensRvWatchedUtc;
  Past<platform::DateTime> LastRemoveTokensRvWatchedUtc;
  std::optional<Past<platform::DateTime>> LastPostPickUpgradeOfferRvWatchedUtc;
  std::optional<Past<platform::DateTime>> LastPostPickBoosterOfferRvWatchedUtc;
  Cooldown QuestionMarkRvCooldown;
  Cooldown RelicRerollRvCooldown;

  static void Describe(platform::Description<InGameRvData>& type);
};

struct InGameLootGoblinData {
  ConcreteRewards Rewards;  // for catching the goblin
  platform::Guid LootGoblinMetaId;
  InstanceId LootGoblinInstanceId;

  static void Describe(platform::Description<InGameLootGoblinData>& type);
};

// Exists only because older saves contain it.
struct WorldPredeterminedItemsData {
  platform::OrderedSet<platform::Guid> PredeterminedItems;

  static void Describe(platform::Description<WorldPredeterminedItemsData>& type);
};

class Game final : public platform::Object {
 public:
  Game() = default;
  Game(const platform::Guid& worldId, platform::DateTime startingTimeUtc, HeroType type, std::int64_t heroRunNumber);
  Game(const Game&) = delete;
  Game& operator=(const Game&) = delete;

  HeroType InGameHeroType{};
  platform::Guid RunId = platform::Guid::New();
  std::int64_t HeroRunNumber = 0;  // the number of runs that the hero had started before
  Past<platform::DateTime> StartingTimeUtc;
  SimpleVector2Int BoardSize;  // for the next spin
  std::optional<SimpleVector2Int> MaxBoardSize;
  platform::Guid WorldId;

  GameConditionalModifiers ActiveConditionalModifiers;
  GameModifiers ActiveModifiers;
  engine::SymbolPickData SymbolPickData;
  EntityPickerGameData PickerGameData;
  PlayerInputState InputQueue;
  engine::Inventory Inventory;
  GameStageData StageData;
  GameWorldData WorldData;
  GameParameters Parameters;
  engine::PickerLuckData PickerLuckData;
  engine::GameLuckData GameLuckData;
  engine::GameSessionData GameSessionData;
  engine::InGameConsecutiveLoginData InGameConsecutiveLoginData;
  engine::DynamicDifficultyData DynamicDifficultyData;
  engine::InGameRvData InGameRvData;
  std::optional<InGameLootGoblinData> LootGoblinData;  // only while a goblin is in the run
  engine::WorldPredeterminedItemsData WorldPredeterminedItemsData;
  // Net amounts, added when they are paid.
  platform::OrderedMap<MetaGameResourceType, std::int64_t> MetaResourcesAwarded;
  engine::GameModuleProvider GameModuleProvider;

  // All of these are false if the world is missing in content.
  bool IsStandardGame(const IGameMetadataController& content) const;
  bool IsEventGame(const IGameMetadataController& content) const;
  bool IsTournamentGame(const IGameMetadataController& content) const;

  bool IsFeatureActive(FeatureType featureType) const { return GameSessionData.Features.ToggleStates[featureType]; }

  // Copies the run with its input queue, inventory and stage, but without its other history. Hundreds of copies are
  // made before a spin, on several threads at once. Each thread must use its own stock.
  platform::Ref<Game> CloneForSimulation() const;
  platform::Ref<Game> CloneForSimulation(engine::Inventory::Stock& stock) const;

  static void Describe(platform::Description<Game>& type);
};

bool IsTournamentWorld(platform::Ptr<const IWorldMetadata> world);

}  // namespace engine

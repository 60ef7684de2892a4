// One run: stage after stage, spin after spin, with one hero in one world. Everything it consists of is a member, so a
// run is one value that can be saved and read back, and no record is ever shared between two runs.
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
  std::int32_t StageMetaDataIndex = 0;  // in the world's list of stages
  std::int64_t Balance = 0;             // coins gathered in this stage
  std::int32_t RemainingStageSpins = 0;
  std::int32_t CurrentStageSpinNumber = 0;
  bool IsCurrentBestStageNumber = false;
  bool WasAwarded = false;  // it is completed and paid, and only its end event is still to be answered

  // Its number, from 1. Whatever is agreed for a single stage once this one is completed is about the next.
  std::int32_t NumberToPay() const { return StageMetaDataIndex + (WasAwarded ? 2 : 1); }

  static void Describe(platform::Description<GameStageData>& type);
};

struct GameWorldData {
  bool IsEndlessMode = false;  // the world is cleared and the run goes on

  static void Describe(platform::Description<GameWorldData>& type);
};

struct GameParameters {
  std::int32_t ReviveCount = 0;
  // What the handlers of modifiers remember, by the modifier's id, and the variables that modifiers set.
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

// Rewarded videos watched in this run, and when the next may be offered.
struct InGameRvData {
  std::int32_t AmountOfRerollTokensRvWatched = 0;
  std::int32_t AmountOfRemoveTokensRvWatched = 0;
  std::int32_t AmountOExtraItemPickerRvsWatched = 0;  // spelled as saves spell it
  Past<platform::DateTime> LastRerollTokensRvWatchedUtc;
  Past<platform::DateTime> LastRemoveTokensRvWatchedUtc;
  std::optional<Past<platform::DateTime>> LastPostPickUpgradeOfferRvWatchedUtc;
  std::optional<Past<platform::DateTime>> LastPostPickBoosterOfferRvWatchedUtc;
  Cooldown QuestionMarkRvCooldown;
  Cooldown RelicRerollRvCooldown;

  static void Describe(platform::Description<InGameRvData>& type);
};

struct InGameLootGoblinData {
  ConcreteRewards Rewards;  // for catching it
  platform::Guid LootGoblinMetaId;
  InstanceId LootGoblinInstanceId;

  static void Describe(platform::Description<InGameLootGoblinData>& type);
};

// Kept for saves that hold it.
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
  std::int64_t HeroRunNumber = 0;  // how many runs the hero had begun before
  Past<platform::DateTime> StartingTimeUtc;
  SimpleVector2Int BoardSize;  // of the board that the next spin fills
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
  std::optional<InGameLootGoblinData> LootGoblinData;  // while one is in the run
  engine::WorldPredeterminedItemsData WorldPredeterminedItemsData;
  platform::OrderedMap<MetaGameResourceType, std::int64_t> MetaResourcesAwarded;  // net, tallied as it is paid
  engine::GameModuleProvider GameModuleProvider;

  // Of a world that content no longer has, none of these is true.
  bool IsStandardGame(const IGameMetadataController& content) const;
  bool IsEventGame(const IGameMetadataController& content) const;
  bool IsTournamentGame(const IGameMetadataController& content) const;

  bool IsFeatureActive(FeatureType featureType) const { return GameSessionData.Features.ToggleStates[featureType]; }

  // The same run with copies of the input queue, the inventory and the stage, and without anything else that has
  // happened in it. Made by the hundred before a spin, from several threads at once, each with a stock of its own.
  platform::Ref<Game> CloneForSimulation() const;
  platform::Ref<Game> CloneForSimulation(engine::Inventory::Stock& stock) const;

  static void Describe(platform::Description<Game>& type);
};

bool IsTournamentWorld(platform::Ptr<const IWorldMetadata> world);

}  // namespace engine

/*
 * Creates runs, tells which kind of world a run belongs to, makes reduced copies for simulations
 * and lists the members of the run's records. The run stores only the id of its world, so each
 * question about its mode looks the world up in the content that the caller passes. Both ways to
 * clone end in the same method, which builds a new run and then copies chosen members into it. The
 * descriptions are separate from that copy, so a new member has to be considered in both places.
 */
#include "engine/model/run/game.h"

#include "engine/contracts/content.h"
#include "engine/contracts/worlds.h"
#include "platform/core/deep_copy.h"

namespace engine {

// Sets only what is known at the start. The other members keep the defaults of the header, which
// include a newly made RunId. A hero with three earlier runs passes 3 as heroRunNumber, and the
// first run has 0.
Game::Game(const platform::Guid& worldId, platform::DateTime startingTimeUtc, HeroType type, std::int64_t heroRunNumber)
    : InGameHeroType(type), HeroRunNumber(heroRunNumber), StartingTimeUtc(startingTimeUtc), WorldId(worldId) {}

bool Game::IsStandardGame(const IGameMetadataController& content) const {
  const auto world = content.GetWorld(WorldId);
  return world && world->GameModeType() == GameModeType::Standard;
}

// Tests the type of the world object and not its GameModeType(), so a true result does not by
// itself rule out the other two questions.
bool Game::IsEventGame(const IGameMetadataController& content) const {
  return platform::Is<IEventWorld>(content.GetWorld(WorldId));
}

bool Game::IsTournamentGame(const IGameMetadataController& content) const {
  return IsTournamentWorld(content.GetWorld(WorldId));
}

// A free function, so that code which holds a world but no run can ask too. Null is accepted and
// gives false.
bool IsTournamentWorld(platform::Ptr<const IWorldMetadata> world) {
  return world && world->GameModeType() == GameModeType::Tournament;
}

// The empty stock lives only for this call, so nothing is kept for the next clone. Callers that
// make many copies can pass their own stock to the other overload.
platform::Ref<Game> Game::CloneForSimulation() const {
  engine::Inventory::Stock none;
  return CloneForSimulation(none);
}

// Members that are not named here, such as ActiveModifiers, Parameters and GameSessionData, have
// the defaults of a new run in the clone. Code that runs on a clone must take such data from the
// source run.
platform::Ref<Game> Game::CloneForSimulation(engine::Inventory::Stock& stock) const {
  auto clone = platform::Make<Game>(WorldId, StartingTimeUtc, InGameHeroType, HeroRunNumber);
  // The constructor has just made a new id. Overwriting it gives the clone the id of its source,
  // so RunId cannot tell the two apart.
  clone->RunId = RunId;
  clone->BoardSize = BoardSize;
  clone->MaxBoardSize = MaxBoardSize;
  // A deep copy, so that inputs handled in the simulation do not change those of the real run.
  clone->InputQueue = platform::DeepCopy(InputQueue);
  clone->Inventory = Inventory.Clone(stock);
  clone->StageData = StageData;
  return clone;
}

// NumberToPay() is derived from two of these members and therefore not listed. With index 2 it
// gives 3, and 4 once WasAwarded is set.
void GameStageData::Describe(platform::Description<GameStageData>& type) {
  type.Named("Varnhold.Core.Data.Game.GameStageData", "Varnhold.Core.Data")
      .Member<&GameStageData::StageMetaDataIndex>("StageMetaDataIndex")
      .Member<&GameStageData::Balance>("Balance")
      .Member<&GameStageData::RemainingStageSpins>("RemainingStageSpins")
      .Member<&GameStageData::CurrentStageSpinNumber>("CurrentStageSpinNumber")
      .Member<&GameStageData::IsCurrentBestStageNumber>("IsCurrentBestStageNumber")
      .Member<&GameStageData::WasAwarded>("WasAwarded");
}

void GameWorldData::Describe(platform::Description<GameWorldData>& type) {
  type.Named("Varnhold.Core.Data.Game.GameWorldData", "Varnhold.Core.Data")
      .Member<&GameWorldData::IsEndlessMode>("IsEndlessMode");
}

void GameParameters::Describe(platform::Description<GameParameters>& type) {
  type.Named("Varnhold.Core.Data.Game.GameParameters", "Varnhold.Core.Data")
      .Member<&GameParameters::ReviveCount>("ReviveCount")
      .Member<&GameParameters::ModifierValues>("ModifierValues")
      .Member<&GameParameters::ModifierDefinedVariables>("ModifierDefinedVariables");
}

void InGameConsecutiveLoginData::Describe(platform::Description<InGameConsecutiveLoginData>& type) {
  type.Named("Varnhold.Core.Data.Game.InGameConsecutiveLoginData", "Varnhold.Core.Data")
      .Member<&InGameConsecutiveLoginData::ActiveConsecutiveLoginModifiers>("ActiveConsecutiveLoginModifiers");
}

void DynamicDifficultyData::Describe(platform::Description<DynamicDifficultyData>& type) {
  type.Named("Varnhold.Core.Data.Game.DynamicDifficultyData", "Varnhold.Core.Data")
      .Member<&DynamicDifficultyData::LastSpinDdaModifier>("LastSpinDdaModifier")
      .Member<&DynamicDifficultyData::AverageCoinsPerSpinSlidingWindow>("AverageCoinsPerSpinSlidingWindow");
}

// The two post-pick times are optional, so "not watched yet" can be told from a time. The two
// token times have no such empty state.
void InGameRvData::Describe(platform::Description<InGameRvData>& type) {
  type.Named("Varnhold.Core.Data.Game.InGameRvData", "Varnhold.Core.Data")
      .Member<&InGameRvData::AmountOfRerollTokensRvWatched>("AmountOfRerollTokensRvWatched")
      .Member<&InGameRvData::AmountOfRemoveTokensRvWatched>("AmountOfRemoveTokensRvWatched")
      .Member<&InGameRvData::AmountOExtraItemPickerRvsWatched>("AmountOExtraItemPickerRvsWatched")
      .Member<&InGameRvData::LastRerollTokensRvWatchedUtc>("LastRerollTokensRvWatchedUtc")
      .Member<&InGameRvData::LastRemoveTokensRvWatchedUtc>("LastRemoveTokensRvWatchedUtc")
      .Member<&InGameRvData::LastPostPickUpgradeOfferRvWatchedUtc>("LastPostPickUpgradeOfferRvWatchedUtc")
      .Member<&InGameRvData::LastPostPickBoosterOfferRvWatchedUtc>("LastPostPickBoosterOfferRvWatchedUtc")
      .Member<&InGameRvData::QuestionMarkRvCooldown>("QuestionMarkRvCooldown")
      .Member<&InGameRvData::RelicRerollRvCooldown>("RelicRerollRvCooldown");
}

void InGameLootGoblinData::Describe(platform::Description<InGameLootGoblinData>& type) {
  type.Named("Varnhold.Core.Data.Game.InGameLootGoblinData", "Varnhold.Core.Data")
      .Member<&InGameLootGoblinData::Rewards>("Rewards")
      .Member<&InGameLootGoblinData::LootGoblinMetaId>("LootGoblinMetaId")
      .Member<&InGameLootGoblinData::LootGoblinInstanceId>("LootGoblinInstanceId");
}

void WorldPredeterminedItemsData::Describe(platform::Description<WorldPredeterminedItemsData>& type) {
  type.Named("Varnhold.Core.Data.Game.WorldPredeterminedItemsData", "Varnhold.Core.Data")
      .Member<&WorldPredeterminedItemsData::PredeterminedItems>("PredeterminedItems");
}

// Lists all data members of the run. RunId has to be among them, because a default-constructed run
// makes a new id, which the stored one must replace.
void Game::Describe(platform::Description<Game>& type) {
  type.Named("Varnhold.Core.Data.Game.Game", "Varnhold.Core.Data")
      .Member<&Game::InGameHeroType>("InGameHeroType")
      .Member<&Game::RunId>("RunId")
      .Member<&Game::HeroRunNumber>("HeroRunNumber")
      .Member<&Game::StartingTimeUtc>("StartingTimeUtc")
      .Member<&Game::BoardSize>("BoardSize")
      .Member<&Game::MaxBoardSize>("MaxBoardSize")
      .Member<&Game::WorldId>("WorldId")
      .Member<&Game::ActiveConditionalModifiers>("ActiveConditionalModifiers")
      .Member<&Game::ActiveModifiers>("ActiveModifiers")
      .Member<&Game::SymbolPickData>("SymbolPickData")
      .Member<&Game::PickerGameData>("PickerGameData")
      .Member<&Game::InputQueue>("InputQueue")
      .Member<&Game::Inventory>("Inventory")
      .Member<&Game::StageData>("StageData")
      .Member<&Game::WorldData>("WorldData")
      .Member<&Game::Parameters>("Parameters")
      .Member<&Game::PickerLuckData>("PickerLuckData")
      .Member<&Game::GameLuckData>("GameLuckData")
      .Member<&Game::GameSessionData>("GameSessionData")
      .Member<&Game::InGameConsecutiveLoginData>("InGameConsecutiveLoginData")
      .Member<&Game::DynamicDifficultyData>("DynamicDifficultyData")
      .Member<&Game::InGameRvData>("InGameRvData")
      .Member<&Game::LootGoblinData>("LootGoblinData")
      .Member<&Game::WorldPredeterminedItemsData>("WorldPredeterminedItemsData")
      .Member<&Game::MetaResourcesAwarded>("MetaResourcesAwarded")
      .Member<&Game::GameModuleProvider>("GameModuleProvider");
}

}  // namespace engine

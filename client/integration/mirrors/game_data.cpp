/*
 * Applies the engine's answers to the open run's properties and tells the run's observers about
 * them. The constructor applies the first answer, Inject brings the observers and publishes the
 * controller, and Initialize starts to follow the player's milestones. Later answers go through
 * SetNewGameData, which changes the values under holds and then announces them, or leaves the
 * announcement to the caller. The functions at the end find a world's place among a hero's worlds.
 */
#include "client/integration/mirrors/game_data.h"

#include <fmt/core.h>

#include <algorithm>

#include "client/contracts/active_game_status.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/player_observer.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/utils/logs/crashlytics_bridge.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/player_dto.h"
#include "engine/model/run/session_data.h"
#include "platform/core/per_application.h"

namespace client {

using platform::Hold;
using platform::Ptr;
using platform::Ref;

namespace {

// A type of its own, so that PerApplication keeps this property apart from others that hold the
// same kind of pointer.
struct OpenRunMirror : platform::ReactiveProperty<Ptr<GameDataController>> {};

}  // namespace

// A milestone without rewards gets an empty set, so readers need no check for absence.
StageMilestoneData::StageMilestoneData(const engine::StageMilestoneDTO& milestone)
    : MilestoneRewards(milestone.MilestoneRewards.value_or(engine::ConcreteRewards())),
      _isClaimable(milestone.IsClaimable) {}

void StageMilestoneData::Sync(const engine::StageMilestoneDTO& milestone) { _isClaimable.Set(milestone.IsClaimable); }

const GameDataController::Property<Ptr<GameDataController>>& GameDataController::Instance() {
  return platform::PerApplication<OpenRunMirror>();
}

GameDataController::GameDataController(const Needs& needs)
    : _needs(needs), _worldId(needs.Status.ActiveGame->WorldId), _worldName(needs.Resources.GetWorldName(_worldId)) {
  const engine::WorldMetadata& world = needs.Resources.GetWorld(_worldId);
  _worldStagesCount = world.TargetStagesToComplete;
  _isInTournament = world.GameModeType() == engine::GameModeType::Tournament;
  // Needs _isInTournament, which is set above. It runs before SetNewGameData has set
  // _isInTutorial, so a tutorial run still goes through the search here instead of getting an
  // absent index.
  _worldIndex = GetHeroWorldIndex(needs.Resources, *this);
  // No observers are known yet, so the announcement made in here reaches none of them. Inject
  // repeats it for that reason.
  SetNewGameData(needs.Status.ActiveGame);
}

GameDataController::~GameDataController() { Dispose(); }

// The span only views the caller's array, which must live as long as this controller announces.
// The mirror is set last, so code that reacts to Instance finds observers that already have the
// run's data.
void GameDataController::Inject(std::span<IRunObserver* const> observers) {
  _observers = observers;
  Announce();
  platform::PerApplication<OpenRunMirror>().Set(this);
}

void GameDataController::Initialize() {
  _playerAnswers = _needs.PlayerData.LastPlayerDto().Subscribe([this](const Ref<const engine::PlayerDTO>& player) {
    if (player) SyncMilestones(*player);
  });
}

// May run twice, once explicitly and once from the destructor.
void GameDataController::Dispose() {
  _announcement.Detach();
  _playerAnswers.Dispose();
  // The next run may have set its own mirror already.
  if (Instance().Value() == this) platform::PerApplication<OpenRunMirror>().Set(nullptr);
}

engine::HeroType GameDataController::CurrentHero() const { return _needs.PlayerData.SelectedHero().Value(); }

std::optional<std::int32_t> GameDataController::BestStageIndex() const {
  return _needs.PlayerData.Progress().Value()->HeroesData.At(CurrentHero()).LastUnlockedStage;
}

std::string GameDataController::RunName() const {
  return "run begun at " + _lastGameDto.Value()->GameStartTime.ToString();
}

// After the stage with index 2 is paid, 3 stages are completed while the present stage is still 2,
// so this is true. Once the answer for stage 3 arrives, both are 3 and it is false.
bool GameDataController::IsBetweenStages() const {
  return _presentStage.Data().Value() != StagesCompleted() && !IsWorldCompleted();
}

// Between stages the spin count still belongs to the paid stage and is usually not 0, so the count
// alone wouldn't be enough.
bool GameDataController::IsBeforeAStagesFirstSpin() const {
  return IsBetweenStages() || _spinsAmountDoneInThisStage.Value() == 0;
}

// Uses the shown values on both sides, so the result agrees with the screen even when the data is
// ahead of it.
std::int64_t GameDataController::MissingCoins() const {
  return _stageCost.Visual().Value() - _stageCurrency.Visual().Value();
}

std::int32_t GameDataController::SymbolCount() const {
  const auto isTaken = [](const auto& slot) { return static_cast<bool>(slot); };
  return static_cast<std::int32_t>(std::ranges::count_if(_inventory.Value().Symbols, isTaken));
}

bool GameDataController::GetFeature(engine::FeatureType feature, bool defaultValue) const {
  if (const Ref<const engine::GameFeatures>& features = _gameFeatures.Value()) return features->ToggleStates[feature];
  CrashlyticsBridge::LogException(fmt::format(
      "Tried to check if {0} is unlocked but encountered error that client doesnt has engine's feature lockers ",
      platform::ToString(feature)));
  return defaultValue;
}

void GameDataController::CompleteSpinContext() {
  // The spin context is updated before the announcement, so observers that read it find the
  // current symbols and relics.
  _needs.Spin.Update(_inventory.Value().Symbols, _inventory.Value().ActiveEquipment);
  Announce();
}

void GameDataController::Announce() {
  // Releases the event that SetNewGameData has held back for LastGameDto, so its watchers hear of
  // the answer before the observers do.
  _announcement.Dispose();
  for (IRunObserver* const observer : _observers) observer->OnNewRun(*this, *_lastGameDto.Value());
}

VisualValidation GameDataController::SetNewGameData(Ref<const engine::GameDTO> gameDto,
                                                    Ptr<const engine::GameResourcesDTO> resourcesDto,
                                                    bool updateSpinContext,
                                                    std::optional<engine::SimpleVector2Int> alternativeBoardSize) {
  const engine::GameDTO& game = *gameDto;
  const engine::StageDataDTO& stage = game.StageData;
  VisualValidation result;

  CheckForTutorial(game.WorldId);
  _midRunShopCurrency.SetData(game.Inventory.InGameCurrency);
  // The local holds last until the function returns. Watchers of these properties thus never see a
  // mixture of two answers, and with `updateSpinContext` the observers are called before these
  // events are raised.
  const Hold inventory = _inventory.SetAndHoldNotification(game.Inventory);
  const Hold boardSize = _boardSize.SetAndHoldNotification(alternativeBoardSize.value_or(game.BoardSize));
  const std::int64_t completed = game.GameSessionData.StagesCompleted;
  // When a stage has been paid, its toll stays, because the engine's value has lost changes that applied only to that
  // stage.
  const bool isPaid = completed > stage.StageMetaDataIndex;
  // A cost of 0 means that no toll has been stored yet, as when the controller is created for a
  // run whose stage is already paid. Then the engine's value is taken after all.
  if (!isPaid || _stageCost.Data().Value() == 0) _stageCost.SetData(stage.StageCost);
  _stageCompleted.SetData(completed);
  // Compares the indices and not the coins, because rewards and choices after a stage may take coins from a paid one.
  _presentStage.SetData(isPaid ? completed - 1 : completed);
  const Hold remainingSpins = _remainingSpins.SetAndHoldNotification(stage.RemainingStageSpins);
  // With 7 spins in the stage and 5 remaining, 2 are done.
  const Hold spinsDone =
      _spinsAmountDoneInThisStage.SetAndHoldNotification(stage.TotalAmountOfStageSpins - stage.RemainingStageSpins);
  const Hold totalSpins = _totalSpinAmountInGame.SetAndHoldNotification(game.GameSessionData.TotalAmountOfSpins);

  _stageCurrency.Validate();
  _stageCurrency.SetData(stage.Balance);
  result.Add(_stageCurrency.Validator());
  // The goblin is a part of the answer, so the reference names the answer as its owner and keeps
  // it alive.
  _optionalLootGoblinData.Set(game.LootGoblinDto ? Ref<const engine::InGameLootGoblinDTO>(&game, &*game.LootGoblinDto)
                                                 : nullptr);
  if (resourcesDto)
    result.Add(_needs.PlayerData.ExternalUpdateResources(*resourcesDto, /*autoSetVisualCurrency=*/false));

  const Hold features = _gameFeatures.SetAndHoldNotification(game.GameSessionData.Features);
  // Kept in a member and not in a local hold, because for a spin's answer the event must wait
  // beyond this call until Announce.
  _announcement = _lastGameDto.SetAndHoldNotification(gameDto);
  if (updateSpinContext) CompleteSpinContext();
  return result;
}

void GameDataController::AddToInventory(Ref<engine::InGameEntityDTO> entity) {
  engine::InventoryDTO inventory = _inventory.Value();
  inventory.Symbols.push_back(std::move(entity));
  // The changed copy replaces the whole inventory. Forcing the event means that it doesn't depend
  // on how the property compares two inventories.
  _inventory.SetValueAndForceNotify(std::move(inventory));
}

// A player who has seen any other run is never in the tutorial again.
void GameDataController::CheckForTutorial(const platform::Guid& worldId) {
  // Once the flag is set, even the tutorial's own world with the starting hero counts as an
  // ordinary run.
  _isInTutorial.Set(!_hasEverPassedTutorial.Value() && CurrentHero() == engine::HeroType::StartingHero &&
                    _needs.Resources.IsCurrentGameIsTutorial(worldId));
  if (!_isInTutorial.Value()) _hasEverPassedTutorial.Set(true);
}

void GameDataController::SyncMilestones(const engine::PlayerDTO& player) {
  for (const auto& [stages, milestone] : player.HeroesData.At(CurrentHero()).StageCompletedNumberToMilestoneDto) {
    // Known milestones are updated in place, so subscriptions to their IsClaimAble stay valid.
    // Their rewards remain those of the first answer.
    if (const Ref<StageMilestoneData>* const known = _stageCompletedNumberToMilestone.Find(stages)) {
      (*known)->Sync(milestone);
    } else {
      _stageCompletedNumberToMilestone.Set(stages, platform::Make<StageMilestoneData>(milestone));
    }
  }
}

std::optional<std::int32_t> GetHeroWorldIndex(const VarnholdResourceProvider& resourceProvider,
                                              const platform::Guid& worldId, engine::HeroType hero) {
  if (worldId == platform::Guid()) return std::nullopt;
  const engine::HeroMetadata& data = resourceProvider.GetHero(hero).Data();
  // Searches for the id that the hero's data assigns to runs in this world, which may differ from
  // `worldId`. A match in third place gives 2, and no match gives -1.
  const auto world = std::ranges::find(data.WorldIds, data.GetWorldIdForRunsIn(resourceProvider.GetWorld(worldId)));
  return world == data.WorldIds.end() ? -1 : static_cast<std::int32_t>(world - data.WorldIds.begin());
}

std::optional<std::int32_t> GetHeroWorldIndex(const VarnholdResourceProvider& resourceProvider,
                                              const GameDataController& gameData) {
  // Depends on the moment of the call, because IsInTutorial changes with the answers that are
  // applied.
  if (gameData.IsInTournament() || gameData.IsInTutorial().Value()) return std::nullopt;
  return GetHeroWorldIndex(resourceProvider, gameData.WorldId(), gameData.CurrentHero());
}

}  // namespace client

// The run as the engine last answered, in a form that can be watched. Each run's scene has its own, which is filled
// from the moment it is made. Whoever gets a valid answer within the run hands it to SetNewGameData.
//
// The inventory, the board's size, the spins and the features notify only when the whole answer is in place.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>

#include "client/integration/mirrors/visual_resource.h"
#include "client/utils/data/player_pref_field.h"
#include "engine/dto/game_dto.h"
#include "engine/model/run/picker_data.h"
#include "platform/container/container.h"

namespace engine {
enum class FeatureType : std::int32_t;
struct GameResourcesDTO;
struct PlayerDTO;
struct StageMilestoneDTO;
}  // namespace engine

namespace client {

class IRunObserver;
class PlayerDataController;
class SpinContext;
class VarnholdResourceProvider;
struct ActiveGameStatus;

// What the hero gets for completing a number of stages for the first time.
class StageMilestoneData final : public platform::Object {
 public:
  explicit StageMilestoneData(const engine::StageMilestoneDTO& milestone);

  const engine::ConcreteRewards MilestoneRewards;
  const platform::ReadOnlyReactiveProperty<bool>& IsClaimAble() const { return _isClaimable; }

  // The rewards stay those first seen.
  void Sync(const engine::StageMilestoneDTO& milestone);

 private:
  platform::ReactiveProperty<bool> _isClaimable;
};

class GameDataController final : public platform::IInitializable, public platform::IDisposable {
 public:
  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;
  using Milestones = platform::OrderedMap<std::int32_t, platform::Ref<StageMilestoneData>>;

  // The open run's, for what lives outside its scene; absent between runs.
  static const Property<platform::Ptr<GameDataController>>& Instance();
  static bool IsInGame() { return static_cast<bool>(Instance().Value()); }

  GameDataController(const ActiveGameStatus& status, const VarnholdResourceProvider& resourceProvider,
                     SpinContext& spinContext, PlayerDataController& playerData);
  ~GameDataController() override;
  void Inject(std::span<IRunObserver* const> observers);
  void Initialize() override;
  void Dispose() override;

  const platform::Guid& WorldId() const { return _worldId; }
  const std::string& WorldName() const { return _worldName; }
  // How many stages win the run.
  std::int64_t WorldStagesCount() const { return _worldStagesCount; }
  // Among the hero's worlds: -1 for the tutorial's, empty in a tournament.
  std::optional<std::int32_t> WorldIndex() const { return _worldIndex; }
  bool IsInTournament() const { return _isInTournament; }
  bool IsInChallenge() const { return IsInTournament(); }
  const Property<bool>& IsInTutorial() const { return _isInTutorial; }

  engine::HeroType CurrentHero() const;
  // The furthest that the hero has ever come; empty before their first stage is cleared.
  std::optional<std::int32_t> BestStageIndex() const;
  const Milestones& StageCompletedNumberToMilestone() const { return _stageCompletedNumberToMilestone; }

  VisualResource<std::int64_t>& MidRunShopCurrency() { return _midRunShopCurrency; }
  VisualResource<std::int64_t>& StageCurrency() { return _stageCurrency; }  // the balance
  VisualResource<std::int64_t>& StageCost() { return _stageCost; }
  std::int64_t MissingCoins() const;  // to the toll, as both are shown; negative beyond it
  float ShareOfToll(std::int64_t coins) const;
  VisualResource<std::int64_t>& StageCompletedIndex() { return _stageCompleted; }
  // By the last answer, whatever is shown: the index of the stage that has to be paid next.
  std::int32_t StagesCompleted() const { return static_cast<std::int32_t>(_stageCompleted.Data().Value()); }
  bool IsWorldCompleted() const { return StagesCompleted() >= WorldStagesCount(); }
  // The stage that these coins are of, from 0. A paid one stays until the next begins, after what its end brings.
  VisualResource<std::int64_t>& PresentStageIndex() { return _presentStage; }
  const VisualResource<std::int64_t>& PresentStageIndex() const { return _presentStage; }
  // Not after a world's last.
  bool IsBetweenStages() const;
  // Then the last spin was of the stage before, and its news are old.
  bool IsBeforeAStagesFirstSpin() const;

  const Property<engine::InventoryDTO>& Inventory() const { return _inventory; }
  std::int32_t SymbolCount() const;  // beside which there are empty places
  const Property<engine::SimpleVector2Int>& BoardSize() const { return _boardSize; }
  const Property<std::int64_t>& RemainingSpins() const { return _remainingSpins; }
  const Property<std::int64_t>& SpinsAmountDoneInThisStage() const { return _spinsAmountDoneInThisStage; }
  const Property<std::int64_t>& TotalSpinAmountInGame() const { return _totalSpinAmountInGame; }
  const Property<engine::PickerLuckData>& LuckBonus() const { return _luckBonus; }
  const Property<platform::Ref<const engine::GameFeatures>>& Features() const { return _gameFeatures; }
  // Absent while no goblin is in the run.
  const Property<platform::Ref<const engine::InGameLootGoblinDTO>>& OptionalLootGoblinData() const {
    return _optionalLootGoblinData;
  }
  const Property<platform::Ref<const engine::GameDTO>>& LastGameDto() const { return _lastGameDto; }
  // "run begun at 2026-…": tells the run from every other, for good.
  std::string RunName() const;
  // Whether the run plays with it. Not knowing is reported.
  bool GetFeature(engine::FeatureType feature, bool defaultValue = false) const;

  // A spin leaves the spin context and the board's size as they were, for its playback to change, and its answer
  // unannounced. Disposing the result validates the balance, and the currencies if they were given.
  VisualValidation SetNewGameData(platform::Ref<const engine::GameDTO> gameDto,
                                  platform::Ptr<const engine::GameResourcesDTO> resourcesDto = nullptr,
                                  bool updateSpinContext = true,
                                  std::optional<engine::SimpleVector2Int> alternativeBoardSize = std::nullopt);
  // With what a spin has changed and no event has shown, such as upgrades. Else it would come with the next answer, and
  // pass for its gift.
  void CompleteSpinContext();
  // Tells whoever follows LastGameDto, and the observers: of a spin's answer once its coins have been counted, as the
  // score would give them away.
  void Announce();
  void SetNewInventory(engine::InventoryDTO inventory) { _inventory.Set(std::move(inventory)); }
  void AddToInventory(platform::Ref<engine::InGameEntityDTO> entity);
  void SetNewBoardSize(engine::SimpleVector2Int boardSize) { _boardSize.Set(boardSize); }
  void SetPickerLuckData(const engine::PickerLuckData& luckData) { _luckBonus.Set(luckData); }

 private:
  void CheckForTutorial(const platform::Guid& worldId);
  void SyncMilestones(const engine::PlayerDTO& player);

  const VarnholdResourceProvider& _resourceProvider;
  SpinContext& _spinContext;
  PlayerDataController& _playerData;
  std::span<IRunObserver* const> _observers;

  platform::Guid _worldId;
  std::string _worldName;
  std::int64_t _worldStagesCount = 0;
  std::optional<std::int32_t> _worldIndex;
  bool _isInTournament = false;
  BooleanPlayerPrefField _hasEverPassedTutorial{OfPlayer("hasEverPassedTutorial")};
  Milestones _stageCompletedNumberToMilestone;

  VisualResource<std::int64_t> _midRunShopCurrency;
  VisualResource<std::int64_t> _stageCurrency;
  VisualResource<std::int64_t> _stageCost;
  VisualResource<std::int64_t> _stageCompleted;
  VisualResource<std::int64_t> _presentStage;
  platform::ReactiveProperty<bool> _isInTutorial;
  platform::ReactiveProperty<engine::InventoryDTO> _inventory;
  platform::ReactiveProperty<engine::SimpleVector2Int> _boardSize;
  platform::ReactiveProperty<std::int64_t> _remainingSpins;
  platform::ReactiveProperty<std::int64_t> _spinsAmountDoneInThisStage;
  platform::ReactiveProperty<std::int64_t> _totalSpinAmountInGame;
  platform::ReactiveProperty<engine::PickerLuckData> _luckBonus;
  platform::ReactiveProperty<platform::Ref<const engine::GameFeatures>> _gameFeatures;
  platform::ReactiveProperty<platform::Ref<const engine::InGameLootGoblinDTO>> _optionalLootGoblinData;
  platform::ReactiveProperty<platform::Ref<const engine::GameDTO>> _lastGameDto;
  platform::Hold _announcement;
  platform::Subscription _playerAnswers;
};

// A world's place among a hero's: -1 for one that isn't theirs, empty for no world.
std::optional<std::int32_t> GetHeroWorldIndex(const VarnholdResourceProvider& resourceProvider,
                                              const platform::Guid& worldId, engine::HeroType hero);
// Empty in a tournament and in the tutorial.
std::optional<std::int32_t> GetHeroWorldIndex(const VarnholdResourceProvider& resourceProvider,
                                              const GameDataController& gameData);

}  // namespace client

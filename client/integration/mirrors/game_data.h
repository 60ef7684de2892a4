// The open run, as in the engine's last answer, with properties that can be watched. Each run's scene has its own
// GameDataController, which has data from the start. Code that gets a valid answer during the run must give it to
// SetNewGameData.
//
// The inventory, the board's size, the spins and the features raise their events only after the whole answer has been
// applied.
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

// The rewards that the hero gets for completing so many stages for the first time.
class StageMilestoneData final : public platform::Object {
 public:
  explicit StageMilestoneData(const engine::StageMilestoneDTO& milestone);

  const engine::ConcreteRewards MilestoneRewards;
  const platform::ReadOnlyReactiveProperty<bool>& IsClaimAble() const { return _isClaimable; }

  // Updates everything except the rewards.
  void Sync(const engine::StageMilestoneDTO& milestone);

 private:
  platform::ReactiveProperty<bool> _isClaimable;
};

class GameDataController final : public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    const ActiveGameStatus& Status;
    const VarnholdResourceProvider& Resources;
    SpinContext& Spin;
    PlayerDataController& PlayerData;
  };

  template <class T>
  using Property = platform::ReadOnlyReactiveProperty<T>;
  using Milestones = platform::OrderedMap<std::int32_t, platform::Ref<StageMilestoneData>>;

  // The open run's data, for code outside of the run's scene. Absent between runs.
  static const Property<platform::Ptr<GameDataController>>& Instance();
  static bool IsInGame() { return static_cast<bool>(Instance().Value()); }

  explicit GameDataController(const Needs& needs);
  ~GameDataController() override;
  void Inject(std::span<IRunObserver* const> observers);
  void Initialize() override;
  void Dispose() override;

  const platform::Guid& WorldId() const { return _worldId; }
  const std::string& WorldName() const { return _worldName; }
  // The number of stages that must be completed to win the run.
  std::int64_t WorldStagesCount() const { return _worldStagesCount; }
  // The world's place among the hero's worlds. -1 for the tutorial's, absent in a tournament.
  std::optional<std::int32_t> WorldIndex() const { return _worldIndex; }
  bool IsInTournament() const { return _isInTournament; }
  bool IsInChallenge() const { return IsInTournament(); }
  const Property<bool>& IsInTutorial() const { return _isInTutorial; }

  engine::HeroType CurrentHero() const;
  // The highest stage that the hero has ever completed. Absent if there is none.
  std::optional<std::int32_t> BestStageIndex() const;
  const Milestones& StageCompletedNumberToMilestone() const { return _stageCompletedNumberToMilestone; }

  VisualResource<std::int64_t>& MidRunShopCurrency() { return _midRunShopCurrency; }
  VisualResource<std::int64_t>& StageCurrency() { return _stageCurrency; }  // the stage's balance
  VisualResource<std::int64_t>& StageCost() { return _stageCost; }
  std::int64_t MissingCoins() const;  // the shown toll minus the shown balance; negative if there are more coins
  VisualResource<std::int64_t>& StageCompletedIndex() { return _stageCompleted; }
  // The number of completed stages in the last answer, which may be ahead of what is shown. Also the index of the next
  // stage to pay.
  std::int32_t StagesCompleted() const { return static_cast<std::int32_t>(_stageCompleted.Data().Value()); }
  bool IsWorldCompleted() const { return StagesCompleted() >= WorldStagesCount(); }
  // The stage to which the balance belongs, counted from 0. A paid stage stays the present one until the next begins,
  // which is after its rewards and choices.
  VisualResource<std::int64_t>& PresentStageIndex() { return _presentStage; }
  const VisualResource<std::int64_t>& PresentStageIndex() const { return _presentStage; }
  // False after a world's last stage.
  bool IsBetweenStages() const;
  // If true, the last spin belonged to the previous stage.
  bool IsBeforeAStagesFirstSpin() const;

  const Property<engine::InventoryDTO>& Inventory() const { return _inventory; }
  std::int32_t SymbolCount() const;  // without empty places
  const Property<engine::SimpleVector2Int>& BoardSize() const { return _boardSize; }
  const Property<std::int64_t>& RemainingSpins() const { return _remainingSpins; }
  const Property<std::int64_t>& SpinsAmountDoneInThisStage() const { return _spinsAmountDoneInThisStage; }
  const Property<std::int64_t>& TotalSpinAmountInGame() const { return _totalSpinAmountInGame; }
  const Property<engine::PickerLuckData>& LuckBonus() const { return _luckBonus; }
  const Property<platform::Ref<const engine::GameFeatures>>& Features() const { return _gameFeatures; }
  // Absent if there is no goblin in the run.
  const Property<platform::Ref<const engine::InGameLootGoblinDTO>>& OptionalLootGoblinData() const {
    return _optionalLootGoblinData;
  }
  const Property<platform::Ref<const engine::GameDTO>>& LastGameDto() const { return _lastGameDto; }
  // A name like "run begun at 2026-…", which no other run has.
  std::string RunName() const;
  // Whether this feature is unlocked in the run. If that isn't known, reports it and returns `defaultValue`.
  bool GetFeature(engine::FeatureType feature, bool defaultValue = false) const;

  // For a spin's answer, set `updateSpinContext` to false and give the old board's size, because the spin's playback
  // changes both later. Then Announce must be called, too. Disposing the result checks that the balance and, if they
  // were given, the currencies are shown correctly.
  VisualValidation SetNewGameData(platform::Ref<const engine::GameDTO> gameDto,
                                  platform::Ptr<const engine::GameResourcesDTO> resourcesDto = nullptr,
                                  bool updateSpinContext = true,
                                  std::optional<engine::SimpleVector2Int> alternativeBoardSize = std::nullopt);
  // Adds what a spin has changed without an event, such as upgrades. Otherwise these changes would appear with the next
  // answer, as if that had caused them.
  void CompleteSpinContext();
  // Updates LastGameDto and calls the observers. For a spin's answer that happens only after its coins have been
  // counted, because it would reveal them.
  void Announce();
  void SetNewInventory(engine::InventoryDTO inventory) { _inventory.Set(std::move(inventory)); }
  void AddToInventory(platform::Ref<engine::InGameEntityDTO> entity);
  void SetNewBoardSize(engine::SimpleVector2Int boardSize) { _boardSize.Set(boardSize); }
  void SetPickerLuckData(const engine::PickerLuckData& luckData) { _luckBonus.Set(luckData); }

 private:
  void CheckForTutorial(const platform::Guid& worldId);
  void SyncMilestones(const engine::PlayerDTO& player);

  const Needs _needs;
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

// The world's place among the hero's worlds. -1 for the tutorial and the tournament, absent if `worldId` is empty.
std::optional<std::int32_t> GetHeroWorldIndex(const VarnholdResourceProvider& resourceProvider,
                                              const platform::Guid& worldId, engine::HeroType hero);
// Absent in a tournament and in the tutorial.
std::optional<std::int32_t> GetHeroWorldIndex(const VarnholdResourceProvider& resourceProvider,
                                              const GameDataController& gameData);

}  // namespace client

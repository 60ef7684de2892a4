// The heroes, for all screens. The engine's first answer creates the list of heroes. After that no hero is added or
// removed, and the models keep their addresses. One for the application.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "client/integration/mirrors/player_observer.h"
#include "client/integration/mirrors/visual_resource.h"
#include "engine/model/enumerations/run_types.h"
#include "platform/container/container.h"
#include "platform/core/ordered_map.h"

namespace engine {
struct PlayerHeroDataDTO;
}

namespace client {

class EquipmentAsset;
class HeroAsset;
class IEquipmentContext;
class IMetaEngineBridge;
class PlayerDataController;
class VarnholdResourceProvider;
class WorldAsset;

class HeroVisualModel final : public platform::Object {
 public:
  // The translated name for all heroes together.
  static std::string GenericHeroName();

  HeroVisualModel(const IEquipmentContext& equipmentContext, const engine::PlayerHeroDataDTO& hero,
                  const VarnholdResourceProvider& resourceProvider);

  const engine::HeroType Hero;
  const client::HeroAsset& HeroAsset;
  const std::int64_t LevelToUnlockIndex;
  const std::int64_t MaxStage;  // the number of milestones

  VisualResource<bool>& IsUnLocked() { return _isUnLocked; }
  // Absent until the hero has completed a stage.
  VisualResource<std::optional<std::int32_t>>& LastUnlockedStage() { return _lastUnlockedStage; }
  VisualResource<std::int32_t>& LastUnlockedWorldIndex() { return _lastUnlockedWorldIndex; }
  VisualResource<std::int32_t>& LastAchievedSpinNumber() { return _lastAchievedSpinNumber; }
  // How many of the hero's own relics the player has, and how many there are.
  const platform::ReadOnlyReactiveProperty<std::int32_t>& RelicsCount() const { return _relicsCount; }
  std::int32_t MaxRelicsCount() const { return static_cast<std::int32_t>(_heroEquipments.size()); }

 private:
  friend class HeroesData;

  void Update(const engine::PlayerHeroDataDTO& hero, std::int64_t playerLevelIndex);
  void Validate();

  std::vector<platform::Ptr<const EquipmentAsset>> _heroEquipments;
  VisualResource<bool> _isUnLocked;
  VisualResource<std::optional<std::int32_t>> _lastUnlockedStage;
  VisualResource<std::int32_t> _lastUnlockedWorldIndex;
  VisualResource<std::int32_t> _lastAchievedSpinNumber;
  platform::ReactiveProperty<std::int32_t> _relicsCount;
  platform::Subscription _relicChanges;
};

class HeroesData final : public IPlayerObserver, public platform::IInitializable, public platform::IDisposable {
 public:
  struct Needs {
    PlayerDataController& PlayerData;
    const VarnholdResourceProvider& Resources;
    const IEquipmentContext& Equipment;
    IMetaEngineBridge& MetaBridge;
  };

  using Model = platform::Ref<HeroVisualModel>;

  void Inject(const Needs& needs) { _needs = needs; }
  void Initialize() override;
  void Dispose() override { _disposable.Dispose(); }

  const platform::ReadOnlyReactiveProperty<engine::HeroType>& SelectedHero() const;
  // Whether the hero centre is unlocked. It is never locked again.
  const platform::ReadOnlyReactiveProperty<bool>& IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  // The list of heroes is empty until this is true.
  const platform::ReadOnlyReactiveProperty<bool>& HeroVisualModelInitialized() const {
    return _heroVisualModelInitialized;
  }

  // In the engine's order.
  const platform::OrderedMap<engine::HeroType, Model>& HeroVisualModels() const { return _heroVisualModels; }
  HeroVisualModel& GetCurrentHeroVisualModel() const;

  // ---- The list of heroes, in the order in which they are unlocked

  const std::vector<Model>& OrderedVisualModels() const { return _orderedHeroVisualModels; }
  std::int32_t GetHeroesAmount() const { return static_cast<std::int32_t>(_orderedHeroVisualModels.size()); }
  // -1 if the list doesn't contain the hero.
  std::int32_t HeroTypeToIndex(engine::HeroType hero) const;
  // Throws if there is no such index.
  engine::HeroType IndexToHeroType(std::int32_t index) const;
  bool HasNextHero(engine::HeroType hero) const { return HeroTypeToIndex(hero) < GetHeroesAmount() - 1; }

  // The last unlocked hero of the list, and the last unlocked hero in the engine's order. They can differ. If there is
  // none, both return the starting hero.
  const HeroAsset& HighestUnlockedHero() const;
  engine::HeroType GetHighestUnlockedHero() const;

  std::int32_t GetXpRequirementForLevel(std::int32_t level) const;

  void OnNewPlayer(const engine::PlayerDTO& player) override;
  void ValidateVisuals() override;

 private:
  void BuildRoster(const engine::PlayerDTO& player);
  void AskIfFeatureIsUnlocked();

  platform::Late<Needs> _needs;

  platform::OrderedMap<engine::HeroType, Model> _heroVisualModels;
  std::vector<Model> _orderedHeroVisualModels;
  platform::ReactiveProperty<bool> _heroVisualModelInitialized;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  platform::DisposalList _disposable;
};

// The relics that only this hero can use, in the order of the content.
std::vector<platform::Ptr<const EquipmentAsset>> GetAllEquipmentsOfHero(
    const VarnholdResourceProvider& resourceProvider, engine::HeroType hero);
// The furthest that the hero has unlocked; absent if content lacks it.
platform::Ptr<const WorldAsset> GetHeroWorld(const VarnholdResourceProvider& resourceProvider, HeroVisualModel& hero);

}  // namespace client

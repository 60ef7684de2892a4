// The heroes as screens see them. The first answer of the engine makes the roster, which never gains or loses a hero
// afterwards; its models keep their addresses. One for the application.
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
  // What stands for all heroes at once, in the player's language.
  static std::string GenericHeroName();

  HeroVisualModel(const IEquipmentContext& equipmentContext, const engine::PlayerHeroDataDTO& hero,
                  const VarnholdResourceProvider& resourceProvider);

  const engine::HeroType Hero;
  const client::HeroAsset& HeroAsset;
  const std::int64_t LevelToUnlockIndex;
  const std::int64_t MaxStage;  // how many milestones there are

  VisualResource<bool>& IsUnLocked() { return _isUnLocked; }
  // Empty before the first stage is cleared.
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
  platform::Subscription _newRelics;
};

class HeroesData final : public IPlayerObserver, public platform::IInitializable, public platform::IDisposable {
 public:
  using Model = platform::Ref<HeroVisualModel>;

  HeroesData(PlayerDataController& playerData, const VarnholdResourceProvider& resourceProvider,
             const IEquipmentContext& equipmentContext);
  void Inject(IMetaEngineBridge& metaEngineBridge) { _metaEngineBridge = metaEngineBridge; }
  void Initialize() override;
  void Dispose() override { _disposable.Dispose(); }

  const platform::ReadOnlyReactiveProperty<engine::HeroType>& SelectedHero() const;
  // The hero centre. Once true, it stays so.
  const platform::ReadOnlyReactiveProperty<bool>& IsFeatureUnlocked() const { return _isFeatureUnlocked; }
  // Until then the roster is empty.
  const platform::ReadOnlyReactiveProperty<bool>& HeroVisualModelInitialized() const {
    return _heroVisualModelInitialized;
  }

  // In the engine's order.
  const platform::OrderedMap<engine::HeroType, Model>& HeroVisualModels() const { return _heroVisualModels; }
  HeroVisualModel& GetCurrentHeroVisualModel() const;

  // ---- The roster: in the order in which they unlock

  const std::vector<Model>& OrderedVisualModels() const { return _orderedHeroVisualModels; }
  std::int32_t GetHeroesAmount() const { return static_cast<std::int32_t>(_orderedHeroVisualModels.size()); }
  // -1 for a hero that isn't in it.
  std::int32_t HeroTypeToIndex(engine::HeroType hero) const;
  // Throws for a bad index.
  engine::HeroType IndexToHeroType(std::int32_t index) const;
  bool HasNextHero(engine::HeroType hero) const { return HeroTypeToIndex(hero) < GetHeroesAmount() - 1; }

  // The last unlocked one of the roster, and the last unlocked one in the engine's order: not always the same. Both
  // fall back on the starting hero.
  const HeroAsset& HighestUnlockedHero() const;
  engine::HeroType GetHighestUnlockedHero() const;

  std::int32_t GetXpRequirementForLevel(std::int32_t level) const;

  void OnNewPlayer(const engine::PlayerDTO& player) override;
  void ValidateVisuals() override;

 private:
  void BuildRoster(const engine::PlayerDTO& player);
  void AskIfFeatureIsUnlocked();

  PlayerDataController& _playerData;
  const VarnholdResourceProvider& _resourceProvider;
  const IEquipmentContext& _equipmentContext;
  platform::Ptr<IMetaEngineBridge> _metaEngineBridge;

  platform::OrderedMap<engine::HeroType, Model> _heroVisualModels;
  std::vector<Model> _orderedHeroVisualModels;
  platform::ReactiveProperty<bool> _heroVisualModelInitialized;
  platform::ReactiveProperty<bool> _isFeatureUnlocked;
  platform::DisposalList _disposable;
};

// The relics that only this hero can use, in the order of content.
std::vector<platform::Ptr<const EquipmentAsset>> GetAllEquipmentsOfHero(
    const VarnholdResourceProvider& resourceProvider, engine::HeroType hero);
// The furthest that the hero has unlocked; absent if content lacks it.
platform::Ptr<const WorldAsset> GetHeroWorld(const VarnholdResourceProvider& resourceProvider, HeroVisualModel& hero);

}  // namespace client

#include "client/state/heroes/heroes_data.h"

#include <fmt/core.h>

#include <algorithm>

#include "client/infra/content/assets/config_assets.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/infra/requests/unlock_query.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "engine/config/game_config.h"
#include "engine/config/lockers/feature_lockers.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/dto/player_dto.h"
#include "platform/core/log.h"
#include "platform/text/localization.h"

namespace client {

using engine::HeroType;
using platform::Ptr;

std::string HeroVisualModel::GenericHeroName() { return platform::TheLocalization().Translate("Code/Omni"); }

HeroVisualModel::HeroVisualModel(const IEquipmentContext& equipmentContext, const engine::PlayerHeroDataDTO& hero,
                                 const VarnholdResourceProvider& resourceProvider)
    : Hero(hero.HeroType),
      HeroAsset(resourceProvider.GetHero(Hero)),
      LevelToUnlockIndex(hero.PlayerLevelToUnlock),
      MaxStage(static_cast<std::int64_t>(hero.StageCompletedNumberToMilestoneDto.Count())),
      _heroEquipments(GetAllEquipmentsOfHero(resourceProvider, Hero)) {
  const auto count = [this, &owned = equipmentContext.Owned()] {
    const auto isOwned = [&owned](Ptr<const EquipmentAsset> relic) { return owned.Contains(relic->Id()); };
    _relicsCount.Set(static_cast<std::int32_t>(std::ranges::count_if(_heroEquipments, isOwned)));
  };
  count();
  _relicChanges = equipmentContext.Owned().ObserveAnyChange().Subscribe(count);
}

void HeroVisualModel::Update(const engine::PlayerHeroDataDTO& hero, std::int64_t playerLevelIndex) {
  _isUnLocked.SetData(playerLevelIndex >= hero.PlayerLevelToUnlock);
  _lastUnlockedStage.SetData(hero.LastUnlockedStage);
  _lastUnlockedWorldIndex.SetData(hero.LastUnlockedWorldIndex);
  _lastAchievedSpinNumber.SetData(hero.LastAchievedSpinNumber);
}

void HeroVisualModel::Validate() {
  _isUnLocked.Validate();
  _lastUnlockedStage.Validate();
  _lastUnlockedWorldIndex.Validate();
  _lastAchievedSpinNumber.Validate();
}

void HeroesData::Initialize() {
  platform::MergeWithoutReturnValue(_needs->PlayerData.Progress(), GameDataController::Instance())
      .Subscribe([this] { AskIfFeatureIsUnlocked(); })
      .AddTo(_disposable);
}

const platform::ReadOnlyReactiveProperty<HeroType>& HeroesData::SelectedHero() const {
  return _needs->PlayerData.SelectedHero();
}

HeroVisualModel& HeroesData::GetCurrentHeroVisualModel() const { return *_heroVisualModels.At(SelectedHero().Value()); }

std::int32_t HeroesData::HeroTypeToIndex(HeroType hero) const {
  const auto model = std::ranges::find(_orderedHeroVisualModels, hero, &HeroVisualModel::Hero);
  return model == _orderedHeroVisualModels.end() ? -1
                                                 : static_cast<std::int32_t>(model - _orderedHeroVisualModels.begin());
}

HeroType HeroesData::IndexToHeroType(std::int32_t index) const { return _orderedHeroVisualModels.at(index)->Hero; }

const HeroAsset& HeroesData::HighestUnlockedHero() const {
  HeroType highest = HeroType::StartingHero;
  for (const Model& model : _orderedHeroVisualModels) {
    if (model->IsUnLocked().Data().Value()) highest = model->Hero;
  }
  return _needs->Resources.GetHero(highest);
}

HeroType HeroesData::GetHighestUnlockedHero() const {
  HeroType highest = HeroType::StartingHero;
  for (const auto& [hero, model] : _heroVisualModels) {
    if (model->IsUnLocked().Data().Value()) highest = hero;
  }
  return highest;
}

std::int32_t HeroesData::GetXpRequirementForLevel(std::int32_t level) const {
  return static_cast<std::int32_t>(_needs->Resources.GetPlayerLevelMaxExperience(level));
}

void HeroesData::OnNewPlayer(const engine::PlayerDTO& player) {
  if (!_heroVisualModelInitialized.Value()) BuildRoster(player);
  for (const auto& [hero, data] : player.HeroesData) {
    if (const Model* const model = _heroVisualModels.Find(hero)) {
      (*model)->Update(data, player.Progress.PlayerXpData.LevelIndex);
    } else {
      platform::Log::Error(fmt::format(
          "Code not suppose to get here!\n Heroes are not supposed to be added dynamically\n Added value: {0}",
          platform::ToString(hero)));
    }
  }
  _heroVisualModelInitialized.Set(true);
}

void HeroesData::ValidateVisuals() {
  for (const auto& [hero, model] : _heroVisualModels) model->Validate();
}

void HeroesData::BuildRoster(const engine::PlayerDTO& player) {
  for (const auto& [hero, data] : player.HeroesData) {
    const Model model = platform::Make<HeroVisualModel>(_needs->Equipment, data, _needs->Resources);
    _heroVisualModels.Set(hero, model);
    const auto place = std::ranges::upper_bound(_orderedHeroVisualModels, model->LevelToUnlockIndex, {},
                                                &HeroVisualModel::LevelToUnlockIndex);
    _orderedHeroVisualModels.insert(place, model);
  }
}

void HeroesData::AskIfFeatureIsUnlocked() {
  if (!_needs->PlayerData.Progress().Value() || _isFeatureUnlocked.Value()) return;
  const auto& lockers = *_needs->Resources.GetGameConfig().Data().ClientOnlyNavBarContentLockers;
  RefreshUnlockFlag(_isFeatureUnlocked, _needs->MetaBridge, *lockers.HeroCenterTabContentLocker);
}

std::vector<Ptr<const EquipmentAsset>> GetAllEquipmentsOfHero(const VarnholdResourceProvider& resourceProvider,
                                                              HeroType hero) {
  std::vector<Ptr<const EquipmentAsset>> relics;
  for (const auto& relic : resourceProvider.GetAllEquipments()) {
    if (relic->Data().HeroType == hero) relics.emplace_back(relic);
  }
  return relics;
}

Ptr<const WorldAsset> GetHeroWorld(const VarnholdResourceProvider& resourceProvider, HeroVisualModel& hero) {
  const std::int32_t index = hero.LastUnlockedWorldIndex().Data().Value();
  return resourceProvider.GetWorldAsset(hero.HeroAsset.Data().GetBoundedWorldIdByIndex(index));
}

}  // namespace client

// Gives access to all content. The assets are in assets/, by kind, and exist as long as the provider.
//
// If something isn't found, the result is empty, except that functions that return a reference throw. Before content
// has been loaded, everything except IsInitialized throws.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"
#include "platform/core/ref.h"
#include "platform/reactive/property.h"

namespace engine {
class WorldMetadata;
enum class HeroType : std::int32_t;
struct ContentFolder;
struct GameMetadataInitData;
}  // namespace engine

namespace client {

class AchievementAsset;
class BoosterPackAsset;
class DailyQuestAsset;
class EntityBoosterAsset;
class EntityGroupAsset;
class EquipmentAsset;
class GameConfigMetadataAsset;
class GameModifierAsset;
class HeroAsset;
class IBaseEntityAsset;
class IEngineAssetWithGuid;
class PremiumBundleAsset;
class QuestionMarkAsset;
class RelicChestAsset;
class SeasonPassAsset;
class SeasonPassConfigAsset;
class SymbolAsset;
class TournamentConfigAsset;
class WorldAsset;
struct ClientFeatureConfig;
struct PromotionsConfig;
struct QuestsClientConfig;
struct VarnholdDataHolder;

template <class T>
using AssetList = std::vector<platform::Ref<const T>>;

class VarnholdResourceProvider {
 public:
  VarnholdResourceProvider();
  ~VarnholdResourceProvider();

  platform::ReadOnlyReactiveProperty<bool> IsInitialized() const { return _isInitialized; }
  // May be called only once, because other code keeps pointers to the assets.
  void SetData(std::unique_ptr<VarnholdDataHolder> dataHolder);

  // The data with which the engine is loaded. Content() also knows the files of records, for the engine's error
  // messages.
  const engine::GameMetadataInitData& CreateEngineInitData() const;
  engine::ContentFolder& Content();

  const GameConfigMetadataAsset& GetGameConfig() const;
  const SeasonPassConfigAsset& GetSeasonPassConfig() const;
  const TournamentConfigAsset& GetTournamentConfig() const;
  const client::ClientFeatureConfig& ClientFeatureConfig() const;
  const QuestsClientConfig& GetQuestsClientConfig() const;
  const PromotionsConfig& GetPromotionsConfig() const;
  const SymbolAsset& EmptySymbol() const;
  const QuestionMarkAsset& StageEndSymbolUpgradeReplaceFakeQuestionMarkAsset() const;
  const WorldAsset& TutorialWorld() const;

  // Ordered by the names of their files.
  const AssetList<IBaseEntityAsset>& GetAllEntities() const;  // symbols first
  const AssetList<SymbolAsset>& GetAllSymbols() const;
  const AssetList<EquipmentAsset>& GetAllEquipments() const;
  const AssetList<EntityGroupAsset>& GetAllGroups() const;
  const AssetList<EntityBoosterAsset>& GetAllBoosters() const;
  const AssetList<BoosterPackAsset>& GetAllBoosterPacks() const;
  const AssetList<WorldAsset>& GetAllWorlds() const;
  const AssetList<HeroAsset>& GetAllHeroes() const;
  const AssetList<GameModifierAsset>& GetAllModifiers() const;
  const AssetList<QuestionMarkAsset>& GetAllQuestionMarks() const;
  const AssetList<DailyQuestAsset>& GetAllDailyQuests() const;
  const AssetList<AchievementAsset>& GetAllAchievements() const;
  const AssetList<SeasonPassAsset>& GetAllSeasonPasses() const;
  const AssetList<RelicChestAsset>& GetAllRelicChests() const;
  const AssetList<PremiumBundleAsset>& GetAllPremiumBundles() const;

  platform::Ptr<const IBaseEntityAsset> GetEntity(const platform::Guid& id) const;
  platform::Ptr<const SymbolAsset> GetSymbol(const platform::Guid& id) const;
  platform::Ptr<const EquipmentAsset> GetEquipment(const platform::Guid& id) const;
  platform::Ptr<const EntityGroupAsset> GetGroup(const platform::Guid& id) const;
  platform::Ptr<const EntityBoosterAsset> GetBooster(const platform::Guid& id) const;
  // For a symbol, a relic or a booster. Empty if there is none with this id.
  std::string PictureOf(const platform::Guid& id) const;
  platform::Ptr<const BoosterPackAsset> GetBoosterPack(const platform::Guid& id) const;
  platform::Ptr<const WorldAsset> GetWorldAsset(const platform::Guid& id) const;
  platform::Ptr<const GameModifierAsset> GetGameModifierAsset(const platform::Guid& id) const;
  platform::Ptr<const QuestionMarkAsset> GetQuestionMarkAsset(const platform::Guid& id) const;
  platform::Ptr<const AchievementAsset> GetAchievementAsset(const platform::Guid& id) const;
  platform::Ptr<const SeasonPassAsset> GetSeasonPass(const platform::Guid& id) const;
  platform::Ptr<const RelicChestAsset> GetRelicChestAsset(const platform::Guid& id) const;
  platform::Ptr<const PremiumBundleAsset> GetPremiumBundle(const platform::Guid& id) const;

  const engine::WorldMetadata& GetWorld(const platform::Guid& id) const;
  const HeroAsset& GetHero(const platform::Guid& id) const;
  const HeroAsset& GetHero(engine::HeroType hero) const;
  const DailyQuestAsset& GetDailyQuest(const platform::Guid& metaGuid) const;

  // For logs and analytics.
  std::string GetWorldName(const platform::Guid& id) const;
  bool IsCurrentGameIsTutorial(const platform::Guid& gameWorldID) const;

  std::int64_t GetPlayerLevelMaxExperience(std::int32_t levelIndex) const;
  std::int64_t GetAccumulativeXpRequirementForLevel(std::int32_t levelIndex) const;

 private:
  VarnholdDataHolder& Holder() const;
  template <class T>
  platform::Ptr<const T> Find(const platform::Guid& id) const;
  template <class T>
  const T& Require(const platform::Guid& id) const;

  std::unique_ptr<VarnholdDataHolder> _dataHolder;
  AssetList<IBaseEntityAsset> _allEntities;
  platform::OrderedMap<platform::Guid, platform::Ref<const IEngineAssetWithGuid>> _assetOfId;
  platform::ReactiveProperty<bool> _isInitialized;
};

}  // namespace client

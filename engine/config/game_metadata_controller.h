// Contains all of the game's content. It is loaded once, before anything reads it. After that it is constant and shared
// by all runs, simulations and threads. Lookups return nothing if there is no such record.
//
// The checks of records use this class, so this header only declares the records' types. Code that needs their
// definitions is in loading/.
#pragma once

#include <vector>

#include "engine/contracts/content.h"
#include "platform/core/ordered_map.h"

namespace engine {

class BaseAchievementMetadata;
class BaseQuestMetadata;
class BoosterPackMetadata;
class EntityBoosterMetadata;
class EntityGroup;
class GameConfigMetadata;
class HeroMetadata;
class IGameModifier;
class IPremiumShopBundle;
class QuestionMarkMetadata;
class RelicChestMetadata;
class RelicEntityMetadata;
class SeasonPassConfig;
class SeasonPassMetadata;
class ServerCommunicationConfig;
class StageMilestoneMetadata;
class SymbolEntityMetadata;
class TournamentConfig;
class WorldMetadata;

// Everything from which the content is loaded. Each list has the order that the content will have.
struct GameMetadataInitData {
  platform::Ref<const GameConfigMetadata> GameConfig;
  platform::Ref<const engine::SeasonPassConfig> SeasonPassConfig;
  platform::Ref<const engine::TournamentConfig> TournamentConfig;
  platform::Ref<const engine::ServerCommunicationConfig> ServerCommunicationConfig;
  std::vector<platform::Ref<SymbolEntityMetadata>> Symbols;
  std::vector<platform::Ref<RelicEntityMetadata>> Relics;
  std::vector<platform::Ref<const EntityGroup>> EntityGroups;
  std::vector<platform::Ref<const WorldMetadata>> Worlds;
  std::vector<platform::Ref<const BaseQuestMetadata>> Quests;
  std::vector<platform::Ref<const IPremiumShopBundle>> ShopBundles;
  std::vector<platform::Ref<const HeroMetadata>> Heroes;
  std::vector<platform::Ref<const SeasonPassMetadata>> SeasonPasses;
  std::vector<platform::Ref<const IGameModifier>> Modifiers;
  std::vector<platform::Ref<const BaseAchievementMetadata>> AchievementMetadata;
  std::vector<platform::Ref<const EntityBoosterMetadata>> EntityBoosters;
  std::vector<platform::Ref<const BoosterPackMetadata>> BoosterPacks;
  std::vector<platform::Ref<const QuestionMarkMetadata>> QuestionMarkEvents;
  std::vector<platform::Ref<const RelicChestMetadata>> RelicChests;
};

class GameMetadataController final : public IGameMetadataController {
 public:
  template <class T, class Key = platform::Guid>
  using Index = platform::OrderedMap<Key, platform::Ref<const T>>;

  // Replaces the content that was loaded before. Throws if two records of a kind have the same id; the records before
  // that stay loaded. It also sorts the components of symbols and relics. The checks are done by GameMetadataValidator.
  void LoadData(const GameMetadataInitData& initData);

  const GameConfigMetadata& GameConfig() const { return *_gameConfig; }
  const engine::SeasonPassConfig& SeasonPassConfig() const { return *_seasonPassConfig; }
  const engine::TournamentConfig& TournamentConfig() const { return *_tournamentConfig; }
  const engine::ServerCommunicationConfig& ServerCommunicationConfig() const { return *_serverCommunicationConfig; }

  // In the order in which they were loaded.
  const Index<IEntityMetadata>& AllEntities() const { return _allEntities; }  // symbols first
  const Index<SymbolEntityMetadata>& Symbols() const { return _symbols; }
  const Index<RelicEntityMetadata>& Relics() const { return _relics; }
  const Index<EntityGroup>& EntityGroups() const { return _entityGroups; }
  const Index<WorldMetadata>& Worlds() const { return _worlds; }
  const Index<HeroMetadata, HeroType>& Heroes() const { return _heroes; }
  const Index<BaseQuestMetadata>& Quests() const { return _quests; }
  const Index<IPremiumShopBundle>& ShopBundles() const { return _shopBundles; }
  const Index<SeasonPassMetadata>& SeasonPasses() const { return _seasonPasses; }
  const Index<IGameModifier>& Modifiers() const { return _modifiers; }
  const Index<BaseAchievementMetadata>& Achievements() const { return _achievements; }
  const Index<BoosterPackMetadata>& BoosterPacks() const { return _boosterPacks; }
  const Index<QuestionMarkMetadata>& QuestionMarkEvents() const { return _questionMarkEvents; }
  const Index<RelicChestMetadata>& RelicChests() const { return _relicChests; }

  platform::Ptr<const IEntityMetadata> GetAnyEntityById(const platform::Guid& id) const override {
    return Find(_allEntities, id);
  }
  platform::Ptr<const SymbolEntityMetadata> GetSymbolById(const platform::Guid& id) const { return Find(_symbols, id); }
  platform::Ptr<const RelicEntityMetadata> GetRelicById(const platform::Guid& id) const { return Find(_relics, id); }
  platform::Ptr<const EntityGroup> GetEntityGroupById(const platform::Guid& id) const override {
    return Find(_entityGroups, id);
  }
  platform::Ptr<const WorldMetadata> GetWorldById(const platform::Guid& id) const { return Find(_worlds, id); }
  platform::Ptr<const HeroMetadata> GetHeroByType(HeroType heroType) const { return Find(_heroes, heroType); }
  platform::Ptr<const BaseQuestMetadata> GetQuestById(const platform::Guid& id) const { return Find(_quests, id); }
  platform::Ptr<const IPremiumShopBundle> GetPremiumShopBundleById(const platform::Guid& id) const {
    return Find(_shopBundles, id);
  }
  platform::Ptr<const SeasonPassMetadata> GetSeasonPassById(const platform::Guid& id) const {
    return Find(_seasonPasses, id);
  }
  platform::Ptr<const IGameModifier> GetModifierById(const platform::Guid& id) const { return Find(_modifiers, id); }
  platform::Ptr<const BaseAchievementMetadata> GetAchievementById(const platform::Guid& id) const {
    return Find(_achievements, id);
  }
  platform::Ptr<const BoosterPackMetadata> GetBoosterPackById(const platform::Guid& id) const {
    return Find(_boosterPacks, id);
  }
  platform::Ptr<const QuestionMarkMetadata> GetQuestionMarkEventById(const platform::Guid& id) const {
    return Find(_questionMarkEvents, id);
  }
  platform::Ptr<const RelicChestMetadata> GetRelicChestById(const platform::Guid& id) const {
    return Find(_relicChests, id);
  }
  platform::Ptr<const StageMilestoneMetadata> GetStageMilestoneById(const platform::Guid& id) const {
    return Find(_stageMilestones, id);
  }
  platform::Ptr<const IWorldMetadata> GetWorld(const platform::Guid& id) const override;
  platform::Ptr<const EntityBoosterMetadata> GetEntityBoosterById(const platform::Guid& id) const;
  platform::Ptr<const EntityGameComponentController> GetBoosterComponents(const platform::Guid& id) const override;

  // The boosters of one rarity, in the order in which they were loaded, or all boosters by rarity.
  const Index<EntityBoosterMetadata>& GetEntityBoostersForRarity(RarityType rarity) const;
  const platform::OrderedMap<RarityType, Index<EntityBoosterMetadata>>& EntityBoosters() const {
    return _entityBoosters;
  }

  // In the order in which they were loaded.
  std::vector<platform::Ptr<const BoosterPackMetadata>> GetBoosterPacksForRarity(RarityType rarity) const;

  // The groups that contain the entity, in the order in which they were loaded.
  const std::vector<platform::Guid>& GetGroupIdsForEntityId(const platform::Guid& entityId) const;

 private:
  template <class T, class Key>
  static platform::Ptr<const T> Find(const Index<T, Key>& index, const Key& key) {
    const auto* const found = index.Find(key);
    return found ? platform::Ptr<const T>(found->Get()) : nullptr;
  }

  platform::Ref<const GameConfigMetadata> _gameConfig;
  platform::Ref<const engine::SeasonPassConfig> _seasonPassConfig;
  platform::Ref<const engine::TournamentConfig> _tournamentConfig;
  platform::Ref<const engine::ServerCommunicationConfig> _serverCommunicationConfig;
  Index<IEntityMetadata> _allEntities;
  Index<SymbolEntityMetadata> _symbols;
  Index<RelicEntityMetadata> _relics;
  Index<EntityGroup> _entityGroups;
  platform::OrderedMap<platform::Guid, std::vector<platform::Guid>> _groupIdsOfEntity;
  Index<WorldMetadata> _worlds;
  Index<StageMilestoneMetadata> _stageMilestones;
  Index<HeroMetadata, HeroType> _heroes;
  Index<BaseQuestMetadata> _quests;
  Index<IPremiumShopBundle> _shopBundles;
  Index<SeasonPassMetadata> _seasonPasses;
  Index<IGameModifier> _modifiers;
  Index<BaseAchievementMetadata> _achievements;
  platform::OrderedMap<RarityType, Index<EntityBoosterMetadata>> _entityBoosters;
  Index<BoosterPackMetadata> _boosterPacks;
  Index<QuestionMarkMetadata> _questionMarkEvents;
  Index<RelicChestMetadata> _relicChests;
};

}  // namespace engine

/*
 * Fills the registry of game content from records that have been read, and answers lookups by id,
 * rarity or entity. LoadData starts from an empty registry and indexes the records kind by kind
 * through Add. Along the way it builds derived indexes: symbols and relics together, groups by
 * entity, and milestones across worlds. A key that occurs twice in one of the indexes filled
 * through Add stops the load with an exception, which leaves the registry partly filled. The
 * lookups for boosters, packs and groups only read the indexes and answer with null or an empty
 * collection when nothing matches.
 */
#include "engine/config/game_metadata_controller.h"

#include <fmt/format.h>

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/run/modifiers.h"
#include "platform/core/exception.h"
#include "platform/core/type_name.h"

namespace engine {

namespace {

// TryAdd refuses a key that is already taken, and that refusal becomes the exception. T is the
// type of the record being added, so if a relic has the id of a symbol, the message names the
// relic type only.
template <class Index, class Key, class T>
void Add(Index& index, const Key& key, const platform::Ref<T>& record) {
  if (!index.TryAdd(key, record)) {
    std::string text;
    if constexpr (std::is_enum_v<Key>) {
      text = platform::ToString(key);
    } else {
      text = key.ToString();
    }
    throw platform::Exception(fmt::format("Two {} have the key {}", platform::ShortTypeName(typeid(T)), text));
  }
}

template <class Index, class T>
void AddAll(Index& index, const std::vector<platform::Ref<T>>& records) {
  for (const platform::Ref<T>& record : records) Add(index, record->Id, record);
}

}  // namespace

// Assigning an empty controller first drops the records of an earlier load. Without it, loading
// the same content a second time would fail at the first id.
void GameMetadataController::LoadData(const GameMetadataInitData& initData) {
  *this = {};
  _gameConfig = initData.GameConfig;
  _seasonPassConfig = initData.SeasonPassConfig;
  _tournamentConfig = initData.TournamentConfig;
  _serverCommunicationConfig = initData.ServerCommunicationConfig;

  for (const auto& symbol : initData.Symbols) {
    Add(_symbols, symbol->Id, symbol);
    // Symbols and relics share this index, so a symbol and a relic can't have the same id,
    // although each kind also has its own index.
    Add(_allEntities, symbol->Id, symbol);
    symbol->Prepare();
  }
  for (const auto& relic : initData.Relics) {
    Add(_relics, relic->Id, relic);
    Add(_allEntities, relic->Id, relic);
    relic->Components->OrderByExecutionOrder();
  }
  for (const auto& group : initData.EntityGroups) {
    Add(_entityGroups, group->Id, group);
    // Turns the relation around: if group A contains entities 1 and 2 and group B contains 2,
    // entity 2 gets the list A, B. The list follows the order in which the groups are loaded.
    for (const platform::Guid& entityId : group->GetAllEntityIds()) _groupIdsOfEntity[entityId].push_back(group->Id);
  }
  for (const auto& world : initData.Worlds) {
    Add(_worlds, world->Id, world);
    // If another world already contains the milestone, that one is kept. The validator reports this, and also absent
    // milestones.
    for (const auto& [stageNumber, milestone] : world->StageCompletedNumberToMilestoneReward) {
      if (milestone) _stageMilestones.TryAdd(milestone->Id, milestone);
    }
  }
  AddAll(_shopBundles, initData.ShopBundles);
  AddAll(_relicChests, initData.RelicChests);
  AddAll(_quests, initData.Quests);
  // Heroes are keyed by their type and not by an id, so AddAll doesn't fit, and a second hero of
  // the same type stops the load.
  for (const auto& hero : initData.Heroes) Add(_heroes, hero->HeroType, hero);
  AddAll(_seasonPasses, initData.SeasonPasses);
  AddAll(_modifiers, initData.Modifiers);
  AddAll(_achievements, initData.AchievementMetadata);
  AddAll(_questionMarkEvents, initData.QuestionMarkEvents);
  // There is one index for each rarity, created when its first booster arrives. Ids are compared
  // only within a rarity.
  for (const auto& booster : initData.EntityBoosters) Add(_entityBoosters[booster->Rarity], booster->Id, booster);
  AddAll(_boosterPacks, initData.BoosterPacks);
}

platform::Ptr<const IWorldMetadata> GameMetadataController::GetWorld(const platform::Guid& id) const {
  return GetWorldById(id);
}

platform::Ptr<const EntityGameComponentController> GameMetadataController::GetBoosterComponents(
    const platform::Guid& id) const {
  const auto booster = GetEntityBoosterById(id);
  return booster ? platform::Ptr<const EntityGameComponentController>(booster->Components) : nullptr;
}

platform::Ptr<const EntityBoosterMetadata> GameMetadataController::GetEntityBoosterById(
    const platform::Guid& id) const {
  // The id doesn't tell the rarity, so the index of each rarity is searched until one contains it.
  for (const auto& [rarity, boosters] : _entityBoosters) {
    if (const auto booster = Find(boosters, id)) return booster;
  }
  return nullptr;
}

const GameMetadataController::Index<EntityBoosterMetadata>& GameMetadataController::GetEntityBoostersForRarity(
    RarityType rarity) const {
  // The result is a reference, so a rarity without boosters needs an empty index that outlives the
  // call.
  static const Index<EntityBoosterMetadata> none;
  const auto* const found = _entityBoosters.Find(rarity);
  return found ? *found : none;
}

std::vector<platform::Ptr<const BoosterPackMetadata>> GameMetadataController::GetBoosterPacksForRarity(
    RarityType rarity) const {
  std::vector<platform::Ptr<const BoosterPackMetadata>> packs;
  // Packs are indexed by id only, so each call goes through all of them.
  for (const auto& [id, pack] : _boosterPacks) {
    if (pack->Rarity == rarity) packs.emplace_back(pack);
  }
  return packs;
}

// The reference leads into the registry or to the shared empty list. Don't keep it across a call
// of LoadData, which replaces the lists.
const std::vector<platform::Guid>& GameMetadataController::GetGroupIdsForEntityId(
    const platform::Guid& entityId) const {
  static const std::vector<platform::Guid> none;
  const auto* const found = _groupIdsOfEntity.Find(entityId);
  return found ? *found : none;
}

}  // namespace engine

/*
 * Keeps the loaded content in one holder and answers queries from it. SetData takes over the
 * holder and builds a joint list of symbols and equipments and a map from id to asset. Configs and
 * the other lists come straight from the holder, while lookups by id use the map through Find,
 * which can return null, or Require, which throws. Both ways pass through Holder(), so SetData has
 * to run first.
 */
#include "client/infra/content/resource_provider.h"

#include <fmt/format.h>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "client/infra/content/data_holder.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/player_levels.h"
#include "engine/config/worlds/hero_metadata.h"
#include "platform/core/type_name.h"

namespace client {

using platform::Guid;
using platform::Ptr;

VarnholdResourceProvider::VarnholdResourceProvider() = default;
// Defined here because the header only declares the holder, and unique_ptr needs the complete type
// to delete it.
VarnholdResourceProvider::~VarnholdResourceProvider() = default;

// A second call throws before anything changes, so the first content stays in use. A null holder
// fails at GetAllSymbols, with the exception of Holder().
void VarnholdResourceProvider::SetData(std::unique_ptr<VarnholdDataHolder> dataHolder) {
  if (_dataHolder) throw platform::Exception("Tried to set data twice");
  // Has to come before the list and the map, because the getters below read this member.
  _dataHolder = std::move(dataHolder);
  // With 3 symbols and 2 equipments, the symbols take the places 0 to 2 and the equipments 3 and
  // 4.
  _allEntities.assign(GetAllSymbols().begin(), GetAllSymbols().end());
  _allEntities.insert(_allEntities.end(), GetAllEquipments().begin(), GetAllEquipments().end());
  // One map serves all kinds of assets, so an id has to be unique across kinds, not just within
  // its own.
  for (const auto& asset : Holder().All) _assetOfId.TryAdd(asset->Id(), asset);
  // Set last, so that code which reacts to it finds the list and the map complete.
  _isInitialized.Set(true);
}

// Can return a mutable holder from a const method because unique_ptr doesn't pass on its
// constness. Content() needs this.
VarnholdDataHolder& VarnholdResourceProvider::Holder() const {
  if (!_dataHolder) throw platform::Exception("Content has not been loaded yet");
  return *_dataHolder;
}

template <class T>
Ptr<const T> VarnholdResourceProvider::Find(const Guid& id) const {
  // Called only for its exception. Without it, a lookup before loading would search an empty map
  // and return null, as if the id were unknown.
  Holder();
  const auto* const asset = _assetOfId.Find(id);
  // PictureOf relies on null for an asset of another kind: it asks for an entity first, even if
  // the id is a booster's.
  return asset ? platform::As<const T>(*asset) : nullptr;
}

// For ids that have to exist. The exception names the wanted type and the id.
template <class T>
const T& VarnholdResourceProvider::Require(const Guid& id) const {
  if (const Ptr<const T> asset = Find<T>(id)) return *asset;
  throw platform::Exception(fmt::format("There is no {} {}", platform::ShortTypeName(typeid(T)), id.ToString()));
}

// Builds nothing: the result is a reference into the holder, so it shows changes made through
// Content().
const engine::GameMetadataInitData& VarnholdResourceProvider::CreateEngineInitData() const {
  return Holder().Content.Data;
}
engine::ContentFolder& VarnholdResourceProvider::Content() { return Holder().Content; }

const GameConfigMetadataAsset& VarnholdResourceProvider::GetGameConfig() const { return Holder().GameConfig; }
const SeasonPassConfigAsset& VarnholdResourceProvider::GetSeasonPassConfig() const { return Holder().SeasonPassConfig; }
const TournamentConfigAsset& VarnholdResourceProvider::GetTournamentConfig() const { return Holder().TournamentConfig; }
const ClientFeatureConfig& VarnholdResourceProvider::ClientFeatureConfig() const {
  return Holder().ClientFeatureConfig;
}
const QuestsClientConfig& VarnholdResourceProvider::GetQuestsClientConfig() const {
  return Holder().QuestsClientConfig;
}
const PromotionsConfig& VarnholdResourceProvider::GetPromotionsConfig() const { return Holder().PromotionsConfig; }
const SymbolAsset& VarnholdResourceProvider::EmptySymbol() const { return *Holder().EmptySymbol; }
const QuestionMarkAsset& VarnholdResourceProvider::StageEndSymbolUpgradeReplaceFakeQuestionMarkAsset() const {
  return *Holder().StageEndSymbolUpgradeReplaceFakeQuestionMarkAsset;
}
// The holder has only the id of this world, so each call looks it up and throws if there is no
// such world.
const WorldAsset& VarnholdResourceProvider::TutorialWorld() const {
  return Require<WorldAsset>(Holder().TutorialWorldId);
}

const AssetList<IBaseEntityAsset>& VarnholdResourceProvider::GetAllEntities() const {
  // The joint list lies outside the holder and would simply be empty before loading. This call
  // makes it throw as the other lists do.
  Holder();
  return _allEntities;
}
const AssetList<SymbolAsset>& VarnholdResourceProvider::GetAllSymbols() const { return Holder().SymbolAssets; }
const AssetList<EquipmentAsset>& VarnholdResourceProvider::GetAllEquipments() const { return Holder().EquipmentAssets; }
const AssetList<EntityGroupAsset>& VarnholdResourceProvider::GetAllGroups() const { return Holder().EntityGroupAssets; }
const AssetList<EntityBoosterAsset>& VarnholdResourceProvider::GetAllBoosters() const {
  return Holder().EntityBoosterAssets;
}
const AssetList<BoosterPackAsset>& VarnholdResourceProvider::GetAllBoosterPacks() const {
  return Holder().BoosterPackAssets;
}
const AssetList<WorldAsset>& VarnholdResourceProvider::GetAllWorlds() const { return Holder().WorldAssets; }
const AssetList<HeroAsset>& VarnholdResourceProvider::GetAllHeroes() const { return Holder().HeroAssets; }
const AssetList<GameModifierAsset>& VarnholdResourceProvider::GetAllModifiers() const {
  return Holder().ModifierAssets;
}
const AssetList<QuestionMarkAsset>& VarnholdResourceProvider::GetAllQuestionMarks() const {
  return Holder().QuestionMarkEventAssets;
}
const AssetList<DailyQuestAsset>& VarnholdResourceProvider::GetAllDailyQuests() const {
  return Holder().DailyQuestAssets;
}
const AssetList<AchievementAsset>& VarnholdResourceProvider::GetAllAchievements() const {
  return Holder().AchievementAssets;
}
const AssetList<SeasonPassAsset>& VarnholdResourceProvider::GetAllSeasonPasses() const {
  return Holder().SeasonPassAssets;
}
const AssetList<RelicChestAsset>& VarnholdResourceProvider::GetAllRelicChests() const {
  return Holder().RelicChestAssets;
}
const AssetList<PremiumBundleAsset>& VarnholdResourceProvider::GetAllPremiumBundles() const {
  return Holder().PremiumBundleAssets;
}

Ptr<const IBaseEntityAsset> VarnholdResourceProvider::GetEntity(const Guid& id) const {
  return Find<IBaseEntityAsset>(id);
}
Ptr<const SymbolAsset> VarnholdResourceProvider::GetSymbol(const Guid& id) const { return Find<SymbolAsset>(id); }
Ptr<const EquipmentAsset> VarnholdResourceProvider::GetEquipment(const Guid& id) const {
  return Find<EquipmentAsset>(id);
}
Ptr<const EntityGroupAsset> VarnholdResourceProvider::GetGroup(const Guid& id) const {
  return Find<EntityGroupAsset>(id);
}
Ptr<const EntityBoosterAsset> VarnholdResourceProvider::GetBooster(const Guid& id) const {
  return Find<EntityBoosterAsset>(id);
}
std::string VarnholdResourceProvider::PictureOf(const Guid& id) const {
  // A booster is looked up only if no entity has the id.
  if (const Ptr<const IBaseEntityAsset> item = GetEntity(id)) return item->Sprite();
  const Ptr<const EntityBoosterAsset> charm = GetBooster(id);
  return charm ? charm->Icon() : "";
}
Ptr<const BoosterPackAsset> VarnholdResourceProvider::GetBoosterPack(const Guid& id) const {
  return Find<BoosterPackAsset>(id);
}
Ptr<const WorldAsset> VarnholdResourceProvider::GetWorldAsset(const Guid& id) const { return Find<WorldAsset>(id); }
Ptr<const GameModifierAsset> VarnholdResourceProvider::GetGameModifierAsset(const Guid& id) const {
  return Find<GameModifierAsset>(id);
}
Ptr<const QuestionMarkAsset> VarnholdResourceProvider::GetQuestionMarkAsset(const Guid& id) const {
  return Find<QuestionMarkAsset>(id);
}
Ptr<const AchievementAsset> VarnholdResourceProvider::GetAchievementAsset(const Guid& id) const {
  return Find<AchievementAsset>(id);
}
Ptr<const SeasonPassAsset> VarnholdResourceProvider::GetSeasonPass(const Guid& id) const {
  return Find<SeasonPassAsset>(id);
}
Ptr<const RelicChestAsset> VarnholdResourceProvider::GetRelicChestAsset(const Guid& id) const {
  return Find<RelicChestAsset>(id);
}
Ptr<const PremiumBundleAsset> VarnholdResourceProvider::GetPremiumBundle(const Guid& id) const {
  return Find<PremiumBundleAsset>(id);
}

const engine::WorldMetadata& VarnholdResourceProvider::GetWorld(const Guid& id) const {
  return Require<WorldAsset>(id).Data();
}
const HeroAsset& VarnholdResourceProvider::GetHero(const Guid& id) const { return Require<HeroAsset>(id); }
const DailyQuestAsset& VarnholdResourceProvider::GetDailyQuest(const Guid& metaGuid) const {
  return Require<DailyQuestAsset>(metaGuid);
}

// The map knows only ids, so this walks through the list. If two heroes had the same type, the
// earlier one would be returned.
const HeroAsset& VarnholdResourceProvider::GetHero(engine::HeroType hero) const {
  for (const auto& asset : GetAllHeroes()) {
    if (asset->Data().HeroType == hero) return *asset;
  }
  throw platform::Exception("There is no hero " + platform::ToString(hero));
}

// An unknown id doesn't throw but becomes part of the text, so a log entry can still be written.
std::string VarnholdResourceProvider::GetWorldName(const Guid& id) const {
  const Ptr<const WorldAsset> world = GetWorldAsset(id);
  return world ? world->NonLocalizedName() : "Not found " + id.ToString();
}

// Compares ids without looking up the world, so an unknown id gives false.
bool VarnholdResourceProvider::IsCurrentGameIsTutorial(const Guid& gameWorldID) const {
  return gameWorldID == Holder().TutorialWorldId;
}

// The index is passed on unchanged, so PlayerLevels decides which values are valid.
std::int64_t VarnholdResourceProvider::GetPlayerLevelMaxExperience(std::int32_t levelIndex) const {
  return GetGameConfig().Data().PlayerLevels->GetXpRequirementForLevel(levelIndex);
}

std::int64_t VarnholdResourceProvider::GetAccumulativeXpRequirementForLevel(std::int32_t levelIndex) const {
  return GetGameConfig().Data().PlayerLevels->GetAccumulativeXpRequirementForLevel(levelIndex);
}

}  // namespace client

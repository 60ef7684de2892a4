/*
 * Builds the client's read-only views of the engine's symbols and relics, and tells whether newer
 * data differs from such a view. A change doesn't alter an instance but leads to a new one.
 * Symbols come straight from an entity of the run. Relics have two forms: one made from the owned
 * equipment's meta data, and one for the run, which is derived from the owned one and adds the
 * run's entity and the panel index. The checks for changed data throw if they are given the data
 * of another entity.
 */
#include "client/integration/mirrors/entity_instances.h"

#include <fmt/core.h>

#include <algorithm>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/dto/equipment_dto.h"
#include "engine/dto/inventory_dto.h"
#include "platform/core/log.h"

namespace client {

using platform::Make;
using platform::Ptr;
using platform::Ref;

namespace {

// The next levels that can be bought together: their number and the sum of their costs.
struct AffordableLevels {
  std::int32_t Count = 0;
  std::int64_t Replicas = 0;
  std::int64_t SoftCurrency = 0;
};

// Adds up the costs level by level and stops at the first one that can't be paid, since levels
// can't be skipped. With 40 replicas and 1000 coins, and costs of 10 and 100, 20 and 200, 50 and
// 400, two levels fit for 30 replicas and 300 coins. The third would bring the total to 80
// replicas.
AffordableLevels FindAffordableLevels(const engine::EquipmentMetaInstanceDTO& relic, std::int64_t ownedSoftCurrency) {
  AffordableLevels levels;
  for (const engine::PermaItemUpgradeDataDTO& cost : relic.LevelUpCosts) {
    const AffordableLevels withNext{levels.Count + 1, levels.Replicas + cost.ReplicaAmountCost,
                                    levels.SoftCurrency + cost.SoftCurrencyCost};
    // Either stock can end the search. A total equal to the stock still fits, so the last replica
    // or coin may be used up.
    if (withNext.Replicas > relic.ReplicasAmount || withNext.SoftCurrency > ownedSoftCurrency) break;
    levels = withNext;
  }
  return levels;
}

// A copy, so that the large answer isn't kept in memory.
struct KeptRelicMeta final : platform::Object, engine::EquipmentMetaInstanceDTO {
  explicit KeptRelicMeta(const EquipmentMetaInstanceDTO& meta) : EquipmentMetaInstanceDTO(meta) {}
};

}  // namespace

BaseEntityInstance::BaseEntityInstance(engine::InstanceId instanceId, std::int32_t counter,
                                       const IBaseEntityAsset& baseAsset, std::optional<platform::Guid> boosterId)
    : InstanceId(instanceId), Counter(counter), BaseAsset(baseAsset), BoosterId(boosterId) {}

// Not a mere query: each call that finds another type also writes a warning to the log.
bool BaseEntityInstance::HasTypeChanged(const platform::Guid& typeId) const {
  if (BaseAsset.Id() == typeId) return false;
  platform::Log::Warning(fmt::format("HasTypeChanged from : {0} to {1}", BaseAsset.Id().ToString(), typeId.ToString()));
  return true;
}

std::string BaseEntityInstance::ToString() const {
  return fmt::format("{} #{}", BaseAsset.NonLocalizedName(), InstanceId.Id);
}

// ---- Symbols

SymbolInstance::SymbolInstance(engine::InstanceId instanceId, std::int32_t counter, const SymbolAsset& asset,
                               std::optional<platform::Guid> boosterId, bool isUpgraded)
    : BaseEntityInstance(instanceId, counter, asset, boosterId), Asset(asset), IsUpgraded(isUpgraded) {}

// Looks the asset up by the entity's type. The updates below reuse it and need no resource
// provider.
Ref<const SymbolInstance> SymbolInstance::Create(const engine::InGameEntityDTO& entity,
                                                 const VarnholdResourceProvider& resourceProvider) {
  const engine::EntityMetadataReferencesDTO& references = entity.MetadataReferences;
  return Make<SymbolInstance>(entity.InstanceId, entity.Counter, *resourceProvider.GetSymbol(references.EntityId),
                              references.EntityBoosterId, references.IsUpgraded);
}

// Replaces the counter alone. The booster and the upgrade carry over from this instance.
Ref<const SymbolInstance> SymbolInstance::CreateUpdatedDataInstance(std::int32_t counter) const {
  return Make<SymbolInstance>(InstanceId, counter, Asset, BoosterId, IsUpgraded);
}

// Keeps the id and the asset of this instance, whatever type the new data names. An entity that
// has changed its type therefore needs Create, and HasTypeChanged tells the two cases apart.
Ref<const SymbolInstance> SymbolInstance::CreateUpdatedDataInstance(const engine::InGameEntityDTO& updatedData) const {
  const engine::EntityMetadataReferencesDTO& references = updatedData.MetadataReferences;
  return Make<SymbolInstance>(InstanceId, updatedData.Counter, Asset, references.EntityBoosterId,
                              references.IsUpgraded);
}

bool SymbolInstance::CanBeUpgraded() const { return Asset.Data().IsUpgradable(); }

engine::RarityType SymbolInstance::RarityType() const { return Asset.Rarity(); }

bool SymbolInstance::HasDataChanged(const engine::InGameEntityDTO& entity) const {
  const engine::EntityMetadataReferencesDTO& references = entity.MetadataReferences;
  // Another instance id means that the caller has paired the wrong objects, so neither true nor
  // false would be an answer.
  if (entity.InstanceId != InstanceId) {
    throw platform::ArgumentException(
        fmt::format("Checked HasChanged on different entity typeId:{0} instanceId:{1}, {2}",
                    references.EntityId.ToString(), entity.InstanceId.Id, ToString()),
        "entity");
  }
  // Another type under the same instance id counts as a change here, whereas a relic throws for
  // it.
  return references.IsUpgraded != IsUpgraded || entity.Counter != Counter || entity.IsInEffect != IsInEffect() ||
         references.EntityId != Asset.Id() || references.EntityBoosterId != BoosterId;
}

// ---- Relics

EquipmentInstance::EquipmentInstance(const EquipmentAsset& asset, const engine::EquipmentMetaInstanceDTO& meta)
    : BaseEntityInstance(engine::InstanceId::EmptyId, 0, asset, std::nullopt),
      Asset(asset),
      _equipmentMetaEntityDto(Make<KeptRelicMeta>(meta)) {}

// Shares the meta data that the owned relic has already copied, and takes the run's entity by
// address, without a copy. The instance id and the counter come from the run.
EquipmentInstance::EquipmentInstance(const EquipmentInstance& owned, const engine::InGameEquipmentEntityDTO& entity,
                                     std::int32_t relicPanelIndex)
    : BaseEntityInstance(entity.InstanceId, entity.Counter, owned.Asset, std::nullopt),
      Asset(owned.Asset),
      _equipmentMetaEntityDto(owned._equipmentMetaEntityDto),
      _equipmentInGameEntityDto(&entity),
      _relicPanelIndex(relicPanelIndex) {}

// An owned relic outside of a run has EmptyId as its instance id and 0 as its counter.
// CreateForInGameInstance derives the form that has the run's values.
Ref<const EquipmentInstance> EquipmentInstance::CreateForMetaInstance(
    const engine::EquipmentMetaInstanceDTO& meta, const VarnholdResourceProvider& resourceProvider) {
  return Make<EquipmentInstance>(*resourceProvider.GetEquipment(meta.TypeId), meta);
}

Ref<const EquipmentInstance> EquipmentInstance::CreateForInGameInstance(const IEquipmentContext& equipmentContext,
                                                                        const engine::InGameEquipmentEntityDTO& entity,
                                                                        std::int32_t relicPanelIndex) {
  // The asset and the meta data come from the owned relic, so the owned equipment has to contain
  // this type, and be up to date, before the run's relics are created.
  const EquipmentInstance& owned = *equipmentContext.Owned().At(entity.MetadataReferences.EntityId);
  return Ref(new EquipmentInstance(owned, entity, relicPanelIndex));
}

Ref<const EquipmentInstance> EquipmentInstance::CreateForMetaUpdateToInGameInstance(
    const IEquipmentContext& equipmentContext, const EquipmentInstance& existingInstance) {
  // Reading the index first also makes sure that the relic is in a run: this throws if it isn't,
  // before the run's entity is dereferenced. The new instance keeps that entity and the index, and
  // picks up the current meta data from the context.
  const std::int32_t relicPanelIndex = existingInstance.RelicPanelIndex();
  return CreateForInGameInstance(equipmentContext, *existingInstance.InGameDto(), relicPanelIndex);
}

const platform::Guid& EquipmentInstance::EquipmentMetaGuidId() const { return MetaDto().TypeId; }
std::int32_t EquipmentInstance::EquipmentLevelIndex() const { return MetaDto().Level; }
std::int64_t EquipmentInstance::ReplicasAmount() const { return MetaDto().ReplicasAmount; }
bool EquipmentInstance::DidReachCurrentRarityMaxLevel() const { return MetaDto().DidReachMaxLevel; }
std::optional<engine::HeroType> EquipmentInstance::BelongToHero() const { return Asset.Data().HeroType; }
bool EquipmentInstance::IsInEffect() const { return MetaDto().IsInEffect; }
engine::RarityType EquipmentInstance::RarityType() const { return MetaDto().Rarity; }

std::int32_t EquipmentInstance::RelicPanelIndex() const {
  RequireInGame();
  return _relicPanelIndex;
}

engine::InstanceId EquipmentInstance::InGameInstanceId() const {
  RequireInGame();
  return InstanceId;
}

// Guards the getters whose values mean something only in a run, so that a caller doesn't take
// EmptyId for a real id.
void EquipmentInstance::RequireInGame() const {
  if (!IsInGame()) throw platform::Exception("This is not a in game EquipmentEntity");
}

// The list starts with the next level. Null means that no further level has a cost. The pointer
// leads into this relic's meta data, so it must not be kept longer than that.
Ptr<const engine::PermaItemUpgradeDataDTO> EquipmentInstance::LevelUpCost() const {
  return MetaDto().LevelUpCosts.empty() ? nullptr : &MetaDto().LevelUpCosts.front();
}

// This and the two methods below repeat the same search, so their results belong together only if
// they get the same amount of currency.
std::int32_t EquipmentInstance::GetUpgradeAbleAmount(std::int64_t ownedSoftCurrency) const {
  return FindAffordableLevels(MetaDto(), ownedSoftCurrency).Count;
}

std::int64_t EquipmentInstance::MaxLevelUpReplicaCost(std::int64_t ownedSoftCurrency) const {
  return FindAffordableLevels(MetaDto(), ownedSoftCurrency).Replicas;
}

std::int64_t EquipmentInstance::MaxLevelUpSoftCurrencyCost(std::int64_t ownedSoftCurrency) const {
  return FindAffordableLevels(MetaDto(), ownedSoftCurrency).SoftCurrency;
}

bool EquipmentInstance::HasDataChanged(const engine::InGameEntityDTO& entity) const {
  const platform::Guid& typeId = entity.MetadataReferences.EntityId;
  // The type is compared first, because InGameInstanceId() throws its own error if the relic isn't
  // in a run. Of the run's data only the counter counts as a change; level, replicas and effect
  // are left to HasMetaDataChanged.
  if (typeId == Asset.Id() && entity.InstanceId == InGameInstanceId()) return entity.Counter != Counter;
  throw platform::ArgumentException(
      fmt::format("Checked HasChanged on different entity\nmy typeId is {0}, other typeId is {1}\n"
                  "my instanceId is {2}, other instanceId is {3}\n{4}",
                  Asset.Id().ToString(), typeId.ToString(), InstanceId.Id, entity.InstanceId.Id, ToString()),
      "entity");
}

bool EquipmentInstance::HasMetaDataChanged(const engine::EquipmentMetaInstanceDTO& other) const {
  if (other.TypeId != Asset.Id()) {
    throw platform::ArgumentException(
        fmt::format("Checked HasMetaDataChanged on different entity\nmy typeId is {0}, other typeId is {1}\n{2}",
                    Asset.Id().ToString(), other.TypeId.ToString(), ToString()),
        "other");
  }
  // Only these three values decide. A difference in other meta data, such as the costs, is not
  // looked for.
  return other.Level != EquipmentLevelIndex() || other.ReplicasAmount != ReplicasAmount() ||
         other.IsInEffect != IsInEffect();
}

// The parameter has been moved from, so the other members read from _entityInstance. It therefore
// has to be declared before them in the class, as members are initialized in the order of their
// declaration.
OptionalEntityInstance::OptionalEntityInstance(Ref<const BaseEntityInstance> entityInstance)
    : _entityInstance(std::move(entityInstance)),
      _baseAsset(_entityInstance->BaseAsset),
      _boosterId(_entityInstance->BoosterId) {
  // Only symbols carry an upgrade, so for a relic the flag keeps its default.
  if (const auto symbol = platform::As<const SymbolInstance>(_entityInstance)) _isUpgraded = symbol->IsUpgraded;
}

}  // namespace client

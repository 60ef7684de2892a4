// A symbol or a relic in the client: the engine's data together with its asset. Instances never change. When the
// engine's data changes, a new instance replaces the old one. They are used as Ref<const …>.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/model/entity/instance_id.h"
#include "engine/model/enumerations/entity_types.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {
enum class HeroType : std::int32_t;
struct EquipmentMetaInstanceDTO;
struct InGameEntityDTO;
struct InGameEquipmentEntityDTO;
struct PermaItemUpgradeDataDTO;
}  // namespace engine

namespace client {

class IBaseEntityAsset;
class EquipmentAsset;
class IEquipmentContext;
class SymbolAsset;
class VarnholdResourceProvider;

class BaseEntityInstance : public platform::Object {
 public:
  const engine::InstanceId InstanceId;
  const std::int32_t Counter;
  const IBaseEntityAsset& BaseAsset;
  const std::optional<platform::Guid> BoosterId;

  virtual bool IsInEffect() const = 0;
  virtual engine::RarityType RarityType() const = 0;

  // Logs a warning if the type has changed.
  bool HasTypeChanged(const platform::Guid& typeId) const;
  // Throws if `entity` is another entity.
  virtual bool HasDataChanged(const engine::InGameEntityDTO& entity) const = 0;

  std::string ToString() const override;

 protected:
  BaseEntityInstance(engine::InstanceId instanceId, std::int32_t counter, const IBaseEntityAsset& baseAsset,
                     std::optional<platform::Guid> boosterId);
};

class SymbolInstance final : public BaseEntityInstance {
 public:
  SymbolInstance(engine::InstanceId instanceId, std::int32_t counter, const SymbolAsset& asset,
                 std::optional<platform::Guid> boosterId, bool isUpgraded);
  static platform::Ref<const SymbolInstance> Create(const engine::InGameEntityDTO& entity,
                                                    const VarnholdResourceProvider& resourceProvider);

  // Both keep the asset, because a symbol gets another one only by a transformation.
  platform::Ref<const SymbolInstance> CreateUpdatedDataInstance(std::int32_t counter) const;
  platform::Ref<const SymbolInstance> CreateUpdatedDataInstance(const engine::InGameEntityDTO& updatedData) const;

  const SymbolAsset& Asset;
  const bool IsUpgraded;

  bool CanBeUpgraded() const;
  bool IsInEffect() const override { return true; }
  engine::RarityType RarityType() const override;
  bool HasDataChanged(const engine::InGameEntityDTO& entity) const override;
};

// A relic that the player owns, either between runs or in a slot of a run.
class EquipmentInstance final : public BaseEntityInstance {
 public:
  using Meta = platform::Ref<const engine::EquipmentMetaInstanceDTO>;

  EquipmentInstance(const EquipmentAsset& asset, const engine::EquipmentMetaInstanceDTO& meta);
  static platform::Ref<const EquipmentInstance> CreateForMetaInstance(const engine::EquipmentMetaInstanceDTO& meta,
                                                                      const VarnholdResourceProvider& resourceProvider);
  // Both throw if the player doesn't own the relic.
  static platform::Ref<const EquipmentInstance> CreateForInGameInstance(const IEquipmentContext& equipmentContext,
                                                                        const engine::InGameEquipmentEntityDTO& entity,
                                                                        std::int32_t relicPanelIndex);
  static platform::Ref<const EquipmentInstance> CreateForMetaUpdateToInGameInstance(
      const IEquipmentContext& equipmentContext, const EquipmentInstance& existingInstance);

  const EquipmentAsset& Asset;

  const engine::EquipmentMetaInstanceDTO& MetaDto() const { return *_equipmentMetaEntityDto; }
  const platform::Guid& EquipmentMetaGuidId() const;
  std::int32_t EquipmentLevelIndex() const;
  std::int64_t ReplicasAmount() const;
  bool DidReachCurrentRarityMaxLevel() const;
  // Absent if all heroes can use the relic.
  std::optional<engine::HeroType> BelongToHero() const;
  bool IsInEffect() const override;
  engine::RarityType RarityType() const override;

  bool IsInGame() const { return static_cast<bool>(_equipmentInGameEntityDto); }
  // Absent if the instance isn't part of a run.
  platform::Ptr<const engine::InGameEquipmentEntityDTO> InGameDto() const { return _equipmentInGameEntityDto; }
  // Both throw if the instance isn't part of a run.
  std::int32_t RelicPanelIndex() const;
  engine::InstanceId InGameInstanceId() const;

  // The price of the next level. Absent at the last level.
  platform::Ptr<const engine::PermaItemUpgradeDataDTO> LevelUpCost() const;
  // How many levels the player can buy with the relic's replicas and these florins. The two functions below return
  // their total price.
  std::int32_t GetUpgradeAbleAmount(std::int64_t ownedSoftCurrency) const;
  std::int64_t MaxLevelUpReplicaCost(std::int64_t ownedSoftCurrency) const;
  std::int64_t MaxLevelUpSoftCurrencyCost(std::int64_t ownedSoftCurrency) const;

  // Compares only the counter.
  bool HasDataChanged(const engine::InGameEntityDTO& entity) const override;
  // Compares the level, the replicas, and whether the relic is in effect. Throws if `other` is another relic.
  bool HasMetaDataChanged(const engine::EquipmentMetaInstanceDTO& other) const;
  bool HasMetaDataChanged(const EquipmentInstance& other) const { return HasMetaDataChanged(other.MetaDto()); }

 private:
  EquipmentInstance(const EquipmentInstance& owned, const engine::InGameEquipmentEntityDTO& entity,
                    std::int32_t relicPanelIndex);
  void RequireInGame() const;

  Meta _equipmentMetaEntityDto;
  platform::Ref<const engine::InGameEquipmentEntityDTO> _equipmentInGameEntityDto;
  std::int32_t _relicPanelIndex = -1;
};

// The content of a tile: either an instance, or only an asset with a booster and an upgrade.
class OptionalEntityInstance {
 public:
  explicit OptionalEntityInstance(platform::Ref<const BaseEntityInstance> entityInstance);
  explicit OptionalEntityInstance(const IBaseEntityAsset& baseAsset, std::optional<platform::Guid> boosterId = {},
                                  bool isUpgraded = false)
      : _baseAsset(baseAsset), _boosterId(boosterId), _isUpgraded(isUpgraded) {}
  // The same entity, upgraded or not. The result has no instance.
  OptionalEntityInstance(const OptionalEntityInstance& other, bool isUpgraded)
      : OptionalEntityInstance(other.BaseAsset(), other.BoosterId(), isUpgraded) {}

  // Absent if there is only an asset.
  const platform::Ref<const BaseEntityInstance>& EntityInstance() const { return _entityInstance; }
  const IBaseEntityAsset& BaseAsset() const { return *_baseAsset; }
  const std::optional<platform::Guid>& BoosterId() const { return _boosterId; }
  bool IsUpgraded() const { return _isUpgraded; }

 private:
  platform::Ref<const BaseEntityInstance> _entityInstance;
  platform::Ptr<const IBaseEntityAsset> _baseAsset;
  std::optional<platform::Guid> _boosterId;
  bool _isUpgraded = false;
};

}  // namespace client

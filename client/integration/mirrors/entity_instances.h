// A symbol or a relic as the client sees it: what the engine says of it, tied to its asset. An instance never changes;
// when the engine's data does, another takes its place. They are held as Ref<const …>.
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

  // Logs a warning if so.
  bool HasTypeChanged(const platform::Guid& typeId) const;
  // Throws for another entity.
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

  // Both keep the asset: a symbol becomes another only by a transformation.
  platform::Ref<const SymbolInstance> CreateUpdatedDataInstance(std::int32_t counter) const;
  platform::Ref<const SymbolInstance> CreateUpdatedDataInstance(const engine::InGameEntityDTO& updatedData) const;

  const SymbolAsset& Asset;
  const bool IsUpgraded;

  bool CanBeUpgraded() const;
  bool IsInEffect() const override { return true; }
  engine::RarityType RarityType() const override;
  bool HasDataChanged(const engine::InGameEntityDTO& entity) const override;
};

// A relic that the player owns, either by itself or in its slot of a run.
class EquipmentInstance final : public BaseEntityInstance {
 public:
  using Meta = platform::Ref<const engine::EquipmentMetaInstanceDTO>;

  EquipmentInstance(const EquipmentAsset& asset, const engine::EquipmentMetaInstanceDTO& meta);
  static platform::Ref<const EquipmentInstance> CreateForMetaInstance(const engine::EquipmentMetaInstanceDTO& meta,
                                                                      const VarnholdResourceProvider& resourceProvider);
  // These two throw for a relic that the player doesn't own.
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
  // Empty for a relic of all heroes.
  std::optional<engine::HeroType> BelongToHero() const;
  bool IsInEffect() const override;
  engine::RarityType RarityType() const override;

  bool IsInGame() const { return static_cast<bool>(_equipmentInGameEntityDto); }
  // Absent outside a run.
  platform::Ptr<const engine::InGameEquipmentEntityDTO> InGameDto() const { return _equipmentInGameEntityDto; }
  // These two throw outside a run.
  std::int32_t RelicPanelIndex() const;
  engine::InstanceId InGameInstanceId() const;

  // Of the next level; absent at the last.
  platform::Ptr<const engine::PermaItemUpgradeDataDTO> LevelUpCost() const;
  // How many levels in a row the replicas and these coins pay for, and what those cost together.
  std::int32_t GetUpgradeAbleAmount(std::int64_t ownedSoftCurrency) const;
  std::int64_t MaxLevelUpReplicaCost(std::int64_t ownedSoftCurrency) const;
  std::int64_t MaxLevelUpSoftCurrencyCost(std::int64_t ownedSoftCurrency) const;

  // Only the counter counts.
  bool HasDataChanged(const engine::InGameEntityDTO& entity) const override;
  // Its level, its replicas, or whether it is in effect. Throws for another relic.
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

// What a tile shows: an instance, or only an asset as it might be. A value.
class OptionalEntityInstance {
 public:
  explicit OptionalEntityInstance(platform::Ref<const BaseEntityInstance> entityInstance);
  explicit OptionalEntityInstance(const IBaseEntityAsset& baseAsset, std::optional<platform::Guid> boosterId = {},
                                  bool isUpgraded = false)
      : _baseAsset(baseAsset), _boosterId(boosterId), _isUpgraded(isUpgraded) {}
  // The same thing upgraded or not, and no longer an instance.
  OptionalEntityInstance(const OptionalEntityInstance& other, bool isUpgraded)
      : OptionalEntityInstance(other.BaseAsset(), other.BoosterId(), isUpgraded) {}

  // Absent for a bare asset.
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

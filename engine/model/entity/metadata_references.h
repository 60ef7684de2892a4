// The reference of an entity to its content: its id, and for a symbol also its booster and whether it is upgraded.
// Everything else is looked up when it is needed.
#pragma once

#include <optional>

#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {

class BaseEntity;
class EntityGameComponentController;
class GameSignalController;
class IEntityMetadata;
class IGameContext;
class IGameMetadataController;
struct EntityMetadataReferencesDTO;

class IEntityMetadataReferences : public platform::Object {
 public:
  const platform::Guid& EntityId() const { return InternalEntityId; }

  // Returns nothing if the entity is missing in content.
  platform::Ptr<const IEntityMetadata> FindRecord(const IGameMetadataController& content) const;
  // The components from content, or an empty list if the entity is missing there. They live as long as content does.
  virtual const EntityGameComponentController& GetComponents(IGameMetadataController& gameMetadataController) const = 0;
  virtual EntityMetadataReferencesDTO ToDTO() const = 0;
  // Creates an entity of the right kind, without an instance id.
  virtual platform::Ref<BaseEntity> CreateNewEntity() const = 0;

  static void Describe(platform::Description<IEntityMetadataReferences>& type);

 protected:
  explicit IEntityMetadataReferences(const platform::Guid& entityId) : InternalEntityId(entityId) {}

  void ReferTo(const platform::Guid& entityId) {
    InternalEntityId = entityId;
    _record = nullptr;
  }

  platform::Guid InternalEntityId;

 private:
  // Cached when it is first needed. Copies keep it, so that the many copies of a run for simulated spins need no
  // lookup.
  mutable platform::Ptr<const IEntityMetadata> _record;
};

class RelicMetadataReferences final : public IEntityMetadataReferences {
 public:
  explicit RelicMetadataReferences(const platform::Guid& entityId = {}) : IEntityMetadataReferences(entityId) {}

  const EntityGameComponentController& GetComponents(IGameMetadataController& gameMetadataController) const override;
  EntityMetadataReferencesDTO ToDTO() const override;
  platform::Ref<BaseEntity> CreateNewEntity() const override;

  static void Describe(platform::Description<RelicMetadataReferences>& type);
};

class SymbolMetadataReferences final : public IEntityMetadataReferences {
 public:
  explicit SymbolMetadataReferences(const platform::Guid& entityId = {}, std::optional<platform::Guid> boosterId = {},
                                    bool isUpgraded = false);
  const std::optional<platform::Guid>& BoosterId() const { return _boosterId; }
  bool IsUpgraded() const { return _isUpgraded; }
  void SetEntityId(const platform::Guid& entityId);

  // Replaces an earlier booster and sends a signal.
  void Boost(const platform::Guid& boosterId, const IGameContext& context, GameSignalController& signalController);
  void Upgrade(const IGameContext& context, GameSignalController& signalController);

  // For a boosted symbol, these are its own components followed by those of the booster.
  const EntityGameComponentController& GetComponents(IGameMetadataController& gameMetadataController) const override;
  EntityMetadataReferencesDTO ToDTO() const override;
  platform::Ref<BaseEntity> CreateNewEntity() const override;

  static void Describe(platform::Description<SymbolMetadataReferences>& type);

 private:
  std::optional<platform::Guid> _boosterId;
  bool _isUpgraded = false;
  mutable const EntityGameComponentController* _components = nullptr;  // cached like the record
};

}  // namespace engine

#include "engine/model/entity/metadata_references.h"

#include "engine/contracts/content.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/entity.h"
#include "engine/model/entity/entity_dto.h"
#include "platform/description.h"

namespace engine {

void IEntityMetadataReferences::Describe(platform::Description<IEntityMetadataReferences>& type) {
  type.Member<&IEntityMetadataReferences::InternalEntityId>("InternalEntityId");
}

const EntityGameComponentController& RelicMetadataReferences::GetComponents(
    IGameMetadataController& gameMetadataController) const {
  const auto relic = gameMetadataController.GetAnyEntityById(EntityId());
  return relic ? relic->GetComponents(false) : EntityGameComponentController::Empty();
}

EntityMetadataReferencesDTO RelicMetadataReferences::ToDTO() const { return {EntityId(), {}, false}; }

platform::Ref<BaseEntity> RelicMetadataReferences::CreateNewEntity() const { return platform::Make<Relic>(*this); }

void RelicMetadataReferences::Describe(platform::Description<RelicMetadataReferences>& type) {
  type.Named("Varnhold.Core.Data.Primitives.EntityMetadataReferences.RelicMetadataReferences", "Varnhold.Core.Data")
      .Base<IEntityMetadataReferences>();
}

SymbolMetadataReferences::SymbolMetadataReferences(const platform::Guid& entityId,
                                                   std::optional<platform::Guid> boosterId, bool isUpgraded)
    : IEntityMetadataReferences(entityId), _boosterId(boosterId), _isUpgraded(isUpgraded) {}

SymbolMetadataReferences::SymbolMetadataReferences(const SymbolMetadataReferences& other)
    : IEntityMetadataReferences(other), _boosterId(other._boosterId), _isUpgraded(other._isUpgraded) {}

SymbolMetadataReferences& SymbolMetadataReferences::operator=(const SymbolMetadataReferences& other) {
  InternalEntityId = other.InternalEntityId;
  _boosterId = other._boosterId;
  _isUpgraded = other._isUpgraded;
  _components = nullptr;
  return *this;
}

void SymbolMetadataReferences::SetEntityId(const platform::Guid& entityId) {
  InternalEntityId = entityId;
  _components = nullptr;
}

void SymbolMetadataReferences::Boost(const platform::Guid& boosterId, const IGameContext& context,
                                     GameSignalController& signalController) {
  _boosterId = boosterId;
  _components = nullptr;
  signalController.SendSignal(SymbolBoostedSignal{context, *this});
}

void SymbolMetadataReferences::Upgrade(const IGameContext& context, GameSignalController& signalController) {
  _isUpgraded = true;
  _components = nullptr;
  signalController.SendSignal(SymbolUpgradedSignal{context});
}

const EntityGameComponentController& SymbolMetadataReferences::GetComponents(
    IGameMetadataController& gameMetadataController) const {
  if (_components) return *_components;
  const auto symbol = gameMetadataController.GetAnyEntityById(EntityId());
  // Not kept, in case the content comes later.
  if (!symbol || symbol->Type() != EntityType::Symbol) return EntityGameComponentController::Empty();
  if (!_boosterId) {
    _components = &symbol->GetComponents(_isUpgraded);
  } else if (const auto booster = gameMetadataController.GetBoosterComponents(*_boosterId)) {
    EntityGameComponentController::ComponentList components = symbol->GetComponents(_isUpgraded).Components();
    components.insert(components.end(), booster->begin(), booster->end());
    _boostedComponents = platform::Make<const EntityGameComponentController>(std::move(components));
    _components = _boostedComponents.Get();
  } else {
    _components = &symbol->GetComponents(false);
  }
  return *_components;
}

EntityMetadataReferencesDTO SymbolMetadataReferences::ToDTO() const { return {EntityId(), _boosterId, _isUpgraded}; }

platform::Ref<BaseEntity> SymbolMetadataReferences::CreateNewEntity() const { return platform::Make<Symbol>(*this); }

void SymbolMetadataReferences::Describe(platform::Description<SymbolMetadataReferences>& type) {
  type.Named("Varnhold.Core.Data.Primitives.EntityMetadataReferences.SymbolMetadataReferences", "Varnhold.Core.Data")
      .Base<IEntityMetadataReferences>()
      .Member<&SymbolMetadataReferences::_boosterId>("_boosterId")
      .Member<&SymbolMetadataReferences::_isUpgraded>("_isUpgraded");
}

}  // namespace engine

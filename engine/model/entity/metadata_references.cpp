/*
 * Resolves the references of relics and symbols to their content and caches what it finds.
 * FindRecord turns the id into a record, and GetComponents picks the component list from that
 * record; a symbol also takes its upgrade and booster into account and keeps the resulting list.
 * The caches are derived from the id, the booster and the upgrade flag, so whatever changes one of
 * these must drop the caches that depend on it.
 */
#include "engine/model/entity/metadata_references.h"

#include "engine/contracts/content.h"
#include "engine/contracts/signals.h"
#include "engine/foundations/signals.h"
#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/entity.h"
#include "engine/model/entity/entity_dto.h"
#include "platform/core/description.h"

namespace engine {

platform::Ptr<const IEntityMetadata> IEntityMetadataReferences::FindRecord(
    const IGameMetadataController& content) const {
  // A missing record is not cached, because the content may be loaded later.
  if (!_record) _record = content.GetAnyEntityById(EntityId());
  return _record;
}

void IEntityMetadataReferences::Describe(platform::Description<IEntityMetadataReferences>& type) {
  type.Member<&IEntityMetadataReferences::InternalEntityId>("InternalEntityId");
}

const EntityGameComponentController& RelicMetadataReferences::GetComponents(
    IGameMetadataController& gameMetadataController) const {
  const auto relic = FindRecord(gameMetadataController);
  // An id that belongs to a symbol is treated like a missing one and gives the empty list, so
  // callers never get components of the wrong kind.
  return relic && relic->Type() == EntityType::Relic ? relic->GetComponents(false)
                                                     : EntityGameComponentController::Empty();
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

void SymbolMetadataReferences::SetEntityId(const platform::Guid& entityId) {
  // Drops the cached record along with the old id. The component list has to go as well, because
  // GetComponents returns it without looking at the record. Booster and upgrade stay as they are
  // and apply to the new symbol.
  ReferTo(entityId);
  _components = nullptr;
}

void SymbolMetadataReferences::Boost(const platform::Guid& boosterId, const IGameContext& context,
                                     GameSignalController& signalController) {
  _boosterId = boosterId;
  // Must happen before the signal, because a receiver that asks the passed reference for its
  // components would otherwise get the list without the new booster.
  _components = nullptr;
  signalController.SendSignal(SymbolBoostedSignal{context, *this});
}

void SymbolMetadataReferences::Upgrade(const IGameContext& context, GameSignalController& signalController) {
  _isUpgraded = true;
  // The cached list belongs to the state before the upgrade. The record can stay, since the same
  // record supplies the components of both states.
  _components = nullptr;
  signalController.SendSignal(SymbolUpgradedSignal{context});
}

const EntityGameComponentController& SymbolMetadataReferences::GetComponents(
    IGameMetadataController& gameMetadataController) const {
  if (_components) return *_components;
  const auto symbol = FindRecord(gameMetadataController);
  // Returns without filling the cache, so a symbol whose content is missing is looked up again at
  // the next call.
  if (!symbol || symbol->Type() != EntityType::Symbol) return EntityGameComponentController::Empty();

  // The booster may be missing, because content may have removed it since.
  const auto booster = _boosterId ? gameMetadataController.GetBoosterComponents(*_boosterId) : nullptr;
  // The upgrade flag selects which list of the symbol is used; the booster is then added to
  // whichever was chosen.
  const EntityGameComponentController& own = symbol->GetComponents(_isUpgraded);
  // Only the address is kept, so the joined list has to stay alive after this call just as the
  // symbol's own list does. Without a booster no joined list is needed.
  _components = booster ? &own.FollowedBy(*booster) : &own;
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

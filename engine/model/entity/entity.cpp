/*
 * Implements the counter and the texts of symbols and relics in a run, names their members for the
 * description system, and copies an entity's values into an InGameEntityDTO.
 */
#include "engine/model/entity/entity.h"

#include <fmt/format.h>

#include "engine/model/entity/entity_dto.h"
#include "platform/core/description.h"

namespace engine {

std::string InstanceId::ToString() const { return fmt::format("{}: {}", "Id", Id); }

void InstanceId::Describe(platform::Description<InstanceId>& type) {
  type.Named("Varnhold.Core.Data.Game.InstanceId", "Varnhold.Core.Data").Member<&InstanceId::Id>("Id");
}

void BaseEntity::AddToCounter(std::int64_t toAdd) {
  // The sum is formed in 64 bits and limited before it is narrowed. So 2147483000 plus 1000 gives
  // 2147483647 instead of wrapping, and 3 minus 5 gives 0.
  _counter = static_cast<std::int32_t>(
      std::clamp<std::int64_t>(_counter + toAdd, 0, std::numeric_limits<std::int32_t>::max()));
}

std::string BaseEntity::ToString() const {
  return fmt::format("{}: {}, {}: {}, {}: {}", "InstanceId", InstanceId.ToString(), "Counter", _counter, "EntityId",
                     TypeId().ToString());
}

void BaseEntity::Describe(platform::Description<BaseEntity>& type) {
  // Member binds `_counter` directly and so bypasses the check in SetCounter.
  // RefuseNegativeCounter restores the rule that a counter is not negative: -4 becomes 0.
  type.Member<&BaseEntity::InstanceId>("InstanceId")
      .Member<&BaseEntity::InEffect>("InEffect")
      .Member<&BaseEntity::WasActivated>("WasActivated")
      .Member<&BaseEntity::_counter>("Counter")
      .CompletedBy<&BaseEntity::RefuseNegativeCounter>();
}

void Symbol::Describe(platform::Description<Symbol>& type) {
  // The quoted names are independent of the C++ names: the field References is described as
  // "MetadataReferences". Renaming the field must leave the text as it is.
  type.Named("Varnhold.Core.Data.Game.Symbol", "Varnhold.Core.Data")
      .Base<BaseEntity>()
      .Member<&Symbol::References>("MetadataReferences");
}

void Relic::Describe(platform::Description<Relic>& type) {
  type.Named("Varnhold.Core.Data.Game.Relic", "Varnhold.Core.Data")
      .Base<BaseEntity>()
      .Member<&Relic::References>("MetadataReferences");
}

platform::Ref<InGameEntityDTO> InGameEntityDTO::Create(platform::Ptr<const BaseEntity> toMap) {
  // No entity gives no DTO, so callers have to expect null.
  if (!toMap) return nullptr;
  auto created = platform::Make<InGameEntityDTO>();
  created->Fill(*toMap);
  return created;
}

void InGameEntityDTO::Fill(const BaseEntity& toMap) {
  InstanceId = toMap.InstanceId;
  // The virtual call picks the references of the symbol or the relic, so one Fill serves both.
  // WasActivated is not copied, so the DTO doesn't hold the whole state of the entity.
  MetadataReferences = toMap.MetadataReferences().ToDTO();
  Counter = toMap.Counter();
  IsInEffect = toMap.InEffect;
}

std::string InGameEntityDTO::ToString() const {
  return fmt::format("{}: {}, {}: {}, {}: {}", "InstanceId", InstanceId.ToString(), "EntityId",
                     MetadataReferences.EntityId.ToString(), "Counter", Counter);
}

}  // namespace engine

/*
 * Checks the settings of entity pickers against content and lists their members under fixed names.
 * The check is written once, in the base class, and calls the virtual EntityType() to name the
 * concrete kind in a message. The descriptions are shared in the same way: the base lists the
 * common members, and the symbol and relic pickers pull them in and add their own.
 */
#include "engine/model/run/entity_pick.h"

#include <fmt/format.h>

#include "engine/contracts/content.h"
#include "platform/core/description.h"

namespace engine {

// Amounts from 1 to 100 pass. 0 fails the first check, and 101 fails the second.
void EntityPickEventMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                                  platform::Ptr<const platform::Object> source) const {
  assert.IsTrue(TotalPickAmount > 0, "TotalPickAmount > 0", source);
  assert.IsTrue(TotalPickAmount <= MaxPickAmount, fmt::format("TotalPickAmount <= {}", MaxPickAmount), source);
  // This leaves before the reroll check too, so a picker without predetermined ids may be
  // rerollable.
  if (PredeterminedEntityIds.empty()) return;
  const auto& content = container.GetInstance<IGameMetadataController>();
  const std::string kind = platform::ToString(EntityType());
  for (const platform::Guid& id : PredeterminedEntityIds) {
    const auto entity = content.GetAnyEntityById(id);
    assert.IsTrue(entity && entity->Type() == engine::EntityType::Symbol,
                  fmt::format("entity with id: {} in {}Picker is not of type: {}", id.ToString(), kind, kind), nullptr);
    assert.ValidateEntityId(id, "Invalid predetermined ID in event", source);
  }
  // A reroll works with the same settings, so it would meet the same fixed ids again. The check
  // stands after the loop because it concerns the picker, not a single id.
  assert.IsFalse(IsRerollable, "Predetermined Entity pickers can't be re-rolled,please set IsRerollable to false",
                 nullptr);
}

// No type name is given, because this class is abstract and objects exist only of its subclasses.
void EntityPickEventMetadata::Describe(platform::Description<EntityPickEventMetadata>& type) {
  type.Member<&EntityPickEventMetadata::TotalPickAmount>("TotalPickAmount")
      .Member<&EntityPickEventMetadata::PredeterminedEntityIds>("PredeterminedEntityIds")
      .Member<&EntityPickEventMetadata::MinimumPickRarity>("MinimumPickRarity")
      .Member<&EntityPickEventMetadata::ForceRarities>("ForceRarities")
      .Member<&EntityPickEventMetadata::IsSkippable>("IsSkippable")
      .Member<&EntityPickEventMetadata::LuckModifierSnapshot>("LuckModifierSnapshot")
      .Member<&EntityPickEventMetadata::IsRerollable>("IsRerollable")
      .Member<&EntityPickEventMetadata::AllowDuplicates>("AllowDuplicates")
      .Member<&EntityPickEventMetadata::RarityChanceGenerator>("RarityChanceGenerator")
      .Member<&EntityPickEventMetadata::SourceType>("SourceType");
}

// EntityType() is not listed, because the class itself fixes it.
void SymbolPickEventMetadata::Describe(platform::Description<SymbolPickEventMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.EntityPick.SymbolPickEventMetadata", "Varnhold.Core.Data")
      .Base<EntityPickEventMetadata>()
      .Member<&SymbolPickEventMetadata::ForcedBoosterIds>("ForcedBoosterIds")
      .Member<&SymbolPickEventMetadata::ForceUpgraded>("ForceUpgraded")
      .Member<&SymbolPickEventMetadata::UpgradeSpawnChance>("UpgradeSpawnChance")
      .Member<&SymbolPickEventMetadata::EntityPool>("EntityPool")
      .Member<&SymbolPickEventMetadata::FallbackEntityPool>("FallbackEntityPool");
}

void RelicPickEventMetadata::Describe(platform::Description<RelicPickEventMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.EntityPick.RelicPickEventMetadata", "Varnhold.Core.Data")
      .Base<EntityPickEventMetadata>()
      .Member<&RelicPickEventMetadata::IsHeroRelicPicker>("IsHeroRelicPicker");
}

}  // namespace engine

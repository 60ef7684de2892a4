/*
 * Names the stage end events for the content description and checks the settings of those that
 * have some. Events without settings describe only a type name, and inherit an empty validation
 * from IStageEndEventMetadata. StageMetadata holds one such event and passes it on for validation.
 */
#include "engine/config/worlds/stage_events.h"

#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Object;
using platform::Ptr;

// There are no members because the type alone says what happens. World validation tests for
// exactly this type at the stages where a relic slot unlocks.
void RelicPickStageEndEventMetadata::Describe(Description<RelicPickStageEndEventMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.RelicPickStageEndEventMetadata", "Varnhold.Core.Data");
}

// Replaces the empty check of the base class, without which errors in the picker's settings would
// go unnoticed.
void SymbolPickStageEndEventMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                          Ptr<const Object> source) const {
  assert.AssertIntegrity(SymbolPickMetadataEditorProxy, source, false);
}

void SymbolPickStageEndEventMetadata::Describe(Description<SymbolPickStageEndEventMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.SymbolPickStageEndEventMetadata", "Varnhold.Core.Data")
      .Member<&SymbolPickStageEndEventMetadata::SymbolPickMetadataEditorProxy>("SymbolPickMetadataEditorProxy");
}

void InGameShopStageEndEventMetadata::Describe(Description<InGameShopStageEndEventMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.InGameShopStageEndEventMetadata", "Varnhold.Core.Data");
}

void QuestionMarkStageEndEventMetadata::Describe(Description<QuestionMarkStageEndEventMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.QuestionMarkStageEndEventMetadata",
             "Varnhold.Core.Data");
}

// The picker is optional as a field but required in valid content, and it has no default. The
// number of symbols defaults to 1, which passes.
void ReplaceSymbolsStageEndEventMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                              Ptr<const Object> source) const {
  assert.IsNotNull(FallBackPicker, "FallBackPicker is null", source);
  assert.IsTrue(NumberOfSymbolsToReplace > 0, "NumberOfSymbolsToReplace > 0", source);
  // Dereferencing an empty optional is undefined, so the picker's own settings are checked only if
  // it is there.
  if (FallBackPicker) assert.AssertIntegrity(*FallBackPicker, source, false);
}

void ReplaceSymbolsStageEndEventMetadata::Describe(Description<ReplaceSymbolsStageEndEventMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.Stage.Events.StageEnd.ReplaceSymbolsStageEndEventMetadata",
             "Varnhold.Core.Data")
      .Member<&ReplaceSymbolsStageEndEventMetadata::NumberOfSymbolsToReplace>("NumberOfSymbolsToReplace")
      .Member<&ReplaceSymbolsStageEndEventMetadata::ReplacementStrategyType>("ReplacementStrategyType")
      .Member<&ReplaceSymbolsStageEndEventMetadata::FallBackPicker>("FallBackPicker");
}

}  // namespace engine

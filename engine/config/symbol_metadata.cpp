/*
 * Hands out a symbol's components, passes the check of its setup on to its value, and maps its
 * fields to their names in content.
 */
#include "engine/config/symbol_metadata.h"

#include "engine/model/enumerations/run_types.h"
#include "platform/description.h"

namespace engine {

// The flag has no effect: both values return the same controller. Components must be set before
// the call, as the result is a reference to what it points to.
const EntityGameComponentController& SymbolEntityMetadata::GetComponents(bool) const { return *Components; }

void SymbolEntityMetadata::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                               platform::Ptr<const platform::Object> source) const {
  assert.AssertIntegrity(Value, source, false);
}

void SymbolEntityMetadata::Describe(platform::Description<SymbolEntityMetadata>& type) {
  type.Named("Varnhold.Core.Data.Metadata.SymbolEntityMetadata", "Varnhold.Core.Data")
      .Member<&SymbolEntityMetadata::Name>("Name")
      .Member<&SymbolEntityMetadata::Id>("Id")
      .Member<&SymbolEntityMetadata::Rarity>("Rarity")
      .Member<&SymbolEntityMetadata::Components>("Components")
      .Member<&SymbolEntityMetadata::AppearsInPicker>("AppearsInPicker")
      .Member<&SymbolEntityMetadata::ShouldIgnoreSpinMultiplier>("ShouldIgnoreSpinMultiplier")
      .Member<&SymbolEntityMetadata::HeroPoolType>("HeroPoolType")
      .Member<&SymbolEntityMetadata::Value>("Value");
}

}  // namespace engine

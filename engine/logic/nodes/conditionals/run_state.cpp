/*
 * Answers yes-or-no questions about the run. Two of the conditions hand the question on, one to
 * the game and one to the shared tutorial check. The third walks through the inventory itself and
 * stops at the first entity that matches. The Describe methods give each condition its name and
 * tie its fields to strings.
 */
#include "engine/logic/nodes/conditionals/run_state.h"

#include "engine/config/run/eligible_symbols.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Ptr;

bool IsInGameFeatureFlagUnlocked::ExecuteInternal(IGameSpinContext& context) const {
  // FeatureType is the field here, not the enum of the same name.
  return context.Game()->IsFeatureActive(FeatureType);
}

bool IsInTutorialConditional::ExecuteInternal(IGameSpinContext& context) const { return IsInTutorial(context); }

bool IsTypeInInventory::ExecuteInternal(IGameSpinContext& context) const {
  // The in-effect check is left out of this call because the flag below may have to let in
  // entities that are out of effect.
  for (const BaseEntity& entity : context.Game()->Inventory.GetAllEntities(/*checkForInEffect=*/false)) {
    const bool counts = entity.InEffect || ShouldIncludeDisbandedEntities;
    // An entity that does not count is skipped before the provider is asked. An empty inventory
    // gives false.
    if (counts && TypeProvider->Contains(context, entity.TypeId())) return true;
  }
  return false;
}

// ExecuteInternal uses TypeProvider without a null check, so a condition without one has to be
// caught here.
void IsTypeInInventory::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsNotNull(TypeProvider, "", nullptr);
}

// ---- Descriptions

void IsInGameFeatureFlagUnlocked::Describe(Description<IsInGameFeatureFlagUnlocked>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsInGameFeatureFlagUnlocked", "Varnhold.GameLogic")
      .Member<&IsInGameFeatureFlagUnlocked::FeatureType>("FeatureType");
}

void IsInTutorialConditional::Describe(Description<IsInTutorialConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsInTutorialConditional", "Varnhold.GameLogic");
}

void IsTypeInInventory::Describe(Description<IsTypeInInventory>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsTypeInInventory", "Varnhold.GameLogic")
      .Member<&IsTypeInInventory::TypeProvider>("TypeProvider")
      .Member<&IsTypeInInventory::ShouldIncludeDisbandedEntities>("ShouldIncludeDisbandedEntities");
}

}  // namespace engine

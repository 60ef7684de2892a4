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
  return context.Game()->IsFeatureActive(FeatureType);
}

bool IsInTutorialConditional::ExecuteInternal(IGameSpinContext& context) const { return IsInTutorial(context); }

bool IsTurnOfRunConditional::ExecuteInternal(IGameSpinContext& context) const {
  return std::cmp_equal(context.Player()->Progress.StatisticsTracker.GamesPlayed % static_cast<std::uint32_t>(Turns),
                        Turn);
}

void IsTurnOfRunConditional::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                 Ptr<const platform::Object> source) const {
  assert.IsTrue(Turn >= 0 && Turn < Turns, "0 <= Turn < Turns", source);
}

bool IsTypeInInventory::ExecuteInternal(IGameSpinContext& context) const {
  for (const BaseEntity& entity : context.Game()->Inventory.GetAllEntities(/*checkForInEffect=*/false)) {
    const bool counts = entity.InEffect || ShouldIncludeDisbandedEntities;
    if (counts && TypeProvider->Contains(context, entity.TypeId())) return true;
  }
  return false;
}

void IsTypeInInventory::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object>) const {
  assert.IsNotNull(TypeProvider, "", nullptr);
}

bool HasBoostableSymbolConditional::ExecuteInternal(IGameSpinContext& context) const {
  return !GetBoostableSymbols(context).empty();
}

bool HasDuplicableSymbolConditional::ExecuteInternal(IGameSpinContext& context) const {
  return !GetDuplicableSymbols(context).empty();
}

// ---- Descriptions

void IsInGameFeatureFlagUnlocked::Describe(Description<IsInGameFeatureFlagUnlocked>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsInGameFeatureFlagUnlocked", "Varnhold.GameLogic")
      .Member<&IsInGameFeatureFlagUnlocked::FeatureType>("FeatureType");
}

void IsInTutorialConditional::Describe(Description<IsInTutorialConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsInTutorialConditional", "Varnhold.GameLogic");
}

void IsTurnOfRunConditional::Describe(Description<IsTurnOfRunConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsTurnOfRunConditional", "Varnhold.GameLogic")
      .Member<&IsTurnOfRunConditional::Turn>("Turn")
      .Member<&IsTurnOfRunConditional::Turns>("Turns");
}

void IsTypeInInventory::Describe(Description<IsTypeInInventory>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.IsTypeInInventory", "Varnhold.GameLogic")
      .Member<&IsTypeInInventory::TypeProvider>("TypeProvider")
      .Member<&IsTypeInInventory::ShouldIncludeDisbandedEntities>("ShouldIncludeDisbandedEntities");
}

void HasBoostableSymbolConditional::Describe(Description<HasBoostableSymbolConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.HasBoostableSymbolConditional", "Varnhold.GameLogic");
}

void HasDuplicableSymbolConditional::Describe(Description<HasDuplicableSymbolConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.HasDuplicableSymbolConditional", "Varnhold.GameLogic");
}

}  // namespace engine

/*
 * Rescales the multiplier that the source's own cell has gathered, once the spin is over. It
 * writes to the cell's gains directly and adds only a history row.
 */
#include "engine/logic/systems/multiply/set_multipliers_scalar.h"

#include "engine/contracts/content.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/board/cell.h"
#include "engine/model/board/cell_history.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Ptr;

void SetMultipliersScalarSystem::TryActivateOnPostSpin(IGameSpinContext& context,
                                                       const SetMultipliersScalarComponent& component) {
  CellGains& gains = context.Source()->Container->Gains;
  // Multipliers of 1 or less stay as they are. Above that, a multiplier of 3 with a scalar of 2
  // becomes 1 + 2 * 3 = 7.
  if (gains.Multipliers <= 1) return;
  const float scalar = component.MultipliersScalar->Get(context);
  // Listeners for multiplications receive no signal, because this only changes an existing multiplier.
  gains.Multipliers = 1 + scalar * gains.Multipliers;
  // The row holds the scalar, not the resulting multiplier: 2 in the case of 3 becoming 7.
  context.Logic().RegisterHistoryRow(CellHistoryRow::CreateMultiply(context.Source(), scalar, context.Target()));
}

void SetMultipliersScalarComponent::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                        Ptr<const Object> source) const {
  assert.AssertIntegrity(MultipliersScalar, source, false);
  const auto entity = platform::As<const IEntityMetadata>(source);
  if (!entity) return;
  // A second component would rescale the first one's result, turning 3 into 7 and then 15 with
  // scalars of 2. The count restarts for each variant, so the plain and the upgraded one may have
  // one each.
  for (const bool isUpgraded : {false, true}) {
    int count = 0;
    entity->GetComponents(isUpgraded).ForEach<SetMultipliersScalarComponent>(false, [&count](const auto&) { ++count; });
    assert.IsTrue(count <= 1, "contains more than one SetMultipliersScalarComponent", source);
  }
}

void SetMultipliersScalarComponent::Describe(platform::Description<SetMultipliersScalarComponent>& type) {
  type.Named("Varnhold.GameLogic.Logic.Components.Multiply.SetMultipliersScalarComponent", "Varnhold.GameLogic")
      .Base<IGameComponent>()
      .Member<&SetMultipliersScalarComponent::MultipliersScalar>("MultipliersScalar");
}

}  // namespace engine

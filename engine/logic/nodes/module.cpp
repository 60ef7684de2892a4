#include "engine/module.h"

#include "engine/logic/nodes/actions/action.h"
#include "engine/logic/nodes/conditionals/conditional.h"
#include "engine/logic/nodes/formulas/capped_formulas.h"
#include "engine/logic/nodes/formulas/piecewise_formulas.h"
#include "engine/logic/nodes/formulas/rounding_formulas.h"
#include "engine/logic/nodes/values/boosters.h"
#include "engine/logic/nodes/values/entities.h"
#include "engine/logic/nodes/values/groups.h"
#include "engine/logic/nodes/values/random_numbers.h"
#include "engine/logic/nodes/values/rarities.h"
#include "engine/logic/nodes/values/relic_values.h"
#include "engine/logic/nodes/values/resource_types.h"
#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterNodeTypes() {
  // Actions
  platform::RegisterTypes<BaseActionContainer, BaseSpinActionContainer>();

  // Conditionals
  platform::RegisterTypes<BaseConditionalContainer>();

  // Values
  platform::RegisterTypes<ConstantEntityProvider>();
  platform::RegisterTypes<RandomValueIntProvider, RandomValueFloatProvider>();
  platform::RegisterTypes<IntRelicValueProvider, FloatRelicValueProvider, RelicIntSetValueProvider,
                          RelicEntityGroupValueProvider>();
  platform::RegisterTypes<ConstantEntityGroupProvider, InlineEntityGroupProvider, FlatEntityGroupOfGroups>();
  platform::RegisterTypes<ConstantRarityProvider, SelfRarityValueProvider, CurrentTargetRarityProvider,
                          TargetRarityValueProvider, RarityToIntValueProvider, RarityToFloatValueProvider>();
  platform::RegisterTypes<ConstantBoosterProvider, WeightedRandomByRarityBoosterProvider>();
  platform::RegisterTypes<ConstGameResourceValueProvider, RandomGameResourceValueProvider>();

  // Formulas
  platform::RegisterTypes<LinearIntFormulaByUnaryInt, LinearLongFormulaByUnaryInt, LinearFloatFormulaByUnaryInt,
                          ExponentialIntFormulaByUnaryInt, ExponentialLongFormulaByUnaryInt,
                          ExponentialFloatFormulaByUnaryInt, ConstIntFormulaByUnaryInt, ConstLongFormulaByUnaryInt,
                          SegmentedFormulaByUnaryInt, SegmentedLongFormulaByUnaryInt, BatchedIntFormulaByUnaryInt,
                          BatchedIntFormulaByUnaryInt::RoundUp, BatchedIntFormulaByUnaryInt::RoundDown,
                          BatchedIntFormulaByUnaryInt::RoundClosest, FloatToIntUnaryFormula>();
}

void RegisterNodeServices(platform::Container&) {}

}  // namespace engine

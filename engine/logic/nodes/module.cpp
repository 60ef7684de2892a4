#include "engine/module.h"

#include "engine/logic/nodes/formulas/capped_formulas.h"
#include "engine/logic/nodes/formulas/piecewise_formulas.h"
#include "engine/logic/nodes/formulas/rounding_formulas.h"
#include "platform/container.h"
#include "platform/description.h"

namespace engine {

void RegisterNodeTypes() {
  // Formulas
  platform::RegisterTypes<LinearIntFormulaByUnaryInt, LinearLongFormulaByUnaryInt, LinearFloatFormulaByUnaryInt, ExponentialIntFormulaByUnaryInt, ExponentialLongFormulaByUnaryInt, ExponentialFloatFormulaByUnaryInt, ConstIntFormulaByUnaryInt, ConstLongFormulaByUnaryInt, SegmentedFormulaByUnaryInt, SegmentedLongFormulaByUnaryInt, BatchedIntFormulaByUnaryInt, BatchedIntFormulaByUnaryInt::RoundUp, BatchedIntFormulaByUnaryInt::RoundDown, BatchedIntFormulaByUnaryInt::RoundClosest, FloatToIntUnaryFormula>();
}

void RegisterNodeServices(platform::Container&) {}

}  // namespace engine

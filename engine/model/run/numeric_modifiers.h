#pragma once

#include "engine/model/enumerations/run_types.h"
#include "platform/core/described.h"
#include "platform/core/enumeration_map.h"

namespace engine {

// The current changes to the numbers of a run.
class GameNumericParameterModifiers {
 public:
  GameNumericParameterModifiers();

  // Throws ArgumentException for an unknown type.
  float GetModifierValue(NumericParameterType type) const { return _modifiers[type]; }
  static float GetDefaultValue(NumericParameterType type);

  // Most values grow by `toAdd`. A cap (MaxSpinAmount) becomes `toAdd` only if that is lower, and an absolute amount
  // (CurrentStageAbsoluteSpinAmount) always does. Unknown types are ignored.
  void ChangeModifierValue(NumericParameterType type, float toAdd);
  void ResetModifierValue(NumericParameterType type) { _modifiers[type] = GetDefaultValue(type); }

  static void Describe(platform::Description<GameNumericParameterModifiers>& type);

 private:
  platform::EnumerationMap<NumericParameterType, float> _modifiers;
};

}  // namespace engine

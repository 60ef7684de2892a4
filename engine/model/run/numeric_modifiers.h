#pragma once

#include "engine/model/enumerations/run_types.h"
#include "platform/core/described.h"
#include "platform/core/enumeration_map.h"

namespace engine {

// The numbers of a run that modifiers shift.
class GameNumericParameterModifiers {
 public:
  GameNumericParameterModifiers();

  // Throws ArgumentException for a number that names no parameter.
  float GetModifierValue(NumericParameterType type) const { return _modifiers[type]; }
  static float GetDefaultValue(NumericParameterType type);

  // Most parameters grow by `toAdd`. A cap (MaxSpinAmount) is only ever lowered to it, and an absolute amount
  // (CurrentStageAbsoluteSpinAmount) becomes it. Numbers that name no parameter are ignored.
  void ChangeModifierValue(NumericParameterType type, float toAdd);
  void ResetModifierValue(NumericParameterType type) { _modifiers[type] = GetDefaultValue(type); }

  static void Describe(platform::Description<GameNumericParameterModifiers>& type);

 private:
  platform::EnumerationMap<NumericParameterType, float> _modifiers;
};

}  // namespace engine

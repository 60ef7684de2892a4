/*
 * Holds one number per parameter type, and decides what each starts from and how a change is
 * applied to it. The constructor and ResetModifierValue both take their values from
 * GetDefaultValue, so a reset parameter is the same as one in a new run.
 */
#include "engine/model/run/numeric_modifiers.h"

#include "platform/core/description.h"

namespace engine {

// Fills in every named type up front. A named type without a case in GetDefaultValue makes this
// constructor throw.
GameNumericParameterModifiers::GameNumericParameterModifiers() {
  for (const auto& named : platform::NamedValues<NumericParameterType>()) {
    _modifiers[named.Value] = GetDefaultValue(named.Value);
  }
}

float GameNumericParameterModifiers::GetDefaultValue(NumericParameterType type) {
  switch (type) {
    case NumericParameterType::StageSpinAmount:
    case NumericParameterType::StageCurrencyCost:
    case NumericParameterType::CurrentStageAbsoluteSpinAmount:
      return 0;
    case NumericParameterType::MaxSpinAmount:
      return 1000;
    case NumericParameterType::InGameCurrencyFromStageCompletionMultiplier:
      return 1;
  }
  throw platform::ArgumentException("There is no parameter " + platform::ToString(type), "type");
}

void GameNumericParameterModifiers::ChangeModifierValue(NumericParameterType type, float toAdd) {
  switch (type) {
    case NumericParameterType::StageSpinAmount:
    case NumericParameterType::StageCurrencyCost:
    case NumericParameterType::InGameCurrencyFromStageCompletionMultiplier:
      _modifiers[type] += toAdd;
      break;
    case NumericParameterType::MaxSpinAmount:
      // The cap can only fall: from 1000, a change of 50 makes it 50, and a later 80 leaves it at
      // 50.
      _modifiers[type] = std::min(_modifiers[type], toAdd);
      break;
    case NumericParameterType::CurrentStageAbsoluteSpinAmount:
      // Replaces the old amount, and a negative one becomes 0.
      _modifiers[type] = std::max(0.0f, toAdd);
      break;
  }
}

void GameNumericParameterModifiers::Describe(platform::Description<GameNumericParameterModifiers>& type) {
  type.Named("Varnhold.Core.Data.Game.GameNumericParameterModifiers", "Varnhold.Core.Data")
      .Member<&GameNumericParameterModifiers::_modifiers>("_modifiers");
}

}  // namespace engine

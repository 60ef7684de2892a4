/*
 * Applies modifiers that each change one number of the run, and takes the change back when they
 * leave. The handler writes to the game's shared numeric modifiers: a change on joining, then on
 * leaving either the opposite change or, for MaxSpinAmount, a rebuild from the active modifiers.
 * The modifier only holds the data, checks it, and decides whether it can be offered beside those
 * already selected.
 */
#include "engine/logic/modifiers/numeric_value.h"

#include <algorithm>

#include "platform/core/description.h"

namespace engine {

using platform::As;
using platform::Description;
using platform::Object;
using platform::Ptr;
using platform::Ref;

bool NumericValueGameModifier::IsEligibleForPicking(std::span<const Ref<const IGameModifier>> selectedModifiers,
                                                    const IGameContext&) const {
  // Only the type is compared, so a second modifier of the same type is refused even if its ToAdd
  // differs. Modifiers of other classes cast to null and never block, and an empty selection
  // blocks nothing.
  return std::ranges::none_of(selectedModifiers, [&](const auto& selected) {
    const auto other = As<const NumericValueGameModifier>(selected);
    return other && other->Type == Type;
  });
}

void NumericValueGameModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                   Ptr<const Object> source) const {
  // An amount of 0.5 passes as a cap but not as an absolute amount. Types not named here may hold
  // zero or a negative number.
  if (Type == NumericParameterType::CurrentStageAbsoluteSpinAmount) {
    assert.IsTrue(ToAdd >= 1, "CurrentStageAbsoluteSpinAmount >= 1", source);
  } else if (Type == NumericParameterType::MaxSpinAmount) {
    assert.IsTrue(ToAdd > 0, "MaxSpinAMount has To be Bigger then 0", source);
  }
}

void NumericValueGameModifier::Describe(Description<NumericValueGameModifier>& type) {
  type.Named("Varnhold.GameLogic.Logic.Modifiers.NumericValueGameModifier", "Varnhold.GameLogic")
      .Base<IGameModifier>()
      .Member<&NumericValueGameModifier::Type>("Type")
      .Member<&NumericValueGameModifier::ToAdd>("ToAdd");
}

void NumericValueGameModifierHandler::OnModifierAdded(const IGameContext& context,
                                                      const NumericValueGameModifier& modifier) {
  context.Game()->ActiveModifiers.NumericModifiers().ChangeModifierValue(modifier.Type, modifier.ToAdd);
}

void NumericValueGameModifierHandler::OnModifierRemoved(const IGameContext& context,
                                                        const NumericValueGameModifier& modifier) {
  Game& game = *context.Game();
  GameNumericParameterModifiers& numbers = game.ActiveModifiers.NumericModifiers();
  if (modifier.Type != NumericParameterType::MaxSpinAmount) {
    numbers.ChangeModifierValue(modifier.Type, -modifier.ToAdd);
    return;
  }
  // A cap cannot be removed by itself, so the value is reset and the remaining modifiers are applied again.
  numbers.ResetModifierValue(modifier.Type);
  // This relies on the leaving modifier being out of the list by now, or its cap would be applied
  // again.
  for (const NumericValueGameModifier& other : GetAllRelevantModifiers(game)) {
    if (other.Type == modifier.Type) numbers.ChangeModifierValue(other.Type, other.ToAdd);
  }
}

}  // namespace engine

/*
 * Combines conditions, compares numbers and rolls chances. The combining conditions call their
 * parts through Get, which passes the spin's context on to the part's ExecuteInternal. Parts and
 * operands may take random draws, so the order in which they are evaluated, and whether they are
 * evaluated at all, affects the results of a run.
 */
#include "engine/logic/nodes/conditionals/logic.h"

#include <algorithm>

#include "engine/foundations/game_container.h"
#include "engine/foundations/random_provider.h"
#include "engine/model/board/board.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/description.h"

namespace engine {

using platform::Description;
using platform::Ptr;

// Replaces the container's rule that all parts must hold but keeps its list and its setup check.
// With no parts this would be false, where the container would be true.
bool OrConditional::ExecuteInternal(IGameSpinContext& context) const {
  return std::ranges::any_of(SubConditionals, [&](const auto& part) { return part->Get(context); });
}

bool NotConditional::ExecuteInternal(IGameSpinContext& context) const { return !Conditional->Get(context); }

bool InversedConditional::ExecuteInternal(IGameSpinContext& context) const { return !ToInverse->Get(context); }

// Only the roles change, not the condition: IsUpgradeableConditional inside this one tells whether
// the source can be upgraded. A RandomChanceConditional inside it takes the stake setting from the
// original target.
bool ConditionalWithSwappedSelfAndTarget::ExecuteInternal(IGameSpinContext& context) const {
  return Conditional->Get(context.CreateNewContext(context.Target(), context.Source()));
}

bool NumericConditional::ExecuteInternal(IGameSpinContext& context) const {
  // Both operands are evaluated before the comparison, A first. Swapping these lines would swap
  // their random draws.
  const float a = A->Get(context);
  const float b = B->Get(context);
  switch (Type) {
    using enum NumericComparisonType;
    case LesserThan:
      return a < b;
    case LesserThanEqual:
      return a <= b;
    // Exact comparison of floats: whole numbers of moderate size match as expected, but results of
    // fractional arithmetic can differ in the last bits.
    case Equal:
      return a == b;
    case GreaterThan:
      return a > b;
    case GreaterThanEqual:
      return a >= b;
  }
  // Reached when Type holds a number that has no enumerator, which an enum class can do after a
  // cast.
  throw platform::ArgumentException("There is no comparison " + platform::ToString(Type), "Type");
}

// Scales the chance by the stake and then draws. A chance of 0.1 with 3 invested becomes 0.3.
bool RandomChanceConditional::ExecuteInternal(IGameSpinContext& context) const {
  float chance = Chance->Get(context);
  const auto source = context.Source() ? context.Source()->FindMetadata() : nullptr;
  // Without a source or its metadata there is no setting to consult, and the chance stays
  // unscaled.
  if (source && !source->ShouldIgnoreSpinMultiplier) {
    chance *= static_cast<float>(context.Board()->SpinAmountInvested());
  }
  // There is no shortcut for a chance of 0 or 1, since skipping the draw would shift the draws
  // after it.
  return context.Container().GetInstance<IRandomProvider>().Chance01(chance);
}

// ---- Checks

void NotConditional::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(Conditional, source, false);
}

void InversedConditional::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.IsNotNull(ToInverse, "To inverse is null", source);
  assert.AssertIntegrity(ToInverse, source, true);
}

void ConditionalWithSwappedSelfAndTarget::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                              Ptr<const Object> source) const {
  assert.AssertIntegrity(Conditional, source, false);
}

void NumericConditional::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(A, source, false);
  assert.AssertIntegrity(B, source, false);
}

void RandomChanceConditional::AssertSetupValidity(IAssertTool& assert, IGameContainer&,
                                                  Ptr<const Object> source) const {
  assert.IsNotNull(Chance, "", nullptr);
  assert.AssertIntegrity(Chance, source, true);
}

// ---- Descriptions

void ConstantConditional::Describe(Description<ConstantConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.ConstantConditional", "Varnhold.GameLogic")
      .Member<&ConstantConditional::Value>("Value");
}

// Adds no members of its own, because the list of parts is described by the base.
void AndConditional::Describe(Description<AndConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.Logic.AndConditional", "Varnhold.GameLogic")
      .Base<BaseConditionalContainer>();
}

void OrConditional::Describe(Description<OrConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.Logic.OrConditional", "Varnhold.GameLogic")
      .Base<BaseConditionalContainer>();
}

void NotConditional::Describe(Description<NotConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.Logic.NotConditional", "Varnhold.GameLogic")
      .Member<&NotConditional::Conditional>("Conditional");
}

// Registered apart from NotConditional, with its own type name and member name, so neither can
// stand in for the other in content.
void InversedConditional::Describe(Description<InversedConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.InversedConditional", "Varnhold.GameLogic")
      .Member<&InversedConditional::ToInverse>("ToInverse");
}

void ConditionalWithSwappedSelfAndTarget::Describe(Description<ConditionalWithSwappedSelfAndTarget>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.Logic.ConditionalWithSwappedSelfAndTarget",
             "Varnhold.GameLogic")
      .Member<&ConditionalWithSwappedSelfAndTarget::Conditional>("Conditional");
}

void NumericConditional::Describe(Description<NumericConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.NumericConditional", "Varnhold.GameLogic")
      .Member<&NumericConditional::Type>("Type")
      .Member<&NumericConditional::A>("A")
      .Member<&NumericConditional::B>("B");
}

void RandomChanceConditional::Describe(Description<RandomChanceConditional>& type) {
  type.Named("Varnhold.GameLogic.Logic.Nodes.Conditionals.RandomChanceConditional", "Varnhold.GameLogic")
      .Member<&RandomChanceConditional::Chance>("Chance");
}

}  // namespace engine

/*
 * Holds what rules share: the check that their actions are set up, and the test that keeps rules
 * with a common action apart.
 */
#include "engine/logic/modifiers/rules/rule_modifier.h"

#include <algorithm>

#include "platform/core/description.h"

namespace engine {

using platform::As;
using platform::Description;
using platform::Object;
using platform::Ptr;
using platform::Ref;

bool BaseRuleGameModifier::IsEligibleForPicking(std::span<const Ref<const IGameModifier>> selectedModifiers,
                                                const IGameContext&) const {
  const ActionList& own = ToPerform->SubActions;
  // One shared action is enough: a rule with A and B is refused beside one with B and C. Modifiers
  // that are not rules never block, nor does an empty action list. Both rules need ToPerform to be
  // set, since it is read here without a check.
  return std::ranges::none_of(selectedModifiers, [&](const auto& selected) {
    const auto other = As<const BaseRuleGameModifier>(selected);
    if (!other) return false;
    const ActionList& others = other->ToPerform->SubActions;
    return std::find_first_of(own.begin(), own.end(), others.begin(), others.end()) != own.end();
  });
}

void BaseRuleGameModifier::AssertSetupValidity(IAssertTool& assert, IGameContainer&, Ptr<const Object> source) const {
  assert.AssertIntegrity(ToPerform, source, false);
}

void BaseRuleGameModifier::Describe(Description<BaseRuleGameModifier>& type) {
  type.Base<IGameModifier>().Member<&BaseRuleGameModifier::ToPerform>("ToPerform");
}

}  // namespace engine

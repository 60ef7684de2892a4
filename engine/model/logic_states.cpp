/*
 * Walks through the records inside an object and reports each one whose constraint differs from a
 * state tag on its path.
 */
#include "engine/model/logic_states.h"

#include <fmt/format.h>

#include "platform/core/type_name.h"
#include "platform/core/visit_records.h"

namespace engine {

namespace {

std::string Describe(std::span<const platform::ObjectView> path) {
  std::string text;
  for (const platform::ObjectView& record : path) {
    if (!text.empty()) text += " -> ";
    text += platform::ShortTypeName(record.Record->CppType());
  }
  return text;
}

}  // namespace

void AssertLogicConstraints(IAssertTool& assert, const platform::Object& target) {
  platform::VisitRecords(target, [&](std::span<const platform::ObjectView> path) {
    const auto* const constraint = path.back().Record->FindTag<LogicConstraintAttribute>();
    if (!constraint) return;
    // The path ends with the record being checked, so its own state tag counts too. Records
    // without a state tag restrict nothing, and a path without any such tag passes.
    const bool isMet = std::all_of(path.begin(), path.end(), [&](const platform::ObjectView& record) {
      const auto* const state = record.Record->FindTag<LogicStateAttribute>();
      return !state || state->State == constraint->Constraint;
    });
    // The text of the path is built only for a failure.
    if (!isMet) {
      assert.IsTrue(false,
                    fmt::format("Invalid logic constraint ({}) and logic state ({})",
                                platform::ToString(constraint->Constraint), Describe(path)),
                    target);
    }
  });
}

}  // namespace engine

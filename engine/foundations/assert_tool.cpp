/*
 * Joins all violated rules into one message and reports it with a single call to the assertion
 * tool, or does nothing if there are none.
 */
#include "engine/foundations/assert_tool.h"

#include <fmt/format.h>

namespace engine {

void ValidateAndThrowAsAssertionException(std::span<const ValidationFailure> failures, IAssertTool& assertTool,
                                          std::string_view propertyName) {
  if (failures.empty()) return;
  std::string message = fmt::format("[{}] is not valid:\n ", propertyName);
  for (const ValidationFailure& failure : failures) {
    // Comparing addresses finds the first failure, so line breaks stand only between entries.
    if (&failure != &failures.front()) message += '\n';
    message += fmt::format("{}: {}", failure.PropertyName, failure.ErrorMessage);
  }
  assertTool.ThrowIntegrityError(message, nullptr);
}

}  // namespace engine

/*
 * Lets the step comparison run only if the configured value has a name, so a misconfigured
 * condition fails with a log entry.
 */
#include "client/state/tutorial/tutorial_conditions.h"

#include "platform/core/log.h"

namespace client {

bool TutorialStateTypeComparisonCondition::IsTrueFor(const std::int64_t& state) const {
  if (!platform::NameOf(_comparedTo).empty()) return ComparisonCondition::IsTrueFor(state);
  platform::Log::Error("Missing _comparedTo value in TutorialStateTypeComparisonCondition!");
  return false;
}

}  // namespace client

/*
 * Evaluates the numeric comparisons on which the condition classes rest.
 */
#include "client/infra/conditions/conditions.h"

namespace client {

// The input stands on the left: 99 LessThan 100 is true, 100 LessThan 100 is false.
bool Compare(std::int64_t input, MathComparisionType comparison, std::int64_t reference) {
  using enum MathComparisionType;
  switch (comparison) {
    case Equals:
      return input == reference;
    case LessThan:
      return input < reference;
    case LessOrEqualsTo:
      return input <= reference;
    case BiggerThan:
      return input > reference;
    case BiggerOrEqualsTo:
      return input >= reference;
    case NotEquals:
      return input != reference;
  }
  // Reached only by a number outside the enumeration, such as 6.
  throw platform::Exception("Unknowns math comparision type selected!\nInput: " + std::to_string(reference));
}

}  // namespace client

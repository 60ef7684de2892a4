#pragma once

#include <cstdint>

#include "engine/foundations/assert_tool.h"

namespace engine {

// Computes how a price, a target or a reward grows with a level or a count.
template <class T>
class IUnaryIntFormula : public platform::Object, public IGameIntegrityTestable {
 public:
  virtual T GetFormulaOutput(std::int32_t number) const = 0;
};

}  // namespace engine

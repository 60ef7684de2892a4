// The interface of dynamic difficulty for pickers.
#pragma once

#include <optional>

namespace engine {

class IDynamicDifficultyService {
 public:
  virtual ~IDynamicDifficultyService() = default;

  // Reduces the luck if the run goes well. Without a difficulty, the luck is not changed.
  virtual float CalculateModifiedLuckModifierByDifficulty(float luckModifier,
                                                          std::optional<float> difficulty01) const = 0;
};

}  // namespace engine

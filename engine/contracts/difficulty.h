// What pickers ask of dynamic difficulty.
#pragma once

#include <optional>

namespace engine {

class IDynamicDifficultyService {
 public:
  virtual ~IDynamicDifficultyService() = default;

  // The better a run goes, the less of its luck counts. Without a difficulty all of it does.
  virtual float CalculateModifiedLuckModifierByDifficulty(float luckModifier,
                                                          std::optional<float> difficulty01) const = 0;
};

}  // namespace engine

#pragma once

#include "platform/described.h"

namespace engine {

// The constants behind suggesting which symbol to pick.
struct EntityPickSuggestionConfig {
  float MinSkipPower = 0.5f;
  float SkipInitialAmount = 0.1f;
  float SkipGrowthRate = 1.5f;

  static void Describe(platform::Description<EntityPickSuggestionConfig>& type);
};

}  // namespace engine

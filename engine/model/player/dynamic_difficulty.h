#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "platform/core/described.h"

namespace engine {

// The results of recent runs, which determine how hard the next run is.
struct MetaDynamicDifficultyData {
  struct GameDdaData {
    float TargetToFail = 0;
    float Fail = 0;
    std::int32_t SpinAmount = 0;

    static void Describe(platform::Description<GameDdaData>& type);
  };

  std::optional<float> LastGameMddaTarget;
  std::int32_t CurrentGameSpinCounter = 0;
  std::vector<GameDdaData> GameResultHistory;

  static void Describe(platform::Description<MetaDynamicDifficultyData>& type);
};

}  // namespace engine

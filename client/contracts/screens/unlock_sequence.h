// Presents what has opened, one thing for each tap.
#pragma once

#include <cstdint>
#include <span>
#include <variant>
#include <vector>

#include "platform/async/task.h"
#include "platform/core/guid.h"

namespace engine {
struct HeroLevelUpNotification;
}

namespace client {

class GameDataController;
class ScenesController;
class UnlockProgressionRepository;
class VarnholdResourceProvider;
enum class UnlockFeaturesType : std::int32_t;

using Unlock = std::variant<platform::Guid, UnlockFeaturesType>;  // a symbol or a feature

struct UnlockEntitiesAndFeaturesSequenceModel {
  // Empty for a world that isn't the hero's.
  static UnlockEntitiesAndFeaturesSequenceModel CreateForWorldEnded(
      const GameDataController& gameData, const UnlockProgressionRepository& progressionRepository,
      const VarnholdResourceProvider& resourceProvider);
  // All levels from the lowest that was left to the highest that was reached: first their symbols, then their features.
  static UnlockEntitiesAndFeaturesSequenceModel Create(
      const UnlockProgressionRepository& progressionRepository,
      std::span<const platform::Ref<engine::HeroLevelUpNotification>> levelUps);

  std::vector<Unlock> Unlocks;
};

// Ends at once where there is nothing to show.
platform::Task<> ShowUnlockSequence(ScenesController& scenes, UnlockEntitiesAndFeaturesSequenceModel model);

}  // namespace client

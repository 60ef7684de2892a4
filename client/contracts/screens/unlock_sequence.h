// Shows newly unlocked symbols and features, one after each tap.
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

using Unlock = std::variant<platform::Guid, UnlockFeaturesType>;  // the id of a symbol, or a feature

struct UnlockEntitiesAndFeaturesSequenceModel {
  // Empty if the world doesn't belong to the hero.
  static UnlockEntitiesAndFeaturesSequenceModel CreateForWorldEnded(
      const GameDataController& gameData, const UnlockProgressionRepository& progressionRepository,
      const VarnholdResourceProvider& resourceProvider);
  // Contains the unlocks of all these level-ups, level by level: first symbols, then features.
  static UnlockEntitiesAndFeaturesSequenceModel Create(
      const UnlockProgressionRepository& progressionRepository,
      std::span<const platform::Ref<engine::HeroLevelUpNotification>> levelUps);

  std::vector<Unlock> Unlocks;
};

// Ends at once if there is nothing to show.
platform::Task<> ShowUnlockSequence(ScenesController& scenes, UnlockEntitiesAndFeaturesSequenceModel model);

}  // namespace client

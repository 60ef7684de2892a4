// Presents what a new level or a finished world has opened, one thing for each tap: symbols first, then features.
#pragma once

#include <cstdint>
#include <span>

#include "platform/async/task.h"
#include "platform/core/guid.h"
#include "platform/core/ordered_map.h"

namespace engine {
struct HeroLevelUpNotification;
}

namespace client {

class GameDataController;
class ScenesController;
class UnlockProgressionRepository;
class VarnholdResourceProvider;
enum class UnlockFeaturesType : std::int32_t;

struct UnlockEntitiesAndFeaturesSequenceModel {
  // Empty for a world that isn't the hero's.
  static UnlockEntitiesAndFeaturesSequenceModel CreateForWorldEnded(
      const GameDataController& gameData, const UnlockProgressionRepository& progressionRepository,
      const VarnholdResourceProvider& resourceProvider);
  // Of all levels from the lowest that was left to the highest that was reached.
  static UnlockEntitiesAndFeaturesSequenceModel Create(
      const UnlockProgressionRepository& progressionRepository,
      std::span<const platform::Ref<engine::HeroLevelUpNotification>> levelUps);

  bool IsEmpty() const { return Symbols.IsEmpty() && Features.IsEmpty(); }

  platform::OrderedSet<platform::Guid> Symbols;
  platform::OrderedSet<UnlockFeaturesType> Features;
};

// Ends at once where there is nothing to show.
platform::Task<> ShowUnlockSequence(ScenesController& scenes, UnlockEntitiesAndFeaturesSequenceModel model);

}  // namespace client

// The parts of worlds and stages that the data model needs.
#pragma once

#include <cstdint>

#include "platform/core/ref.h"

namespace engine {

class IGameContext;
enum class GameModeType : std::int32_t;

class IStageMetadata {
 public:
  virtual ~IStageMetadata() = default;
  // The coins that the stage costs, including the changes by the run's modifiers.
  virtual std::int32_t GetModifiedCost(const IGameContext& context) const = 0;
};

class IWorldMetadata {
 public:
  virtual ~IWorldMetadata() = default;
  virtual engine::GameModeType GameModeType() const = 0;
  // Returns nothing if the world has no stage with that index.
  virtual platform::Ptr<const IStageMetadata> GetStage(std::int64_t index) const = 0;
};

// A marker for the worlds of events, which don't count towards the player's progress.
class IEventWorld {
 public:
  virtual ~IEventWorld() = default;
};

}  // namespace engine

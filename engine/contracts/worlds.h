// Worlds and stages of content, as far as the data model asks about them.
#pragma once

#include <cstdint>

#include "platform/core/ref.h"

namespace engine {

class IGameContext;
enum class GameModeType : std::int32_t;

class IStageMetadata {
 public:
  virtual ~IStageMetadata() = default;
  // The coins that complete the stage, as the run's modifiers make them.
  virtual std::int32_t GetModifiedCost(const IGameContext& context) const = 0;
};

class IWorldMetadata {
 public:
  virtual ~IWorldMetadata() = default;
  virtual engine::GameModeType GameModeType() const = 0;
  // Absent where the world has no stage with that index.
  virtual platform::Ptr<const IStageMetadata> GetStage(std::int64_t index) const = 0;
};

// Marks worlds of events, which don't count towards the player's progress.
class IEventWorld {
 public:
  virtual ~IEventWorld() = default;
};

}  // namespace engine

#pragma once

#include <cstdint>

#include "engine/foundations/assert_tool.h"

namespace engine {

class IGameContext;
enum class SourceType : std::int32_t;

// An action that content runs on a run, through an item, a modifier or the answer to an event.
class IGameLogicAction : public platform::Object, public IGameIntegrityTestable {
 public:
  // Returns whether it had an effect.
  virtual bool TryExecute(const IGameContext& context, SourceType source) const = 0;
  // Whether the action may be offered to the player now.
  virtual bool IsActionEligible(const IGameContext&) const { return true; }
};

}  // namespace engine

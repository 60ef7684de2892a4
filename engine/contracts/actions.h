#pragma once

#include <cstdint>

#include "engine/foundations/assert_tool.h"

namespace engine {

class IGameContext;
enum class SourceType : std::int32_t;

// Something that content has done to a run: by an item, a modifier or the answer to an event.
class IGameLogicAction : public platform::Object, public IGameIntegrityTestable {
 public:
  // Whether it did anything.
  virtual bool TryExecute(const IGameContext& context, SourceType source) const = 0;
  // Whether the player may be offered it now.
  virtual bool IsActionEligible(const IGameContext&) const { return true; }
};

}  // namespace engine

// How a component reaches the system that acts for it.
#pragma once

#include <cstdint>

#include "platform/core/ref.h"

namespace engine {

class IGameComponent;
class IGameSpinContext;
enum class ComponentLifecycleType : std::int32_t;

class IGamePlaySystem {
 public:
  virtual ~IGamePlaySystem() = default;
  virtual void Execute(ComponentLifecycleType lifecycle, IGameSpinContext& context,
                       const IGameComponent& component) = 0;
};

// Phases of a spin, a bit for each.
using PhaseMask = std::uint32_t;
constexpr PhaseMask MaskOf(ComponentLifecycleType phase) { return PhaseMask{1} << static_cast<std::int32_t>(phase); }

inline constexpr PhaseMask UnknownPhases = ~PhaseMask{0};  // where nobody has asked yet

// One bit more, for those who in Other also act on entities that are not their neighbours.
inline constexpr PhaseMask BeyondNeighbors = PhaseMask{1} << 16;

class IGameSystemsController {
 public:
  virtual ~IGameSystemsController() = default;
  // Absent for a component that only marks its entity.
  virtual platform::Ptr<IGamePlaySystem> Get(const IGameComponent& component) = 0;
  // Those in which the component's system does anything for it; the same in every container.
  virtual PhaseMask GetPhases(const IGameComponent& component) = 0;
};

}  // namespace engine

// Connects components with the systems that handle them.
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

// A set of phases, with one bit for each.
using PhaseMask = std::uint32_t;
constexpr PhaseMask MaskOf(ComponentLifecycleType phase) { return PhaseMask{1} << static_cast<std::int32_t>(phase); }

inline constexpr PhaseMask UnknownPhases = ~PhaseMask{0};  // not determined yet

// An additional bit: in the phase Other, the component also acts on entities that are not neighbours.
inline constexpr PhaseMask BeyondNeighbors = PhaseMask{1} << 16;

class IGameSystemsController {
 public:
  virtual ~IGameSystemsController() = default;
  // Returns nothing for a component that is only a marker.
  virtual platform::Ptr<IGamePlaySystem> Get(const IGameComponent& component) = 0;
  // The phases in which the component's system does something for it. They are the same in all containers.
  virtual PhaseMask GetPhases(const IGameComponent& component) = 0;
};

}  // namespace engine

// Finds the system that handles a type of component.
#pragma once

#include <span>
#include <typeinfo>
#include <vector>

#include "engine/contracts/game_systems.h"

namespace engine {

class IEntityGroupProvider;

// The type under which systems are registered.
class IComponentSystem : public IGamePlaySystem {
 public:
  virtual const std::type_info& HandledType() const = 0;
  virtual PhaseMask GetPhases(const IGameComponent& component) const = 0;
  // The only entities that the component acts on in the phase Other; absent if it acts on all.
  virtual platform::Ptr<const IEntityGroupProvider> GetTargets(const IGameComponent& component) const = 0;
};

class GameSystemController final : public IGameSystemsController {
 public:
  // Throws if two systems handle the same type.
  explicit GameSystemController(std::span<IComponentSystem* const> systems);

  platform::Ptr<IGamePlaySystem> Get(const IGameComponent& component) override { return Find(component); }
  PhaseMask GetPhases(const IGameComponent& component) override;
  platform::Ptr<const IEntityGroupProvider> GetTargets(const IGameComponent& component) const;

 private:
  IComponentSystem* Find(const IGameComponent& component) const;

  std::vector<IComponentSystem*> _systems;  // indexed by the number of the component's type
};

}  // namespace engine

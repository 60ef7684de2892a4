// Symbols, relics and boosters are lists of components. A component contains only configuration. One system for each
// type of component does the work, and data of an instance is in its component controller. Components are content: they
// never change after loading, and all runs share them.
#pragma once

#include <atomic>
#include <cstdint>

#include "engine/contracts/game_systems.h"
#include "engine/foundations/assert_tool.h"
#include "engine/foundations/identifiable.h"
#include "platform/core/described.h"
#include "platform/core/ref.h"

namespace engine {

class IGameComponent : public platform::Object, public IUniqueIdentifiable, public IGameIntegrityTestable {
 public:
  // Components with a lower number run earlier. Only merging uses this: it runs last.
  virtual int ExecutionOrder() const { return 0; }

  // The number of the component's type (see component_type_cache.h).
  int CachedHashCode() const {
    const int code = _typeCode.load(std::memory_order_relaxed);
    return code != 0 ? code : FindTypeCode();
  }

  // Whether its system does anything for it in this phase.
  bool ActsIn(ComponentLifecycleType phase, IGameSystemsController& systems) const {
    return (Phases(systems) & MaskOf(phase)) != 0;
  }
  PhaseMask Phases(IGameSystemsController& systems) const {
    const PhaseMask phases = _phases.load(std::memory_order_relaxed);
    return phases != UnknownPhases ? phases : FindPhases(systems);
  }

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}

  static void Describe(platform::Description<IGameComponent>& type);

 protected:
  IGameComponent() { Id = platform::Guid::New(); }
  IGameComponent(const IGameComponent& other) : Object(other), IUniqueIdentifiable(other) {}

 private:
  [[gnu::cold]] int FindTypeCode() const;
  [[gnu::cold]] PhaseMask FindPhases(IGameSystemsController& systems) const;

  // Set by the first thread that needs them.
  mutable std::atomic<int> _typeCode = 0;
  mutable std::atomic<PhaseMask> _phases = UnknownPhases;
};

}  // namespace engine

// Interfaces by which other code recognises kinds of components.
#pragma once

#include "engine/model/entity/component.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

// The player activates the component between spins.
class IManuallyActivatedComponent {
 public:
  virtual ~IManuallyActivatedComponent() = default;
};

// The entity's counter counts up. The client shows it differently for this reason.
class ICounterUp {
 public:
  virtual ~ICounterUp() = default;
};

// The entity's counter counts down, and at 0 the entity is used up.
class ICounterDown {
 public:
  virtual ~ICounterDown() = default;
};

// The entity's counter counts down and then starts again.
class ICounterCyclic {
 public:
  virtual ~ICounterCyclic() = default;
};

// The component works together with certain entities.
class ISynergyComponent {
 public:
  virtual ~ISynergyComponent() = default;
  virtual const platform::Ref<const IEntityGroupProvider>& SynergiesWith() const = 0;
};

// Components that act between spins, for instance when a relic's level rises. Symbols cannot have them.
class BaseOutsideOfSpinComponent : public IGameComponent {
 public:
  platform::OrderedSet<EntityType> CompatibleWith{EntityType::Relic};  // the kinds of entities that may have it

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<BaseOutsideOfSpinComponent>& type);
};

}  // namespace engine

// Kinds of components that others look for.
#pragma once

#include "engine/model/entity/component.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

// The player triggers it by hand.
class IManuallyActivatedComponent {
 public:
  virtual ~IManuallyActivatedComponent() = default;
};

// Its entity's counter counts up, which is how the client shows it.
class ICounterUp {
 public:
  virtual ~ICounterUp() = default;
};

// Its entity's counter runs out, and that is the end.
class ICounterDown {
 public:
  virtual ~ICounterDown() = default;
};

// Its entity's counter runs out and begins again.
class ICounterCyclic {
 public:
  virtual ~ICounterCyclic() = default;
};

// Works together with certain entities.
class ISynergyComponent {
 public:
  virtual ~ISynergyComponent() = default;
  virtual const platform::Ref<const IEntityGroupProvider>& SynergiesWith() const = 0;
};

// Acts between spins, for instance when a relic levels up. Symbols cannot have one.
class BaseOutsideOfSpinComponent : public IGameComponent {
 public:
  platform::OrderedSet<EntityType> CompatibleWith{EntityType::Relic};  // what it may be placed on

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<BaseOutsideOfSpinComponent>& type);
};

}  // namespace engine

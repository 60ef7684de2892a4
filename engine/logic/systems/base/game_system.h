// Each behaviour of an item has two parts: a component, which is content and contains only numbers and options, and a
// system, which does the work. There is one system for each type of component. A system names the phases in which it
// acts:
//
//   class KeySystem final : public BaseGameSystem<KeyComponent, IActivateOnOther> {
//     void TryActivateOnOther(IGameSpinContext& context, const KeyComponent& component) override;
//   };
//
// Data that a system must remember for an entity during a spin is a state in the entity's component controller.
// Exceptions are logged; the changes made so far stay, and the next component runs.
#pragma once

#include "engine/contracts/context.h"
#include "engine/logic/spin/game_system_controller.h"
#include "engine/model/entity/component.h"
#include "engine/model/enumerations/entity_types.h"

namespace engine {

template <class T>
struct IActivatePreSpin {
  virtual ~IActivatePreSpin() = default;
  virtual void TryActivatePreSpin(IGameSpinContext& context, const T& component) = 0;

  static constexpr ComponentLifecycleType Phase = ComponentLifecycleType::PreSpin;
  void Activate(IGameSpinContext& context, const T& component) { TryActivatePreSpin(context, component); }
};

template <class T>
struct IActivateOnSelf {
  virtual ~IActivateOnSelf() = default;
  virtual void TryActivateOnSelf(IGameSpinContext& context, const T& component) = 0;

  static constexpr ComponentLifecycleType Phase = ComponentLifecycleType::Self;
  void Activate(IGameSpinContext& context, const T& component) { TryActivateOnSelf(context, component); }
};

template <class T>
struct IActivateOnOther {
  virtual ~IActivateOnOther() = default;
  virtual void TryActivateOnOther(IGameSpinContext& context, const T& component) = 0;

  static constexpr ComponentLifecycleType Phase = ComponentLifecycleType::Other;
  void Activate(IGameSpinContext& context, const T& component) { TryActivateOnOther(context, component); }
};

template <class T>
struct IActivateOnPostSpin {
  virtual ~IActivateOnPostSpin() = default;
  virtual void TryActivateOnPostSpin(IGameSpinContext& context, const T& component) = 0;

  static constexpr ComponentLifecycleType Phase = ComponentLifecycleType::PostSpin;
  void Activate(IGameSpinContext& context, const T& component) { TryActivateOnPostSpin(context, component); }
};

template <class T>
struct IActivateOnDestroyed {
  virtual ~IActivateOnDestroyed() = default;
  virtual void TryActivateOnDestroy(IGameSpinContext& context, const T& component) = 0;

  static constexpr ComponentLifecycleType Phase = ComponentLifecycleType::OnDestroyed;
  void Activate(IGameSpinContext& context, const T& component) { TryActivateOnDestroy(context, component); }
};

template <class T>
struct IActivateOnCreated {
  virtual ~IActivateOnCreated() = default;
  virtual void TryActivateOnCreated(IGameSpinContext& context, const T& component) = 0;

  static constexpr ComponentLifecycleType Phase = ComponentLifecycleType::OnCreated;
  void Activate(IGameSpinContext& context, const T& component) { TryActivateOnCreated(context, component); }
};

template <class T>
struct IActivateManually {
  virtual ~IActivateManually() = default;
  virtual void ActivateManually(IGameSpinContext& context, const T& component) = 0;

  static constexpr ComponentLifecycleType Phase = ComponentLifecycleType::OnManualActivation;
  void Activate(IGameSpinContext& context, const T& component) { ActivateManually(context, component); }
};

std::string_view NameInErrors(platform::Ptr<const IEntityDecorator> entity);
// Must be called from a catch block.
void LogEntityError(ComponentLifecycleType lifecycle, const IGameSpinContext& context, const IGameComponent& component);
// The same for an error with one of several entities that an activation visits.
void LogEntityError(const IGameSpinContext& context, const IGameComponent& component,
                    platform::Ptr<const IEntityDecorator> visited);

template <class T, template <class> class... Phases>
class BaseGameSystem : public IComponentSystem, public Phases<T>... {
 public:
  using Component = T;

  const std::type_info& HandledType() const final { return typeid(T); }

  PhaseMask GetPhases(const IGameComponent& component) const final {
    const T& own = static_cast<const T&>(component);
    const PhaseMask phases = (MaskOf(Phases<T>::Phase) | ... | GetGenericPhases(own));
    const bool reachesFar = (phases & MaskOf(ComponentLifecycleType::Other)) && !ReachesNeighborsOnly(own);
    return phases | (reachesFar ? BeyondNeighbors : 0);
  }

  platform::Ptr<const IEntityGroupProvider> GetTargets(const IGameComponent& component) const final {
    return TargetsOf(static_cast<const T&>(component));
  }

  void Execute(ComponentLifecycleType lifecycle, IGameSpinContext& context, const IGameComponent& component) final {
    const T& own = static_cast<const T&>(component);  // safe, because systems are found by this type
    try {
      ((lifecycle == Phases<T>::Phase ? Phases<T>::Activate(context, own) : void()), ...);
      if (GetGenericPhases(own) & MaskOf(lifecycle)) TryHandleGeneric(lifecycle, context, own);
    } catch (...) {
      LogEntityError(lifecycle, context, component);
    }
  }

 protected:
  // True if the component acts only on neighbours. The spin then skips the two thirds of all meetings that are between
  // other entities. The system must check for neighbours all the same, because another component of the entity may
  // reach further.
  virtual bool ReachesNeighborsOnly(const T&) const { return false; }

  // The only entities that the component acts on in the phase Other; absent if it acts on all. It saves the spin most
  // activations.
  virtual platform::Ptr<const IEntityGroupProvider> TargetsOf(const T&) const { return nullptr; }

  // For phases that the component chooses, and for OnMerged.
  virtual PhaseMask GetGenericPhases(const T&) const { return 0; }
  virtual void TryHandleGeneric(ComponentLifecycleType, IGameSpinContext&, const T&) {}
};

}  // namespace engine

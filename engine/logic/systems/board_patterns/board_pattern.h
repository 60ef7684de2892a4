// The base of items that do the same thing to many cells. The pattern only chooses the cells. The action then runs with
// each cell's symbol as its target, or with a stand-in if the cell is empty. If one cell fails, the others are still
// handled.
#pragma once

#include <vector>

#include "engine/logic/systems/base/game_system.h"
#include "engine/logic/systems/base/surroundings.h"

namespace engine {

class BaseConditional;
class BaseSpinActionContainer;
struct IGameEvent;

class BaseActionWrapperComponent : public IGameComponent {
 public:
  enum class RestrictedLifecycle : std::int32_t { PreSpin, DuringSpin, PostSpin };
  friend constexpr auto ValuesOf(RestrictedLifecycle) {
    using enum RestrictedLifecycle;
    return platform::Enumeration<PreSpin, DuringSpin, PostSpin>;
  }

  // The data of the event for each cell on which the action had an effect. This event is sent before those of the
  // effect.
  struct ComplexEventData {
    bool IsFirst = false;
    std::vector<platform::Ref<const IGameEvent>> RelatedEvents;
  };

  RestrictedLifecycle SpinLifeCycle = RestrictedLifecycle::DuringSpin;
  // Evaluated once, before any cell is chosen; may be absent.
  platform::Ref<const BaseConditional> ComponentActivationCondition;
  platform::Ref<const BaseSpinActionContainer> ToPerform;

  PhaseMask Phases() const;
  bool IsActive(const IGameSpinContext& context) const;
  // At the end, sends one event that names all the cells on which the action had an effect, if there are any.
  void RunOnPattern(IGameSpinContext& context, const CellList& cells) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<BaseActionWrapperComponent>& type);
};

template <class T>
class BoardPatternSystem : public BaseGameSystem<T> {
  PhaseMask GetGenericPhases(const T& component) const final { return component.Phases(); }
  void TryHandleGeneric(ComponentLifecycleType, IGameSpinContext& context, const T& component) final {
    if (component.IsActive(context)) component.RunOnPattern(context, GetCellsInPattern(context, component));
  }

  // The cells, in the order in which the action runs on them.
  virtual CellList GetCellsInPattern(IGameSpinContext& context, const T& component) = 0;
};

// All cells, row by row. `includeSource` has no effect for relics, because they are in no cell.
CellList CellsOfBoard(const IGameSpinContext& context, bool includeSource);

// Finds the cells with the lowest keys. The lowest comes first; of equal ones, the one that was added first.
template <class Key>
class CellRanking {
 public:
  void Add(Key key, Cell& cell) {
    _ranked.insert(std::ranges::upper_bound(_ranked, key, {}, &Entry::first), {key, &cell});
  }

  CellList Lowest(std::int32_t amount) const {
    CellList cells;
    for (const auto& [key, cell] : _ranked) {
      if (std::ssize(cells) < amount) cells.push_back(cell);
    }
    return cells;
  }

 private:
  using Entry = std::pair<Key, Cell*>;

  platform::ScratchList<Entry> _ranked;
};

}  // namespace engine

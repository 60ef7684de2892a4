// Items that do one thing to many cells. A pattern only chooses the cells; the action then runs with each cell's symbol
// as its target, or a stand-in where the cell is empty. A failure concerns one cell only.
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

  // Told for each cell on which the action did something, ahead of what it did there.
  struct ComplexEventData {
    bool IsFirst = false;
    std::vector<platform::Ref<const IGameEvent>> RelatedEvents;
  };

  RestrictedLifecycle SpinLifeCycle = RestrictedLifecycle::DuringSpin;
  // Asked once, before any cell is chosen; may be absent.
  platform::Ref<const BaseConditional> ComponentActivationCondition;
  platform::Ref<const BaseSpinActionContainer> ToPerform;

  PhaseMask Phases() const;
  bool IsActive(const IGameSpinContext& context) const;
  // Ends with one event that names all the cells on which the action did something, if there are any.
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

  // In the order in which they are acted on.
  virtual CellList GetCellsInPattern(IGameSpinContext& context, const T& component) = 0;
};

// Row by row. A relic has no cell to leave out.
CellList CellsOfBoard(const IGameSpinContext& context, bool includeSource);

// The cells with the lowest keys, the lowest first; of equals, the one that was added first.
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

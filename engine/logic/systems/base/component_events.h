// Functions with which a system tells the player that its component acted. When no events are written, they cost
// nothing.
#pragma once

#include <initializer_list>

#include "engine/contracts/context.h"
#include "engine/logic/spin/game_logic.h"
#include "engine/model/events/event_container.h"
#include "engine/model/events/game_events.h"

namespace engine {

// The list of what an activation acted on: entities, or places on the board.
class EventTargets {
 public:
  // Takes instance ids, entities, cells or positions. Absent entities and cells without a position are left out.
  template <class Range>
  static BaseMultipleTargetsEvent::TargetList Of(const Range& targets) {
    using Element = std::ranges::range_value_t<Range>;
    constexpr bool isPlace = std::is_same_v<Element, SimpleVector2Int> ||
                             std::is_convertible_v<const Element&, platform::Ptr<const IBoardContainer>>;
    std::vector<std::conditional_t<isPlace, SimpleVector2Int, InstanceId>> list;
    for (const auto& target : targets) Add(list, target);
    return list;
  }
  // Returns no list at all, which differs from an empty one.
  static BaseMultipleTargetsEvent::TargetList Of(std::nullopt_t) { return std::monostate(); }

 private:
  static void Add(std::vector<InstanceId>& list, InstanceId id) { list.push_back(id); }
  static void Add(std::vector<InstanceId>& list, platform::Ptr<const IEntityDecorator> entity);
  static void Add(std::vector<SimpleVector2Int>& list, SimpleVector2Int position) { list.push_back(position); }
  static void Add(std::vector<SimpleVector2Int>& list, platform::Ptr<const IBoardContainer> cell);
};

EntityEventSourceContext CreateActivationSource(const IGameSpinContext& context, const IGameComponent& component);

// Usage: RegisterComponentEvent(context, component, {context.Target()}), or with any list that EventTargets takes.
template <class Range = std::initializer_list<platform::Ptr<const IEntityDecorator>>>
void RegisterComponentEvent(IGameSpinContext& context, const IGameComponent& component, const Range& targets = {}) {
  if (!context.Logic().WritesEvents()) return;
  context.Logic().RegisterEvent(
      context, platform::Make<ComponentActivatedEvent>(CreateActivationSource(context, component), component,
                                                       EventTargets::Of(targets)));
}

template <class TData, class Range = std::initializer_list<platform::Ptr<const IEntityDecorator>>>
void RegisterComplexComponentEvent(IGameSpinContext& context, const IGameComponent& component, const TData& extraData,
                                   const Range& targets = {}) {
  if (!context.Logic().WritesEvents()) return;
  context.Logic().RegisterEvent(
      context, platform::Make<ComplexComponentActivatedEvent<TData>>(CreateActivationSource(context, component),
                                                                     component, EventTargets::Of(targets), extraData));
}

// Holds back the events of effects, so that the event of the activation that caused them can be sent first, or none of
// them at all.
class TemporaryEventContainer {
 public:
  explicit TemporaryEventContainer(IGameSpinContext& context) : _context(context) {}
  TemporaryEventContainer(const TemporaryEventContainer&) = delete;

  // Returns a context for the same activation whose events go into this container. Without a target, it keeps the old
  // one.
  IGameSpinContext& CreateContext(platform::Ptr<IEntityDecorator> target = nullptr);
  const std::vector<platform::Ref<const IGameEvent>>& Events() const { return _events.Events.Items(); }
  // Sends the events that were held back. Without this call they are dropped.
  void Flush();

 private:
  IGameSpinContext& _context;
  EventContainer _events;
};

}  // namespace engine

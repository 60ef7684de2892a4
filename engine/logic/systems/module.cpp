#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/logic/systems/unique/loot_goblin.h"
#include "platform/container.h"
#include "platform/description.h"

namespace engine {

namespace {

// A system brings its component along.
template <class System>
struct Mechanic {
  void RegisterType() const { platform::RegisterTypes<typename System::Component>(); }
  void RegisterService(platform::Container& container) const { container.Append<IComponentSystem, System>(); }
};

template <class Add>
void ListMechanics(Add add) {
  // Root: what any item may be scripted to do
  add(Mechanic<LifecycleActionSystem>());

  // Board patterns

  // Time

  // Spawn

  // Multipliers and additives

  // Counters

  // Flags

  // Merge

  // Listeners

  // Injections

  // Unique items
  add(Mechanic<LootGoblinSystem>());
}

}  // namespace

void RegisterSystemTypes() {
  ListMechanics([](auto mechanic) { mechanic.RegisterType(); });
}

void RegisterSystemServices(platform::Container& container) {
  ListMechanics([&](auto mechanic) { mechanic.RegisterService(container); });
}

}  // namespace engine

#include "engine/module.h"

#include "engine/config/game_metadata_controller.h"
#include "engine/contracts/notifications.h"
#include "engine/foundations/debug.h"
#include "engine/logic/systems/root/destroy_other.h"
#include "engine/logic/systems/root/for_every_symbol.h"
#include "engine/logic/systems/root/key.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/logic/systems/root/on_destroy.h"
#include "engine/logic/systems/root/pick_adjacent_symbols.h"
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
  add(Mechanic<ForEverySymbolOnBoardSystem>());
  add(Mechanic<PickRandomAdjacentSymbolsSystem>());
  add(Mechanic<OnDestroySystem>());
  add(Mechanic<DestroyOtherSystem>());
  add(Mechanic<KeySystem>());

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

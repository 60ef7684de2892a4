/*
 * Holds the component rules that several kinds of entity metadata share. The null test throws at
 * once, while the other rules report through the assert tool that the caller passes in. The full
 * check includes the lock limit, which can also be called alone.
 */
#include "engine/config/entities/entity_rules.h"

#include <fmt/format.h>

#include "engine/model/entity/component_controller.h"
#include "engine/model/entity/meta_components.h"
#include "platform/core/exception.h"
#include "platform/core/ordered_map.h"

namespace engine {

void RefuseAbsentList(platform::Ptr<const EntityGameComponentController> components) {
  if (!components) throw platform::Exception("Components must not be null");
}

void AssertHasOneLockAtMost(const EntityGameComponentController& components, IAssertTool& assert) {
  int locks = 0;
  components.ForEach<LockedContentComponent>(true, [&locks](const LockedContentComponent&) { ++locks; });
  assert.IsTrue(locks <= 1, "Only one LockedContentComponent is allowed on each Entity ", nullptr);
}

void AssertComponentsAreValid(const EntityGameComponentController& components, IAssertTool& assert,
                              platform::Ptr<const platform::Object> source) {
  platform::OrderedSet<platform::Guid> ids;
  for (const auto& component : components) {
    // Add returns false for an id that is already in the set. Null entries are passed over because
    // they have no Id to read; the last loop reports them.
    if (component && !ids.Add(component->Id)) {
      assert.IsTrue(false, fmt::format("Component Id {} is not unique", component->Id.ToString()), source);
    }
  }
  AssertHasOneLockAtMost(components, assert);
  assert.AssertIntegrity(components.Components(), source, true);
  for (const auto& component : components) assert.IsNotNull(component, "contains null component", nullptr);
}

}  // namespace engine

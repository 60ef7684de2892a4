/*
 * Turns an exception from an activation into a log entry that names the component, its source and
 * the entity it acted on. BaseGameSystem::Execute calls this from its catch block and then returns
 * normally, which is why one failing component does not stop the spin.
 */
#include "engine/logic/systems/base/game_system.h"

#include <fmt/format.h>

#include "engine/foundations/debug.h"
#include "engine/model/board/entity_decorator.h"
#include "platform/core/exception.h"
#include "platform/core/type_name.h"

namespace engine {

// An entity without metadata is also called an empty cell, so error logging does not fail on it.
// The view does not own the name.
std::string_view NameInErrors(platform::Ptr<const IEntityDecorator> entity) {
  return entity && entity->FindMetadata() ? std::string_view(entity->EntityMetadata().Name) : "empty cell";
}

void LogEntityError(ComponentLifecycleType lifecycle, const IGameSpinContext& context,
                    const IGameComponent& component) {
  context.Container().GetInstance<IDebug>().Log(
      fmt::format("[entity error] component {0} from {1} tried to active on {2}  during {3} and failed, error: {4}",
                  platform::ShortTypeName(typeid(component)), NameInErrors(context.Source()),
                  NameInErrors(context.Target()), platform::NameOf(lifecycle), platform::DescribeCurrentException()),
      DebugMessageType::Exception);
}

// The visited entity is passed separately, because it need not be the context's target. The
// message leaves out the phase.
void LogEntityError(const IGameSpinContext& context, const IGameComponent& component,
                    platform::Ptr<const IEntityDecorator> visited) {
  context.Container().GetInstance<IDebug>().Log(
      fmt::format("[entity error] component {0} from {1} tried to active on {2} and failed, error: {3}",
                  platform::ShortTypeName(typeid(component)), NameInErrors(context.Source()), NameInErrors(visited),
                  platform::DescribeCurrentException()),
      DebugMessageType::Exception);
}

}  // namespace engine

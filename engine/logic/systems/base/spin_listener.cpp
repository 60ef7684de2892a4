/*
 * Logs a warning that names the system and the entity when a registered listener no longer has the
 * component, after which SpinListenerSystem goes on to the next listener.
 */
#include "engine/logic/systems/base/spin_listener.h"

#include <fmt/format.h>

#include "engine/foundations/debug.h"
#include "platform/core/type_name.h"

namespace engine {

void LogMissingListenerComponent(const IGameContext& context, const std::type_info& system,
                                 const IEntityDecorator& listener) {
  context.Container().GetInstance<IDebug>().Log(fmt::format("{}: Listener component not found on entity {}",
                                                            platform::ShortTypeName(system), NameInErrors(listener)),
                                                DebugMessageType::Warning);
}

}  // namespace engine

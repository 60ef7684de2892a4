/*
 * Raises the error for SpinContextOf when a context belongs to no spin.
 */
#include "engine/logic/nodes/base/node.h"

#include "platform/core/exception.h"

namespace engine {

void ThrowNoSpinContext() { throw platform::Exception("This needs the context of a spin"); }

}  // namespace engine

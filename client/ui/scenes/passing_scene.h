// Stands on the root of a scene that comes and goes by itself, and wants nothing of the player.
#pragma once

#include "platform/scene/component.h"

namespace client {

class PassingScene final : public platform::Component {};

}  // namespace client
